#pragma once
#include "engine/core/Behaviour.h"

class CounterQueue;
class Customers;
class EarningBoost;

// Lets customers come while its business is open, one every few seconds, as long as a queue has room for them. They
// and the places where they appear are taken in turn. Cars may come like this too.
class Arrivals : public Behaviour {
public:
	std::vector<Ref<SceneObject>> FIELD(availableCustomers); // templates, or asleep in the scene
	std::vector<Ref<SceneObject>> FIELD(customerSpawnPoints);
	bool FIELD(comeFromAnywhere) = false; // any of these points, not one after the other
	std::vector<Ref<SceneObject>> FIELD(customerExitPoints); // none: they leave where they came
	std::vector<Ref<CounterQueue>> FIELD(queues); // one that is not active takes nobody
	float FIELD(appproxCustomerSpawnDelay) = 10;
	bool FIELD(oneForEachQueue) = false; // in that time: two open ones bring twice as many
	float FIELD(spread) = 0;     // the delay is longer or shorter by up to so much
	float FIELD(retryDelay) = 5; // after nobody could come
	Ref<EarningBoost> FIELD(boost); // doubles what they pay

	bool startSpawning = false;
	float spawningTimer = 0;
	int customersInWaiting = 0; // the player sees wherever he is how many there are in all businesses
	std::vector<Ref<SceneObject>> activeCustomers;

	void OnEveryFrame() override;

	void Open(bool open, float firstAfter = 0);
	void UpdateCustomersInWait(int change);
	Ref<SceneObject> ExitPoint() const; // any, or none

protected:
	virtual bool TrySpawnCustomer(); // false: not now. A shop asks for its stock first
	Ref<SceneObject> SpawnCustomer(Ref<CounterQueue> queue, int look = -1); // -1: the next one. Without a queue it waits to be sent
	static Ref<CounterQueue> FindQueue(const std::vector<Ref<CounterQueue>>& queues); // none: all are full

private:
	float SecondsUntilNext() const;

	int spawnedCustomerIndex = 0, spawnPointIndex = 0;
};
