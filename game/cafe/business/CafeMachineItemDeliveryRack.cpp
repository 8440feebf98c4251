#include "game/cafe/business/CafeMachineItemDeliveryRack.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafeManager.h"
#include "game/shell/app/GameController.h"

REGISTER(CafeMachineItemDeliveryRack)

// Whole tomatoes come into the machine in slices.
Ref<SceneObject> CafeMachineItemDeliveryRack::NextPiece() {
	const Ref<SceneObject> unit = productsContaienr->Child(0);
	return Spawn(CafeManager::instance->Of(Ingredient()).piece, unit->Position(), unit->Rotation());
}

void CafeMachineItemDeliveryRack::OnUnloaded() {
	CafeManager::instance->CheckProgress(GameController::instance->currentPicketItem == Object()); // a chef's tray is no news
}
