/*
 * Owns the saved records of rack items and pen slots, and leaves the numbering of things to
 * containerRegistry. At start-up InitializeFarmData() loads the records, lets the pens load, and
 * spawns rack items from their records under their old numbers. During play, AddRackItem() and
 * RemoveRackItem() change the saved list and the registry together, and the pen slot methods find
 * their group through FindPen(). Broken eggs are shown with a single shared object.
 */
#include "game/farm/hub/FarmManager.h"

#include "engine/core/Register.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/hub/StoreRoomManager.h"
#include "game/farm/pens/PensManager.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/save/Saved.h"

#include <algorithm>

REGISTER(RackItemsSaveableData)
REGISTER(ContainerSlotSaveData)
REGISTER(PenSlotsData)
REGISTER(PenSlotsSaveableData)
REGISTER(FarmManager)

static constexpr float brokenEggSeconds = 3;

// ---- start-up and saving

static void NotePlaces() {
	// Writes into the record the position that PlaceAfterRestart() gives for the item. Items
	// without a record are skipped.
	for (const Ref<IRackItem>& item : Scene()->FindAllBelow<IRackItem>())
		IfThere(item->GetRackItemSaveData())->position = ItemsSavingManager::PlaceAfterRestart(item.As<ItemPickandPlace>()).position;
}

// Loads the farm's data. Bought furniture is already back in the scene, and registered under its saved numbers.
Routine FarmManager::InitializeFarmData() {
	penSlotsSaveableData = Saved<PenSlotsSaveableData>("_PenSlotsData", this);
	rackItemsSaveableData = Saved<RackItemsSaveableData>("_RackItemsData", this, {this, &NotePlaces});
	// Has to follow the loading of penSlotsSaveableData, because GetPenSlotData() returns an empty
	// list for every pen until that is there.
	Await(PensManager::instance->InitializePensData());
	Await(NextFrame());
	using enum FarmContainerType;
	// Bought furniture is registered by now, so the next number of each of these kinds can be set
	// from the largest one in use.
	for (const FarmContainerType type : {StorageRack, FeedContainer, WaterTank, Coop, ItemDelieveryRack, SellMachine, Incubator, CustomerRack})
		containerRegistry.InitializeSpecificRegistry(type);
	Await(NextFrame());
	Await(RestoreEach(rackItemsSaveableData->items, {this, &FarmManager::SpawnRackItem}, 2));
	// Waits for the rack items, because SpawnRackItem() may register more things of this kind. For
	// the other kinds that it restores, RegisterExistingContainer() moves the next number on by
	// itself.
	containerRegistry.InitializeSpecificRegistry(Food);
	Await(AnimalManager::instance->InitializeAnimalsSaveableData());
	// Subscribed last, so that status changes during loading don't reach OnChangeGameStatus().
	GameController::instance->changeGameStatus.Subscribe({this, &FarmManager::OnChangeGameStatus});
}

// Creates a thing from its record. If the catalogue no longer has it, its record stays in the save.
void FarmManager::SpawnRackItem(Shared<RackItemSaveData> record) {
	const Ref<ItemDatabase> entry = GameManager::instance->GetItem(CategoryName(record->catId), record->subCatId, record->itemId);
	// The entry's unit is preferred, and its itemPrefab is the fallback. The test for a missing
	// entry keeps the fallback from reading through an empty reference.
	const Ref<SceneObject> unit = UnitOf(entry), original = unit || !entry ? unit : entry->itemPrefab;
	if (!original || !original->Find<IRackItem>()) {
		LogWarning("No rack item {0}_{1}_{2} any more", record->catId, record->subCatId, record->itemId);
		return;
	}
	const Ref<SceneObject> object = Spawn(original);
	object->Activate();

	object->Find<ItemPickandPlace>()->BecomeItem(*entry);

	const Ref<IRackItem> rackItem = object->Find<IRackItem>();
	// Uses the number from the record instead of a new one, so that the thing is found under the
	// same number as before. This precedes OnSpawnSavedItem(), so the registry already knows the
	// thing when its state is restored.
	containerRegistry.RegisterExistingContainer(rackItem->GetFarmContainerType(), object, record->uniqueId);
	rackItem->OnSpawnSavedItem(record);
}

void FarmManager::Enrol(FarmContainerType type, ItemPickandPlace& item) {
	// A negative number means that the thing has none yet: -1 gets the next free number, while 5
	// is registered again as 5.
	if (item.itemsSavingProps->itemUniqueId < 0)
		RegisterContainer(type, item.Object());
	else
		RegisterExistingContainer(type, item.Object(), item.itemsSavingProps->itemUniqueId);
}

int FarmManager::OnNewRackPlaced(Ref<SceneObject> rack) {
	const int id = RegisterContainer(FarmContainerType::StorageRack, rack);
	IfThere(StoreRoomManager::instance)->UpdateGameProgressBar(true);
	return id;
}

void FarmManager::RemoveContainer(FarmContainerType type, int uniqueId) {
	containerRegistry.RemoveContainer(type, uniqueId);
	IfThere(StoreRoomManager::instance)->UpdateGameProgressBar(true);
}

