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
	void PlaceItem(Ref<SceneObject> item, float seconds);                            // on the first free place; it is for sale at once
	void PutBack(Shared<CustomerItemData> record, Ref<SceneObject> item, int place); // as it was saved
	void Return(int place);                                                          // what a customer had taken
	void ClearPlacerAtIndex(int place) { Free(place); }                              // and leaves it be

protected:
	void OnEmptied() override;

private:
	Ref<CustomerRack> Rack() const;
	void OnPlayerPlaceItemInShelf();
	std::string WhyFull() const; // "": it isn't
	std::string WhyNot(Ref<SceneObject> item) const; // the player can't put it here, or ""
	Shared<CustomerItemData> CreateSaveData(Ref<SceneObject> item) const;
	void TakeIn(Shared<CustomerItemData> record, Ref<SceneObject> item, int place);
	void UpdateShelfTracking(const CustomerItemData& record, const std::string& name);
};
