#pragma once
#include "engine/core/SceneObject.h"

class Collider;

namespace NavMeshUtils {

// Finds a random place in the pen where agents of this kind can stand. Returns false if no attempt found one; `point` is zero then.
bool TryGetRandomPointInPen(Ref<Collider> pen, Vec3& point, int maxAttempts, float navMeshSampleRadius, const std::string& kind = "Person");
bool IsInsideCollider(Vec3 point, const Collider& collider);

}
