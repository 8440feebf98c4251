#include "game/player/world/PlayerVechicle.h"

#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

REGISTER(PlayerVechicle)

static Ref<PlayervehicleInteraction> Rider() {
	return Controlsmanager::instance->playervehicleInteraction;
}

void PlayerVechicle::OnCreated() {
	initialPosition = Object()->LocalPosition();
	if (!purchasedVehicle)
		CallAfter(0.5, &PlayerVechicle::EnableOutline);
}

void PlayerVechicle::EnableOutline() {
	Highlight(Object(), true);
}

// ---- looked at and tapped

void PlayerVechicle::OnHoverItems() {
	if (!purchasedVehicle && Rider()->IsRiding())
		return;
	if (IsForAds()) {
		WorldOffer::OnHoverItems();
		return;
	}
	UIController::instance->DisplayHoverObjectName(vehicleName, true, HoverInstructionType::General);
	if (!GameController::instance->currentPicketItem) // a carried box is set down on it
		UIController::instance->OnChangeInteraction(InteractType::Pick, true);
}

void PlayerVechicle::OnInteract() {
	if (Rider()->IsRiding())
		return;
	if (purchasedVehicle) {
		Rider()->EnterVechicle(vehicleSpeed, vechicleType, acquireTime, 0, Object(), true, -1);
	} else if (IsForAds()) {
		WorldOffer::OnInteract();
		return;
	} else {
		Rider()->EnterVechicleAgain(vehicleSpeed, vechicleType, 0, Object(), vehicleId);
		if (vechicleType == VehicleType::HoverBoard)
			Rider()->onBoardTaken.Raise(false);
	}
	IfThere(GameObjectiveManager::instance)->OnPerformTask("HvrBrdUsed");
}

// ---- lent for ads

Ref<SceneObject> PlayerVechicle::Panel() const {
	return UIController::instance->vehicleRVPanel;
}

void PlayerVechicle::FillPanel() {
	UIController::instance->EnableMonetizationRVPanel(vehicleName, icon, vechicleType, acquireTime, requiredRVToUnlocked,
		{this, &PlayerVechicle::OnSuccessRV}, {this, &PlayerVechicle::OnFailureRV}, AdsLeft());
}

void PlayerVechicle::Give() {
	const Ref<GameManager> game = GameManager::instance;
	if (vechicleType == VehicleType::Trolly)
		game->CallFireBase("trolleytaken");
	else if (vechicleType == VehicleType::SpeedBoots)
		game->CallFireBase("SpeedBootstaken");
	if (vechicleType == VehicleType::HoverBoard) {
		Rider()->onBoardTaken.Raise(true);
		Object()->Deactivate();
		game->CallFireBase("hoverboardtaken");
	}
	Rider()->EnterVechicle(vehicleSpeed, vechicleType, acquireTime, 0, Object(), purchasedVehicle, vehicleId);
}

// ---- the trolley's basket

void PlayerVechicle::EnableContainerItemColliders(bool enable) {
	if (!itemsContainer)
		return;
	for (const Ref<SceneObject>& carried : itemsContainer->Children()) {
		for (const Ref<Collider>& collider : carried->FindAll<Collider>())
			collider->Enable(enable);
		if (enable)
			IfThere(carried->Find<ItemPickandPlace>())->UpdateItemSavingPosition();
	}
}
