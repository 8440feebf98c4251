/*
 * Answers questions about trucks, storage and restockers with fixed values, and accepts orders and
 * settings without acting on them. Only activeTruckData holds values that can change; three
 * getters of DeliveryTruckManager pass them on.
 */
#pragma once
#include "engine/core/Asset.h"
#include "game/FutureManager.h"

// Delivery trucks, the storage room and its restockers, as other rooms call them.

struct BoxDataToSpawn;

// As constructed, a truck charges 0 for delivery and unloading and has a capacity of 1, so the
// getters return 0, 0 and 1 until activeTruckData is written to.
struct DeliveryTrucks {
	int deliveryTruckId = 0;
	std::string truckname;
	int deliveryCharges = 0, unloadingCharges = 0; // for each trip
	int deliveryTruckCapacity = 1;
	SpriteName deliveryTruckImage;
};
class DeliveryTruckManager : public FutureManager<DeliveryTruckManager> {
public:
	DeliveryTrucks activeTruckData;
	int GetActiveTruckLimitCount() const { return activeTruckData.deliveryTruckCapacity; }
	int GetActiveTruckDeliveryCharges() const { return activeTruckData.deliveryCharges; }
	int GetActiveTruckUnloadingPrice() const { return activeTruckData.unloadingCharges; }
	bool IsAutoUnloadingEnabled() const { return false; }
	bool IsDeliverySettingsSaved() const { return false; }
	// True whatever capacity activeTruckData holds, unlike the other yes-or-no queries of this
	// class, which answer false.
	bool IsMaxCapacityTruckSelected() const { return true; }
	std::vector<std::string> GetPurchasedTruckNames() const { return {}; }
	std::string GetActiveTruckName() const { return ""; }
	void SetActiveTruck(const std::string&) {}
	// Drops the order: CountPlacedDeliveries still returns 0 afterwards.
	void PlaceDelivery(const std::vector<BoxDataToSpawn>&) {}
	int CountPlacedDeliveries() const { return 0; }
	bool IsVehiclePurchased(int) const { return false; }
};
class DeliveryTruckUIManager : public FutureManager<DeliveryTruckUIManager> {
public:
	void OnDeliveryTabPressed() {}
	void UpdateAutoUnloading(bool) {}
	void UpdateSettingSave(bool) {}
};
class StorageRoomManager : public FutureManager<StorageRoomManager> {
public:
	// The co_return makes this a coroutine with nothing to wait for; without it, the body would
	// have to return a Routine object.
	Routine InitializeStorageRoom() { co_return; }
	bool OnPurchaseStorageRoom() { return false; }
	void OpenStorageDoor() {}
	void RemoveRackPlacedItem(int, int, Ref<SceneObject>) {}
};
class StoreRestockerManager : public FutureManager<StoreRestockerManager> {
public:
	void EnableAllStoreRestockerUponRequiredLevelReached() {}
	void EnableRestockerRV() {}
};
