/*
 * Runs the storage room's saved state and the register of racks and their boxes.
 * InitializeStorageRoom restores the room, then its expansions, then each box, which PutBack
 * rebuilds through BoxManager and sets on its rack. Afterwards racks and shelves report their
 * changes here, and rackPlacedItems holds the same shared records that the boxes carry, so a
 * change to a box's record needs no copying back.
 */
#include "game/logistics/storage/StorageRoomManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"
#include "game/business/furniture/FurnitureNumbers.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/boxes/Box.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/logistics/storage/StorageRack.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/Saved.h"

#include <algorithm>

REGISTER(StorageRoomSavableData)
REGISTER(StorageRoomManager)

void StorageRoomManager::OnCreated() {
	Business::OnCreated();
	instance = this;
}

// ---- loading

static Shared<BusinessRecord> StateOfOlderGame(const StorageRoomSavableData& data, int trash) {
	const Shared<BusinessRecord> state = New<BusinessRecord>();
	state->status = data.isStoragePurchased ? BusinessStatus::NotReady : BusinessStatus::NotPurchased;
	// If the older game already let the player use the room, all trash counts as removed: with 12
	// children in the container the counter becomes 12. Otherwise the saved count is carried over.
	state->dustBinTrashCounter = data.canUseStorage ? trash : data.trashCount;
	return state;
}

Routine StorageRoomManager::InitializeStorageRoom() {
	storageData = Saved<StorageRoomSavableData>("_StorageData", this);
	// Runs once per save: afterwards the state exists and the older fields are no longer read.
	if (!storageData->state)
		storageData->state = StateOfOlderGame(*storageData, trashContainer->ChildCount());
	Restore(storageData->state);
	for (int i = 0; i < int(storageExpansions.size()); i++) {
		const Ref<UnlockSign> expansion = storageExpansions[std::size_t(i)].sign;
		// Restored before subscribing, so that restoring can't add an index that is already in the
		// list.
		expansion->Restore(Contains(storageData->activeExpansionIndex, i), 0);
		expansion->onChange.Subscribe({this, [this, i] { storageData->activeExpansionIndex.push_back(i); }});
	}
	// Comes last because boxes need their racks: Rack finds only those that have already enrolled.
	Await(RestoreEach(storageData->rackPlacedItems, {this, &StorageRoomManager::PutBack}));
}

void StorageRoomManager::PutBack(Shared<ItemSavingProps> record) {
	// An item that the catalogue doesn't know yields no box.
	const Ref<ItemDatabase> item = GameManager::instance->GetItem(record->Key());
	if (!item)
		return;
	const Ref<Box> box = BoxManager::instance->MakeBox(item, record, none);
	const Ref<StorageRack> rack = Rack(record->itemUniqueId);
	// A missing rack or a taken place doesn't lose the box: it appears at its saved position
	// instead.
	if (!rack || !rack->PutBack(box))
		box->OnSpawnSavedItem(record->itemPosition);
}

void StorageRoomManager::OnRemoveDirt(Ref<BusinessDirt> dirt) {
	Business::OnRemoveDirt(dirt);
	Report(Format("StorageTrashRmv{0}", record->dustBinTrashCounter));
}

// ---- racks

Ref<StorageRack> StorageRoomManager::Rack(int rackId) const {
	return FindByNumber(storageRacks, rackId);
}

void StorageRoomManager::OnNewRackPlaced(Ref<StorageRack> rack) { Enrol(storageRacks, rack); }

void StorageRoomManager::AddRackPlacedItem(Shared<ItemSavingProps> record) {
	// Boxes restored from this list come back here through RackShelf::Put. Without the check each
	// would be listed twice, and the list would grow while it is being restored.
	if (!Contains(storageData->rackPlacedItems, record))
		storageData->rackPlacedItems.push_back(record);
}

bool StorageRoomManager::HasLessonItem(const ItemKey& item) const {
	return std::ranges::any_of(storageData->rackPlacedItems, [&item](const Shared<ItemSavingProps>& record) { return item.Names(record->Key()); });
}

void StorageRoomManager::RemoveRackPlacedItem(int rackId, int shelfIndex, Ref<SceneObject> box) {
	// The record is found through the box, so call this while the box still carries the one it was
	// stored with.
	std::erase(storageData->rackPlacedItems, box->Find<Box>()->itemsSavingProps);
	if (const Ref<StorageRack> rack = Rack(rackId))
		rack->Release(shelfIndex, box);
}
