/*
 * Leads the player behind a counter and back, in two steps each way because the camera glides in
 * between. OnPlayerEntering is called as the glide begins and OnPlayerEntered when it ends;
 * OnPlayerLeaving and OnPlayerLeft do the same for the way back.
 */
#include "game/business/counter/Desk.h"

#include "engine/core/Register.h"
#include "game/business/Business.h"
#include "game/ui/UIController.h"

REGISTER(Desk)

// Returns false at the desk of a business that the player hasn't bought: he can reach it through an open window.
bool Desk::IsUnlocked() const {
	const Ref<Business> business = Object()->FindAbove<Business>();
	return !business || business->IsBought();
}

void Desk::OnHoverItems() {
	if (IsUnlocked() && !CounterCamera::ofPlayer)
		OfferTap(Object(), "Tap To Serve Customers!");
}

void Desk::OnInteract() {
	if (!IsUnlocked())
		return;
	if (const std::string reason = WhatLessonsForbid(); !reason.empty())
		Say(reason);
	else
		PlayerEntersCounter();
}

void Desk::PlayerEntersCounter() {
	if (counterCamScript->Enter({this, &Desk::FinishEntering}))
		OnPlayerEntering();
}

void Desk::FinishEntering() {
	// Subscribed only until FinishLeaving, so that a desk without the player doesn't react to the
	// shared event.
	UIController::instance->onLeaveCounter.Subscribe({this, &Desk::PlayerLeavesCounter});
	OnPlayerEntered();
}

void Desk::PlayerLeavesCounter() {
	// CanPlayerLeave comes last because it may speak to the player.
	if (!counterCamScript->IsServing() || counterCamScript->IsGliding() || !CanPlayerLeave())
		return;
	OnPlayerLeaving();
	counterCamScript->Leave({this, &Desk::FinishLeaving});
}

void Desk::FinishLeaving() {
	UIController::instance->onLeaveCounter.Unsubscribe(this);
	OnPlayerLeft();
}
