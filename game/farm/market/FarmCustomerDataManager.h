#pragma once
#include "engine/core/Behaviour.h"
#include "game/farm/market/CustomerSaveableData.h"

class CustomerRack;

// The market's books: what stands on its racks, which of that nobody has wished for yet, and whom the player served.
// A thing is open, then claimed by a customer's wish, and gone once it is paid for. Claims aren't saved: after a
// restart everything stands on its shelf and is open.
class FarmCustomerDataManager : public Behaviour {
public:
	static inline Ref<FarmCustomerDataManager> instance;

	Shared<CustomerSaveableData> customersRelatedSaveData;
	std::vector<Shared<CustomerItemData>> tempAvailableCustomerItems; // open
	bool isDataInitialized = false, isPlayerAtCustomerMarket = false;

	void OnCreated() override { instance = this; }

	Routine InitializeData();
	void SaveData(bool saveOnLeaving);

	void AddItemToCustomerRack(Shared<CustomerItemData> item);
	std::vector<Shared<CustomerItemData>> GenerateCustomerWishlist(); // one open thing, now claimed; or nothing
	void ReleaseWishlist(const std::vector<Shared<CustomerItemData>>& wishes);
	void RemoveItemsFromStore(const std::vector<Shared<CustomerItemData>>& sold);
	std::vector<std::vector<Shared<CustomerItemData>>> GroupItemsByType() const; // the open things

	void OnCustomerServeAtCounter(); // by the player
	void UpdateAroundCustomerMarket(bool isInside);
	void UpdateGameProgressBar(bool isEntering); // what the market lacks

	Ref<CustomerRack> GetRack(int rackId) const;
	Ref<SceneObject> GetItemOnRack(const CustomerItemData& item) const;
	Shared<CustomerItemData> GetItemInSlot(int rackId, int shelf, int place) const;
	bool CheckCustomerRackIsPlaced() const;
	bool HasAnyCounterUnlocked() const { return GetUnlockedCountersCount() > 0; }
	int GetUnlockedCountersCount() const;
	int GetTotalItemsInCustomerRacks() const { return int(tempAvailableCustomerItems.size()); }
	int GetItemsCountInRack(int rackId) const;
	int GetCustomerItemsCount() const { return int(customersRelatedSaveData->placedItems.size()); }
	bool IsShopReadyForCustomers() const;

private:
	static void RestoreItemData(Ref<SceneObject> object, const CustomerItemData& item);
	void SpawnSavedItemInRack(Shared<CustomerItemData> item);
};
