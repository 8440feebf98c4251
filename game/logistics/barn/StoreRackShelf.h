#pragma once
#include "game/business/furniture/DeliveryRack.h"
#include "game/business/furniture/GoodsShelf.h"

class ItemDatabase;
class StoreRack;
struct ItemKey;
struct RackItemSaveData;

// What a shelf holds. -1: nothing yet.
struct PlaceableItemIdInShelf {
	int shelfCategorieId = int(CategoryName::Furniture);
	int shelfSubCatId = -1;
	int shelfItemId = -1;
};

// A shelf of a store rack.
class StoreRackShelf : public GoodsShelf, public TakesPieces {
public:
	PlaceableItemIdInShelf shelfPlaceableItemIds;

	void OnHoverItems() override;
	void OnInteract() override;

	bool Suits(const ItemKey& kind) const; // the shelf is empty or holds the same
	Ref<SceneObject> TakePiece(Ref<SceneObject> piece) override;
	bool SpawnItemOnShelf(Shared<RackItemSaveData> record, Ref<SceneObject> unit); // as it was saved; false: there is no such place
	void AddItemToShelf(int place, Ref<SceneObject> unit, Ref<ItemDatabase> item); // into the books: it still has to get there
	void OnPickItemFromShelf(int place) { Free(place); }                           // and leaves it be

protected:
	void OnEmptied() override;

private:
	Ref<StoreRack> Rack() const;
	std::string WhyNot(Ref<SceneObject> unit) const; // the player can't put it here, or ""
	void Hold(int place, Shared<RackItemSaveData> record, Ref<SceneObject> unit);
};
