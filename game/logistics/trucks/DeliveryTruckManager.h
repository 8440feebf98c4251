#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/catalogue/ItemKey.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/ui/LessonTargets.h"

class Box;
class DeliveryTruck;
struct BoxDataToSpawn;

// A kind of truck that can be bought.
struct DeliveryTrucks {
	int FIELD(deliveryTruckId) = 0; // its place in the list
	std::string FIELD(truckname);
	int FIELD(truckPrice) = 0;
	int FIELD(deliveryCharges) = 0; // for each trip
	int FIELD(unloadingCharges) = 0; // for each trip, if the driver puts the boxes down
	int FIELD(deliveryTruckCapacity) = 1; // boxes
	SpriteName FIELD(deliveryTruckImage);
	Ref<DeliveryTruck> FIELD(deliveryTruckPrefab);
	float FIELD(remainingDeliveryTime) = 0; // seconds on the road until it arrives
};

// ---- what is saved

// One box of a truckload.
struct DeliveryTruckItems : Record {
	int FIELD(catId) = 0;
	int FIELD(subCatId) = 0;
	int FIELD(itemId) = 0;
	int FIELD(itemCount) = 1;

	ItemKey Key() const { return {CategoryName(catId), subCatId, itemId}; }
};

// A truckload that is paid for and still to be handed over.
struct PlacedDelivery : Record {
	int FIELD(deliveryTruckId) = 0;
	bool FIELD(fastDelivery) = false;   // the player has skipped the wait
	bool FIELD(deliveryReached) = false; // its truck stands in the yard
	bool FIELD(autoUnloadingDelivery) = false;
	std::vector<Shared<DeliveryTruckItems>> FIELD(deliveryItems);
};

struct PurchasedTruck : Record {
	int FIELD(_purchaseTruckId) = 0;
};

struct DeliveryTruckSaveableData : Record {
	int FIELD(deliveryCount) = 0; // finished deliveries since the game began
	bool FIELD(autoDeliveryUnloading) = true;
	bool FIELD(saveDeliverySettings) = true; // false: after a restart, autoDeliveryUnloading is on again
	int FIELD(activeTruckId) = 0;
	std::vector<Shared<PurchasedTruck>> FIELD(purchaseTruckIds);
	std::vector<Shared<PlacedDelivery>> FIELD(placedDeliveries); // the first one is on its way
};

// Sends trucks with what the player has ordered: one truckload after the other, each after a wait that can be skipped. A box that is paid
// for is either in a truckload or among the purchased items, never in both and never in none.
class DeliveryTruckManager : public Behaviour, public KnowsGoals, public LessonTargets {
public:
	static inline Ref<DeliveryTruckManager> instance;

	std::vector<DeliveryTrucks> FIELD(availabeDeliveryTruck);
	Ref<SceneObject> FIELD(TruckEntryRouteParent); // its last child is where trucks stand
	Ref<SceneObject> FIELD(TruckExitRouteParent);
	Ref<SceneObject> FIELD(deliveryItemPoint); // the first box is put down here, the others beside it
	int FIELD(firstWait) = 12;                 // seconds until the first order comes
	int FIELD(shortestWait) = 20;              // seconds until a later order comes, at least
	int FIELD(longestWait) = 40;               // seconds until a later order comes, at most
	int FIELD(BlitzAmountForSkip) = 1;         // Vavod; twice as much for a long wait

	Shared<DeliveryTruckSaveableData> truckData;
	Ref<DeliveryTruck> currentActiveTruck;

	void OnCreated() override;
	void OnEveryFrame() override;
	void InitializeDeliveryTruckManager();

	// ---- orders

	void PlaceDelivery(const std::vector<BoxDataToSpawn>& lines); // takes an order that is paid for
	bool HasLessonItem(const ItemKey& item) const override; // returns whether such an item is in a truckload
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;
	void HandOver(Ref<Box> box); // moves it from the truckload to the purchased items
	Vec3 FreeSpot(const SceneObject& box) const; // returns a place in the yard where this box has room
	void OnTruckReached();
	void OnEndDelivery(); // call when the truck has left

	// ---- the wait

	void OnBlitzBtnPressed();
	void OnRVBtnPressed();
	void OnFastDelivery();
	int GetBlitzCount(float secondsLeft) const;

	// ---- the trucks

	const DeliveryTrucks& Truck(int id) const; // for an unknown id, the first truck
	const DeliveryTrucks& ActiveTruck() const { return Truck(truckData->activeTruckId); }
	bool IsMaxCapacityTruckSelected() const;
	bool IsVehiclePurchased(int id) const;
	std::vector<std::string> GetPurchasedTruckNames() const;
	void SetActiveTruck(const std::string& name);
	bool OnPurchasedVehicle(int id); // returns false if the player lacks the money, and tells him so
	int CountDone(const std::string& task) const override;

private:
	void StartCountdown();
	void SpawnDeliveryTruck();
	bool CanSkip() const;
	void OnAdWatched();
	void OnNoAd();

	bool isDeliveryTruckInQueue = false; // true: the countdown to the next truck is running
	float deliveryTimer = 0, deliveryTruckSpawnTime = 0;
	int deliveryTruckBlitzCount = 0;
};
