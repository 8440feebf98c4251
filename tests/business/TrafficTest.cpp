#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Model.h"
#include "game/business/cars/RoadVehicle.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/logistics/trucks/DeliveryTruckManager.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/staff/EmployeeManager.h"
#include "tests/FarmTest.h"

#include <cmath>

// The town's traffic: cars drive through nothing, unless they would get stuck.
class TrafficTest : public FarmTest {
protected:
	using Car = Ref<RoadVehicle>;

	static std::vector<Car> CarsInTown() {
		std::vector<Car> cars = Scene()->FindAllBelow<RoadVehicle>();
		std::erase_if(cars, [](const Car& car) { return !car->Object()->IsActiveInScene() || !car->Find<Model>(); });
		return cars;
	}

	// ---- whether cars touch

	struct Body {
		Vec3 middle, right, forward;
		float halfWidth, halfLength;
	};
	static Body BodyOf(const Car& car) {
		const Ref<Model> model = car->Find<Model>();
		const Vec3 low = model->BoundsLow(), high = model->BoundsHigh();
		const Quat turn = car->Object()->Rotation();
		return {car->Object()->Position() + turn * ((low + high) * 0.5f), turn * Vec3{1, 0, 0}, turn * Vec3{0, 0, 1}, (high.x - low.x) / 2, (high.z - low.z) / 2};
	}
	static bool Touch(const Body& a, const Body& b) {
		const auto isBetween = [&](Vec3 axis) {
			const auto reach = [&](const Body& body) { return std::abs(Dot(body.right, axis)) * body.halfWidth + std::abs(Dot(body.forward, axis)) * body.halfLength; };
			return reach(a) + reach(b) < std::abs(Dot(b.middle - a.middle, axis));
		};
		return !isBetween(a.right) && !isBetween(a.forward) && !isBetween(b.right) && !isBetween(b.forward);
	}
	static bool IsIn(const Body& body, Vec3 place) {
		const Vec3 way = place - body.middle;
		return std::abs(Dot(way, body.right)) < body.halfWidth && std::abs(Dot(way, body.forward)) < body.halfLength && std::abs(way.y) < 2;
	}
};

class WholeTownTest : public TrafficTest {
protected:
	static void SetUpTestSuite() {
		world.emplace(PROJECT "/content");
		SeedRandom(1);
		farm.emplace(*world, "beach-traffic", "maps/beach");
	}
	static void Hire(int department, int workplaces) {
		for (int i = 0; i < workplaces; i++)
			EmployeeManager::instance->SpawnNewEmployee(department, 1, i, 1'000'000);
	}
};

TEST_F(WholeTownTest, NoCarTouchesAnotherOrGetsStuck) {
	constexpr int seconds = 200, patience = 90;
	Hire(2, 4);
	Hire(9, 2);
	Hire(10, 1);
	const Ref<DeliveryTruckManager> trucks = DeliveryTruckManager::instance;
	const Ref<GasStationManager> station = GasStationManager::instance;
	struct Seen { Vec3 place; int secondsStanding = 0; };
	std::map<Car, Seen> seen;
	for (int second = 0; second < seconds; second++) {
		if (trucks->truckData->placedDeliveries.empty())
			trucks->PlaceDelivery({{GameManager::instance->GetItem(CategoryName::Food, 0, 0), 1}});
		trucks->OnFastDelivery();
		if (second % 60 == 0 && !station->IsAlreadyFuelOrdered())
			station->FillTank();
		farm->RunUntil([] { return false; }, 1);
		const std::vector<Car> cars = CarsInTown();
		for (const Car& car : cars) {
			const std::string who = Format("{0} at {1} {2} in second {3}", car->Object()->name, car->Object()->Position().x, car->Object()->Position().z, second);
			const Body body = BodyOf(car);
			for (const Car& other : cars)
				ASSERT_TRUE(other == car || !(car->isDriving || other->isDriving) || !Touch(body, BodyOf(other))) << who << " touches " << other->Object()->name;
			Seen& last = seen[car];
			last.secondsStanding = car->isDriving && Distance(last.place, car->Object()->Position()) < 0.05f ? last.secondsStanding + 1 : 0;
			last.place = car->Object()->Position();
			ASSERT_LT(last.secondsStanding, patience) << who;
		}
	}
	EXPECT_GT(trucks->truckData->deliveryCount, 1);
	EXPECT_GT(station->gasData->servedCustomers, 5);
}

// A car that always waits.
class WaitingCar : public RoadVehicle {
	bool MayDriveOn() override { return false; }
};
REGISTER(WaitingCar)

// Cars on the coast road, where no business is open yet.
class RoadTest : public TrafficTest {
protected:
	static void SetUpTestSuite() { Start("maps/beach"); }
	void TearDown() override {
		for (const Car& car : CarsInTown())
			Destroy(car->Object());
		farm->Run(0.1f);
	}
	static constexpr float lane = 3.2f;

