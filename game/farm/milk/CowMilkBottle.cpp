/*
 * Gives a bottle its record, new or saved, and puts a saved bottle back at its station. A new
 * record has no number until CraftedItemManager registers it, so InitializeAsNew has to run before
 * RegisterNewItem.
 */
#include "game/farm/milk/CowMilkBottle.h"

#include "engine/core/Register.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/milk/MilkPen.h"
#include "game/farm/milk/MilkingStationData.h"
#include "game/farm/pens/PensManager.h"
#include "game/ui/Hud.h"

REGISTER(CowMilkBottle)

// ---- creating the bottle, new or from its saved record

void CowMilkBottle::InitializeAsNew() {
	isInitialized = true;
	craftedItemSaveData = New<MilkBottleSaveData>();
	craftedItemSaveData->itemType = int(itemType);
	craftedItemSaveData->basePrice = basePrice;
	EnablePhysics();
}

void CowMilkBottle::CreateSaveItemData(Shared<CraftedItemSaveData> record) {
	// A record of another kind is ignored and leaves the field as it was, which
	// InitializeWithSaveData uses to notice a wrong record.
	if (const Shared<MilkBottleSaveData> bottle = record.As<MilkBottleSaveData>())
		craftedItemSaveData = bottle;
}

// Puts a saved bottle back at its station, also one that a worker was carrying to the market.
void CowMilkBottle::InitializeWithSaveData(Shared<CraftedItemSaveData> record) {
	isInitialized = true;
	CreateSaveItemData(record);
	if (!craftedItemSaveData) {
		LogWarning("it is not milk data");
		return;
	}
	// The record doesn't say who carried the bottle. Left as PickedByEmployee, it would never be
	// fetched again, since CanEmployeePick accepts only AtStation.
	craftedItemSaveData->state = int(CraftedItemState::AtStation);
	RestoreToMilkingStation(record.As<MilkBottleSaveData>());
	EnablePhysics();
}

void CowMilkBottle::RestoreToMilkingStation(Shared<MilkBottleSaveData> record) {
	const Ref<MilkPen> pen = PensManager::instance->GetMilkPen(record->penId);
	const Ref<MilkingStationData> station = pen ? pen->GetStationById(record->stationId) : none;
	if (!station)
		return;
	// Takes any free point, not the saved spawnPointIndex. OnBottleSpawned then ties the bottle's
	// number to the point chosen here.
	const int place = station->GetFreeSpawnPoint();
	if (place < 0) {
		LogWarning("No free spawn point for bottle restore");
		return;
	}
	const Pose stand = station->bottleSpawnPoints[std::size_t(place)].spawnTransform->WorldPose();
	Object()->SetPosition(stand.position);
	Object()->SetRotation(stand.rotation);
	station->OnBottleSpawned(place, record->uniqueId);
}

AnimalType CowMilkBottle::GetSourceAnimal() const { return animalItemData->animalType; }

// ---- hints

void CowMilkBottle::OnHoverItems() {
	if (!cannotInteract)
		OfferTap(Object(), itemName);
}
