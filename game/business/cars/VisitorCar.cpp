/*
 * Takes a visitor's car through its stages: coming, parked, backing out and leaving. Visit starts
 * with the first and StandParked with the second; OnEveryFrame starts the way out, and OnRouteEnd
 * moves the stage on when a drive ends. The car claims the forecourt with TryEnter before crossing
 * it, inward or outward, and gives it back with Leave.
 */
#include "game/business/cars/VisitorCar.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "game/business/cars/Forecourt.h"
#include "game/business/customers/Customers.h"

REGISTER(VisitorCar)

static constexpr float beforeMouth = 15; // metres before the forecourt at which the car waits on the road
static constexpr float behindMouth = 7;  // metres from the forecourt at which a leaving car no longer needs it

void VisitorCar::Take(Ref<CounterQueue> itsBays, int place, const std::vector<Ref<SceneObject>>& route) {
	bays = itsBays;
	forecourt = bays->Find<Forecourt>();
	mouth = route.back();
	// A way out that was set beforehand is kept.
	if (wayOut.empty())
		wayOut = Reversed(route);
	// `bay` has to be set when this returns, because Visit and StandParked read it next; only
	// UpdateEnqueueCustomerTarget sets it.
	bays->Occupy(place, Object());
}

void VisitorCar::UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) {
	parkingIndex = place;
	bay = point;
}

void VisitorCar::Visit(Ref<CounterQueue> itsBays, int place, const std::vector<Ref<SceneObject>>& route) {
	Take(itsBays, place, route);
	Object()->SetPosition(route.front()->Position());
	Object()->SetRotation(route.front()->Rotation());
	// The first point is left out, since the car already stands on it.
	std::vector<Ref<SceneObject>> way(route.begin() + 1, route.end());
	if (const Ref<SceneObject> approach = bay->Child("parkingReachPoints"))
		for (const Ref<SceneObject>& point : approach->Children())
			way.push_back(point);
	way.push_back(bay->Child("parkingPoint"));
	Drive(way);
}

void VisitorCar::StandParked(Ref<CounterQueue> itsBays, int place, const std::vector<Ref<SceneObject>>& route) {
	Take(itsBays, place, route);
	const Ref<SceneObject> point = bay->Child("parkingPoint");
	Object()->SetPosition(point->Position());
	Object()->SetRotation(point->Rotation());
	Park();
}

void VisitorCar::Park() {
	stage = Stage::Parked;
	obstacle = Object()->Add<NavObstacle>();
	obstacle->size = size;
	obstacle->centre = centre;
}

void VisitorCar::LetOut(Ref<Customers> whom) {
	visitor = whom;
	hasVisitor = true;
}

// ---- in and out over the forecourt

bool VisitorCar::MayDriveOn() {
	const float distance = Distance(Object()->Position(), mouth->Position());
	if (stage == Stage::Leaving && traverseCount > 0 && distance > behindMouth)
		forecourt->Leave(Object());
	// A coming car 20 metres from the mouth drives on without asking; from 15 metres on it needs
	// the forecourt's leave. In the other stages nothing holds it up here.
	return stage != Stage::Coming || distance > beforeMouth || forecourt->TryEnter(Object(), Forecourt::Way::In);
}

void VisitorCar::OnEveryFrame() {
	RoadVehicle::OnEveryFrame();
	// `visitor` is none both before he gets out and after he is gone, so hasVisitor tells the two
	// apart. TryEnter comes last, so that the forecourt is claimed only by a car that is ready to
	// go.
	if (stage != Stage::Parked || !hasVisitor || visitor || !forecourt->TryEnter(Object(), Forecourt::Way::Out))
		return;
	stage = Stage::BackingOut;
	Remove(obstacle);
	bays->Release(Object());
	BackOut(bay->Child("parkingReversePoint"));
}

void VisitorCar::OnRouteEnd() {
	if (stage == Stage::Coming) {
		Park();
		forecourt->Leave(Object());
		onParked.Raise();
	} else if (stage == Stage::BackingOut) {
		stage = Stage::Leaving;
		Drive(wayOut);
	} else {
		Destroy(Object());
	}
}
