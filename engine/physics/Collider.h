#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

// The shape in which a scene object is solid, or, as a trigger, the space in which it notices others.
// An object may carry several. They move with it, scaled like it. Objects without a RigidBody stand
// still, or are moved by code; both work.
class Collider : public Behaviour {
public:
	bool FIELD(isTrigger) = false; // may change at any time
	float FIELD(friction) = 0.6f;
	float FIELD(bounce) = 0;
	Vec3 FIELD(centre);

	struct Bounds { Vec3 low, high; Vec3 Centre() const { return (low + high) * 0.5f; } Vec3 Size() const { return high - low; } };
	Bounds WorldBounds() const;
	Vec3 ClosestPoint(Vec3 point) const;

	void OnEnabled() override;
	void OnDisabled() override;

private:
	friend class Space;
	friend class Touches;
	struct Solid* Refreshed() const;
	struct Solid* solid = nullptr; // the physics' own data about this collider while it is enabled, else nullptr
};

class BoxCollider : public Collider {
public:
	Vec3 FIELD(size){1, 1, 1}; // all zero: the bounds of the object's own Model, centre included
};

class SphereCollider : public Collider {
public:
	float FIELD(radius) = 0.5f;
};

class CapsuleCollider : public Collider { // upright
public:
	float FIELD(radius) = 0.5f;
	float FIELD(height) = 2;
};

// The triangles of a model, slightly simplified. The object must not move by physics. Rays report texture coordinates on it.
class MeshCollider : public Collider {
public:
	ModelName FIELD(model); // empty: the object's own Model
};

// Tells a behaviour that derives from it when a collider enters a trigger of the behaviour's object, and when the object enters another
// trigger. Two things that never move aren't reported. OnTriggerStay comes at every fixed step. A collider that is switched off or destroyed
// while inside causes no OnTriggerEnd.
class TriggerListener {
public:
	virtual ~TriggerListener() = default;
	virtual void OnTriggerBegin(Ref<Collider>) {}
	virtual void OnTriggerStay(Ref<Collider>) {}
	virtual void OnTriggerEnd(Ref<Collider>) {}
};

// Tells a behaviour that derives from it when a solid collider touches one of the colliders of the behaviour's object.
class CollisionListener {
public:
	virtual ~CollisionListener() = default;
	virtual void OnCollisionBegin(Ref<Collider> other, Vec3 point, float speed) = 0;
	virtual void OnCollisionEnd(Ref<Collider>) {}
};
