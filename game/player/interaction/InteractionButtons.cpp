#include "game/ui/UIController.h"

#include "game/player/interaction/EnvInteract.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/tools/ToolsManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"

// Shows or hides the action button. During free placement it stays, with the icon for setting down.
void UIController::OnChangeInteraction(InteractType type, bool enable) {
	const Ref<ItemPickandPlace> item = ItemPickandPlace::Held();
	const bool setsDown = item && item->isObjectInteracting;
	pickButton->Activate(enable || setsDown);
	ChangeInteractBtnImg(setsDown ? InteractType::Place : type);
}

// Uses what the player looks at. During free placement, sets the item down instead, unless it can't stand there and there is a thing to use.
void UIController::OnInteractBtnPressed() {
	if (!EnvInteract::instance->IsActionBtnInteractedOnly())
		return; // the long press before this release has already acted
	const Ref<ItemPickandPlace> item = ItemPickandPlace::Held();
	if (item && item->canPlaceDynamically && (item->canPlaceObject || !lookOffer.takesTap))
		item->OnPlaceItemDynamically();
	else
		PlayerInteraction::instance->OnButton();
}

void UIController::OnThrowBtnPressed() {
	if (!GameController::instance->currentPickedTool)
		PlayerInteraction::instance->OnThrowItem();
	else if (IsToolHeld(paintBrushTool))
		ToolsManager::instance->OnDeactivateCurrentTool();
	else
		DisplayInstructions("Tool In Use!");
}

void UIController::RotatePlacingItem(float val) {
	IfThere(ItemPickandPlace::Held())->UpdateItemRotation(int(val));
}

void UIController::PlaceDynamicItem() {
	IfThere(ItemPickandPlace::Held())->OnPlaceItemDynamically();
}

void UIController::OnPressSellBtn() {
	Report("SellBtnPrsd");
	ToolsManager::instance->OnSellItem();
}
