#pragma once
#include "game/business/furniture/GoodsRack.h"
#include "game/farm/hub/FarmContainerType.h"
#include "game/farm/hub/IFarmContainer.h"

class CustomerRackShelf;
class Employee;
enum class CustomerItemType;

// A rack of the market. The player and the workers fill its shelves, and customers take goods from them. It can
// be moved and sold while it is empty.
class CustomerRack : public GoodsRack, public IFarmContainer {
public:
	std::vector<CustomerItemType> FIELD(customerAcceptItemTypes); // kinds that the rack takes; empty: all

	FarmContainerType GetContainerType() const override { return FarmContainerType::CustomerRack; }

	virtual bool CanRackAcceptItemType(CustomerItemType type);
	virtual std::string CanAcceptItem(Ref<SceneObject> item) = 0; // returns why the player can't put the item here, or ""
	virtual std::string CanAcceptItemFromEmployee(Ref<SceneObject>) { return ""; }

	void OnInteract() override;
	void OnPickItem() override;

	// Returns a rack with room for the item, or none. `mustBeFree` skips racks that another worker is about to fill, and those that this worker
	// couldn't reach a short while ago.
	static Ref<CustomerRack> FindAvailableRack(const Employee& worker, Ref<SceneObject> item, bool mustBeFree = true);
	bool CanPlaceItemByEmployee(Ref<SceneObject> item);
	bool PlaceItemByEmployee(Ref<SceneObject> item); // puts the item there at once, and ends the worker's reservation of the rack

	void OnSpawnInitialRack(Ref<SceneObject> point); // puts up a rack that the player has from the start
	void OnResetItemToDelivery(); // puts the carried rack back to its place; if it has none, to a spawn point

	Ref<CustomerRackShelf> CustomerShelf(int index) const; // returns none if there is no such shelf
	void ClearItemFromShelf(int shelf, int place); // frees the place; the item itself stays

protected:
	void OnJoin() override;
	void OnLeave() override;
	void OnSetDown() override;

private:
	Ref<CustomerRackShelf> FindShelfFor(Ref<SceneObject> item) const;
};
