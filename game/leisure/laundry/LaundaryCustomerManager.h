#pragma once
#include "game/business/customers/Arrivals.h"

class Label;
class LaundaryBucket;
class LaundaryCustomer;

// Lets people bring clothes while a counter has room for them: one at a time until the first has got his back.
class LaundaryCustomerManager : public Arrivals {
public:
	static inline Ref<LaundaryCustomerManager> instance;

	Ref<SceneObject> FIELD(LaundaryCustomerWaitingPoint); // there they are out of sight
	Ref<LaundaryBucket> FIELD(defaultBucketPrefab);
	std::vector<Ref<Label>> FIELD(counterNumbers); // who is served: on both sides of the screen on the counter

	void OnCreated() override { instance = this; }

	Ref<LaundaryBucket> SpawnOrder(int orderNumber); // a customer and his basket
	Ref<LaundaryCustomer> GetCustomerAtCounter() const; // none: nobody is there yet
	void ShowNumberAtCounter(const std::string& number) const;

protected:
	bool TrySpawnCustomer() override;
};
