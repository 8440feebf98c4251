#pragma once
#include "game/business/furniture/BusinessFurniture.h"
#include "game/business/furniture/Reservable.h"
#include "game/cafe/business/Recipe.h"

class CafeMachineContainer;
class CafeMachineItemDeliveryRack;
enum class CafeMachineCategory;

// A machine of the cafe's kitchen. The player fills it by a tap with a crate in hand. Chefs use it with the same functions as the player.
class CafeMachine : public BusinessFurniture, public Reservable {
public:
	std::vector<Ref<CafeMachineContainer>> FIELD(machineContainers);
	Ref<SceneObject> FIELD(machineChefPoint);

	virtual CafeMachineCategory Category() const = 0;
	int Id() const; // its number among machines of its category
	bool IsStanding() const { return isJoined && !isObjectInteracting; }
	Ref<CafeMachineContainer> ContainerOf(IngredientType ingredient) const; // none: the machine doesn't use this ingredient
	virtual int Stock(IngredientType ingredient) const;
	virtual void OnContainerClicked(Ref<CafeMachineContainer>) {}
	std::string WhyNotFill(const CafeMachineItemDeliveryRack& crate) const; // "": the crate can be unloaded here
	void PlaceRackItemsInMachineContainer(Ref<CafeMachineItemDeliveryRack> crate, bool byPlayer);

	virtual bool HasProducts() const = 0;
	virtual std::string WhyNotPick() const = 0; // "Machine Already Occupied by Waiter", or "": the player may take products
	virtual void PickFinalProduct() = 0;        // puts a finished burger or a tray of patties into the player's hand

	void OnHoverItems() override;
	void OnInteract() override;
	void OnSellItem() override;

protected:
	std::string FullHandsText() const override { return "Already Picked An Item!"; }
	bool IsInUse() const override { return !IsStanding(); }
	virtual void OfferUse() {} // the hint for free hands
};
