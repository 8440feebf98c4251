#pragma once

class World;
union SDL_Event;

// Starts and ends the rooms of the engine. The program starts them in this order; each joins the phases of the frame in which it works
// (World::Join). They end in reverse order, before the world does.

void StartInput(World& world, int width, int height);
void ResizeInput(int width, int height);
void HandleInput(const SDL_Event& event);

void StartTweens(World& world);

void StartPhysics(World& world);
void EndPhysics();

void StartNavigation(World& world);
void EndNavigation();

void StartAnimation(World& world); // animators, clips, particles

// Rendering and widgets need a current OpenGL ES context. The world is drawn first, and the widgets over it.
void StartRendering(World& world, int width, int height);
void ResizePicture(int width, int height);
void EndRendering();
void StartWidgets(World& world);
void EndWidgets();

void StartAudio(World& world, bool isSilent);
void PauseAudio(bool paused);
void EndAudio();

void StartRequests(World& world);
void EndRequests();

bool IsQuitAsked(); // returns whether the game has called QuitGame() since the last call
