#include "game/business/customers/RackShopper.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"

REGISTER(RackShopper)

static constexpr float turnSeconds = 0.3f;

void RackShopper::BeginVisit() { CallAfter(secondsAtRack, &RackShopper::MoveToRack); }

void RackShopper::OnArrived() {
	FaceRack();
	CallAfter(secondsAtRack, &RackShopper::MoveToRack);
}

void RackShopper::FaceRack() {
	if (targetPoint) // none: the rack has just been sold
		TurnTo(Object(), targetPoint->Rotation(), turnSeconds);
}

void RackShopper::MoveToRack() {
	while (++wish < CountWishes())
		if (const Ref<SceneObject> place = PlaceBefore(wish)) {
			WalkTo(place);
			return;
		}
	JoinQueue();
}
