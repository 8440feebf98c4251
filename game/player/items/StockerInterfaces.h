#pragma once
#include "engine/core/SceneObject.h"
#include "game/catalogue/CategoryName.h"

// Interfaces between racks, shelves, boxes and the workers who carry things between them.

// Can be sold with the sell button on the screen.
class ISellItem {
public:
	virtual ~ISellItem() = default;
	virtual void SellItem() = 0;
};

// Gives the player another object when he presses and holds this one: a shelf gives him its rack.
class IPickableDetectorHandler {
public:
	virtual ~IPickableDetectorHandler() = default;
	virtual void PickItem() = 0;
	virtual bool CanPickItem() = 0;
	virtual bool IsPlacedRight() = 0;
};

// Can be carried to a rack by a worker.
class IStockerOccupyHandler {
public:
	virtual ~IStockerOccupyHandler() = default;
	virtual void OnStockerOccupyObject() = 0;
	virtual void OnStockerFreeObject() = 0;
	virtual void OnStartPlacingObject(Ref<SceneObject> rack, int shelfId) = 0; // -1: any shelf
	virtual bool CanStockerOccupyObject() = 0;
	virtual bool IsItemOccupiedByStocker() = 0;
	virtual int GetObjectsCount() = 0;
	virtual CategoryName GetObjectCategory() = 0;
	virtual int GetObjectSubCategory() = 0;
	virtual int GetObjectItemID() = 0;
	virtual int GetObjectItemStage() = 0;
};

// A rack that a worker fills.
class IStockerRackOccupyHandler {
public:
	virtual ~IStockerRackOccupyHandler() = default;
	virtual void OnStockerOccupyRack() = 0;
	virtual void OnStockerFreeRack() = 0;
	virtual bool CanStockerOccupyRack() = 0;
	virtual bool CanStockerPlaceItem(CategoryName category, int subCategoryId) = 0;
	virtual int GetRemainingPlaceCount() = 0;
	virtual Ref<SceneObject> GetRackStandingPoint() = 0;
};

// A rack whose shelves take boxes one at a time.
class IRackHandler {
public:
	virtual ~IRackHandler() = default;
	virtual void OnPlaceItemOnShelf(int shelfIndex) = 0;
};

// A delivery rack whose products the player unloads onto a store rack.
class ISuperStoreItem {
public:
	virtual ~ISuperStoreItem() = default;
	virtual void PlaceItemsInRack(Ref<SceneObject> rack, int shelfId) = 0;
	virtual bool IsPlacingProducts() = 0;
};
