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
	std::vector<CustomerItemType> FIELD(customerAcceptItemTypes); // none: all

	FarmContainerType GetContainerType() const override { return FarmContainerType::CustomerRack; }

	virtual bool CanRackAcceptItemType(CustomerItemType type);
	virtual std::string CanAcceptItem(Ref<SceneObject> item) = 0; // returns why the player can't put it here, or ""
	virtual std::string CanAcceptItemFromEmployee(Ref<SceneObject>) { return ""; }

	void OnInteract() override;
	void OnPickItem() override;

	// Returns a rack to which the worker can bring the item, or none. If it must be free, no other worker is on the way to it.
	static Ref<CustomerRack> FindAvailableRack(const Employee& worker, Ref<SceneObject> item, bool mustBeFree = true);
	bool CanPlaceItemByEmployee(Ref<SceneObject> item);
	bool PlaceItemByEmployee(Ref<SceneObject> item); // without a flight; also ends the worker's reservation of the rack

	void OnSpawnInitialRack(Ref<SceneObject> point); // as if the player had put it there
	void OnResetItemToDelivery(); // puts the carried rack back to its place, or to where new things lie

	Ref<CustomerRackShelf> CustomerShelf(int index) const; // none: there is no such shelf
	void ClearItemFromShelf(int shelf, int place); // the item itself stays

protected:
	void OnJoin() override;
	void OnLeave() override;
	void OnSetDown() override;

private:
	Ref<CustomerRackShelf> FindShelfFor(Ref<SceneObject> item) const;
};
