#include "game/business/customers/RackShopper.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/navigation/NavAgent.h"

#include <algorithm>

REGISTER(RackShopper)

static constexpr float turnSeconds = 0.3f;

void RackShopper::BeginVisit() { CallAfter(secondsAtRack, &RackShopper::MoveToRack); }

void RackShopper::OnArrived() {
	FaceRack();
	CallAfter(secondsAtRack, &RackShopper::MoveToRack);
}

void RackShopper::OnEveryFrame() {
	if (visit == Visit::Errand && isWalking && IsBesideOther()) {
		StandStill();
		OnArrived();
	} else {
		Customers::OnEveryFrame();
	}
}

// Returns whether the shopper has come close to the place before the rack, and somebody else stands there.
bool RackShopper::IsBesideOther() const {
	constexpr float apart = 0.7f, samePlace = 0.3f; // metres
	if (!targetPoint || Distance(Object()->Position(), targetPoint->Position()) > apart)
		return false;
	return std::ranges::any_of(FindAgents(targetPoint->Position(), samePlace), [this](const Ref<NavAgent>& other) { return other != agent; });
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
