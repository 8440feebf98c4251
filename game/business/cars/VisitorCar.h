#pragma once
#include "game/business/cars/RoadVehicle.h"

class Customers;
class Forecourt;
class NavObstacle;

// The car of a visitor: it parks in a bay, and drives off when the visitor's object is gone. The bays are a CounterQueue whose places have
// the children parkingPoint, where the car stands, parkingReversePoint, to which it backs out, and optionally parkingReachPoints on the
// way in. Cars wait on the road or in their bays until the Forecourt lets them drive.
class VisitorCar : public RoadVehicle {
public:
	Ref<SceneObject> FIELD(customerSpawnPoint); // beside the door, where the visitor gets out and in

	Ref<CounterQueue> bays;
	int parkingIndex = -1;
	std::vector<Ref<SceneObject>> wayOut; // from the bays along the road; empty: back the way it came
	Ref<Customers> visitor;               // outside the car; none: not out yet, or gone
	Event<> onParked;                     // raised when the car has driven into its bay; the business then lets the visitor out

	void Visit(Ref<CounterQueue> bays, int bay, const std::vector<Ref<SceneObject>>& route);       // drives from the route's first point to the bay
	void StandParked(Ref<CounterQueue> bays, int bay, const std::vector<Ref<SceneObject>>& route); // puts it into the bay at once, after a restart
	void LetOut(Ref<Customers> whom);

	void OnEveryFrame() override;
	void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) override;

protected:
	void OnRouteEnd() override;
	bool MayDriveOn() override;

private:
	enum class Stage { Coming, Parked, BackingOut, Leaving };
	void Take(Ref<CounterQueue> bays, int bay, const std::vector<Ref<SceneObject>>& route);
	void Park();

	Stage stage = Stage::Coming;
	Ref<NavObstacle> obstacle; // while it is parked, so that people walk round it
	Ref<Forecourt> forecourt;
	Ref<SceneObject> bay, mouth; // `mouth`: where the road meets the forecourt
	bool hasVisitor = false;
};
