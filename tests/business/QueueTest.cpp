/*
 * Checks the queues in which people and cars move up from place to place, and the cars that drive
 * to such places, wait, park and leave. Each test builds a queue out of scene points, puts people
 * or vehicles on it and lets frames run where a move takes time. Queues are compared as strings
 * with one character for each place. Cars are judged by the stops they log, by the smallest
 * distance measured on the way, or by how many have parked.
 */
#include "engine/Rooms.h"
#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/business/cars/Forecourt.h"
#include "game/business/cars/RoadVehicle.h"
#include "game/business/cars/VisitorCar.h"
#include "game/business/customers/CounterQueue.h"
#include "game/business/customers/Customers.h"
#include "tests/WorldTest.h"

class QueueTest : public WorldTest {
protected:
	QueueTest() {
		StartTweens(world);
		StartPhysics(world);
	}
	// Runs before the destructor of WorldTest, so physics ends while the base part of the fixture
	// still exists.
	~QueueTest() override { EndPhysics(); }

	static Ref<SceneObject> PointAt(float z, Ref<SceneObject> parent = none) {
		const Ref<SceneObject> point = NewObject("point", parent);
		point->SetPosition({0, 0, z});
		return point;
	}
	// Place 0 is the front at z 20, and each further place lies 5 behind the one before: 15, 10
	// and so on.
	static Ref<CounterQueue> NewQueue(int places) {
		const Ref<SceneObject> object = NewObject("queue");
		for (int i = 0; i < places; i++)
			PointAt(float(20 - 5 * i), object);
		// The queue comes after its points, since it makes its places out of the object's
		// children.
		return object->Add<CounterQueue>();
	}
	static std::string Names(const Ref<CounterQueue>& queue) {
		std::string names;
		for (const CounterPoint& place : queue->places)
			names += place.queCustomerRef ? place.queCustomerRef->name : "-";
		return names;
	}
	// The reverse of Names: each letter becomes a person on the place of its index, and "-" leaves
	// that place empty. A string shorter than the queue leaves the last places empty.
	static void Stand(const Ref<CounterQueue>& queue, const std::string& names) {
		for (int i = 0; i < int(names.size()); i++)
			if (names[std::size_t(i)] != '-')
				queue->Occupy(i, NewObject(names.substr(std::size_t(i), 1)));
	}
};

TEST_F(QueueTest, EachPersonMovesUpByOnePlace) {
	const Ref<CounterQueue> queue = NewQueue(5);
	Stand(queue, "ab-cd");
	queue->OnRemoveCustomerFromQueue();
	// b goes from place 1 to 0, c from 3 to 1 and d from 4 to 3, so 2 and 4 are empty and the
	// front one of them is offered.
	EXPECT_EQ(Names(queue), "bc-d-"); // the gap moves back, too
	EXPECT_EQ(queue->GetEmptyCounterPoint(), 2);
}

TEST_F(QueueTest, APersonWhoLeavesTheMiddleLeavesNoGap) {
	const Ref<CounterQueue> queue = NewQueue(4);
	Stand(queue, "abcd");
	// b leaves place 1: a stands before it and stays, while c and d move up.
	queue->OnRemoveCustomerFromQueue(1);
	EXPECT_EQ(Names(queue), "acd-");
}

TEST_F(QueueTest, CarsMoveUpOneAfterTheOther) {
	const Ref<CounterQueue> queue = NewQueue(4);
	queue->secondsBetween = 1;
	// With this set, c goes all the way from place 3 to place 1, and the gap it stood behind is
	// gone at the end.
	queue->closesGaps = true;
	Stand(queue, "ab-c");
	queue->OnRemoveCustomerFromQueue();
	RunFrames(15);
	// b has moved up, but c still keeps place 3, because the moves start one after the other.
	EXPECT_EQ(Names(queue), "b--c");
	EXPECT_EQ(queue->GetEmptyCounterPoint(), -1); // no car joins while others move up
	RunFrames(25);
	EXPECT_EQ(Names(queue), "bc--");
	EXPECT_EQ(queue->GetEmptyCounterPoint(), 2);
}

// Customers are served while others still move up, and new ones join.
TEST_F(QueueTest, EachCustomerHasAPlaceAndItsTurn) {
	const Ref<CounterQueue> queue = NewQueue(4);
	queue->secondsBetween = 1;
	Stand(queue, "abcd");
	std::string served;
	// Newcomers get the next letters in the order in which they join. Somebody who jumped the
	// queue would put the letters out of order, and somebody who lost the place would be missing.
	for (char next = 'e'; served.size() < 12;) {
		if (const Ref<SceneObject> first = queue->First()) {
			served += first->name;
			queue->OnRemoveCustomerFromQueue();
		}
		RunFrames(4);
		if (const int place = queue->GetEmptyCounterPoint(); place >= 0)
			queue->Occupy(place, NewObject(std::string(1, next++)));
	}
	EXPECT_EQ(served, "abcdefghijkl");
}

