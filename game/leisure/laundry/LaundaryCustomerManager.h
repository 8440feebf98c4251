#pragma once
#include "game/business/customers/Arrivals.h"

class Label;
class LaundaryBucket;
class LaundaryCustomer;

// Sends customers while a counter has room for their clothes: one at a time until the first customer has been served.
class LaundaryCustomerManager : public Arrivals {
public:
	static inline Ref<LaundaryCustomerManager> instance;

	Ref<SceneObject> FIELD(LaundaryCustomerWaitingPoint); // customers wait here, hidden, until their clothes are clean
	Ref<LaundaryBucket> FIELD(defaultBucketPrefab);
	std::vector<Ref<Label>> FIELD(counterNumbers); // show the number of the order that is served, on both sides of the counter's screen

	void OnCreated() override { instance = this; }

	Ref<LaundaryBucket> SpawnOrder(int orderNumber); // makes a customer and his basket
	Ref<LaundaryCustomer> GetCustomerAtCounter() const; // none: nobody is there yet
	void ShowNumberAtCounter(const std::string& number) const;

protected:
	bool TrySpawnCustomer() override;
};
