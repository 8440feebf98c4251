#include "game/business/StoreShortcut.h"

#include "engine/core/Register.h"
#include "game/business/Business.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(StoreShortcut)

void StoreShortcut::OnFirstFrame() {
	all = Scene()->FindAllBelow<Business>();
	std::ranges::reverse(all);
}

Ref<Business> StoreShortcut::Around() const {
	for (const Ref<Business>& business : all) {
		if (!business || !business->isPlayerInside || !business->record || business->record->status == BusinessStatus::NotPurchased)
			continue;
		const bool isAllDone = business->record->status == BusinessStatus::Ready && business->record->openStatus;
		return !isAllDone && !business->isNextOrdered && business->NextPage() ? business : none;
	}
	return none;
}

void StoreShortcut::OnEveryFrame() {
	const Ref<UIController> screen = UIController::instance;
	button->Activate(screen->areaProgressCntnr->IsActive() && screen->playerStoreBtn->IsActive() && Around());
}

void StoreShortcut::Press() {
	UIController::instance->OnPressPC();
	IfThere(Around())->OpenGameStore();
}
