#include "game/business/customers/RackShopper.h"

#include "engine/core/Register.h"

REGISTER(RackShopper)

void RackShopper::BeginVisit() { CallAfter(secondsAtRack, &RackShopper::MoveToRack); }
void RackShopper::OnArrived() { CallAfter(secondsAtRack, &RackShopper::MoveToRack); }

void RackShopper::MoveToRack() {
	while (++wish < CountWishes())
		if (const Ref<SceneObject> place = PlaceBefore(wish)) {
			WalkTo(place);
			return;
		}
	JoinQueue();
}
