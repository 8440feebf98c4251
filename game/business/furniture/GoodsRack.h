#pragma once
#include "game/business/furniture/BusinessFurniture.h"
#include "game/player/items/StockerInterfaces.h"

class GoodsShelf;

// A rack whose shelves the player and workers fill. A worker occupies the rack before walking to it. A tap picks up a rack that lies
// about; one that stands is picked up by holding. A rack can be sold while it is empty.
class GoodsRack : public BusinessFurniture, public IStockerRackOccupyHandler, public ISellItem {
public:
	std::vector<Ref<GoodsShelf>> FIELD(shelves);
	std::vector<Ref<SceneObject>> FIELD(completelyFilledShelfProducts); // pictures of full shelves, one for each
	std::vector<Ref<SceneObject>> FIELD(partialyFilledShelfProducts);
	Ref<SceneObject> FIELD(rackCustomerPoint); // where customers and workers stand at the rack

	bool isStockerOccupyRack = false, isFillingRack = false;
	int placedItemsCount = 0, totalRackItemsPlacersCount = 0, totalShelfItemsPlacersCount = 0;

	void InitializeRack();
	bool IsStanding() const; // false: it lies about, or the player is moving it
	int RackId() const;      // its number in the register of its business
	Ref<GoodsShelf> Shelf(int index) const; // none: there is no such shelf
	Ref<SceneObject> GetItemInShelf(int shelf, int place) const;
	void RemoveItemFromRack(int shelf, int place); // frees the place and destroys the unit

	void OnHoverItems() override;
	void OnInteract() override;
	void OnPickItem() override;
	bool CanPickItem() override;
	void OnNewSpawnItem() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;
	void SellItem() override;
	void OnSellItem() override;

	void OnStockerOccupyRack() override { isStockerOccupyRack = true; }
	void OnStockerFreeRack() override { isStockerOccupyRack = false; }
	bool CanStockerOccupyRack() override { return IsStanding() && !isStockerOccupyRack && !isFillingRack; }
	bool CanStockerPlaceItem(CategoryName, int) override { return false; }
	int GetRemainingPlaceCount() override { return totalRackItemsPlacersCount - placedItemsCount; }
	Ref<SceneObject> GetRackStandingPoint() override { return rackCustomerPoint; }

	void UpdatePlacedItems(int change) { placedItemsCount += change; }
	void UpdateRackFillingStatus(bool isFilling) { isFillingRack = isFilling; }
	void ShowDummyProducts(bool show); // shows pictures of full or half-full shelves

protected:
	std::string WhyBusy() const override { return isStockerOccupyRack ? "Stocker is Placing Items" : ""; }
};
