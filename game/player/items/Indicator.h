#pragma once
#include "game/player/items/ItemPickandPlace.h"

// A fixed spot for one thing. It can be seen until something stands there.
class Indicator : public ItemPickandPlace {
public:
	bool FIELD(isOccupied) = false;
	Ref<SceneObject> placedItem;

	virtual void OnOccupyIndicator(Ref<SceneObject> item);
	virtual void ResetIndicator(Ref<SceneObject> heldObject); // frees the spot if this object stood there; none: frees it in any case
	virtual void EnableIndicator();
	virtual void DisablePlacedItem();
	virtual void DecreaseUsedItem() {} // overridden by spots at which something is used up
	virtual void ChangePlacedItemCollider(bool enable);
	virtual void ProcessItem() {} // overridden by spots at which something is worked on
	bool IsAlreadyOccupied() const { return isOccupied; }
};
