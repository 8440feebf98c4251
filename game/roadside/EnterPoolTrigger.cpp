/*
 * Opens the gate for the first visitor's car in the space and closes it after the last, so with
 * two cars inside, one leaving changes nothing.
 */
#include "game/roadside/EnterPoolTrigger.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/shell/SceneMarks.h"

REGISTER(EnterPoolTrigger)

void EnterPoolTrigger::OnTriggerBegin(Ref<Collider> other) {
	if (IsVisitorsCar(other->Object()) && carsInside++ == 0)
		gate->Find<Animator>()->Trigger("Open");
}

void EnterPoolTrigger::OnTriggerEnd(Ref<Collider> other) {
	if (IsVisitorsCar(other->Object()) && --carsInside == 0)
		gate->Find<Animator>()->Trigger("Close");
}
