#pragma once
#include "game/business/furniture/DeliveryRack.h"
#include "game/player/items/StockerInterfaces.h"

class StoreRack;

// A pack of products, such as six egg crates one in the other, that the player or a restocker empties onto the shelves of a
// store rack.
class StoreItemDeliveryRack : public DeliveryRack, public ISuperStoreItem, public IStockerOccupyHandler {
public:
	bool isStockerOccupyObject = false;
	bool isStockerPlacingItems = false; // a restocker has begun to empty it: the player no longer earns XP with it

	static const std::vector<Ref<StoreItemDeliveryRack>>& Awake(); // the enabled packs, since restockers often look for them
	void OnEnabled() override;
	void OnDisabled() override;

	void OnHoverItems() override;
	void OnInteract() override;
	void OnNewSpawnItem() override;
	std::string CheckForSellItem() const override;
	void UpdateItemSavingData(Shared<ItemSavingProps> record) override;

	void PlaceItemsInRack(Ref<SceneObject> rack, int shelfId) override; // shelfId -1: on any shelf that suits
	bool IsPlacingProducts() override { return isPlacingProducts; }

	void OnStockerSpawnItem() override;
	void OnStockerOccupyObject() override;
	void OnStockerFreeObject() override;
	void OnStartPlacingObject(Ref<SceneObject> rack, int shelfId) override;
	bool CanStockerOccupyObject() override { return !isStockerOccupyObject && !IsOnTheMove(); }
	bool IsItemOccupiedByStocker() override { return isStockerOccupyObject; }
	int GetObjectsCount() override { return productsContaienr->ChildCount(); }
	CategoryName GetObjectCategory() override { return mainCat; }
	int GetObjectSubCategory() override { return SubCatId; }
	int GetObjectItemID() override { return itemId; }
	int GetObjectItemStage() override { return 0; }

protected:
	void TakeUp() override;
	Ref<SceneObject> PieceFor(Ref<SceneObject> shown) override;
	void OnSpent() override;
	void OnUnloaded() override;

private:
	Ref<StoreRack> filledRack;
};
