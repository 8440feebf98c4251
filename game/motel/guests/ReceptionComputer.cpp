#include "game/motel/guests/ReceptionComputer.h"

#include "engine/core/Register.h"
#include "game/motel/guests/ReceptionUIManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

REGISTER(ReceptionComputer)

static const Lesson storeVisit{"Serve_MotelCustomer", "BM_Store"}, firstGuest{"Serve_MotelCustomer", "Motel_Customer"}, leaving{"Serve_MotelCustomer", "Motel_Customer_Complete"};

void ReceptionComputer::OnFirstFrame() {
	GameController::instance->changeGameStatus.Subscribe({this, &ReceptionComputer::OnGameStatus});
}

// Completes the step "leave the desk" after a restart, since the player doesn't begin at the desk.
void ReceptionComputer::OnGameStatus(bool started) {
	if (started && firstGuest.IsDone())
		OnPlayerLeft();
}

std::string ReceptionComputer::WhatLessonsForbid() const {
	return firstGuest.IsDone("Customer_Reach") ? "" : "Follow Tutorial Instructions!";
}

// A player who serves the first guest before he has looked at the store needn't do that any more.
void ReceptionComputer::OnPlayerEntered() {
	ReceptionUIManager::instance->EnableReceptionRoomManagementPanel(true);
	storeVisit.Complete();
	UIController::instance->CanEnableStoreBtn(); // its button was hidden for that lesson
	firstGuest.Teach("Motel_Reception_Mode");
}

void ReceptionComputer::OnPlayerLeaving() {
	ReceptionUIManager::instance->EnableReceptionRoomManagementPanel(false);
}

void ReceptionComputer::OnPlayerLeft() {
	if (firstGuest.IsDone())
		leaving.Teach("Reception_Leave");
}
