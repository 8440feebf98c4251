/*
 * Shows the button only while some place around the player has a next page, and opens that page
 * when pressed. The places are collected once, in the first frame.
 */
#include "game/business/StoreShortcut.h"

#include "engine/core/Register.h"
#include "game/business/KnowsNextPage.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(StoreShortcut)

void StoreShortcut::OnFirstFrame() {
	all = Scene()->FindAllBelow<KnowsNextPage>();
	// NextPage takes the first match, so a room has to come before its motel.
	std::ranges::reverse(all);
}

std::optional<ComputerPage> StoreShortcut::NextPage() const {
	// Empty references are passed over.
	const auto here = std::ranges::find_if(all, [](const Ref<KnowsNextPage>& place) { return place && place->IsPlayerThere(); });
	return here == all.end() ? std::nullopt : (*here)->PageForPlayer();
}

void StoreShortcut::OnEveryFrame() {
	const Ref<UIController> screen = UIController::instance;
	button->Activate(screen->areaProgressCntnr->IsActive() && screen->playerStoreBtn->IsActive() && NextPage());
}

void StoreShortcut::Press() {
	UIController::instance->OnPressPC();
	if (const std::optional<ComputerPage> page = NextPage())
		page->Open();
}
