#pragma once
#include "engine/core/Behaviour.h"
#include "game/logistics/StockerInterfaces.h"
#include "game/player/interaction/InteractableObjects.h"

class ItemDatabase;
class Label;
class StoreRack;
struct RackItemSaveData;

// One place on a shelf.
struct RackItemPlacers {
	Ref<SceneObject> itemPlacerPoint;
	bool isOccupied = false;
	Shared<RackItemSaveData> placedItemProps;
	Ref<SceneObject> placedItemRef;
};

// What a shelf holds. -1: nothing yet.
struct PlaceableItemIdInShelf {
	int shelfCategorieId = int(CategoryName::Furniture);
	int shelfSubCatId = -1;
	int shelfItemId = -1;
};

// A shelf of a store rack. It takes the kind of its first unit, and holds only that until it is empty again. Looked at with
// free hands, it is the rack that is meant.
class StoreRackShelf : public Behaviour, public InteractableObjects, public IPickableDetectorHandler, public ISellItem {
public:
	Ref<Label> FIELD(shelfItemsPriceText);
	std::vector<std::string> FIELD(joints); // of the rack's model: the places

	std::vector<RackItemPlacers> shelfItemPlacers;
	PlaceableItemIdInShelf shelfPlaceableItemIds;
	int shelfIndex = 0;
	std::string shelfItemName;
	Ref<StoreRack> containingRack;

	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;
	void PickItem() override;
	bool CanPickItem() override;
	bool IsPlacedRight() override;
	void SellItem() override;

	int InitializeShelf(int index, Ref<StoreRack> rack); // how many places it has

	void SpawnItemOnShelf(Shared<RackItemSaveData> record, Ref<SceneObject> unit); // as it was saved
	void AddItemToShelf(int place, Ref<SceneObject> unit, Ref<ItemDatabase> item);
	void RemoveItemFromShelf(int place);  // and ends the unit
	void OnPickItemFromShelf(int place); // and leaves it be

	int GetEmptyPlacerPointIndex() const; // -1: full
	Ref<SceneObject> GetShelfItemPlacerPoint(int place) const;
	int GetAvailableSlotCount() const;
	int AllocateSlots(int count) const;
	int GetTotalSlots() const { return int(shelfItemPlacers.size()); }
	int GetProductsPercentage() const;
	void ShowShelfDummyProducts(bool status);
	void OnStockerFreeShelf();
};
