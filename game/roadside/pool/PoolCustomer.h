#pragma once
#include "game/business/Customers.h"

// A swimmer: pays at the counter, swims along its own path, rests beside the pool and goes. The paths are a CounterQueue.
class PoolCustomer : public Customers {
public:
	void BeginVisit() override { Swim(); }
	void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) override;

private:
	Routine Swim();

	Ref<SceneObject> customerPath;
};
