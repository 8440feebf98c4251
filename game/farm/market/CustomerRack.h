#pragma once
#include "game/business/BusinessFurniture.h"
#include "game/farm/hub/FarmContainerType.h"
#include "game/farm/hub/IFarmContainer.h"
#include "game/logistics/StockerInterfaces.h"

class CustomerRackShelf;
enum class CustomerItemType;

// A rack of the market: the player and the workers fill its shelves, and customers take what they wish for. Whoever
// wants to fill it occupies it before he sets out. It can be moved and sold while it is empty.
class CustomerRack : public BusinessFurniture, public IStockerRackOccupyHandler, public ISellItem, public IFarmContainer {
public:
	std::vector<Ref<CustomerRackShelf>> FIELD(shelves);
	std::vector<Ref<SceneObject>> FIELD(completelyFilledShelfProducts); // pictures of full shelves, one for each
	std::vector<Ref<SceneObject>> FIELD(partialyFilledShelfProducts);
	Ref<SceneObject> FIELD(rackCustomerPoint);  // here stands who takes or brings something
	std::vector<CustomerItemType> FIELD(customerAcceptItemTypes); // none: all

	bool isStockerOccupyRack = false, isFillingRack = false;
	int placedItemsCount = 0, totalRackItemsPlacersCount = 0, totalShelfItemsPlacersCount = 0;

	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;
	void OnPickItem() override;
	bool CanPickItem() override;
	void OnPlaceItemDynamically() override;
	void OnNewSpawnItem() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;

	void OnStockerOccupyRack() override { isStockerOccupyRack = true; }
	void OnStockerFreeRack() override { isStockerOccupyRack = false; }
	bool CanStockerOccupyRack() override;
	bool CanStockerPlaceItem(CategoryName category, int subCategoryId) override;
	int GetRemainingPlaceCount() override;
	Ref<SceneObject> GetRackStandingPoint() override { return rackCustomerPoint; }
	void SellItem() override;
	FarmContainerType GetContainerType() const override { return FarmContainerType::CustomerRack; }

	virtual bool CanRackAcceptItemType(CustomerItemType type);
	virtual std::string CanAcceptItem(Ref<SceneObject> item) = 0; // from the player: why not, or ""
	virtual std::string CanAcceptItemFromEmployee(Ref<SceneObject>) { return ""; }

	void InitializeRack();
	bool IsStanding() const; // where it was put down; nobody is moving it
	int RackId() const;      // in the register of the farm

	bool CanPlaceItemByEmployee(Ref<SceneObject> item);
	bool PlaceItemByEmployee(Ref<SceneObject> item); // at once; either way the rack is free again

	Ref<CustomerRackShelf> Shelf(int index) const; // none: there is no such shelf
	Ref<SceneObject> GetItemInShelf(int shelf, int place) const;
	void RemoveItemFromRack(int shelf, int place); // and ends the thing
	void ClearItemFromShelf(int shelf, int place); // and leaves it be
	void UpdatePlacedItems(int change) { placedItemsCount += change; }
	void UpdateRackFillingStatus(bool isFilling) { isFillingRack = isFilling; }
	void ShowDummyProducts(bool show);

protected:
	std::string WhyBusy() const override;
	void OnJoin() override;
	void OnLeave() override;

private:
	Ref<CustomerRackShelf> FindShelfFor(Ref<SceneObject> item) const;
};
