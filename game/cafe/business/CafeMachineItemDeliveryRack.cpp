#include "game/cafe/business/CafeMachineItemDeliveryRack.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafeManager.h"
#include "game/shell/app/GameController.h"

REGISTER(CafeMachineItemDeliveryRack)

// Returns the piece for the machine, which may look different from the crate's: tomatoes become slices.
Ref<SceneObject> CafeMachineItemDeliveryRack::PieceFor(Ref<SceneObject> shown) {
	return Spawn(CafeManager::instance->Of(Ingredient()).piece, shown->Position(), shown->Rotation());
}

void CafeMachineItemDeliveryRack::OnUnloaded() {
	CafeManager::instance->CheckProgress(GameController::instance->currentPicketItem == Object()); // a message only if the player brought it
}
