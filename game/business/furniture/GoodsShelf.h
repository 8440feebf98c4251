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
	bool isOccupied = false; // also while a customer carries the unit to the counter
};

// A shelf of a rack, with places for goods. It holds units of one kind until it is empty again. With free hands, a long press picks up
// the whole rack; the sell button sells it.
class GoodsShelf : public Behaviour, public InteractableObjects, public IPickableDetectorHandler, public ISellItem {
public:
	Ref<Label> FIELD(shelfItemsPriceText);
	std::vector<std::string> FIELD(joints); // of the rack's model: the places, in the order in which they are filled

	std::vector<RackItemPlacers> shelfItemPlacers;
	int shelfIndex = 0;
	std::string shelfItemName; // "": it is empty
	Ref<GoodsRack> containingRack;

	void PickItem() override;
	bool CanPickItem() override;
	bool IsPlacedRight() override;
	void SellItem() override;

	virtual int InitializeShelf(int index, Ref<GoodsRack> rack); // returns the number of its places

	void RemoveItemFromShelf(int place); // frees the place and destroys the unit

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
	void ShowPrice(float price); // 0: the shelf is empty
	virtual void OnEmptied() {}
};
