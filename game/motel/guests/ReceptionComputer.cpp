#include "game/motel/guests/ReceptionComputer.h"

#include "engine/core/Register.h"
#include "game/motel/guests/CustomerManager.h"
#include "game/motel/guests/CustomerMovement.h"
#include "game/motel/guests/ReceptionUIManager.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(ReceptionComputer)

static const Lesson firstGuest{"Serve_MotelCustomer", "Motel_Customer"}, leaving{"Serve_MotelCustomer", "Motel_Customer_Complete"};

void ReceptionComputer::OnFirstFrame() {
	GameController::instance->changeGameStatus.Subscribe({this, &ReceptionComputer::OnGameStatus});
}

// Whoever ended the game at the desk has left it.
void ReceptionComputer::OnGameStatus(bool started) {
	if (started && firstGuest.IsDone())
		OnPlayerGone();
}

std::string ReceptionComputer::WhatLessonsForbid() const {
	return firstGuest.IsDone("Customer_Reach") ? "" : "Follow Tutorial Instructions!";
}

// The first guest gets his key before, as long as there is a room for him.
bool ReceptionComputer::MayLeave() {
	if (firstGuest.IsDone() || !CustomerManager::instance->GetCustomerAtCounter() || !RoomManager::instance->GetEmptyRoom())
		return true;
	Say("Follow Tutorial Steps!");
	return false;
}

void ReceptionComputer::OnPlayerThere() {
	ReceptionUIManager::instance->EnableReceptionRoomManagementPanel(true);
	firstGuest.Teach("Motel_Reception_Mode");
}

void ReceptionComputer::OnPlayerLeaves() {
	ReceptionUIManager::instance->EnableReceptionRoomManagementPanel(false);
}

void ReceptionComputer::OnPlayerGone() {
	leaving.Teach("Reception_Leave");
}
