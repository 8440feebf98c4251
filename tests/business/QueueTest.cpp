#include "engine/Rooms.h"
#include "engine/core/Register.h"
#include "game/business/CounterQueue.h"
#include "game/business/RoadVehicle.h"
#include "tests/WorldTest.h"

class QueueTest : public WorldTest {
protected:
	QueueTest() { StartTweens(world); }

	static Ref<SceneObject> PointAt(float z, Ref<SceneObject> parent = none) {
		const Ref<SceneObject> point = NewObject("point", parent);
		point->SetPosition({0, 0, z});
		return point;
	}
	static Ref<CounterQueue> NewQueue(int places) {
		const Ref<SceneObject> object = NewObject("queue");
		for (int i = 0; i < places; i++)
			PointAt(float(20 - 5 * i), object);
		return object->Add<CounterQueue>();
	}
	static std::string Names(const Ref<CounterQueue>& queue) {
		std::string names;
		for (const CounterPoint& place : queue->places)
			names += place.queCustomerRef ? place.queCustomerRef->name : "-";
		return names;
	}
	static void Stand(const Ref<CounterQueue>& queue, const std::string& names) {
		for (int i = 0; i < int(names.size()); i++)
			if (names[std::size_t(i)] != '-')
				queue->Occupy(i, NewObject(names.substr(std::size_t(i), 1)));
	}
};

TEST_F(QueueTest, PeopleTakeThePlaceBefore) {
	const Ref<CounterQueue> queue = NewQueue(5);
	Stand(queue, "ab-cd");
	queue->OnRemoveCustomerFromQueue();
	EXPECT_EQ(Names(queue), "bc-d-"); // and a gap moves back
	EXPECT_EQ(queue->GetEmptyCounterPoint(), 2);
}

TEST_F(QueueTest, WhoGivesUpLeavesNoGap) {
	const Ref<CounterQueue> queue = NewQueue(4);
	Stand(queue, "abcd");
	queue->OnRemoveCustomerFromQueue(1);
	EXPECT_EQ(Names(queue), "acd-");
}

TEST_F(QueueTest, CarsFollowOneByOne) {
	const Ref<CounterQueue> queue = NewQueue(4);
	queue->secondsBetween = 1;
	queue->closesGaps = true;
	Stand(queue, "ab-c");
	queue->OnRemoveCustomerFromQueue();
	RunFrames(15);
	EXPECT_EQ(Names(queue), "b--c");
	EXPECT_EQ(queue->GetEmptyCounterPoint(), -1); // nobody joins while they move
	RunFrames(25);
	EXPECT_EQ(Names(queue), "bc--");
	EXPECT_EQ(queue->GetEmptyCounterPoint(), 2);
}

class TestCar : public RoadVehicle {
public:
	std::string log;
	void OnStop() override { log += "stop" + std::to_string(stopPointIndex) + " "; }
	void OnRouteEnd() override { log += "end "; }
};
REGISTER(TestCar)

TEST_F(QueueTest, CarsHaltAlsoInSlowFrames) {
	const Ref<CounterQueue> queue = NewQueue(2); // at 20 and 15
	const Ref<TestCar> car = NewObject("car")->Add<TestCar>();
	car->vehicleSpeed = 9;
	car->Drive({PointAt(10), PointAt(40)});
	queue->Occupy(1, car->Object());
	RunFrames(20, 0.3);
	EXPECT_EQ(car->log, "stop1 ");
	queue->Release(car->Object());
	queue->Occupy(0, car->Object());
	RunFrames(10, 0.3);
	EXPECT_EQ(car->log, "stop1 stop0 ");
	car->GoOn();
	RunFrames(20, 0.3);
	EXPECT_EQ(car->log, "stop1 stop0 end ");
	EXPECT_EQ(car->Object()->Position(), (Vec3{0, 0, 40}));
}
