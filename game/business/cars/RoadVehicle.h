#pragma once
#include "engine/core/Asset.h"
#include "game/business/customers/CounterQueue.h"

#include <optional>

class Animator;
class Collider;

// Drives along its points. It halts where its place in a queue is, and goes on when it gets another one or is served.
// In CounterQueues of cars the front is the place nearest to the pump, all along one lane.
//
// It looks ahead, and never drives through anybody or anything. Whatever is in its way hears its horn: people step aside, things
// are pushed aside, and of two cars that face each other one backs up. Otherwise it drives round, or waits: for the player as
// long as he likes to stand there. At a crossing, whoever has waited for some seconds drives before those who come later.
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
	virtual void OnPlayerInWay(); // or something of his: it sounds its horn
	virtual void OnRouteEnd() {} // it stands exactly like the last point: parked, or gone for good
	virtual bool MayDriveOn() { return true; } // asked in every frame: a business may have it wait on its way

	static const std::vector<Ref<RoadVehicle>>& Awake(); // all in the scene

	Ref<Animator> anim; // "drive" is 1 while it moves
	Vec3 centre, size;  // of its body

private:
	void SetDriving(bool drives);

	struct Place { // where it is, or will be
		Vec3 position;
		Quat rotation;
		std::size_t passed = 0; // points of its way since now
	};
	struct Obstacle { // somebody on foot, or a thing: round
		Vec3 place;
		float radius = 0;
		bool isPlayer = false;
		Ref<SceneObject> object;
	};
	struct Hindrance { // one of both is in its way
		const Obstacle* obstacle = nullptr;
		Ref<RoadVehicle> car;
		float freeWay = 0; // until there
	};
	static constexpr float stride = 0.6f; // from one place of its way to the next
	static constexpr float slowSpeed = 2.5f;
	static constexpr float secondsBack = 1.5f, secondsLettingPass = 3;

	// ---- the way ahead (RoadVehicleSight.cpp)

	void MakeBody();
	void EnterRoad();
	Place Here() const { return {Object()->Position(), Object()->Rotation()}; }
	std::optional<Vec3> NextPoint(std::size_t passed) const; // none: it has arrived
	std::optional<Vec3> RestingPlace() const;
	void Move(Place& place, float length, float seconds) const;
	float SpeedNow();
	void LookAround();
	void LookAtThings();
	static bool IsLoose(const Ref<Collider>& collider);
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

	std::vector<Obstacle> things, obstacles; // around it; these, and people
	double nextLookAtThings = 0;
	std::vector<Ref<RoadVehicle>> others;
	std::vector<Place> ahead; // where it will be next
	std::size_t claimed = 0;  // so many of these places are its own
	std::size_t wanted = 0;   // and these will be, because it has waited long enough
	float claimedWay = 0, speed = 0;
	bool isOnRoad = false;

	// ---- something is in its way (RoadVehicleManners.cpp)

	void Wait(const Hindrance& hindrance);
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

	std::vector<Vec3> detour; // before it goes on to its next point
	Ref<RoadVehicle> waitsFor;
	float secondsWaited = 0, secondsBackingUp = 0;
	bool makesRoom = false; // as soon as nobody stands behind it
};

// There and back: the same points the other way round.
std::vector<Ref<SceneObject>> Reversed(std::vector<Ref<SceneObject>> route);
