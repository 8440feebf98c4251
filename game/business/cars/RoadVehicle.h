#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Tween.h"
#include "game/business/customers/CounterQueue.h"

#include <optional>

class Animator;
class Collider;

// A car that drives along a route of points. It stops at its place in a queue, and drives on when it gets another place or is served. In a
// CounterQueue of cars, all places lie along one lane, the front one nearest to the pump.
//
// The car doesn't drive through people, things or other cars. It pushes loose things aside. It sounds its horn, and people step aside, except
// the player. If that doesn't help, the car drives round the obstacle or waits. Of two cars that face each other, one drives round or backs
// up. At a crossing, a car that has waited for some seconds drives before cars that come later. Only a car that has waited in vain for a
// minute drives through what is in its way, except the player, since all businesses would stop behind it.
class RoadVehicle : public Behaviour, public IQueuing {
public:
	float FIELD(vehicleSpeed) = 5; // metres a second
	float FIELD(rotationSpeed) = 60; // degrees a second, and more while the next point is far
	float FIELD(reach) = 0.25f;      // metres from a point at which the car has reached it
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
	void BackOut(Ref<SceneObject> point); // drives backwards in a straight line, then calls OnRouteEnd
	void GoOn();                          // leaves the queue and drives on
	void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) override;

protected:
	virtual void OnStop() {}     // called when the car has stopped at its place in a queue; stopPointIndex 0: it is served now
	virtual void OnRouteEnd() {} // called at the last point; the car still glides exactly onto it, unless Drive() is called
	virtual bool MayDriveOn() { return true; } // called in every frame; false: the car waits where it is

	void ParkAt(Ref<SceneObject> point); // glides the last centimetres; also turns as the point faces, unless the car drives backwards
	static const std::vector<Ref<RoadVehicle>>& Awake(); // all active cars

	Ref<Animator> anim; // "drive" is 1 while it moves
	Vec3 centre, size;  // of its body, in metres

private:
	void SetDriving(bool drives);

	struct Place { // a position on its way, now or later
		Vec3 position;
		Quat rotation;
		std::size_t passed = 0; // points of the route that it has passed by then
	};
	struct Obstacle { // a person or a thing, seen as a circle
		Vec3 place;
		float radius = 0;
		bool isPlayer = false;
		Ref<SceneObject> object;
		Vec3 size = {}; // of a thing; none for people
	};
	struct Hindrance { // the obstacle or the car that is in its way
		const Obstacle* obstacle = nullptr;
		Ref<RoadVehicle> car;
		float freeWay = 0; // metres up to it
	};
	static constexpr float stride = 0.6f; // metres between two places of `ahead`
	static constexpr float slowSpeed = 2.5f;
	static constexpr float secondsBack = 1.5f, secondsLettingPass = 3;

	// ---- the way ahead (RoadVehicleSight.cpp)

	void MakeBody();
	void EnterRoad();
	Place Here() const { return {Object()->Position(), Object()->Rotation()}; }
	std::optional<Vec3> NextPoint(std::size_t passed) const; // none: the route has no further point
	std::optional<Vec3> RestingPlace() const;
	void Move(Place& place, float length, float seconds) const;
	float UpdateSpeed();
	void LookAround();
	void LookAtThings();
	static Obstacle ThingWith(const Ref<Collider>& collider);
	std::optional<Hindrance> FindInWay(float pace);
	std::optional<Hindrance> Meets(const Place& place, bool backwards) const;
	bool Covers(const Place& place, const Obstacle& obstacle, bool backwards) const;
	bool Touches(const Place& place, const RoadVehicle& other, const Place& otherPlace) const;
	float Overlap(const Place& place, const RoadVehicle& other, const Place& otherPlace) const;
	bool IsAtRest(const Place& place) const;
	bool MayStopAt(std::size_t place) const;
	std::size_t TakenBy(const RoadVehicle& other) const;
	std::size_t WhereItMayStop(std::size_t from, std::size_t to) const;

	std::vector<Obstacle> things, obstacles; // things around the car; `obstacles` also has the people
	double nextLookAtThings = 0;
	std::vector<Ref<RoadVehicle>> others;
	std::vector<Place> ahead; // the places where the car will be next
	std::size_t claimed = 0;  // how many places of `ahead` no other car may enter
	std::size_t wanted = 0;   // how many places of `ahead` are closed to cars that have waited less; 0: it hasn't waited long for traffic
	float claimedWay = 0, speed = 0;
	bool isOnRoad = false;
	Tween parking;

	// ---- obstacles (RoadVehicleManners.cpp)

	void Wait(const Hindrance& hindrance);
	bool WaitsInVain(const Hindrance& hindrance) const;
	bool WaitsFor(const RoadVehicle& other) const;
	bool IsHeldUpByTraffic() const;
	void AskToMove(const Obstacle& obstacle);
	bool PushAside(const Obstacle& thing, Vec3 step, int thingsBefore = 0) const;
	void KeepPeopleOff() const;
	bool IsBehind(const RoadVehicle& other) const;
	bool HasToMakeRoom(const RoadVehicle& other) const;
	void BackUp();
	bool FindWayRound(const Hindrance& hindrance);
	bool IsDetourFree() const;
	bool WillPass(const Place& place, const RoadVehicle& other) const;
	bool IsFree(const Place& place, bool backwards) const;

	std::vector<Vec3> detour; // points to drive round something, before the route goes on
	Ref<RoadVehicle> waitsFor;
	float secondsWaited = 0, secondsBackingUp = 0;
	float secondsInVain = 0;  // grows while the car waits in vain or backs up, and falls while it drives
	float secondsThrough = 0; // seconds left in which the car drives through everything except the player
	bool makesRoom = false; // it will back up as soon as the way behind it is free
};

std::vector<Ref<SceneObject>> Reversed(std::vector<Ref<SceneObject>> route);
