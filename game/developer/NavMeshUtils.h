#pragma once
#include "engine/core/SceneObject.h"

class Collider;

namespace NavMeshUtils {

// A random place in the pen that agents of this kind can stand on. False when there was none: then the point is zero.
bool TryGetRandomPointInPen(Ref<Collider> pen, Vec3& point, int maxAttempts, float navMeshSampleRadius, const std::string& kind = "Person");
bool IsInsideCollider(Vec3 point, const Collider& collider);

}
