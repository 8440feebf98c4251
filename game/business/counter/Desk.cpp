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
	if (counterCamScript->Enter({this, &Desk::Arrive}))
		OnPlayerComes();
}

void Desk::Arrive() {
	UIController::instance->onLeaveCounter.Subscribe({this, &Desk::PlayerLeavesCounter});
	OnPlayerThere();
}

void Desk::PlayerLeavesCounter() {
	if (!counterCamScript->IsServing() || counterCamScript->IsGliding() || !MayLeave())
		return;
	OnPlayerLeaves();
	counterCamScript->Leave({this, &Desk::Depart});
}

void Desk::Depart() {
	UIController::instance->onLeaveCounter.Unsubscribe(this);
	OnPlayerGone();
}
