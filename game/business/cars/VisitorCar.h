#pragma once
#include "game/business/cars/RoadVehicle.h"

class Customers;
class Forecourt;
class NavObstacle;

// Brings a visitor, waits for him in a bay, and drives off when he is gone, whatever became of him. The bays are a CounterQueue
// whose places have the children parkingPoint, where the car stands, parkingReversePoint, to which it backs out, and perhaps
// parkingReachPoints on the way in. Their Forecourt tells whose turn it is; the others wait at the road or in their bays.
class VisitorCar : public RoadVehicle {
public:
	Ref<SceneObject> FIELD(customerSpawnPoint); // beside the door: there he gets out and in again

	Ref<CounterQueue> bays;
	int parkingIndex = -1;
	std::vector<Ref<SceneObject>> wayOut; // from the bays to the road and away; empty: as it came
	Ref<Customers> visitor;               // on his feet
	Event<> onParked;                     // let him out

	void Visit(Ref<CounterQueue> bays, int bay, const std::vector<Ref<SceneObject>>& route);       // from its first point to the bay
	void StandParked(Ref<CounterQueue> bays, int bay, const std::vector<Ref<SceneObject>>& route); // as it stood before a restart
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
	Ref<NavObstacle> obstacle; // while it is parked, people find a way round it
	Ref<Forecourt> forecourt;
	Ref<SceneObject> bay, mouth; // where the road meets the bays
	bool hasVisitor = false;
};
