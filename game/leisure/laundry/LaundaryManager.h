#pragma once
#include "game/business/BusinessSave.h"
#include "game/leisure/laundry/BasketPlaces.h"
#include "game/progression/GameObjectiveManager.h"

class LaundaryBucket;
enum class BucketStatus;

// A saved basket. After a restart, its owner waits outside.
struct LaundryOrder : Record {
	int FIELD(orderNumber) = 0;
	BucketStatus FIELD(currentStatus){};
	BasketHolder FIELD(holder) = BasketHolder::Floor;
	int FIELD(machineId) = -1; // number of the furniture that holds the basket
	int FIELD(place) = 0;
	float FIELD(machineTimer) = 0;
	Vec3 FIELD(position); // where a basket on the floor lies
};

struct LaundarySavableData : BusinessSave {
	bool FIELD(isLaundaryPurchased) = false;        // written by older games only
	int FIELD(totalAdsWatchedForUnlockLaundry) = 0; // written by older games only
	int FIELD(customerServed) = 0;
	int FIELD(nextOrder) = 1;
	std::vector<Shared<LaundryOrder>> FIELD(orders);
};

// The laundry. Baskets come to its counters, go through a washer and a dryer, and wait on a rack for their owners.
class LaundaryManager : public Business, public KnowsGoals {
public:
	static inline Ref<LaundaryManager> instance;

	int FIELD(washingProcessCost) = 0; // what a customer pays for each basket

	Shared<LaundarySavableData> laundarySaveableData;
	std::vector<Ref<LaundaryBucket>> laundaryBuckets; // all baskets from the counter until their owners have them back

	void OnCreated() override;
	Routine InitializeLaundaryData();

	void AddNewBucket(Ref<LaundaryBucket> basket);
	void RemoveBucket(Ref<LaundaryBucket> basket); // call it when the owner has the basket back

	int CountDone(const std::string& task) const override;

protected:
	std::vector<Chore> Chores() const override;
	std::string ReadyLine() const override;
	void OnOpen(bool open, bool byPlayer) override;

private:
	void GatherOrders();
	void RestoreOrder(Shared<LaundryOrder> order);
	Ref<BasketPlaces> HolderOf(const LaundryOrder& order) const;
	bool HasMachineFor(BucketStatus status) const;

	std::vector<Shared<LaundryOrder>> lostOrders; // orders that couldn't be loaded; they stay in the save
};