// The queue closes while its cars move up.
TEST_F(QueueTest, AReopenedQueueTakesCarsAgain) {
	const Ref<CounterQueue> queue = NewQueue(3);
	queue->secondsBetween = 1;
	Stand(queue, "ab");
	queue->OnRemoveCustomerFromQueue();
	RunFrames(5);
	for (const bool isOpen : {false, true})
		queue->Object()->Activate(isOpen);
	// Closing has emptied the queue, b's place included. If the interrupted move still counted,
	// the answer would stay -1 and no car could join.
	EXPECT_EQ(queue->GetEmptyCounterPoint(), 0);
}

// Writes down each stop with its place and each end of a route, so one string shows the order and
// also a call that comes twice.
class TestCar : public RoadVehicle {
public:
	std::string log;
	void OnStop() override { log += "stop" + std::to_string(stopPointIndex) + " "; }
	void OnRouteEnd() override { log += "end "; }
};
REGISTER(TestCar)

TEST_F(QueueTest, CarsStopAtTheirPlaceInSlowFrames) {
	const Ref<CounterQueue> queue = NewQueue(2); // at 20 and 15
	const Ref<TestCar> car = NewObject("car")->Add<TestCar>();
	// At 9 a second and 0.3 seconds a frame, one step can cover 2.7. The car could jump past the
	// place at 15 between two frames if its step weren't cut short.
	car->vehicleSpeed = 9;
	car->Drive({PointAt(10), PointAt(40)});
	queue->Occupy(1, car->Object());
	RunFrames(20, 0.3);
	EXPECT_EQ(car->log, "stop1 ");
	// The car gives up place 1 before it takes place 0, and so drives on from 15 to 20.
	queue->Release(car->Object());
	queue->Occupy(0, car->Object());
	RunFrames(10, 0.3);
	EXPECT_EQ(car->log, "stop1 stop0 ");
	car->GoOn();
	RunFrames(20, 0.3);
	EXPECT_EQ(car->log, "stop1 stop0 end ");
	// The last step must end exactly on the last point, not beyond it.
	EXPECT_EQ(car->Object()->Position(), (Vec3{0, 0, 40}));
}

// A car stops behind one that stands on the road, and drives on when that is gone.
TEST_F(QueueTest, CarsWaitBehindAStandingCar) {
	const Ref<TestCar> car = NewObject("car")->Add<TestCar>(), broken = NewObject("broken")->Add<TestCar>();
	broken->Object()->SetPosition({0, 0, 20});
	car->Drive({PointAt(40)});
	RunFrames(300, 0.05);
	// Positions are those of the middles, so the car halts about 5 before the broken one at 20.
	EXPECT_NEAR(car->Object()->Position().z, 15, 0.8f); // bumper to bumper
	broken->Object()->Deactivate();
	RunFrames(200, 0.05);
	EXPECT_EQ(car->log, "end ");
}

// Two cars meet on one lane, where a box lies.
TEST_F(QueueTest, CarsPassEachOtherAndPushABoxAside) {
	const Ref<TestCar> there = NewObject("there")->Add<TestCar>(), back = NewObject("back")->Add<TestCar>();
	const Ref<SceneObject> box = NewObject("box");
	box->Add<BoxCollider>();
	// Physics doesn't push a kinematic body, so the box moves only if the cars' own code moves it.
	box->Add<RigidBody>()->isKinematic = true;
	box->SetPosition({0, 0.5f, 45});
	back->Object()->SetPosition({0, 0, 30});
	back->Object()->SetRotation(Quat::FromAngles({0, 180, 0}));
	there->Drive({PointAt(60), PointAt(70)});
	back->Drive({PointAt(-20), PointAt(-30)});
	// The smallest distances of the whole drive count. Cars that drove through each other would
	// bring their middles close to 0 for a moment, which the end positions wouldn't show.
	float nearest = 100, nearestToBox = 100;
	for (int i = 0; i < 1000; i++) {
		RunFrames(1, 0.05);
		nearest = std::min(nearest, Distance(there->Object()->Position(), back->Object()->Position()));
		nearestToBox = std::min(nearestToBox, Distance(there->Object()->Position(), box->Position()));
	}
	EXPECT_EQ(there->log + back->log, "end end ");
	EXPECT_GT(nearest, 1.7f);
	EXPECT_GT(nearestToBox, 1.3f);
}

