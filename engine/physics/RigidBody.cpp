/*
 * Passes the calls of a RigidBody on to Bullet's body, which exists while the space knows this
 * one. Changes go through Pushable, which refreshes and wakes the body first, and they do nothing
 * when it is missing or kinematic. Reading a velocity wakes nothing.
 */
#include "engine/physics/RigidBody.h"

#include "engine/core/Register.h"
#include "engine/physics/Space.h"

REGISTER(RigidBody)

void RigidBody::OnEnabled() {
	if (Space::current)
		Space::current->Add(*this);
}

void RigidBody::OnDisabled() {
	if (Space::current && body)
		Space::current->Remove(*this);
}

// Returns the library's body, awake and with the current fields and colliders; nullptr when nothing can push it.
btRigidBody* RigidBody::Pushable() const {
	if (!body)
		return nullptr;
	Space::current->Refresh(*body);
	body->rigid->activate(true);
	return body->fields.isKinematic ? nullptr : body->rigid.get();
}

Vec3 RigidBody::Velocity() const {
	return body ? FromBullet(body->rigid->getLinearVelocity()) : Vec3();
}

Vec3 RigidBody::AngularVelocity() const {
	// Bullet counts turning in radians a second, the callers in degrees; SetAngularVelocity
	// converts the other way.
	return body ? FromBullet(body->rigid->getAngularVelocity()) * (1 / degree) : Vec3();
}

void RigidBody::SetVelocity(Vec3 velocity) {
	if (btRigidBody* rigid = Pushable())
		rigid->setLinearVelocity(ToBullet(velocity));
}

void RigidBody::SetAngularVelocity(Vec3 velocity) {
	if (btRigidBody* rigid = Pushable())
		rigid->setAngularVelocity(ToBullet(velocity * degree));
}

void RigidBody::AddForce(Vec3 force) {
	// Bullet gathers forces until it steps, whereas an impulse changes the velocity at once.
	if (btRigidBody* rigid = Pushable())
		rigid->applyCentralForce(ToBullet(force));
}

void RigidBody::AddImpulse(Vec3 impulse) {
	if (btRigidBody* rigid = Pushable())
		rigid->applyCentralImpulse(ToBullet(impulse));
}

void RigidBody::AddTorque(Vec3 torque) {
	if (btRigidBody* rigid = Pushable())
		rigid->applyTorqueImpulse(ToBullet(torque));
}

bool RigidBody::IsAsleep() const {
	// Without a body it counts as asleep.
	return !body || !body->rigid->isActive();
}

