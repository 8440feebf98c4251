#include "game/player/world/PlayerVechicle.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

#include <algorithm>
#include <cmath>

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
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	UIController::instance->DisplayHoverObjectName(vehicleName, true, HoverInstructionType::General);
	if (!held || Takes(*held))
		UIController::instance->OnChangeInteraction(held ? InteractType::Place : InteractType::Pick, true);
}

void PlayerVechicle::OnInteract() {
	if (Rider()->IsRiding())
		return;
	if (const Ref<ItemPickandPlace> held = ItemPickandPlace::Held(); held && Takes(*held)) {
		if (const std::optional<Vec3> room = FindRoomFor(*held))
			held->PutOnto(Object(), *room);
		else
			UIController::Say("Selected Place Is Occupied");
		return;
	}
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

bool PlayerVechicle::Takes(const ItemPickandPlace& thing) const { return itemsContainer && !IsForAds() && Contains(thing.placableTags, Object()->tag); }

// One behind the other, from its front on.
std::optional<Vec3> PlayerVechicle::FindRoomFor(const ItemPickandPlace& thing) const {
	constexpr float step = 0.02f;
	const auto length = [](const SceneObject& object) {
		const Ref<Model> model = object.Find<Model>();
		return model ? model->BoundsHigh().z - model->BoundsLow().z : 0;
	};
	const Vec3 floor = itemsContainer->Position(), along = itemsContainer->Rotation().Forward();
	const float size = length(*thing.Object()), end = std::max(0.f, (itemsContainer->Find<BoxCollider>()->size.z - size) / 2);
	for (float place = end; place >= -end; place -= step)
		if (std::ranges::none_of(itemsContainer->Children(), [&](const Ref<SceneObject>& other) {
			return std::abs(Dot(other->Position() - floor, along) - place) < (size + length(*other)) / 2 + step;
		}))
			return floor + along * place;
	return {};
}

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
