#pragma once
#include "engine/core/SceneObject.h"

class ItemPickandPlace;

// A place that hears what is put down in it: a room of the motel, a shop. Its object has the trigger collider of an area.
class ItemPlace {
public:
	virtual ~ItemPlace() = default;
	virtual Ref<SceneObject> ParentOfItems() = 0;
	virtual bool MayPlace(Ref<ItemPickandPlace>) { return true; } // returns whether the item may be put down here; if not, tells the player why
	virtual void OnPlaceItem(Ref<ItemPickandPlace> item) = 0;  // called also for items that stood there before a restart
	virtual void OnRemoveItem(Ref<ItemPickandPlace> item) = 0; // called when the item is taken up, sold or moved elsewhere
};

// Returns the smallest place there, such as a room and not its motel, or none.
Ref<ItemPlace> ItemPlaceAt(Vec3 centre, Vec3 size);
