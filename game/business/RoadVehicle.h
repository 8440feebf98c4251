#pragma once
#include "engine/core/Asset.h"
#include "game/business/CounterQueue.h"

#include <optional>

class Animator;

// Drives along its points. It halts where its place in a queue is, and goes on when it gets another one or is served.
// In CounterQueues of cars the front is the place nearest to the pump, all along one lane.
//
// It looks ahead: it brakes for whoever and whatever is in its way, be it the player, people, things or other cars. Where
// nothing moves on, it sounds its horn and drives round. It waits for the player as long as he likes to stand there, and for a
// car that waits for something else, but nothing else holds it up for good.
class RoadVehicle : public Behaviour, public IQueuing {
public:
	float FIELD(vehicleSpeed) = 5;
	float FIELD(rotationSpeed) = 60; // degrees a second, and more while the next point is far
	float FIELD(reach) = 0.25f;      // so near to a point it has passed it
	SoundName FIELD(horn){"car_horn1"};

	std::vector<Ref<SceneObject>> vehicleRoute;
	std::size_t traverseCount = 0; // the next point
	Ref<SceneObject> vehicleStopPoint;
	int stopPointIndex = -1;
	bool isDriving = false, isReversing = false;

	void OnCreated() override;
	void OnEnabled() override;
	void OnDisabled() override;
	void OnEveryFrame() override;

	void Drive(const std::vector<Ref<SceneObject>>& route);
	void BackOut(Ref<SceneObject> point); // straight, and then OnRouteEnd
	void GoOn();                          // past the place where it stands
	void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) override;

protected:
	virtual void OnStop() {}     // in its queue; stopPointIndex 0: it is its turn
	virtual void OnRouteEnd() {} // it stands exactly like the last point: parked, or gone for good
	virtual bool MayDriveOn() { return true; } // asked in every frame: a business may have it wait on its way

	static const std::vector<Ref<RoadVehicle>>& Awake(); // all in the scene

	Ref<Animator> anim; // "drive" is 1 while it moves
	Vec3 centre, size;  // of its body

private:
	void SetDriving(bool drives);

	// ---- the way ahead (RoadVehicleSight.cpp)

	struct Place { // where it is, or will be
		Vec3 position;
		Quat rotation;
		std::size_t passed = 0; // points of its way since now
	};
	struct Obstacle { // round; a car is several
		Vec3 place;
		float radius = 0;
		Ref<RoadVehicle> car; // none: somebody on foot, or a thing
		bool isPlayer = false;
	};
	void MakeBody();
	Place Here() const { return {Object()->Position(), Object()->Rotation()}; }
	std::optional<Vec3> NextPoint(std::size_t passed) const; // none: it has arrived
	std::optional<Vec3> RestingPlace() const;
	void Move(Place& place, float length, float seconds) const;
	float SpeedNow();
	std::vector<Obstacle> LookAround() const;
	const Obstacle* FindInWay(const std::vector<Obstacle>& obstacles, float pace, float& freeWay) const;
	bool Covers(const Place& place, const Obstacle& obstacle) const;
	void Wait(const Obstacle& obstacle);
	bool WaitsFor(const RoadVehicle& other) const;
	bool FindWayRound(const Obstacle& obstacle);
	bool IsDetourFree() const;

	std::vector<Vec3> detour; // before it goes on to its next point
	float speed = 0, secondsWaited = 0, secondsStubborn = 0;
	Ref<RoadVehicle> waitsFor;
};

// There and back: the same points the other way round.
std::vector<Ref<SceneObject>> Reversed(std::vector<Ref<SceneObject>> route);
