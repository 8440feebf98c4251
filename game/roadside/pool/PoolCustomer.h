#pragma once
#include "game/business/customers/Customers.h"

// A swimmer: pays at the counter, swims along its own path, rests beside the pool and goes. The paths are a CounterQueue.
class PoolCustomer : public Customers {
public:
	float FIELD(fee) = 5;
	float FIELD(shortestStay) = 45; // seconds
	float FIELD(longestStay) = 75;

	void BeginVisit() override { Swim(); }
	void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) override;

private:
	Routine Swim();

	Ref<SceneObject> customerPath;
};
