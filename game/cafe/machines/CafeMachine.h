#pragma once
#include "game/business/furniture/BusinessFurniture.h"
#include "game/business/furniture/Reservable.h"
#include "game/cafe/business/Recipe.h"

class CafeMachineContainer;
class CafeMachineItemDeliveryRack;
enum class CafeMachineCategory;

// A machine of the cafe's kitchen. A tap with a crate in hand fills it. The player and the chefs cook on it in the same way.
class CafeMachine : public BusinessFurniture, public Reservable {
public:
	std::vector<Ref<CafeMachineContainer>> FIELD(machineContainers);
	Ref<SceneObject> FIELD(machineChefPoint);

	virtual CafeMachineCategory Category() const = 0;
	int Id() const; // among those of its category
	bool IsStanding() const { return isJoined && !isObjectInteracting; }
	Ref<CafeMachineContainer> ContainerOf(IngredientType ingredient) const; // none: it has no use for that
	virtual int Stock(IngredientType ingredient) const;
	virtual void OnContainerClicked(Ref<CafeMachineContainer>) {}
	std::string WhyNotFill(const CafeMachineItemDeliveryRack& crate) const; // "": there is room for it
	void PlaceRackItemsInMachineContainer(Ref<CafeMachineItemDeliveryRack> crate, bool byPlayer);

	virtual bool HasProducts() const = 0;
	virtual std::string WhyNotPick() const = 0; // "Machine Already Occupied by Waiter", or "": the player may take products
	virtual void PickFinalProduct() = 0;        // into the player's hand, the oldest first

	void OnHoverItems() override;
	void OnInteract() override;
	void OnPickItem() override;
	void OnSellItem() override;

protected:
	std::string FullHandsText() const override { return "Already Picked An Item!"; }
	bool IsInUse() const override { return !IsStanding(); }
	virtual void OfferUse() {}     // to free hands
	virtual void Use() {}          // tapped with free hands
};