	template<class Vehicle = RoadVehicle>
	static Car Send(const std::vector<Vec3>& way) {
		std::vector<Ref<SceneObject>> route;
		for (std::size_t i = 0; i < way.size(); i++) {
			route.push_back(NewObject("point"));
			route[i]->SetPosition(way[i]);
			route[i]->SetRotation(Quat::Facing(i > 0 ? way[i] - way[i - 1] : way[1] - way[0]));
		}
		const Ref<SceneObject> car = NewObject("car");
		car->SetPosition(way[0]);
		car->SetRotation(route[0]->Rotation());
		car->Add<Model>()->model = ModelName{"guestCarVan"};
		const Car driver = car->Add<Vehicle>();
		driver->Drive({route.begin() + 1, route.end()});
		return driver;
	}
	static Car Send(float from, float to) { return Send({{from, 0.05f, lane}, {to, 0.05f, lane}}); }
	static bool Arrives(const Car& car, const std::function<bool()>& isHit) {
		for (int i = 0; i < 600 && car->isDriving; i++) {
			farm->Run(0.1f);
			EXPECT_FALSE(isHit());
			if (isHit())
				return false;
		}
		return !car->isDriving;
	}
};

// The second car enters the road behind the first one. When the start is free again, a third car must not come before it.
TEST_F(RoadTest, CarsEnterTheRoadInTheirOrder) {
	const Car first = Send(30, 50), second = Send(30, 50);
	Destroy(first->Object());
	farm->Run(0.1f);
	const Car third = Send(30, 50);
	EXPECT_LT(third->Object()->Position().x, second->Object()->Position().x);
}

TEST_F(RoadTest, PeopleStepAsideAndThingsArePushedAside) {
	for (const char* what : {"beach/people/Swimmer", "items/BoxMiddle", "beach/goods/GroceryRack"}) {
		const Car car = Send(30, 50);
		car->UpdateEnqueueCustomerTarget(0, car->vehicleRoute.back()); // so that it keeps its lane
		const Ref<SceneObject> thing = Spawn(Template(what), {40, 0.1f, lane});
		thing->Activate();
		EXPECT_TRUE(Arrives(car, [&] { return IsIn(BodyOf(car), thing->Position()); })) << what;
		Destroy(thing);
		TearDown();
	}
}

// A box lies on the right of the lane, against a wall. A rack stands across the lane, with its back to the border of the map, which only cars
// pass.
TEST_F(RoadTest, ThingsBesideAWallArePushedAside) {
	struct Case {
		const char* thing;
		float aside, turn; // metres to the left of the lane's middle; degrees
		Vec3 wall, size;
	};
	for (const Case& one : {
			 Case{"items/BoxMiddle", -0.7f, 0, {40, 1, lane - 2}, {20, 2, 2}},
			 Case{"beach/goods/StorageRack", 0, 90, {45.5f, 1, lane}, {10, 2, 20}}}) {
		const Car car = Send(30, 50);
		car->UpdateEnqueueCustomerTarget(0, car->vehicleRoute.back());
		const Ref<SceneObject> thing = Spawn(Template(one.thing), {40, 0.1f, lane + one.aside}, Quat::FromAngles({0, one.turn, 0})), wall = NewObject("wall");
		thing->Activate();
		wall->SetPosition(one.wall);
		wall->Add<BoxCollider>()->size = one.size;
		farm->Run(0.1f);
		EXPECT_TRUE(Arrives(car, [&] { return IsIn(BodyOf(car), thing->Position()); })) << one.thing;
		Destroy(thing);
		Destroy(wall);
		TearDown();
	}
}

// A rack fills a lane between two walls, or a parked car blocks it. No rule of the road helps, and all traffic would stop.
TEST_F(RoadTest, ACarThatWaitsInVainDrivesThrough) {
	constexpr float patience = 90; // seconds
	for (const bool isCar : {false, true}) {
		const Ref<SceneObject> thing = isCar ? Send(42, 50)->Object() : Spawn(Template("beach/goods/GroceryRack"), {40, 0.1f, lane});
		thing->Activate();
		if (isCar)
			thing->Find<RoadVehicle>()->Drive({});
		const Car car = Send(30, 50);
		car->UpdateEnqueueCustomerTarget(0, car->vehicleRoute.back());
		const Ref<SceneObject> walls[] = {NewObject("wall"), NewObject("wall")};
		for (const int side : {0, 1}) {
			walls[side]->SetPosition({40, 1, lane + (side == 0 ? 1.8f : -1.8f)});
			walls[side]->Add<BoxCollider>()->size = {20, 2, 2};
		}
		farm->Run(20);
		EXPECT_TRUE(car->isDriving);
		EXPECT_TRUE(farm->RunUntil([&] { return !car->isDriving; }, patience)) << isCar;
		for (const Ref<SceneObject>& object : {thing, walls[0], walls[1]})
			Destroy(object);
		TearDown();
	}
}

// The player stands on the road for more than a minute. Afterwards, the car must not drive through people who are in its way.
TEST_F(RoadTest, ACarThatWaitedForThePlayerStillStopsForPeople) {
	const Car car = Send(30, 60);
	car->UpdateEnqueueCustomerTarget(0, car->vehicleRoute.back());
	farm->Look(38, lane, 0, 0);
	farm->Run(80);
	const Ref<SceneObject> person = Spawn(Template("beach/people/Swimmer"), {46, 0.1f, lane});
	person->Activate();
	farm->Look(0, 20, 0, 0);
	EXPECT_TRUE(Arrives(car, [&] { return IsIn(BodyOf(car), person->Position()); }));
	Destroy(person);
}

