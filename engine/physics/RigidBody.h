#pragma once
#include "engine/core/Behaviour.h"

// Lets its object fall, roll and be pushed, with the colliders on it and below it. May be added and
// removed at any time.
class RigidBody : public Behaviour {
public:
	bool FIELD(isKinematic) = false; // moved by code only
	bool FIELD(hasGravity) = true;
	float FIELD(mass) = 1;
	float FIELD(damping) = 0;
	float FIELD(angularDamping) = 0.05f;
	bool FIELD(keepsUpright) = false; // the body never turns, whatever hits it

	Vec3 Velocity() const;
	Vec3 AngularVelocity() const; // degrees a second
	void SetVelocity(Vec3 velocity); // does nothing on a kinematic body
	void SetAngularVelocity(Vec3 velocity);
	void AddForce(Vec3 force);       // acts during the next physics step
	void AddImpulse(Vec3 impulse);   // changes the velocity at once
	void AddTorque(Vec3 torque);     // changes the turning speed at once
	bool IsAsleep() const;

	bool isWalked = false; // true while a NavAgent moves the object: the body counts as kinematic then

	void OnEnabled() override;
	void OnDisabled() override;

private:
	friend class Space;
	class btRigidBody* Pushable() const;
	struct Body* body = nullptr; // the physics' own data about this body while it is enabled, else nullptr
};
