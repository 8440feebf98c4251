#pragma once
#include "game/business/furniture/DeliveryRack.h"
#include "game/business/furniture/GoodsShelf.h"

class ItemDatabase;
class StoreRack;
struct ItemKey;
struct RackItemSaveData;

// Names the kind of goods that a shelf holds. -1: the shelf is empty.
struct PlaceableItemIdInShelf {
	int shelfCategorieId = int(CategoryName::Furniture);
	int shelfSubCatId = -1;
	int shelfItemId = -1;
};

// A shelf of a store rack, for whole packs and single units.
class StoreRackShelf : public GoodsShelf, public TakesPieces {
public:
	PlaceableItemIdInShelf shelfPlaceableItemIds;

	void OnHoverItems() override;
	void OnInteract() override;

	bool Suits(const ItemKey& kind) const; // true: the shelf is empty or holds the same goods
	Ref<SceneObject> TakePiece(Ref<SceneObject> piece) override;
	bool SpawnItemOnShelf(Shared<RackItemSaveData> record, Ref<SceneObject> unit); // puts it back as saved; false: its place is taken or doesn't exist
	void AddItemToShelf(int place, Ref<SceneObject> unit, Ref<ItemDatabase> item); // records the unit there; the caller moves it
	void OnPickItemFromShelf(int place) { Free(place); }                           // frees the place; the caller takes the unit

protected:
	void OnEmptied() override;

private:
	Ref<StoreRack> Rack() const;
	std::string RefusalReason(Ref<SceneObject> unit) const; // why the player can't put it here; "": he can
	void Hold(int place, Shared<RackItemSaveData> record, Ref<SceneObject> unit);
};
