/*
 * Fills and shows two panels: one tells what a finished room cost and earns, the other what the
 * guest at the counter asks for. Callers pass finished values; only the player's money is read
 * here, in each frame while the room's panel is open.
 */
#include "game/motel/rooms/MotelPanels.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/language/ShowLocalized.h"

REGISTER(MotelPanels)

void MotelPanels::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

void MotelPanels::EnableRoomStatsPanel(const std::string& roomNumber, int roomExpense, int roomRent) {
	roomStatsPanel->Activate();
	ShowLocalized(roomStatsHeading, Format("Room {0} Ready", roomNumber));
	ShowPlain(roomExpenseText, Format("${0}", roomExpense));
	ShowPlain(roomInitialRentText, Format("${0}", roomRent));
}

// Updates the money in the panel of a finished room: the player may get a present while he reads it.
void MotelPanels::OnEveryFrame() {
	if (roomStatsPanel->IsActive())
		ShowPlain(remainingCashText, Format("${0}", PlayerDataManager::instance->playerData->Money()));
}

void MotelPanels::OnCloseRoomStatsPanel() {
	roomStatsPanel->Deactivate();
	Lesson{"Room_1_Item", "R1Room_Ready"}.Teach("Room_Ready");
}

void MotelPanels::UpdateCustomerRequest(const std::string& name, const std::string& look, const std::string& stayTime) {
	customerRequestPanel->Activate();
	// The look is the name of the guest's model, so a picture must exist under the same name.
	customerImage->Show({look});
	ShowPlain(customerName, name);
	ShowLocalized(stayTimeTxt, stayTime);
}

void MotelPanels::HideCustomerRequestPanel() {
	customerRequestPanel->Deactivate();
}