// Returns bays in an arc around their entrance at z 18.
static Ref<CounterQueue> MakeBays(int count) {
	const Ref<SceneObject> places = NewObject("bays");
	for (int i = 0; i < count; i++) {
		const Ref<SceneObject> bay = NewObject("bay", places);
		// Neighbours are turned 12 degrees apart, evenly around straight ahead: two bays stand at
		// -6 and 6, eight from -42 to 42. The position below uses this rotation, so it must be set
		// first. At a radius of 18, the middles of neighbouring bays are about 3.8 apart.
		bay->SetRotation(Quat::FromAngles({0, 12 * (float(i) - float(count - 1) / 2), 0}));
		bay->SetPosition(bay->Rotation() * Vec3{0, 0, 18} + Vec3{0, 0, 18});
		NewObject("parkingPoint", bay);
		// 7 behind the bay's middle, which is 11 from the entrance.
		NewObject("parkingReversePoint", bay)->SetLocalPosition({0, 0, -7});
	}
	places->Add<Forecourt>();
	return places->Add<CounterQueue>();
}

// Two cars park side by side, in and out through one entrance, without touching.
TEST_F(QueueTest, VisitorsParkAndLeaveInTheirTurn) {
	const Ref<CounterQueue> bays = MakeBays(2);
	std::vector<Ref<VisitorCar>> cars;
	std::vector<Ref<SceneObject>> visitors;
	float nearest = 100;
	int parked = 0;
	for (int i = 0; i < 1500; i++) {
		// The cars come in frames 0 and 100, 5 seconds apart.
		if (i % 100 == 0 && i < 200) {
			cars.push_back(NewObject("car")->Add<VisitorCar>());
			// The callback keeps its own reference to the car, since cars.back() will be another
			// one once the second car has come.
			cars.back()->onParked.Subscribe({cars.back(), [&parked, &visitors, car = cars.back()] {
				parked++;
				visitors.push_back(NewObject("visitor"));
				visitors.back()->Add<NavAgent>();
				car->LetOut(visitors.back()->Add<Customers>());
			}});
			cars.back()->Visit(bays, bays->GetEmptyCounterPoint(), {PointAt(-20), PointAt(0), PointAt(18)});
		}
		// After 30 seconds both bays are still taken, as the visitors are out. Once these are
		// gone, their cars may leave, and 45 seconds remain for that.
		if (i == 600) {
			EXPECT_EQ(bays->GetEmptyCounterPoint(), -1);
			for (const Ref<SceneObject>& visitor : visitors)
				Destroy(visitor);
		}
		RunFrames(1, 0.05);
		// A car's reference turns empty when it is destroyed, so distances are measured only while
		// both exist.
		if (cars.size() == 2 && cars[0] && cars[1])
			nearest = std::min(nearest, Distance(cars[0]->Object()->Position(), cars[1]->Object()->Position()));
	}
	EXPECT_EQ(parked, 2);
	EXPECT_GT(nearest, 1.7f);
	EXPECT_FALSE(cars[0] || cars[1]); // both are gone
	EXPECT_EQ(bays->GetEmptyCounterPoint(), 0);
}

// Cars can leave their bays although others keep coming.
TEST_F(QueueTest, ParkedCarsGetOutInTime) {
	constexpr int seconds = 300, patience = 45;
	const Ref<CounterQueue> bays = MakeBays(8);
	const std::vector<Ref<SceneObject>> wayIn = {PointAt(-20), PointAt(5), PointAt(18)}, wayOut = {PointAt(18), PointAt(5), PointAt(-20)};
	// Only the outer points move aside, the way in to x -2 and the way out to x 2. The entrance at
	// z 18 stays common to both.
	for (std::size_t i = 0; i < 2; i++) { // one lane for each direction
		wayIn[i]->SetPosition(wayIn[i]->Position() - Vec3{2, 0, 0});
		wayOut[i + 1]->SetPosition(wayOut[i + 1]->Position() + Vec3{2, 0, 0});
	}
	std::map<Ref<VisitorCar>, int> leaving; // since which second
	int parked = 0;
	for (int second = 0; second < seconds; second++) {
		if (const int bay = bays->GetEmptyCounterPoint(); bay >= 0) {
			const Ref<VisitorCar> car = NewObject("car")->Add<VisitorCar>();
			// Runs within RunFrames below, so `second` is the second in which the car parks. The
			// visitor is destroyed at once, and from then on the car wants to leave.
			car->onParked.Subscribe({car, [&, car] {
				parked++;
				leaving[car] = second;
				const Ref<SceneObject> visitor = NewObject("visitor");
				visitor->Add<NavAgent>();
				car->LetOut(visitor->Add<Customers>());
				Destroy(visitor);
			}});
			car->wayOut = wayOut;
			car->Visit(bays, bay, wayIn);
		}
		// 20 frames of 0.05 seconds make one second for each round.
		RunFrames(20, 0.05);
		for (const auto& [car, since] : leaving)
			ASSERT_TRUE(!car || second - since < patience) << "in second " << second;
	}
	// There are eight bays, so more than ten cars can only have parked if bays were used again.
	EXPECT_GT(parked, 10);
}
