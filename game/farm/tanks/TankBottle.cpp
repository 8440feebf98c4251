#include "game/farm/tanks/TankBottle.h"

#include "engine/core/Register.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/tanks/AnimalTank.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/progression/tutorial/PlacingLessons.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(TankBottle)

FarmContainerType TankBottle::GetFarmContainerType() { return FarmContainerType::Food; }

// ---- hints, taps and taking the bottle

void TankBottle::OnHoverItems() {
	if (GameController::instance->HoldsNothing())
		OfferTap(Object(), "Tap To Pick " + itemName);
}

void TankBottle::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	if (!PlacingLessons::IsPlaced(TankBefore()))
		Say(followTutorial);
	else if (game->currentPickedTool)
		Say("Already Picked A Tool");
	else if (!game->AreHandsFree())
		Say("Item is already Selected");
	else
		OnPickItem();
}

void TankBottle::OnPickItem() {
	SetObjectToCam();
	PlacingLessons::OnTaken({mainCat, SubCatId, itemId});
	GameController::instance->currentPicketItem = Object();
}

void TankBottle::ThrowPickedObjects() {
	if (isFillingTank)
		Say("Wait Until Filling Completes!");
	else
		PlacableItem::ThrowPickedObjects();
}

// ---- creating the bottle, from its box or from its saved record

void TankBottle::OnNewSpawnItem() {
	RemoveItemFromSavingList(); // the bottle is saved in the farm's own list
	SetDefaultValues();
	rackItemSaveData->catId = int(mainCat);
	rackItemSaveData->subCatId = SubCatId;
	rackItemSaveData->itemId = itemId;
	rackItemSaveData->fillSize = maxCapacity;
	FarmManager::instance->AddRackItem(none, Object(), rackItemSaveData, GetFarmContainerType());
	if (GameController::instance->HoldsNothing()) {
		OnPickItem();
		TakeHandPose(); // without gliding there, as it would fill the view on its way out of the box
	} else {
		Say("Item is already picked");
	}
}

void TankBottle::OnSpawnSavedItem(Shared<RackItemSaveData> record) {
	rackItemSaveData = record;
	itemsSavingProps = NewItemRecord(*GameManager::instance->GetItem(mainCat, SubCatId, itemId), false); // lessons look for this record
	SetDefaultValues();
	BecomeLoose();
	ItemsSavingManager::instance->PutBack(Object(), record->position);
}

// ---- pouring the bottle out

// Pours the bottle into the tank. In the save, the tank is full and the bottle gone from the start, in case the game ends meanwhile.
Routine TankBottle::FillTankRoutine(Ref<AnimalTank> tank) {
	isFillingTank = true;
	FarmManager::instance->RemoveRackItem(rackItemSaveData, GetFarmContainerType());
	UIController::instance->EnableThrowBtn(false);
	Await(GlideOver(tank));
	IfThere(anim)->PlayOnce("pour");
	PlayParticles();
	PlaySoundOf(pourSound);

	const int start = tank->tempCounterForRefill, missing = tank->GetMaxCapacity() - start;
	for (float elapsed = 0; elapsed < fillDuration; elapsed += FrameTime()) {
		const float poured = elapsed / fillDuration;
		currentAmount = int(float(rackItemSaveData->fillSize) * (1 - poured));
		UpdateVisuals();
		tank->SetFillValue(start + int(float(missing) * poured));
		Await(NextFrame());
	}

	StopParticles();
	tank->OnFilled();
	objectDestroyed = true;
	Destroy(pouringPlace);
}

// Moves the bottle above the tank, facing the player, so that it tips away from him.
Routine TankBottle::GlideOver(Ref<AnimalTank> tank) {
	constexpr float above = 0.75f, before = 0.3f, glideSeconds = 0.4f;
	const Vec3 to = tank->Object()->Position(), from = PlayerInteraction::instance->Object()->Position();
	const Vec3 ahead = Vec3{to.x - from.x, 0, to.z - from.z}.Normalized();
	pouringPlace = NewObject("pouring");
	pouringPlace->SetPosition(to + (Vec3{0, above, 0} - ahead * before) * tank->normalScale);
	pouringPlace->SetRotation(Quat::Facing(ahead * -1));
	pouringPlace->SetLocalScale(Vec3::All(camChildScale));
	GlideTo(pouringPlace, glideSeconds);
	Await(Seconds(glideSeconds));
}

void TankBottle::UpdateVisuals() {
	if (!visual)
		return;
	const Vec3 scale = visual->LocalScale();
	visual->SetLocalScale({scale.x, std::clamp(float(currentAmount) / float(maxCapacity), 0.0f, 1.0f), scale.z});
	visual->Activate(currentAmount > 0);
}
