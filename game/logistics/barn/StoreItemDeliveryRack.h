#pragma once
#include "game/business/DeliveryRack.h"
#include "game/logistics/StockerInterfaces.h"

// A pack of products, such as six egg crates one in the other, that the player or a restocker empties onto the shelves of a
// store rack.
class StoreItemDeliveryRack : public DeliveryRack, public ISuperStoreItem, public IStockerOccupyHandler, public ISellItem {
public:
	bool isStockerOccupyObject = false;
	bool isStockerPlacingItems = false; // once a restocker has begun, he gets what emptying it brings
	bool isPlayerinteractingObject = false;

	void OnHoverItems() override;
	void OnInteract() override;
	void OnStockerSpawnItem() override;
	void ThrowPickedObjects() override;
	void SellItem() override;

	void PlaceItemsInRack(Ref<SceneObject> rack, int shelfId) override;
	bool IsPlacingProducts() override { return isPlacingProducts; }

	void OnStockerOccupyObject() override;
	void OnStockerFreeObject() override;
	void OnStartPlacingObject(Ref<SceneObject> rack, int shelfId) override;
	bool CanStockerOccupyObject() override { return !isStockerOccupyObject && !isPlayerinteractingObject; }
	bool IsItemOccupiedByStocker() override { return isStockerOccupyObject; }
	int GetObjectsCount() override;
	CategoryName GetObjectCategory() override { return mainCat; }
	int GetObjectSubCategory() override { return SubCatId; }
	int GetObjectItemID() override { return itemId; }
	int GetObjectItemStage() override { return 0; }
};
