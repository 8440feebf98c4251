#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/items/StockerInterfaces.h"

class GoodsRack;
class Label;

// One place on a shelf.
struct RackItemPlacers {
	Ref<SceneObject> itemPlacerPoint;
	Ref<SceneObject> placedItemRef;
	bool isOccupied = false; // also while a customer carries to the counter what stood here
};

// A shelf of a rack for goods, with its places. It takes the kind of its first unit, and holds only that until it is empty
// again. Looked at with free hands, it is the rack that is meant.
class GoodsShelf : public Behaviour, public InteractableObjects, public IPickableDetectorHandler, public ISellItem {
public:
	Ref<Label> FIELD(shelfItemsPriceText);
	std::vector<std::string> FIELD(joints); // of the rack's model: the places, as they are filled

	std::vector<RackItemPlacers> shelfItemPlacers;
	int shelfIndex = 0;
	std::string shelfItemName; // "": it is empty
	Ref<GoodsRack> containingRack;

	void PickItem() override;
	bool CanPickItem() override;
	bool IsPlacedRight() override;
	void SellItem() override;

	virtual int InitializeShelf(int index, Ref<GoodsRack> rack); // how many places it has

	void RemoveItemFromShelf(int place); // and ends the unit

	int GetTotalSlots() const { return int(shelfItemPlacers.size()); }
	int GetAvailableSlotCount() const;
	int GetEmptyPlacerPointIndex() const; // -1: full
	int GetProductsPercentage() const;
	Ref<SceneObject> GetShelfItemPlacerPoint(int place) const;
	Ref<SceneObject> GetItemInPlace(int place) const;

protected:
	bool HasPlace(int place) const { return place >= 0 && place < GetTotalSlots(); }
	void Occupy(int place, Ref<SceneObject> unit);
	bool Free(int place); // false: nothing stood there
	void ShowPrice(float price); // 0: there is nothing to buy
	virtual void OnEmptied() {}
};
