/*
 * Ties the desk to the room panel and the first guest's lessons: entering shows the panel,
 * beginning to leave hides it, and having left may complete a lesson step.
 */
#include "game/motel/guests/ReceptionComputer.h"

#include "engine/core/Register.h"
#include "game/motel/guests/ReceptionUIManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(ReceptionComputer)

static const Lesson firstGuest{"Serve_MotelCustomer", "Motel_Customer"}, leaving{"Serve_MotelCustomer", "Motel_Customer_Complete"};

void ReceptionComputer::OnFirstFrame() {
	GameController::instance->changeGameStatus.Subscribe({this, &ReceptionComputer::OnGameStatus});
}

// Completes the step "leave the desk" after a restart, since the player doesn't begin at the desk.
void ReceptionComputer::OnGameStatus(bool started) {
	if (started && firstGuest.IsDone())
		OnPlayerLeft();
}

std::string ReceptionComputer::WhatLessonsForbid() const {
	// Holds until the first guest stands at the counter, where CustomerMovement::OnAtCounter()
	// teaches this step.
	return firstGuest.IsDone("Customer_Reach") ? "" : followTutorial;
}

void ReceptionComputer::OnPlayerEntered() {
	ReceptionUIManager::instance->EnableReceptionRoomManagementPanel(true);
	firstGuest.Teach("Motel_Reception_Mode");
}

void ReceptionComputer::OnPlayerLeaving() {
	ReceptionUIManager::instance->EnableReceptionRoomManagementPanel(false);
}

void ReceptionComputer::OnPlayerLeft() {
	// Leaving the desk before the first guest has his key doesn't count.
	if (firstGuest.IsDone())
		leaving.Teach("Reception_Leave");
}
