#pragma once
#include "game/business/customers/Arrivals.h"

class CustomerPickableGunRack;

// Sends customers to the open gun shop: those who want toys, and those who bring a broken one.
class GunShopCustomerManager : public Arrivals {
public:
	static inline Ref<GunShopCustomerManager> instance;

	std::vector<Ref<CounterQueue>> FIELD(repairQueues);

	void OnCreated() override { instance = this; }
	void OnCustomerReachedToCounter();
	bool CanAnybodyCome() const; // returns whether a customer can come to buy something
	void SpawnRepairedGunCustomer(Ref<CustomerPickableGunRack> rack, int place, int customerId); // sends the customer who brought the toy to fetch it

protected:
	bool TrySpawnCustomer() override;

private:
	int customerReachedAtCounter = 0; // customers since the map was opened
};
