#pragma once
#include "engine/core/Colour.h"
#include "engine/core/SceneObject.h"

class Collider;

// Finds colliders with rays, balls and boxes, and sets which things collide. Layers are numbered 0 to 31; a mask has a bit for each.

constexpr float worldGravity = 9.81f; // metres a second, each second

constexpr int allLayers = -1;
constexpr int LayerBit(int layer) { return 1 << layer; }

struct RayHit {
	Ref<Collider> collider; // none: nothing was hit
	Ref<SceneObject> object;
	Vec3 point, normal;
	float distance = 0;
	Vec2 textureCoordinate; // only on a MeshCollider
	explicit operator bool() const { return bool(collider); }
};

enum class Triggers { Hit, Ignore };

// Returns the first collider that the ray meets. Triggers count, unless they are to be ignored.
RayHit CastRay(Vec3 from, Vec3 direction, float length, int layers = allLayers, Triggers triggers = Triggers::Hit);
// Returns all colliders that the ray meets, the nearest first.
std::vector<RayHit> CastRayThrough(Vec3 from, Vec3 direction, float length, int layers = allLayers, Triggers triggers = Triggers::Hit);

// Returns where the ray meets this collider, whatever stands in front of it.
RayHit CastRayAt(Ref<Collider> collider, Vec3 from, Vec3 direction, float length);

// Return the colliders that touch a ball or a box, the nearest first. `isWanted` leaves others out early, which saves time near large meshes.
using Wanted = bool (*)(const Ref<Collider>& collider);
std::vector<Ref<Collider>> FindColliders(Vec3 centre, float radius, int layers = allLayers, Wanted isWanted = nullptr);
std::vector<Ref<Collider>> FindCollidersInBox(Vec3 centre, Vec3 size, Quat rotation, int layers = allLayers);

void IgnoreCollisions(Ref<SceneObject> a, Ref<SceneObject> b, bool ignore = true); // lets the two and all below them pass through each other
void SetLayersCollide(int layerA, int layerB, bool collide);
