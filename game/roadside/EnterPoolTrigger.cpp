#include "game/roadside/EnterPoolTrigger.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"

REGISTER(EnterPoolTrigger)

static bool IsCar(const Ref<Collider>& other) { return other->Object()->tag == "CustomerCar"; }

void EnterPoolTrigger::OnTriggerBegin(Ref<Collider> other) {
	if (IsCar(other) && carsInside++ == 0)
		gate->Find<Animator>()->Trigger("Open");
}

void EnterPoolTrigger::OnTriggerEnd(Ref<Collider> other) {
	if (IsCar(other) && --carsInside == 0)
		gate->Find<Animator>()->Trigger("Close");
}
