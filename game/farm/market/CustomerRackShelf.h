#pragma once
#include "game/business/furniture/GoodsShelf.h"
#include "game/farm/market/CustomerItemData.h"

class CustomerRack;

// A shelf of a market rack.
class CustomerRackShelf : public GoodsShelf {
public:
	int currentShelfItemType = -1; // a CustomerItemType; -1: empty
	int currentCatId = -1, currentSubCatId = -1, currentItemId = -1;

	void OnHoverItems() override;
	void OnInteract() override;

	bool DoesItemMatchShelf(Ref<SceneObject> item) const;
	void PlaceItem(Ref<SceneObject> item, float seconds);                            // on the first free place, where it is for sale at once
	void PutBack(Shared<CustomerItemData> record, Ref<SceneObject> item, int place); // from the saved game
	void Return(int place);                                                          // puts back what a customer had taken
	void ClearPlacerAtIndex(int place) { Free(place); }                              // the item itself stays

protected:
	void OnEmptied() override;

private:
	Ref<CustomerRack> Rack() const;
	void OnPlayerPlaceItemInShelf();
	std::string WhyFull() const; // "": there is a free place
	std::string RefusalReason(Ref<SceneObject> item) const; // returns why the player can't put it here, or ""
	Shared<CustomerItemData> CreateSaveData(Ref<SceneObject> item) const;
	void TakeIn(Shared<CustomerItemData> record, Ref<SceneObject> item, int place);
	void UpdateShelfTracking(const CustomerItemData& record, const std::string& name);
};
