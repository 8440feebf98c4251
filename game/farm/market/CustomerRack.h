#pragma once
#include "game/business/furniture/GoodsRack.h"
#include "game/farm/hub/FarmContainerType.h"
#include "game/farm/hub/IFarmContainer.h"

class CustomerRackShelf;
class Employee;
enum class CustomerItemType;

// A rack of the market: the player and the workers fill its shelves, and customers take what they wish for. It can
// be moved and sold while it is empty.
class CustomerRack : public GoodsRack, public IFarmContainer {
public:
	std::vector<CustomerItemType> FIELD(customerAcceptItemTypes); // none: all

	FarmContainerType GetContainerType() const override { return FarmContainerType::CustomerRack; }

	virtual bool CanRackAcceptItemType(CustomerItemType type);
	virtual std::string CanAcceptItem(Ref<SceneObject> item) = 0; // from the player: why not, or ""
	virtual std::string CanAcceptItemFromEmployee(Ref<SceneObject>) { return ""; }

	void OnInteract() override;
	void OnPickItem() override;

	// Returns a rack to which the worker can bring the item, or none. If it must be free, no other worker is on the way to it.
	static Ref<CustomerRack> FindAvailableRack(const Employee& worker, Ref<SceneObject> item, bool mustBeFree = true);
	bool CanPlaceItemByEmployee(Ref<SceneObject> item);
	bool PlaceItemByEmployee(Ref<SceneObject> item); // at once; either way the rack is free again

	void OnSpawnInitialRack(Ref<SceneObject> point); // as if the player had put it there
	void OnResetItemToDelivery(); // from the player's hands to its place, or to where new things lie

	Ref<CustomerRackShelf> CustomerShelf(int index) const; // none: there is no such shelf
	void ClearItemFromShelf(int shelf, int place); // and leaves it be

protected:
	void OnJoin() override;
	void OnLeave() override;
	void OnSetDown() override;

private:
	Ref<CustomerRackShelf> FindShelfFor(Ref<SceneObject> item) const;
};
