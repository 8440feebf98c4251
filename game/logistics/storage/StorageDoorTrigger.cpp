/*
 * Drives a door's animator from a trigger: a visitor's car that enters sets the opening state, one
 * that leaves sets the closing state, and other colliders are ignored.
 */
#include "game/logistics/storage/StorageDoorTrigger.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/shell/SceneMarks.h"

REGISTER(StorageDoorTrigger)

enum DoorState { Opens = 1, Closes };

void StorageDoorTrigger::OnTriggerBegin(Ref<Collider> other) {
	if (IsVisitorsCar(other->Object()))
		doorAnim->Set("AnimationState", Opens);
}

void StorageDoorTrigger::OnTriggerEnd(Ref<Collider> other) {
	if (IsVisitorsCar(other->Object()))
		doorAnim->Set("AnimationState", Closes);
}
