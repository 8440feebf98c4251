#pragma once
#include "engine/core/SceneObject.h"

class ItemPickandPlace;

// A place that hears what is put down in it: a room of the motel, a shop. Its object has the trigger collider of an area.
class ItemPlace {
public:
	virtual ~ItemPlace() = default;
	virtual Ref<SceneObject> ParentOfItems() = 0;
	virtual bool MayPlace(Ref<ItemPickandPlace>) { return true; } // tells the player why not
	virtual void OnPlaceItem(Ref<ItemPickandPlace> item) = 0;  // or it stands there since the last time
	virtual void OnRemoveItem(Ref<ItemPickandPlace> item) = 0; // taken up, sold or moved elsewhere
};

// Of several the smallest: a room, not its motel. None: it is no such place.
Ref<ItemPlace> ItemPlaceAt(Vec3 centre, Vec3 size);
