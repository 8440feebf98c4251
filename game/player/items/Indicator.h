#pragma once
#include "game/player/items/ItemPickandPlace.h"

// A fixed spot for one thing. It shows where that goes until something stands there, and knows what does.
class Indicator : public ItemPickandPlace {
public:
	bool FIELD(isOccupied) = false;
	Ref<SceneObject> placedItem;

	virtual void OnOccupyIndicator(Ref<SceneObject> item);
	virtual void ResetIndicator(Ref<SceneObject> heldObject); // it was taken; none: whatever stood there
	virtual void EnableIndicator();
	virtual void DisablePlacedItem();
	virtual void DecreaseUsedItem() {} // for spots at which something is used up
	virtual void ChangePlacedItemCollider(bool enable);
	virtual void ProcessItem() {} // or worked on
	bool IsAlreadyOccupied() const { return isOccupied; }
};