// In a bend, a person who only steps to the car's side still stands in its way.
TEST_F(RoadTest, PeopleStepAsideInABend) {
	const Car car = Send({{36, 0.05f, lane}, {38, 0.05f, lane}, {39, 0.05f, lane - 12}});
	car->UpdateEnqueueCustomerTarget(0, car->vehicleRoute.back());
	const Ref<SceneObject> person = Spawn(Template("beach/people/Swimmer"), {39.2f, 0.1f, lane - 4});
	person->Activate();
	EXPECT_TRUE(Arrives(car, [&] { return IsIn(BodyOf(car), person->Position()); }));
	Destroy(person);
}

// The player stands before a sharp bend. If a car drove round him, it would miss the bend, and could get stuck between parked cars.
TEST_F(RoadTest, ACarDoesntDriveRoundThePlayerPastABend) {
	const Car car = Send({{30, 0.05f, lane}, {42, 0.05f, lane}, {48, 0.05f, lane - 14}});
	farm->Look(38, lane, 0, 0);
	farm->Run(80);
	EXPECT_LT(car->Object()->Position().x, 38);
	farm->Look(0, 20, 0, 0);
	EXPECT_TRUE(Arrives(car, [] { return false; }));
}

// People cross the road just when a car comes.
TEST_F(RoadTest, PeopleDontWalkIntoACar) {
	for (int i = 0; i < 8; i++) {
		const Car car = Send(30, 50);
		const Ref<SceneObject> person = Spawn(Template("beach/people/Swimmer"), {40, 0.1f, lane + 2 + 0.5f * float(i)});
		person->Activate();
		person->Find<NavAgent>()->GoTo({40, 0.1f, lane - 5});
		EXPECT_TRUE(Arrives(car, [&] { return IsIn(BodyOf(car), person->Position()); })) << i;
		Destroy(person);
		TearDown();
	}
}

TEST_F(RoadTest, ACarGlidesToItsParkingPlace) {
	const Car car = Send({{30, 0.05f, lane}, {45, 0.05f, lane}, {50, 0.05f, lane + 1}});
	const Ref<SceneObject> end = car->vehicleRoute.back();
	Vec3 before = car->Object()->Position();
	for (int frame = 0; frame < 500; frame++) {
		farm->Run(0.02f);
		const Vec3 now = car->Object()->Position();
		ASSERT_LT(Distance(before, now), 0.11f) << "hops in frame " << frame;
		before = now;
	}
	EXPECT_LT(Distance(before, end->Position()), 0.001f);
}

TEST_F(RoadTest, OfTwoCarsThatFaceEachOtherOneGivesWay) {
	const Car cars[] = {Send(25, 60), Send(60, 25)};
	const auto touch = [&] { return Touch(BodyOf(cars[0]), BodyOf(cars[1])); };
	EXPECT_TRUE(Arrives(cars[0], touch));
	EXPECT_TRUE(Arrives(cars[1], touch));
}

TEST_F(RoadTest, ACarThatFacesSeveralGivesWay) {
	std::vector<Car> cars = {Send(60, -60)};
	for (int i = 0; i < 4; i++)
		cars.push_back(Send(30 - 6 * float(i), 100 - 6 * float(i)));
	const auto touch = [&] { return std::any_of(cars.begin() + 1, cars.end(), [&](const Car& car) { return Touch(BodyOf(cars[0]), BodyOf(car)); }); };
	for (const Car& car : cars)
		EXPECT_TRUE(Arrives(car, touch));
}

// A car waits before a bend, and another one crosses its way.
TEST_F(RoadTest, AWaitingCarLetsOthersPass) {
	const Car waiting = Send<WaitingCar>({{30, 0.05f, lane}, {31, 0.05f, lane}, {40, 0.05f, lane - 10}});
	farm->Run(1);
	const Car passing = Send({{34, 0.05f, lane + 12}, {34, 0.05f, lane - 18}});
	EXPECT_TRUE(Arrives(passing, [&] { return Touch(BodyOf(waiting), BodyOf(passing)); }));
}

// A car turns from a yard onto a busy road.
TEST_F(RoadTest, TheCarThatHasWaitedLongestDrivesFirst) {
	constexpr float between = 1.3f, patience = 30; // seconds
	const auto next = [] {
		Send(0, 65);
		farm->Run(between);
		for (const Car& car : CarsInTown())
			if (!car->isDriving)
				Destroy(car->Object());
	};
	for (int i = 0; i < 15; i++)
		next();
	const Car turning = Send({{40, 0.05f, 15}, {40, 0.05f, 7}, {42, 0.05f, lane}, {60, 0.05f, lane}});
	for (float time = 0; time < patience && turning; time += between)
		next();
	EXPECT_FALSE(turning);
}
