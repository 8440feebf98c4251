#pragma once
#include "game/business/CounterQueue.h"

class Animator;

// Drives along its points. It halts where its place in a queue is, and goes on when it gets another one or is served.
// In CounterQueues of cars the front is the place nearest to the pump, all along one lane.
class RoadVehicle : public Behaviour, public IQueuing {
public:
	float FIELD(vehicleSpeed) = 5;
	float FIELD(rotationSpeed) = 60; // degrees a second, and more while the next point is far
	float FIELD(reach) = 0.25f;      // so near to a point it has passed it

	std::vector<Ref<SceneObject>> vehicleRoute;
	std::size_t traverseCount = 0; // the next point
	Ref<SceneObject> vehicleStopPoint;
	int stopPointIndex = -1;
	bool isDriving = false, isReversing = false;

	void OnCreated() override;
	void OnEveryFrame() override;

	void Drive(const std::vector<Ref<SceneObject>>& route);
	void BackOut(Ref<SceneObject> point); // straight, and then OnRouteEnd
	void GoOn();                          // past the place where it stands
	void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) override;

protected:
	virtual void OnStop() {}     // in its queue; stopPointIndex 0: it is its turn
	virtual void OnRouteEnd() {} // it stands exactly like the last point: parked, or gone for good

	Ref<Animator> anim; // "drive" is 1 while it moves

private:
	void SetDriving(bool drives);
	void MoveVehicle(Vec3 target);
};

// There and back: the same points the other way round.
std::vector<Ref<SceneObject>> Reversed(std::vector<Ref<SceneObject>> route);
