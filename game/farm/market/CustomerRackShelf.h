#pragma once
#include "game/business/furniture/GoodsShelf.h"
#include "game/farm/market/CustomerItemData.h"

class CustomerRack;

// A shelf of a market rack.
class CustomerRackShelf : public GoodsShelf {
public:
	int currentShelfItemType = -1; // a CustomerItemType; -1: the shelf is empty
	int currentCatId = -1, currentSubCatId = -1, currentItemId = -1;

	void OnHoverItems() override;
	void OnInteract() override;

	bool DoesItemMatchShelf(Ref<SceneObject> item) const;
	void PlaceItem(Ref<SceneObject> item, float seconds);                            // puts a new item on the first free place, for sale
	void PutBack(Shared<CustomerItemData> record, Ref<SceneObject> item, int place); // puts an item of the saved game back
	void Return(int place);                                                          // puts back what a customer had taken
	void ClearPlacerAtIndex(int place) { Free(place); }                              // frees the place; the item itself stays

protected:
	void OnEmptied() override;

private:
	Ref<CustomerRack> Rack() const;
	void OnPlayerPlaceItemInShelf();
	std::string WhyFull() const; // returns why no place is free; "": there is one
	std::string RefusalReason(Ref<SceneObject> item) const; // returns why the player can't put the item here, or ""
	Shared<CustomerItemData> CreateSaveData(Ref<SceneObject> item) const;
	void TakeIn(Shared<CustomerItemData> record, Ref<SceneObject> item, int place);
	void UpdateShelfTracking(const CustomerItemData& record, const std::string& name);
};
