/*
 * Shows the map's trolleys as long as the player hasn't bought one, and hides them singly or
 * together. Apart from that, the end of a certain lesson leads to a panel that points the player
 * to the trolleys, held back by a flag once it has been shown.
 */
#include "game/player/world/TrolleyManager.h"

#include "engine/core/Register.h"
#include "game/player/interaction/Interruptions.h"
#include "game/player/world/PlayerVechicle.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/player/world/Playervehiclemanager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/Report.h"
#include "game/ui/UIController.h"

REGISTER(TrolleyManager)

void TrolleyManager::OnFirstFrame() {
	if (const Ref<GameTutorialManager> lessons = GameTutorialManager::instance)
		lessons->onAreaLeft.Subscribe({this, [this](std::string area) { OnAreaLeft(area); }});
}

Routine TrolleyManager::OnAreaLeft(std::string area) {
	if (area != hintAfter || !GameTutorialManager::instance->IsAreaTutorialComplete(area))
		co_return;
	// The wait may be long, so whether the player has used a trolley is asked only afterwards.
	Await(Until(&MayShowHint));
	if (!PlayervehicleInteraction::WasUsed(VehicleType::Trolly))
		ShowTrolleyPromotionalPanel();
}

void TrolleyManager::InitilizeTrolleyManager() {
	const Ref<Playervehiclemanager> owned = Playervehiclemanager::instance;
	// Without a vehicle manager nothing counts as bought, and the trolleys appear.
	if (owned && owned->IsVehiclePurchased(VehicleType::Trolly))
		return;
	for (const Ref<SceneObject>& trolley : trolleys)
		trolley->Activate();
}

void TrolleyManager::DisableTrolley(int index) {
	// at() throws for an index outside the list; -1 becomes a huge number and throws, too.
	trolleys.at(std::size_t(index))->Deactivate();
}

// Hides the trolleys that are offered for ads. One that the player has borrowed already stays, with what lies on it.
void TrolleyManager::HideAllRVTrolleys() {
	for (const Ref<SceneObject>& trolley : trolleys)
		if (trolley->Find<PlayerVechicle>()->IsForAds())
			trolley->Deactivate();
}

void TrolleyManager::ShowTrolleyPromotionalPanel() {
	// Hiding the panel doesn't clear this flag, so later calls do nothing.
	if (std::exchange(trolleyPromotionalPanelDisplayed, true))
		return;
	UIController::instance->trolleyPromotionalPanel->Activate();
	Report("trolleyPromopaneldisplayed");
}

void TrolleyManager::HideTrolleyPromotionalPanel() {
	UIController::instance->trolleyPromotionalPanel->Deactivate();
}
