/*
 * Enters colliders into the current space when enabled and takes them out when disabled. Bounds
 * and nearest points are read through Refreshed, which lets the space refresh itself first.
 */
#include "engine/core/Register.h"
#include "engine/physics/Space.h"

REGISTER(Collider)
REGISTER(BoxCollider)
REGISTER(SphereCollider)
REGISTER(CapsuleCollider)
REGISTER(MeshCollider)

void Collider::OnEnabled() {
	if (Space::current)
		Space::current->Add(*this);
}

void Collider::OnDisabled() {
	if (Space::current && solid)
		Space::current->Remove(*this);
}

Solid* Collider::Refreshed() const {
	if (solid)
		Space::current->Refresh();
	return solid;
}

Collider::Bounds Collider::WorldBounds() const {
	const Solid* known = Refreshed();
	// A collider that the space doesn't know has bounds of size zero at its object's position.
	if (!known)
		return {Object()->Position(), Object()->Position()};
	return {FromBullet(known->leaf->volume.Mins()), FromBullet(known->leaf->volume.Maxs())};
}

Vec3 Collider::ClosestPoint(Vec3 point) const {
	const Solid* known = Refreshed();
	return known ? FromBullet(known->form.ClosestPoint(known->place, ToBullet(point))) : Object()->Position();
}
