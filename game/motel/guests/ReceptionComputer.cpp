#include "game/motel/guests/ReceptionComputer.h"

#include "engine/core/Register.h"
#include "game/motel/guests/CustomerManager.h"
#include "game/motel/guests/CustomerMovement.h"
#include "game/motel/guests/ReceptionUIManager.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

REGISTER(ReceptionComputer)

static constexpr const char* lessons = "Serve_MotelCustomer";
static constexpr const char* firstGuest = "Motel_Customer";

void ReceptionComputer::OnFirstFrame() {
	GameController::instance->changeGameStatus.Subscribe({this, &ReceptionComputer::OnGameStatus});
}

// Whoever ended the game at the desk has left it.
void ReceptionComputer::OnGameStatus(bool started) {
	if (started && GameTutorialManager::instance->IsAreaTutorialComplete(lessons, firstGuest))
		OnPlayerGone();
}

bool ReceptionComputer::MayEnter() {
	if (GameTutorialManager::instance->IsAreaTutorialComplete(lessons, firstGuest, "Customer_Reach"))
		return true;
	UIController::Say("Follow Tutorial Instructions!");
	return false;
}

// The first guest gets his key before, as long as there is a room for him.
bool ReceptionComputer::MayLeave() {
	if (GameTutorialManager::instance->IsAreaTutorialComplete(lessons, firstGuest) || !CustomerManager::instance->GetCustomerAtCounter() || !RoomManager::instance->GetEmptyRoom())
		return true;
	UIController::Say("Follow Tutorial Steps!");
	return false;
}

void ReceptionComputer::OnPlayerThere() {
	ReceptionUIManager::instance->EnableReceptionRoomManagementPanel(true);
	GameTutorialManager::instance->OnSubTaskComplete(firstGuest, "Motel_Reception_Mode", lessons);
}

void ReceptionComputer::OnPlayerLeaves() {
	ReceptionUIManager::instance->EnableReceptionRoomManagementPanel(false);
}

void ReceptionComputer::OnPlayerGone() {
	GameTutorialManager::instance->OnSubTaskComplete("Motel_Customer_Complete", "Reception_Leave", lessons);
}
