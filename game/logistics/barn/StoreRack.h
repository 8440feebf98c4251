#pragma once
#include "game/business/BusinessFurniture.h"
#include "game/logistics/StockerInterfaces.h"

class StoreRackShelf;
struct RackItemSaveData;

// A rack with shelves, on which the player and the restockers put unit after unit. It serves only in its store; it can be
// moved with all that stands on it, and sold when it is empty.
class StoreRack : public BusinessFurniture, public IStockerRackOccupyHandler, public ISellItem {
public:
	std::vector<CategoryName> FIELD(placableCategories);
	std::vector<int> FIELD(placableSubCatIds);
	std::vector<MaterialName> FIELD(rackMaterials);
	std::vector<Ref<StoreRackShelf>> FIELD(shelves);
	std::vector<Ref<SceneObject>> FIELD(completelyFilledShelfProducts); // pictures of full shelves, one for each
	std::vector<Ref<SceneObject>> FIELD(partialyFilledShelfProducts);
	Ref<SceneObject> FIELD(rackCustomerPoint); // here stands who takes or brings something

	bool isStockerOccupyRack = false, isFillingRack = false;
	int placedItemsCount = 0, totalRackItemsPlacersCount = 0, totalShelfItemsPlacersCount = 0;

	void InitializeRack();
	void OnSpawnInitialRack(Ref<SceneObject> placingPoint);
	bool IsStanding() const; // in its store; nobody is moving it
	int RackId() const;

	// ---- the player

	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;
	void OnPickItem() override;
	bool CanPickItem() override { return !isStockerOccupyRack; }
	void OnNewSpawnItem() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;
	void SellItem() override;

	// ---- what stands on it

	bool SpawnItemToPlace(Shared<RackItemSaveData> record, Ref<SceneObject> unit); // as it was saved; false: there is no such place
	void AddItemToRack(int shelfIndex, int placerIndex, Ref<SceneObject> unit, Ref<ItemDatabase> item);
	void RemoveItemFromRack(int shelfIndex, int placerIndex);  // and ends the unit
	void OnPickItemFromShelf(int shelfIndex, int placerIndex); // and leaves it be
	void UpdatePlacedItems(int val) { placedItemsCount += val; }
	void UpdateRackFillingStatus(bool isFilling) { isFillingRack = isFilling; }
	void ShowRackShelfsProducts(bool show);
	void ShowDummyProducts(bool show);

	// ---- restockers

	void OnStockerOccupyRack() override { isStockerOccupyRack = true; }
	void OnStockerFreeRack() override { isStockerOccupyRack = false; }
	bool CanStockerOccupyRack() override;
	bool CanStockerPlaceItem(CategoryName category, int subCategoryId) override;
	int GetRemainingPlaceCount() override { return totalRackItemsPlacersCount - placedItemsCount; }
	Ref<SceneObject> GetRackStandingPoint() override { return rackCustomerPoint; }

protected:
	std::string WhyBusy() const override;
	void OnJoin() override;
	void OnLeave() override;
};
