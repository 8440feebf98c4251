#pragma once
#include "engine/core/SceneObject.h"

#include <optional>

class Collider;

// Returns whether the collider belongs to a thing that somebody has left there, such as a box or the trolley, and not to people or animals.
bool IsLoose(const Ref<Collider>& collider);

// Returns the ground below `place` if the thing can be put down there, turned like the place: nothing solid is in its way, and no doorway
// or stairs would be blocked. The thing may also be a template.
std::optional<Vec3> FindGroundFor(const SceneObject& thing, const Pose& place);

// Returns the nearest ground where the thing can be put down, but not beyond a fence or a wall. If there is none, returns `place` itself.
Vec3 FindGroundNear(const SceneObject& thing, const Pose& place);
