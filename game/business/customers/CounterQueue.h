#pragma once
#include "engine/core/Behaviour.h"

// Something that can stand in a queue: a customer or a car.
class IQueuing {
public:
	virtual ~IQueuing() = default;
	virtual void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) = 0; // tells it its new place, 0 at the front
};

// One place in a queue. A customer holds it already on the way there.
struct CounterPoint {
	Ref<SceneObject> queuePoint;
	Ref<SceneObject> queCustomerRef;
};

// The places before a counter, a desk or a pump: the children of its object, the first one at the front. Also
// used for places where nobody moves up, such as a car park.
class CounterQueue : public Behaviour {
public:
	float FIELD(secondsBetween) = 0; // seconds until the next one moves up; cars need them
	bool FIELD(closesGaps) = false;  // true: all move up without gaps; false: each takes the place of the one ahead, so that gaps remain

	std::vector<CounterPoint> places;

	void OnCreated() override;

	int GetEmptyCounterPoint() const; // the foremost free place; -1: none, or customers are still moving up
	void Occupy(int place, Ref<SceneObject> customer); // tells the customer its place
	void Release(Ref<SceneObject> customer);           // nobody moves up
	Ref<SceneObject> First() const;
	void OnRemoveCustomerFromQueue(int place = 0); // frees the place; those behind it move up

private:
	Routine MoveUp(int vacancy);

	std::vector<Routine> moves; // while one runs, nobody joins the queue
};
