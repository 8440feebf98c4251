#pragma once
#include "game/player/items/PlacableItem.h"
#include "game/player/items/TriggerArea.h"

// Furniture that works only in its business: in a TriggerArea of the type `homeArea` with the same areaId. OnJoin() registers it there
// when it is put down, and after a restart. It can be moved and sold while it isn't in use.
class BusinessFurniture : public PlacableItem {
public:
	AreaType FIELD(homeArea) = AreaType::Pen;
	bool FIELD(worksAnywhere) = false; // works outside its area too; XP and `placedEvent` still need the area
	std::string FIELD(placedEvent); // event reported when it is put down in its area; the item's numbers are added, such as "_2_1_0"
	bool isJoined = false; // also while the player carries it: code that looks for a free piece has to skip isObjectInteracting

	void OnSellItem() override;
	void OnAutoSellItem(float percent) override;
	void OnPlaceItemDynamically() override;
	void ThrowPickedObjects() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;

protected:
	virtual std::string WhyBusy() const { return ""; } // "Washing Is In Progress": it can't be moved or sold now
	virtual void OnJoin() {} // called when the piece joins its business; if itemsSavingProps->itemUniqueId is -1, give the piece a number here
	virtual void OnLeave() {}
	virtual void OnSetDown() {} // called when the player has put the piece down at a place where it works
	void TakeUp() override;
	bool WorksHere() const override { return worksAnywhere || IsHome(); }

private:
	bool IsHome() const;
	void Join(bool join);
	Routine BecomePassable();
};
