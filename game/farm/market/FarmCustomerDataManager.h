#pragma once
#include "engine/core/Behaviour.h"
#include "game/business/furniture/Stock.h"
#include "game/farm/hub/FarmPlace.h"
#include "game/farm/market/CustomerSaveableData.h"

class CustomerRack;

// Saves the market's data: what stands on its racks, which counters are bought, and how many customers the player has served.
class FarmCustomerDataManager : public Behaviour, public FarmPlace {
public:
	static inline Ref<FarmCustomerDataManager> instance;

	Shared<CustomerSaveableData> customersRelatedSaveData;
	Stock<CustomerItemData> stock;
	bool isPlayerAtCustomerMarket = false;

	void OnCreated() override { instance = this; }

	Routine InitializeData();

	void AddItemToCustomerRack(Shared<CustomerItemData> item);
	std::vector<Shared<CustomerItemData>> GenerateCustomerWishlist(); // returns one item, reserved for the customer, or nothing
	void ReleaseWishlist(const std::vector<Shared<CustomerItemData>>& wishes);
	void RemoveItemsFromStore(const std::vector<Shared<CustomerItemData>>& sold);
	std::vector<std::vector<Shared<CustomerItemData>>> GroupItemsByType() const; // returns the items that no customer has reserved

	void OnCustomerServeAtCounter(); // call it when the player has served a customer
	void UpdateAroundCustomerMarket(bool isInside);
	void UpdateGameProgressBar(bool isEntering); // shows what the market lacks
	bool IsPlayerThere() const override { return isPlayerAtCustomerMarket; }

	Ref<CustomerRack> GetRack(int rackId) const;
	Ref<SceneObject> GetItemOnRack(const CustomerItemData& item) const;
	Shared<CustomerItemData> GetItemInSlot(int rackId, int shelf, int place) const;
	bool CheckCustomerRackIsPlaced() const;
	bool HasAnyCounterUnlocked() const { return GetUnlockedCountersCount() > 0; }
	int GetUnlockedCountersCount() const;
	int GetTotalItemsInCustomerRacks() const { return int(stock.free.size()); }
	int GetItemsCountInRack(int rackId) const;
	int GetCustomerItemsCount() const { return int(customersRelatedSaveData->placedItems.size()); }
	bool IsShopReadyForCustomers() const;

private:
	static void RestoreItemData(Ref<SceneObject> object, const CustomerItemData& item);
	void SpawnSavedItemInRack(Shared<CustomerItemData> item);
};
