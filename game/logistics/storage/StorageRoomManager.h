#pragma once
#include "game/business/Business.h"
#include "game/business/Upgrades.h"
#include "game/ui/LessonTargets.h"

class StorageRack;
struct ItemSavingProps;

struct StorageRoomSavableData : Record {
	bool FIELD(isStoragePurchased) = false; // older games kept the room's state in this, canUseStorage and trashCount
	std::vector<int> FIELD(activeExpansionIndex);
	std::vector<Shared<ItemSavingProps>> FIELD(rackPlacedItems); // the boxes on its racks
	bool FIELD(canUseStorage) = false;
	int FIELD(trashCount) = 0;
	Shared<BusinessRecord> FIELD(state);
};

// The storage room: bought, cleared and made larger. It knows all racks for boxes, wherever they stand, and what stands on them.
class StorageRoomManager : public Business, public OffersUpgrades, public LessonTargets {
public:
	static inline Ref<StorageRoomManager> instance;

	std::vector<Upgrade> FIELD(storageExpansions);

	Shared<StorageRoomSavableData> storageData;
	std::vector<Ref<StorageRack>> storageRacks;

	void OnCreated() override;
	Routine InitializeStorageRoom(); // call when its racks are back in the scene

	void OnNewRackPlaced(Ref<StorageRack> rack);
	void AddRackPlacedItem(Shared<ItemSavingProps> record);
	void RemoveRackPlacedItem(int rackId, int shelfIndex, Ref<SceneObject> box);
	Ref<StorageRack> Rack(int rackId) const; // none: there is no such rack
	bool HasLessonItem(const ItemKey& item) const override; // returns whether such a box stands on a rack

	void OnRemoveDirt(Ref<BusinessDirt> dirt) override;
	std::vector<UpgradeGroup> Upgrades() const override { return {{"Storage", "Expansions", storageExpansions}}; }
	void OnPlaceItem(Ref<ItemPickandPlace>) override {} // nothing to do: racks report themselves
	void OnRemoveItem(Ref<ItemPickandPlace>) override {}

protected:
	std::string ReadyLine() const override { return ""; }

private:
	void PutBack(Shared<ItemSavingProps> record);
};
