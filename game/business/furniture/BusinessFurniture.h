#pragma once
#include "game/player/items/PlacableItem.h"
#include "game/player/items/TriggerArea.h"

// Furniture or a machine that works only in its business: in a TriggerArea of the type `homeArea` with its areaId. There it joins when it
// is put down, and again after a restart. It can be moved and sold while it isn't in use. Derived classes know what it does, and what
// it joins.
class BusinessFurniture : public PlacableItem {
public:
	AreaType FIELD(homeArea) = AreaType::Pen;
	bool FIELD(worksAnywhere) = false; // it joins wherever it stands; its area only rewards the player
	std::string FIELD(placedEvent); // reported with the item's numbers: "_2_1_0" follows
	bool isJoined = false; // also while the player carries it: code that looks for a free piece has to skip isObjectInteracting

	void OnSellItem() override;
	void OnAutoSellItem(float percent) override;
	void OnPlaceItemDynamically() override;
	void ThrowPickedObjects() override;
	void ResetDynamicItemColliders(bool isPlacedRight, bool enableChildColliders) override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;

protected:
	virtual std::string WhyBusy() const { return ""; } // "Washing Is In Progress": it can't be moved or sold now
	virtual void OnJoin() {} // itemsSavingProps->itemUniqueId is its number; the business gives it one if it is -1
	virtual void OnLeave() {}
	virtual void OnSetDown() {} // put down by the player in its business
	void TakeUp() override;

private:
	void Join(bool join);
	Routine BecomePassable();
};
