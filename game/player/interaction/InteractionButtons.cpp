#include "game/ui/UIController.h"

#include "game/player/interaction/EnvInteract.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/tools/ToolsManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"

// Whatever is looked at meanwhile: during free placement the button sets down.
void UIController::OnChangeInteraction(InteractType type, bool enable) {
	const Ref<ItemPickandPlace> item = ItemPickandPlace::Held();
	pickButton->Activate(enable);
	ChangeInteractBtnImg(item && item->isObjectInteracting ? InteractType::Place : type);
}

// During free placement a tap sets the item down; otherwise it is the interact action.
void UIController::OnInteractBtnPressed() {
	if (const Ref<ItemPickandPlace> item = ItemPickandPlace::Held(); item && item->canPlaceDynamically) {
		if (EnvInteract::instance->IsActionBtnInteractedOnly())
			item->OnPlaceItemDynamically();
		return;
	}
	if (!EnvInteract::instance->paintsOn) // else it was held, and has done its work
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
	PlayButtonSound();
	IfThere(ItemPickandPlace::Held())->UpdateItemRotation(int(val));
}

void UIController::PlaceDynamicItem() {
	IfThere(ItemPickandPlace::Held())->OnPlaceItemDynamically();
}

void UIController::OnPressSellBtn() {
	GameManager::instance->CallFireBase("SellBtnPrsd");
	ToolsManager::instance->OnSellItem();
}
