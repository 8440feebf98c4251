#pragma once
#include "game/player/items/PlacableItem.h"
#include "game/player/items/TriggerArea.h"

// Furniture or a machine that works only in its business: in the TriggerArea of that type with its areaId. Put down there it joins; it
// can be moved and sold while it isn't in use, and is found there again after a restart. What it does, and with whom it
// joins, is told by its class.
class BusinessFurniture : public PlacableItem {
public:
	AreaType FIELD(homeArea) = AreaType::Pen;
	bool FIELD(worksAnywhere) = false; // it joins wherever it stands; its area only rewards the player
	std::string FIELD(placedEvent); // followed by what it is, in numbers: "_2_1_0"
	bool isJoined = false; // also while it is carried about: whoever looks for a free one skips isObjectInteracting

	void OnSellItem() override;
	void OnAutoSellItem(float percent) override;
	void OnPlaceItemDynamically() override;
	void ThrowPickedObjects() override;
	void ResetDynamicItemColliders(bool isPlacedRight, bool enableChildColliders) override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;

protected:
	virtual std::string WhyBusy() const { return ""; } // "Washing Is In Progress": nobody may move or sell it now
	virtual void OnJoin() {} // itemsSavingProps->itemUniqueId is its number, -1 until its business gives one
	virtual void OnLeave() {}
	virtual void OnSetDown() {} // by the player, where it works
	void TakeUp() override;

private:
	void Join(bool join);
	Routine BecomePassable();
};
