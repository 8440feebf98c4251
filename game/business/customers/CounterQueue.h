#pragma once
#include "engine/core/Behaviour.h"

// Whoever can stand in a queue: a customer, a car.
class IQueuing {
public:
	virtual ~IQueuing() = default;
	virtual void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) = 0; // its place now, 0 at the front
};

// One place in a queue. Somebody holds it from the moment they set out for it.
struct CounterPoint {
	Ref<SceneObject> queuePoint;
	Ref<SceneObject> queCustomerRef;
};

// The places before a counter, a desk or a pump: the children of its object, the first one at the front. Also
// places where nobody moves up, such as a car park.
class CounterQueue : public Behaviour {
public:
	float FIELD(secondsBetween) = 0; // until the next one moves up; cars need them
	bool FIELD(closesGaps) = false;  // else everybody takes the place of the one before, and a gap moves back

	std::vector<CounterPoint> places;

	void OnCreated() override;

	int GetEmptyCounterPoint() const; // the foremost free place; -1: none
	void Occupy(int place, Ref<SceneObject> customer); // and tells the customer
	void Release(Ref<SceneObject> customer);           // nobody moves up
	Ref<SceneObject> First() const;
	void OnRemoveCustomerFromQueue(int place = 0); // who stood there is done or gives up: those behind move up

private:
	Routine MoveUp(int vacancy);

	std::vector<Routine> moves; // while they are moving up, nobody joins
};
