/*
 * Opens the computer at a page, passing -1 for category and sub-category unless the tab is the
 * store.
 */
#include "game/business/KnowsNextPage.h"

#include "game/ui/UIController.h"

void ComputerPage::Open() const {
	const bool isStore = tab == StoreTab;
	UIController::instance->OpenGameStorePanel(tab, isStore ? int(category) : -1, isStore ? subCategory : -1);
}
