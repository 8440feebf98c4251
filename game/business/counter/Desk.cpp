#include "game/business/counter/Desk.h"

#include "engine/core/Register.h"
#include "game/ui/UIController.h"

REGISTER(Desk)

void Desk::OnHoverItems() {
	if (!CounterCamera::ofPlayer)
		OfferTap(Object(), "Tap To Serve Customers!");
}

void Desk::OnInteract() {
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
	UIController::instance->onLeaveCounter.Subscribe({this, &Desk::PlayerLeavesCounter});
	OnPlayerEntered();
}

void Desk::PlayerLeavesCounter() {
	if (!counterCamScript->IsServing() || counterCamScript->IsGliding() || !CanPlayerLeave())
		return;
	OnPlayerLeaving();
	counterCamScript->Leave({this, &Desk::FinishLeaving});
}

void Desk::FinishLeaving() {
	UIController::instance->onLeaveCounter.Unsubscribe(this);
	OnPlayerLeft();
}
