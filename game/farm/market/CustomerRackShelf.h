#pragma once
#include "engine/core/Behaviour.h"
#include "game/farm/market/CustomerItemData.h"
#include "game/logistics/StockerInterfaces.h"
#include "game/player/interaction/InteractableObjects.h"

class CustomerRack;
class Label;

// One place on a shelf.
struct CustomerRackItemPlacer {
	Ref<SceneObject> itemPlacerPoint;
	bool isOccupied = false; // also while a customer carries to the counter what stood here
	Shared<CustomerItemData> placedItemProps;
	Ref<SceneObject> placedItemRef;
};

// A shelf of a market rack. It takes the kind of its first thing, and holds only that until it is empty again.
class CustomerRackShelf : public Behaviour, public InteractableObjects, public IPickableDetectorHandler, public ISellItem {
public:
	Ref<Label> FIELD(shelfItemsPriceText);
	std::vector<std::string> FIELD(joints); // of the rack's model: the places

	std::vector<CustomerRackItemPlacer> shelfItemPlacers;
	int shelfIndex = 0;
	int currentShelfItemType = -1; // a CustomerItemType; -1: empty
	int currentCatId = -1, currentSubCatId = -1, currentItemId = -1;
	std::string shelfItemName;
	Ref<CustomerRack> containingRack;

	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;
	void PickItem() override;
	bool CanPickItem() override;
	bool IsPlacedRight() override;
	void SellItem() override;

	int InitializeShelf(int index, Ref<CustomerRack> rack); // how many places it has

	bool DoesItemMatchShelf(Ref<SceneObject> item) const;
	void PlaceItem(Ref<SceneObject> item, float seconds);                            // on the first free place; it is for sale at once
	void PutBack(Shared<CustomerItemData> record, Ref<SceneObject> item, int place); // as it was saved
	void Return(int place);                                                          // what a customer had taken
	void RemoveItemFromShelf(int place);                                             // and ends the thing
	void ClearPlacerAtIndex(int place);                                              // and leaves it be

	int GetAvailableSlotCount() const;
	int GetEmptyPlacerPointIndex() const; // -1: full
	int GetTotalSlots() const { return int(shelfItemPlacers.size()); }
	Ref<SceneObject> GetShelfItemPlacerPoint(int place) const;
	Ref<SceneObject> GetItemInPlace(int place) const;

private:
	void OnPlayerPlaceItemInShelf();
	std::string WhyNot(Ref<SceneObject> item) const; // the player can't put it here, or ""
	Shared<CustomerItemData> CreateSaveData(Ref<SceneObject> item) const;
	void Occupy(Shared<CustomerItemData> record, Ref<SceneObject> item, int place);
	void UpdateShelfTracking(const CustomerItemData& record, const std::string& name);
	bool HasPlace(int place) const { return place >= 0 && place < GetTotalSlots(); }
};
