#pragma once
#include "engine/core/Behaviour.h"

class CounterQueue;
class Customers;
class EarningBoost;

// Lets customers come while a business is open: one every few seconds, as long as a queue has room. Their looks and the places where they
// appear are taken in turn. Cars may arrive in this way, too.
class Arrivals : public Behaviour {
public:
	std::vector<Ref<SceneObject>> FIELD(availableCustomers); // templates, or inactive objects in the scene
	std::vector<Ref<SceneObject>> FIELD(customerSpawnPoints);
	bool FIELD(comeFromAnywhere) = false; // true: at random points; false: in turn
	std::vector<Ref<SceneObject>> FIELD(customerExitPoints); // empty: they leave where they came
	std::vector<Ref<CounterQueue>> FIELD(queues); // an inactive one takes nobody
	float FIELD(appproxCustomerSpawnDelay) = 10; // seconds until the next customer
	bool FIELD(oneForEachQueue) = false; // true: customers come twice as often with two open queues
	float FIELD(spread) = 0;     // seconds by which the delay may be longer or shorter
	float FIELD(retryDelay) = 5; // seconds until the next try if nobody could come
	Ref<EarningBoost> FIELD(boost); // doubles what they pay

	bool startSpawning = false;
	float spawningTimer = 0;
	int customersInWaiting = 0; // shown to the player, summed up for all businesses
	std::vector<Ref<SceneObject>> activeCustomers;

	void OnEveryFrame() override;

	void Open(bool open, float firstAfter = 0);
	void UpdateCustomersInWait(int change);
	Ref<SceneObject> ExitPoint() const; // a random one; none: there are no exit points

protected:
	virtual bool TrySpawnCustomer(); // false: nobody can come now. Shops check their stock, too
	Ref<SceneObject> SpawnCustomer(Ref<CounterQueue> queue, int look = -1); // look -1: the next in turn. Without a queue, the caller says where to go
	static Ref<CounterQueue> FindQueue(const std::vector<Ref<CounterQueue>>& queues); // none: all are full

private:
	float SecondsUntilNext() const;

	int spawnedCustomerIndex = 0, spawnPointIndex = 0;
};
