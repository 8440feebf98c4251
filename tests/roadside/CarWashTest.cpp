#include "engine/render/DirtMask.h"
#include "game/business/customers/Arrivals.h"
#include "game/business/customers/CounterQueue.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/roadside/carwash/CarWashShed.h"
#include "game/roadside/carwash/CarWasherManager.h"
#include "game/roadside/carwash/CarWasherVehicle.h"
#include "game/roadside/carwash/WaterGun.h"
#include "game/shell/PlayerDataManager.h"
#include "game/ui/UIController.h"
#include "tests/FarmTest.h"

// An open car wash, to which only the tests bring cars.
class CarWashTest : public FarmTest {
protected:
	static void SetUpTestSuite() {
		world.emplace(PROJECT "/content");
		farm.emplace(*world, "beach-wash", "maps/beach");
		Wash()->arrivals->Open(false);
	}
	static constexpr float eyeHeight = 1.65f;

	static Ref<CarWasherManager> Wash() { return CarWasherManager::instance; }
	static int Money() { return PlayerDataManager::instance->playerData->Money(); }

	static Ref<CarWasherVehicle> BringCar(Ref<CarWashShed> shed, Ref<SceneObject> kind) {
		const CounterPoint& place = shed->queue->places[0];
		const Ref<SceneObject> car = Spawn(kind, place.queuePoint->Position(), place.queuePoint->Rotation());
		car->Activate();
		shed->queue->Occupy(0, car);
		farm->RunUntil([&] { return bool(shed->CarAtWashPoint()); }, 5);
		farm->Run(1); // the car finds out where a jet can reach it
		return car->Find<CarWasherVehicle>();
	}
	static void TakeAway(Ref<CarWashShed> shed, Ref<CarWasherVehicle> car) {
		shed->queue->Release(car->Object());
		Destroy(car->Object());
		farm->Run(0.1f);
	}
};

// Walks around the car and moves the jet up and down on all its sides.
TEST_F(CarWashTest, EveryKindOfCarCanBeWashedClean) {
	const Ref<CarWashShed> shed = Wash()->carWashShed[1];
	for (const Ref<SceneObject>& kind : Wash()->arrivals->availableCustomers) {
		const Ref<CarWasherVehicle> car = BringCar(shed, kind);
		ASSERT_TRUE(shed->CarAtWashPoint()) << kind->name;
		const int before = Money();
		std::vector<Ref<SceneObject>> places = shed->washerPetrolPoints->Children();
		places.push_back(shed->washPoints->Child(0)); // behind the car
		for (const Ref<SceneObject>& place : places) {
			const Vec3 nozzle = place->Position() + Vec3{0, eyeHeight, 0}, way = car->Object()->Position() - nozzle;
			const Quat towards = Quat::Facing(Vec3{way.x, 0, way.z});
			for (float down = -10; down < 60; down += 6)
				car->Wash(nozzle, towards * Quat::FromAngles({down, -70, 0}), towards * Quat::FromAngles({down, 70, 0}));
		}
		EXPECT_NE(car->vehicleStatus, CarWasherVehicleStatus::Washing) << kind->name << " stays dirty: " << car->Find<DirtMask>()->Cleaned();
		EXPECT_EQ(Money() - before, Wash()->washPrice) << kind->name;
		TakeAway(shed, car);
	}
}

TEST_F(CarWashTest, AWasherWhoTakesHisGunLeavesThePlayersToolItsReach) {
	UIController::instance->OnClickToolsButton("Paint Brush");
	const float reach = PlayerInteraction::instance->toolDistance;
	EXPECT_GT(reach, 0);
	const Ref<WaterGun> gun = Wash()->carWashShed[1]->gun;
	gun->TakeByWorker(NewObject("hand"));
	EXPECT_EQ(PlayerInteraction::instance->toolDistance, reach);
	gun->HangBack();
	EXPECT_EQ(PlayerInteraction::instance->toolDistance, reach);
	UIController::instance->OnPressDeactivateAllToolsButton();
	farm->Run(1);
}

// The player may leave one shed in the same moment in which he enters the other one.
TEST_F(CarWashTest, WalkingFromShedToShedKeepsTheHint) {
	const Ref<CarWashShed> sheds[] = {Wash()->carWashShed[0], Wash()->carWashShed[1]};
	const BusinessStatus before = std::exchange(sheds[0]->record->status, BusinessStatus::Ready);
	for (const int first : {0, 1}) {
		const Vec3 from = sheds[first]->Object()->Position(), to = sheds[1 - first]->Object()->Position();
		for (const float way : {0.f, 0.45f, 0.55f, 1.f}) {
			const Vec3 place = Lerp(from, to, way);
			farm->Look(place.x, place.z + 5, 0, 0);
		}
		EXPECT_TRUE(UIController::instance->areaProgressCntnr->IsActiveInScene()) << "from shed " << first;
	}
	sheds[0]->record->status = before;
}

TEST_F(CarWashTest, ThePlayerLeavesNoGunMarkedBehindHim) {
	const Ref<SceneObject> gun = Wash()->carWashShed[1]->gun->Object();
	farm->Look(gun->Position().x, gun->Position().z, 0, 0);
	Highlight(gun, true); // as the shed does when a car waits
	farm->Look(0, 10, 0, 0);
	EXPECT_FALSE(IsHighlighted(*gun));
}

// A long car waits before each shed. Clean cars have to turn between them to the way out.
TEST_F(CarWashTest, CleanCarsPassThoseThatWait) {
	constexpr float stopsBefore = 0.24f; // metres before its place at which a car stops
	const std::vector<Ref<CarWashShed>>& sheds = Wash()->carWashShed;
	sheds[0]->queue->Object()->Activate(); // this shed is still for sale
	for (const Ref<SceneObject>& car : Wash()->arrivals->activeCustomers)
		Destroy(car);
	farm->Look(0, 10, 0, 0); // from afar
	for (const Ref<CarWashShed>& shed : sheds) {
		const Ref<SceneObject> point = shed->queue->places[1].queuePoint;
		Spawn(Template("beach/cars/wash/CarCamper"), point->Position() + Vec3{0, 0, stopsBefore}, point->Rotation())->Activate();
	}
	for (const Ref<SceneObject>& kind : Wash()->arrivals->availableCustomers)
		for (const Ref<CarWashShed>& shed : sheds) {
			const Ref<CarWasherVehicle> car = BringCar(shed, kind);
			car->SetDirtMaskToBlack(false);
			EXPECT_TRUE(farm->RunUntil([&] { return car->Object()->Position().z > -20; }, 30)) << kind->name << " of " << shed->Object()->name;
			TakeAway(shed, car);
		}
}
