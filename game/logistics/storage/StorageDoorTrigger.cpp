#include "game/logistics/storage/StorageDoorTrigger.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"

REGISTER(StorageDoorTrigger)

enum DoorState { Opens = 1, Closes };

static bool IsCar(const Ref<Collider>& other) { return other->Object()->tag == "CustomerCar"; }

void StorageDoorTrigger::OnTriggerBegin(Ref<Collider> other) {
	if (IsCar(other))
		doorAnim->Set("AnimationState", Opens);
}

void StorageDoorTrigger::OnTriggerEnd(Ref<Collider> other) {
	if (IsCar(other))
		doorAnim->Set("AnimationState", Closes);
}
