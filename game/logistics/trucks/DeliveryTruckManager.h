#pragma once
#include "engine/core/Asset.h"
#include "game/FutureManager.h"

struct BoxDataToSpawn;

struct DeliveryTrucks {
	int deliveryTruckId = 0;
	std::string truckname;
	int deliveryCharges = 0, unloadingCharges = 0; // for each trip
	int deliveryTruckCapacity = 1;
	SpriteName deliveryTruckImage;
};

// Still to come: the trucks that bring what was ordered. While one does, GameTutorialManager::isOrderUnderWay is to be set.
class DeliveryTruckManager : public FutureManager<DeliveryTruckManager> {
public:
	DeliveryTrucks activeTruckData;
	void InitializeDeliveryTruckManager() {}
	int GetActiveTruckLimitCount() const { return activeTruckData.deliveryTruckCapacity; }
	int GetActiveTruckDeliveryCharges() const { return activeTruckData.deliveryCharges; }
	int GetActiveTruckUnloadingPrice() const { return activeTruckData.unloadingCharges; }
	bool IsAutoUnloadingEnabled() const { return false; }
	bool IsDeliverySettingsSaved() const { return false; }
	bool IsMaxCapacityTruckSelected() const { return true; }
	std::vector<std::string> GetPurchasedTruckNames() const { return {}; }
	std::string GetActiveTruckName() const { return ""; }
	void SetActiveTruck(const std::string&) {}
	void PlaceDelivery(const std::vector<BoxDataToSpawn>&) {}
	int CountPlacedDeliveries() const { return 0; }
	bool IsVehiclePurchased(int) const { return false; }
};