// ---- rack items

Shared<RackItemSaveData> FarmManager::AddRackItem(Ref<ItemDatabase>, Ref<SceneObject> object, Shared<RackItemSaveData> saveData, FarmContainerType type) {
	if (!rackItemsSaveableData)
		rackItemsSaveableData = New<RackItemsSaveableData>();
	rackItemsSaveableData->items.push_back(saveData);
	// Replaces any number that the record had. The record is shared with the list and the caller,
	// so both see the new one, and RemoveRackItem() needs it to find the entry.
	saveData->uniqueId = containerRegistry.RegisterContainer(type, object);
	return saveData;
}

void FarmManager::OnNewRackItem(Ref<SceneObject> unit, Shared<RackItemSaveData> place) {
	// Units that are not rack items get no record. The catalogue entry can be none, because
	// AddRackItem() doesn't use that parameter.
	if (const Ref<IRackItem> item = unit->Find<IRackItem>())
		AddRackItem(none, unit, place, item->GetFarmContainerType());
}

void FarmManager::RemoveRackItem(Shared<RackItemSaveData> saveData, FarmContainerType type) {
	// The type must be the one used for adding, because each kind is numbered by itself: an egg
	// crate 2 and a sell machine 2 can exist side by side.
	containerRegistry.RemoveContainer(type, saveData->uniqueId);
	if (rackItemsSaveableData)
		std::erase(rackItemsSaveableData->items, saveData);
}

std::vector<Shared<RackItemSaveData>> FarmManager::GetRackItems(int rackId) const {
	std::vector<Shared<RackItemSaveData>> items;
	if (rackItemsSaveableData)
		for (const Shared<RackItemSaveData>& item : rackItemsSaveableData->items)
			if (item->containerId == rackId)
				items.push_back(item);
	return items;
}

// ---- pen slots

Shared<PenSlotsData> FarmManager::FindPen(int penId) const {
	if (penSlotsSaveableData)
		for (const Shared<PenSlotsData>& pen : penSlotsSaveableData->penSlots)
			if (pen->penId == penId)
				return pen;
	return none;
}

std::vector<Shared<ContainerSlotSaveData>> FarmManager::GetPenSlotData(int penId) const {
	const Shared<PenSlotsData> pen = FindPen(penId);
	return pen ? pen->slots : std::vector<Shared<ContainerSlotSaveData>>();
}

void FarmManager::AddPenSlotData(int penId, Shared<ContainerSlotSaveData> slotData) {
	if (!penSlotsSaveableData)
		penSlotsSaveableData = New<PenSlotsSaveableData>();
	Shared<PenSlotsData> pen = FindPen(penId);
	if (!pen) {
		pen = New<PenSlotsData>();
		pen->penId = penId;
		penSlotsSaveableData->penSlots.push_back(pen);
	}
	// Keeps one record for each slot index in a pen. If slot 3 has a record already, the new one
	// takes its place in the list; otherwise it is appended.
	for (Shared<ContainerSlotSaveData>& slot : pen->slots)
		if (slot->slotIndex == slotData->slotIndex) {
			slot = slotData;
			return;
		}
	pen->slots.push_back(slotData);
}

void FarmManager::RemovePenSlotData(Shared<ContainerSlotSaveData> slotData) {
	const Shared<PenSlotsData> pen = FindPen(slotData->penId);
	if (!pen)
		return;
	// Compares the index and not the record itself, so another record with the same pen and slot
	// index removes it too.
	std::erase_if(pen->slots, [&](const Shared<ContainerSlotSaveData>& slot) { return slot->slotIndex == slotData->slotIndex; });
	// A pen without slots keeps no group in the save; AddPenSlotData() creates one again when it
	// is needed.
	if (pen->slots.empty())
		std::erase(penSlotsSaveableData->penSlots, pen);
}

void FarmManager::UpdatePenSlotFillValue(int penId, int slotIndex, int newValue) {
	// The list is a copy, but its records are shared, so the new value does reach the saved data.
	// An unknown pen gives an empty list, and nothing happens.
	for (const Shared<ContainerSlotSaveData>& slot : GetPenSlotData(penId))
		if (slot->slotIndex == slotIndex) {
			slot->filledValue = newValue;
			return;
		}
}

// ---- broken eggs

void FarmManager::EnableBrokenEgg(Vec3 position, Ref<SceneObject> eggObj) {
	if (!brokenEgg)
		return;
	// The shared object may still be showing an earlier egg. Without this stop, an egg that breaks
	// 2 seconds after another would be hidden after 1 second instead of 3.
	brokenEggTimer.Stop();
	brokenEgg->SetPosition(position);
	brokenEgg->SetRotation({});
	brokenEgg->Activate();
	brokenEggTimer = DisableBrokenEggAfterDelay(brokenEggSeconds);
	Destroy(eggObj);
}

Routine FarmManager::DisableBrokenEggAfterDelay(float seconds) {
	Await(Seconds(seconds));
	brokenEgg->Deactivate();
}
