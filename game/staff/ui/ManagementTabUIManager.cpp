/*
 * Switches the staff screen between its tabs. Each page is first initialized and its tab drawn as
 * unselected; after that, a press either refreshes the open page or closes it and opens another.
 * currentSelectedTab links these steps and stays -1 until a tab is first opened.
 */
#include "game/staff/ui/ManagementTabUIManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/ui/HiringStaffUIManager.h"

#include <algorithm>

REGISTER(ManagementTabUI)
REGISTER(ManagementTabUIManager)

static constexpr int hiringTab = 1;
static constexpr int tabsPerFrame = 3;

// Uses the flag as an index, false for 0 and true for 1, so both lists need two entries.
void ManagementTabs::Show(bool selected) {
	tabBtn->Show(tabSprites.at(selected));
	tabNameText->colour = tabNameColors.at(selected);
	tabPanel->Activate(selected);
}

void ManagementTabs::ResetTab() {
	ShowLocalized(tabNameText, tabName);
	Show(false);
}

void ManagementTabs::SelectTab() { Show(true); }

void ManagementTabUIManager::OnCreated() { instance = this; }

Routine ManagementTabUIManager::InitializeManagementTabs() {
	for (std::size_t i = 0; i < managementTabs.size(); i++) {
		managementTabs[i].tabUI->InitializeTab();
		managementTabs[i].ResetTab();
		// Spreads the work over frames: with 3 tabs a frame, it waits after indexes 2, 5 and so
		// on.
		if (i % tabsPerFrame == tabsPerFrame - 1)
			Await(NextFrame());
	}
}

void ManagementTabUIManager::OnPressManagementTab(int tab) {
	SelectManagementTab(tab);
}

void ManagementTabUIManager::SelectManagementTab(int tab) {
	// Pressing the open tab again only refreshes its locks, without resetting pop-ups or selecting
	// a department.
	if (tab == currentSelectedTab)
		OnLeveUpgrade();
	else
		OpenTab(tab);
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	if (tutorial->GetActiveTutorialId() == "Cashier")
		tutorial->OnActionBtnPressed(Format("Mngmnt_{0}", tab));
}

void ManagementTabUIManager::OpenTab(int tab) {
	if (currentSelectedTab >= 0)
		managementTabs.at(std::size_t(currentSelectedTab)).ResetTab();
	currentSelectedTab = tab;
	ManagementTabs& selected = managementTabs.at(std::size_t(tab));
	selected.SelectTab();
	selected.tabUI->ResetPopUpPanels();
	selected.tabUI->SetMangementTabBtns();
	// A negative curDeptId becomes 0, while 3 stays 3; the other tabs start at department 0.
	const int dept = tab == hiringTab ? std::max(0, HiringStaffUIManager::instance->curDeptId) : 0; // where the player last looked for workers
	selected.tabUI->OnSelectBtn(dept);
}

void ManagementTabUIManager::OnLeveUpgrade() {
	if (currentSelectedTab < 0)
		return;
	const Ref<ManagementTabUI> page = managementTabs[std::size_t(currentSelectedTab)].tabUI;
	page->SetMangementTabBtns();
	page->OnSetPanelBtns();
}
