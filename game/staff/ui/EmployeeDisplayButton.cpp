/*
 * Fills the card of one worker for hire and passes a press on to HiringStaffUIManager. SetItemUI
 * writes the texts and pictures once, while UpdateItemUI can be called again whenever the player's
 * level may have changed. The card knows its worker by the index it was given, and sends that
 * index back when pressed.
 */
#include "game/staff/ui/EmployeeDisplayButton.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/EmployeeData.h"
#include "game/staff/ui/HiringStaffUIManager.h"

REGISTER(EmployeeDisplayButton)

void EmployeeDisplayButton::SetItemUI(Shared<EmployeeData> data, int index, int level) {
	FindWidgets(*this);
	Object()->name = data->Name();
	employeeData = data;
	empIndex = index;
	reqLevel = level;
	ShowLocalized(empTypeTxt, data->Name());
	ShowLocalized(empDescTxt, data->empDescription);
	const bool isGuard = data->employeeType == EmployeeType::SecurityGuard;
	// For guards servingTime is shown as damage: 20 reads "Damage: 20 %", but "Response Time: 20s"
	// for others.
	ShowLocalized(responseTimeTxt, Format(isGuard ? "Damage: {0} %" : "Response Time: {0}s", data->servingTime));
	ShowLocalized(tagTxt, data->employeeTag);
	ShowLocalized(lockLevTxt, Format("Unlocks At Level {0}", level));
	cashIconImg->Show(data->IsHiredByAd() ? rvIcon : cashIcon);
	if (data->IsHiredByAd())
		ShowLocalized(priceTxt, "FREE (1-Day)");
	else
		ShowPlain(priceTxt, ToText(int(data->PricePerDay())));
	perDayTxt->Object()->Activate(!data->IsHiredByAd());
	tagImg->Show(data->tagSprite);
	displayImg->Show(data->displayImg);
	// Needs the reqLevel stored above to decide on the lock.
	UpdateItemUI();
}

void EmployeeDisplayButton::UpdateItemUI() {
	// With reqLevel 5 the card is locked at level 4 and open at 5. This is the department's level;
	// the worker's own unlockLevel is compared when hiring.
	const bool isLocked = PlayerDataManager::instance->playerData->playerLevel < reqLevel;
	lockImg->Object()->Activate(isLocked);
	for (const Ref<Label>& text : {empDescTxt, responseTimeTxt}) // hidden while the lock's text is in their place
		text->Object()->Activate(!isLocked);
}

void EmployeeDisplayButton::OnActionPressed() { HiringStaffUIManager::instance->OnpurchaseEmployee(empIndex); }
