#include "game/ui/UIController.h"

#include "engine/ui/Widgets.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/language/ShowLocalized.h"

void UIController::UpdateMotelNameField(const std::string& motelName) {
	gunShopNameField->Set(motelName);
}

void UIController::EnableRoomStatsPanel(const std::string& roomNumber, int roomExpense, int roomRent) {
	roomStatsPanel->Activate();
	ShowLocalized(roomStatsHeading, Format("Room {0} Ready", roomNumber));
	ShowPlain(roomExpenseText, Format("${0}", roomExpense));
	ShowPlain(roomInitialRentText, Format("${0}", roomRent));
	ShowPlain(remainingCashText, Format("${0}", PlayerDataManager::instance->playerData->Money()));
}

void UIController::OnCloseRoomStatsPanel() {
	roomStatsPanel->Deactivate();
	if (!GameTutorialManager::instance->IsAreaTutorialComplete("Room_1_Item", "R1Room_Ready"))
		GameTutorialManager::instance->OnSubTaskComplete("R1Room_Ready", "Room_Ready", "Room_1_Item");
}

void UIController::UpdateRoomRent(int) {}
void UIController::DisableRoomRentCntnr() {}

void UIController::UpdateCustomerRequest(const std::string& name, const std::string& stayTime) {
	customerRequestPanel->Activate();
	ShowPlain(customerName, name);
	ShowLocalized(stayTimeTxt, stayTime);
}

void UIController::HideCustomerRequestPanel() {
	customerRequestPanel->Deactivate();
}
