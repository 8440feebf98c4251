#pragma once
#include "engine/core/SceneObject.h"
#include "game/catalogue/CategoryName.h"

// A place that holds what is put down in it, and that tools make ready: a room of the motel.
class ItemPlace {
public:
	virtual ~ItemPlace() = default;
	virtual Ref<SceneObject> ParentOfItems() = 0;
	virtual void OnRemoveItem(CategoryName category, int subCategory, int item) = 0;
	virtual void CheckIfTrashIsCleaned() = 0;
	virtual void CheckRoomProgress(bool isChanged) = 0;
};

// Whoever knows such places by the number that an item's record keeps.
class ItemPlaces {
public:
	virtual ~ItemPlaces() = default;
	virtual Ref<ItemPlace> PlaceOfNumber(int number) = 0;
	virtual Ref<ItemPlace> PlaceOfPlayer() = 0;
};

// None where there is no such place, or no such places at all.
Ref<ItemPlace> ItemPlaceOfNumber(int number);
Ref<ItemPlace> ItemPlaceOfPlayer();
