#pragma once
#include "engine/core/SceneObject.h"
#include "engine/ui/Widget.h"

// Finds things and controls by the names that scenarios use, as far as a player can see them.

// Returns whether the path names the object. "Barn/Door" is a Door somewhere below a Barn; "Hen*" is every name that begins with Hen.
bool IsNamed(const SceneObject& object, const std::string& path);

// Returns the nearest active object of this name in the world, or none.
Ref<SceneObject> FindThing(const std::string& path);
// Returns a point of the thing that the player can see, else its middle.
Vec3 PointOn(Ref<SceneObject> thing, bool* isSeen = nullptr);
Vec3 NearestEdge(Ref<SceneObject> thing); // the point of its outline that is nearest to the player
float DistanceTo(Ref<SceneObject> thing); // metres from the player to this edge, along the ground
Vec3 PlayersPlace();

// Returns all texts on the screen, without colour marks and line breaks.
std::vector<std::string> VisibleTexts();
bool IsTextVisible(const std::string& part);
std::string CutText(); // describes a text that is longer than its place; "": all fit

// Returns the controls with this object name, else those with this text, else those whose text contains it.
std::vector<const Shown*> FindControls(const std::string& name);
std::string TextOf(const Shown& control);
std::string NamesOfControls();
bool IsUsable(const Shown& control);
ScreenBox PixelsOf(const Shown& shown); // y grows downwards
