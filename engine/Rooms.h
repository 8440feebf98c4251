#pragma once

class World;
union SDL_Event;

// How each room of the engine takes its turn in the frame. The program starts them in this order, each
// joins the phases it works in (World::Join), and they end in reverse order, before the world does.

void StartInput(World& world, int width, int height);
void ResizeInput(int width, int height);
void HandleInput(const SDL_Event& event);

void StartTweens(World& world);

void StartPhysics(World& world);
void EndPhysics();

void StartNavigation(World& world);
void EndNavigation();

void StartAnimation(World& world); // animators, clips, particles

// Needs a current OpenGL ES context. The world's picture comes first, the widgets over it.
void StartRendering(World& world, int width, int height);
void ResizePicture(int width, int height);
void EndRendering();
void StartWidgets(World& world);
void EndWidgets();

void StartAudio(World& world, bool isSilent);
void PauseAudio(bool paused);
void EndAudio();

void StartBackground(World& world); // background work reports back at a frame's beginning
void WaitForBackground();           // until all that was given has run, for runs that must repeat exactly
void EndBackground();               // finishes what is on its way
void StartRequests(World& world);
void EndRequests();

// What the game asked of the main loop, see data/Device.h.
bool IsQuitAsked(); // since it was asked last
