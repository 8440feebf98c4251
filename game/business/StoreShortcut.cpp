#include "game/business/StoreShortcut.h"

#include "engine/core/Register.h"
#include "game/business/Business.h"
#include "game/ui/UIController.h"

REGISTER(StoreShortcut)

void StoreShortcut::OnFirstFrame() {
	all = Scene()->FindAllBelow<KnowsStorePage>();
}

Ref<KnowsStorePage> StoreShortcut::Around() const {
	for (const Ref<KnowsStorePage>& one : all) {
		const Ref<Business> business = one.As<Business>();
		if (!business || !business->isPlayerInside || !business->record || !one->NeedsStore())
			continue;
		const bool isAllDone = business->record->status == BusinessStatus::Ready && business->record->openStatus;
		return business->record->status == BusinessStatus::NotPurchased || isAllDone ? none : one;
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
