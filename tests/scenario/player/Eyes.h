#pragma once
#include "engine/core/SceneObject.h"
#include "engine/ui/Widget.h"

// What a player can see and name.

// "Barn/Door" is a Door somewhere below a Barn; "Hen*" is everything that begins so.
bool IsNamed(const SceneObject& object, const std::string& path);

// The nearest active object in the world of that name, beginning with those that can be seen; none when there is none.
Ref<SceneObject> FindThing(const std::string& path);
// A point of it that can be seen from here, else its middle.
Vec3 PointOn(Ref<SceneObject> thing, bool* isSeen = nullptr);
Vec3 NearestEdge(Ref<SceneObject> thing);  // from the player
float DistanceTo(Ref<SceneObject> thing); // to there, along the ground
Vec3 PlayersPlace();

// All texts on the screen without their marks.
std::vector<std::string> VisibleTexts();
bool IsTextVisible(const std::string& part);
std::string CutText(); // one that is longer than its place; empty: all are seen whole

// Controls by their object's name or their text, the best first.
std::vector<const Shown*> FindControls(const std::string& name);
std::string TextOf(const Shown& control);
std::string NamesOfControls();
bool IsUsable(const Shown& control);
ScreenBox PixelsOf(const Shown& shown); // y grows downwards
