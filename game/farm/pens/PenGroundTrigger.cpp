/*
 * Passes the id of the enclosing pen to eggs and animals when they touch the floor, and to animals
 * again while they stay on it.
 */
#include "game/farm/pens/PenGroundTrigger.h"

#include "engine/core/Register.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/eggs/Egg.h"
#include "game/farm/pens/PenZone.h"

REGISTER(PenGroundTrigger)

void PenGroundTrigger::OnTriggerBegin(Ref<Collider> other) {
	const int penId = Object()->FindAbove<PenZone>()->penID;
	// An egg that has no save data yet is not told.
	if (const Ref<Egg> egg = other->Find<Egg>(); egg && egg->eggSaveData)
		egg->OnCollisionWithPenGround(penId);
	IfThere(other->Find<AnimalBase>())->OnCollisionWithPenGround(penId);
}

void PenGroundTrigger::OnTriggerStay(Ref<Collider> other) {
	IfThere(other->Find<AnimalBase>())->OnStayOnPenGround(Object()->FindAbove<PenZone>()->penID);
}
