/*
 * Plays through the service at the pumps, with the tests in the place of the player and of the
 * traffic. A car is put at a pump, the nozzle goes into it, the pump runs, and hanging the nozzle
 * back settles the bill. Attendants, hints, thieves and fuel orders are checked around this path.
 * The world is loaded once and shared by the tests, so money, nozzles and cars carry over unless a
 * test puts them back.
 */
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "game/business/EarningBoost.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/Arrivals.h"
#include "game/business/customers/CounterQueue.h"
#include "game/motel/security/BusinessTheftStrategy.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/roadside/gas/FuelMachine.h"
#include "game/roadside/gas/FuelNozel.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/roadside/gas/GasStationVehicle.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"
#include "tests/FarmTest.h"

#include <set>

// An open gas station with two pumps and five units of fuel. Three of these were in an unpaid car when the game ended. Only the tests
// bring cars.
class GasStationTest : public FarmTest {
protected:
	static void SetUpTestSuite() {
		world.emplace(PROJECT "/content");
		SeedRandom(1);
		farm.emplace(*world, "beach-pumps", "maps/beach");
		// Has to be read here, because SetUp overwrites the reserve before the first test.
		fuelAtStart = Station()->gasData->reserveGas;
		// Arrivals are closed before the cars are removed, so that no new ones take their places.
		Station()->arrivals->Open(false);
		for (const Ref<SceneObject>& car : Station()->arrivals->activeCustomers)
			Destroy(car);
	}
	void SetUp() override { Station()->gasData->reserveGas = 5; }
	// Also runs after a failed ASSERT, so a pump left running can't drain the tank of the next
	// test.
	void TearDown() override {
		Pump(0)->StopFueling();
		Pump(1)->StopFueling();
	}

	static inline float fuelAtStart = 0;

	static Ref<GasStationManager> Station() { return GasStationManager::instance; }
	static Ref<FuelMachine> Pump(int number) { return Station()->fillingPoints[std::size_t(number)].fuelMachine; }
	static int Money() { return PlayerDataManager::instance->playerData->Money(); }

	// Occupies the first place of the pump, which therefore has to be free. The short run lets the
	// car notice that it has arrived.
	static Ref<GasStationVehicle> CarAt(Ref<FuelMachine> pump) {
		const Ref<SceneObject> car = Spawn(Station()->arrivals->availableCustomers[0], pump->fuelStopPoints->places[0].queuePoint->Position());
		car->Activate();
		pump->fuelStopPoints->Occupy(0, car);
		farm->Run(0.1f);
		return car->Find<GasStationVehicle>();
	}
	static Ref<Employee> HireAttendant() {
		constexpr int attendants = 2, fast = 2;
		EmployeeManager::instance->SpawnNewEmployee(attendants, fast, 0, 100);
		// The newest worker is the last in the list. He arrives at once, so the tests don't wait
		// for his way to work.
		const Ref<Employee> attendant = EmployeeManager::instance->Workers(attendants).back();
		attendant->ArriveAtOnce();
		return attendant;
	}
	static void TakeAway(Ref<GasStationVehicle> car) {
		// The place is released while the car still exists; afterwards the next car can occupy it.
		car->fuelMachine->fuelStopPoints->Release(car->Object());
		Destroy(car->Object());
		farm->Run(3);
	}
};

TEST_F(GasStationTest, ACarPaysForItsFuelIfItGotEnough) {
	struct Case { float delivered; bool isDoubled; int pays; };
	// The target is 10, and 9 is enough while 8.9 isn't. A unit costs 2, so 9 units make 18, or 36
	// when doubled, and 12.3 units make 24.6, which is paid as 25.
	for (const Case& one : {Case{8.9f, false, 0}, Case{9, false, 18}, Case{12.3f, false, 25}, Case{9, true, 36}}) {
		const Ref<GasStationVehicle> car = CarAt(Pump(0));
		ASSERT_TRUE(car->IsVehicleAtStation());
		car->targetFuel = 10;
		Pump(0)->boost->doubleEarningState = one.isDoubled ? DoubleEarning::Double : DoubleEarning::NotValid;
		Pump(0)->boost->remDoubleEarningTime = 100;
		const int before = Money();
		Pump(0)->fuelNozel->InjectInto(car);
		// Set while the nozzle is in the car, so that hanging it back finds this amount instead of
		// what a pump delivered.
		car->currentDeliveredFuel = one.delivered;
		Pump(0)->fuelNozel->HangBack();
		EXPECT_EQ(Money() - before, one.pays) << one.delivered;
		// A car that has paid is no longer at the station, while one with too little fuel stays.
		EXPECT_EQ(car->IsVehicleAtStation(), one.pays == 0);
		TakeAway(car);
	}
}

TEST_F(GasStationTest, UnpaidFuelIsBackInTheTankAfterARestart) {
	// Two units were left in the tank, and the three from the unpaid car came back to it.
	EXPECT_EQ(fuelAtStart, 5);
}

TEST_F(GasStationTest, ALockedPumpChecksTheMoneyBeforeTheLevel) {
	const Ref<SceneObject> noCash = UIController::instance->notEnoughCashPanel;
	const Shared<PlayerData> player = PlayerDataManager::instance->playerData;
	const int money = player->playerCoin, level = std::exchange(player->playerLevel, 1);
	// With the exact price in hand only the low level stands in the way, so the panel about money
	// stays shut. The rich case comes first because nothing closes the panel between the rounds.
	for (const bool isRich : {true, false}) {
		player->playerCoin = isRich ? Pump(3)->sign->Price() : 10;
		Pump(3)->OnInteract();
		EXPECT_EQ(noCash->IsActive(), !isRich);
		EXPECT_FALSE(Pump(3)->sign->isUnlocked);
	}
	noCash->Deactivate();
	player->playerCoin = money;
	player->playerLevel = level;
}

// The nozzle hangs beside the pump, where a finger may just miss it.
TEST_F(GasStationTest, ATapThatMissesTheNozzleDoesntBuyItsPump) {
	const Ref<PlayerInteraction> player = PlayerInteraction::instance;
	const Ref<SceneObject> nozzle = Pump(2)->fuelNozel->Object();
	const Collider::Bounds bounds = nozzle->Find<Collider>()->WorldBounds();
	const Vec3 stand = Pump(2)->fuelMachinePoint->Position(), middle = bounds.Centre();
	// The side of the pump on which the nozzle hangs, so that the offsets below count outwards
	// from its far end: -0.03 is still on the nozzle and 0.03 is past it.
	const float outwards = middle.z > Pump(2)->Object()->Position().z ? 1 : -1;
	farm->Look(stand.x, stand.z, 30, Quat::Facing(middle - stand).ToAngles().y);
	for (const auto& [beside, isMeant] : {std::pair(-0.03f, true), {0.03f, false}}) { // metres from the nozzle's end
		Vec2 finger;
		ASSERT_TRUE(player->playerCamera->ToScreen({middle.x, middle.y, middle.z + outwards * (bounds.Size().z / 2 + beside)}, finger));
		// The first tap ends with the nozzle as the chosen object, so the player looks away before
		// the next one.
		player->LookAway();
		player->OnPress(finger);
		player->LookAtPressed();
		EXPECT_EQ(player->interactingObj == nozzle, isMeant) << beside;
		farm->Run(0.1f);
	}
}

// The pumps stand back to back, so the player is within reach of both.
TEST_F(GasStationTest, TheHintBelongsToTheNearerPump) {
	const Ref<GasStationVehicle> cars[] = {CarAt(Pump(0)), CarAt(Pump(1))};
	// Only the second car has a nozzle in it, so the two pumps call for different hints.
	Pump(1)->fuelNozel->InjectInto(cars[1]);
	// Goes there and back, so the hint has to change in both directions.
	for (const int nearer : {0, 1, 0}) {
		const Vec3 place = Pump(nearer)->fuelMachinePoint->Position();
		farm->Look(place.x, place.z, 0, 0);
		EXPECT_EQ(UIController::instance->areaProgressText->text, nearer == 0 ? "Tap On Fuel Machine To Pick Nozzle" : "Tap On Fuel Machine To Start Fueling");
	}
	for (int i = 0; i < 2; i++) {
		Pump(i)->fuelNozel->HangBack();
		TakeAway(cars[i]);
	}
}

// The attendant starts the pump again when the player has stopped it. Then the player finishes the service.
TEST_F(GasStationTest, ThePlayerMayServeWhereAnAttendantWorks) {
	const Ref<FuelMachine> pump = Pump(0);
	const Ref<FuelNozel> nozel = pump->fuelNozel;
	const auto isFueling = [&] { return pump->isFueling; };
	const Ref<Employee> attendant = HireAttendant();
	const Vec3 place = pump->fuelMachinePoint->Position();
	farm->Look(place.x, place.z - 2, 0, 0);
	const Ref<GasStationVehicle> car = CarAt(pump);
	car->targetFuel = 3;

	ASSERT_TRUE(farm->RunUntil(isFueling, 30));
	// The pump is running, so this stops it.
	pump->OnInteract();
	// The attendant has to leave the pump alone for at least his serving time before he starts it
	// again.
	farm->Run(attendant->servingTime);
	EXPECT_FALSE(pump->isFueling) << "the attendant doesn't wait";
	ASSERT_TRUE(farm->RunUntil(isFueling, 10));

	// Nine tenths of the target of 3 are 2.7, so above 2.8 the car pays when the nozzle is taken
	// out.
	ASSERT_TRUE(farm->RunUntil([&] { return car->currentDeliveredFuel > 2.8f; }, 10));
	const int before = Money();
	pump->OnInteract();
	nozel->OnInteract();
	EXPECT_GT(Money(), before);
	// Long enough for the attendant to interfere, but the nozzle has to stay with the player.
	farm->Run(5);
	EXPECT_EQ(nozel->toolPlace, ToolPlace::Player);
	attendant->OnEndDuty();
	pump->OnInteract();
	farm->Run(0.5f); // the nozzle glides back
}

TEST_F(GasStationTest, APumpWithoutItsAttendantIsThePlayersAgain) {
	const Ref<FuelMachine> pump = Pump(0);
	const Vec3 place = pump->fuelMachinePoint->Position();
	farm->Look(place.x, place.z - 2, 0, 0);
	const Ref<GasStationVehicle> car = CarAt(pump);
	const Ref<Employee> attendant = HireAttendant();
	ASSERT_TRUE(farm->RunUntil([&] { return pump->isFueling; }, 30));
	attendant->OnEndDuty();
	// Checked without a frame in between: the hint changes as soon as the attendant goes. The
	// nozzle is still in the car, so only the start is missing.
	EXPECT_EQ(UIController::instance->areaProgressText->text, "Tap On Fuel Machine To Start Fueling");
	pump->fuelNozel->HangBack();
	TakeAway(car);
}

TEST_F(GasStationTest, AnAttendantWhoLeavesStopsOnlyAWatchedPump) {
	const Ref<FuelMachine> pump = Pump(0);
	const Ref<GasStationVehicle> car = CarAt(pump);
	pump->fuelNozel->InjectInto(car);
	for (const bool isWatched : {false, true}) {
		const Ref<Employee> attendant = HireAttendant();
		ASSERT_TRUE(farm->RunUntil([&] { return attendant->employeestate == Employeestate::Serving; }, 30));
		pump->OnInteract(); // the player starts the pump while the attendant comes
		// Without this time he leaves before he has taken over the pump, and it runs on. After
		// three seconds he watches it, and his leaving stops it.
		farm->Run(isWatched ? 3 : 0);
		attendant->OnEndDuty();
		EXPECT_EQ(pump->isFueling, !isWatched);
		// In the first round the pump is still running, and the second has to begin with a stopped
		// one.
		pump->StopFueling();
	}
	pump->fuelNozel->HangBack();
	TakeAway(car);
}

TEST_F(GasStationTest, ThePlayerTakesNoNozzleAtTheTrolley) {
	// The trolley comes first, so the loop ends with the player off it and the nozzle in his hand.
	for (const bool isAtTrolley : {true, false}) {
		GameController::instance->SetTrolleyMounting(isAtTrolley);
		Pump(0)->OnInteract();
		EXPECT_EQ(Pump(0)->fuelNozel->toolPlace, isAtTrolley ? ToolPlace::Rest : ToolPlace::Player);
	}
	Pump(0)->fuelNozel->HangBack();
}

TEST_F(GasStationTest, ThievesAlsoRobAClosedStation) {
	const Ref<BusinessTheftStrategy> thefts = Scene()->FindBelow<BusinessTheftStrategy>();
	Station()->Open(false);
	std::set<std::string> robbed;
	// One call names one target, so many are needed to see which places can be chosen.
	for (int i = 0; i < 50; i++)
		robbed.insert(thefts->TryReserve(none)->targetPoint->name);
	EXPECT_TRUE(robbed.contains("rob1.gas"));
	EXPECT_FALSE(robbed.contains("rob0.supermarket")) << "it isn't bought";
}

TEST_F(GasStationTest, PumpsShareTheFuelInTheTank) {
	const Ref<GasStationVehicle> cars[] = {CarAt(Pump(0)), CarAt(Pump(1))};
	for (int i = 0; i < 2; i++) {
		Pump(i)->fuelNozel->InjectInto(cars[i]);
		ASSERT_TRUE(Pump(i)->StartFueling());
	}
	farm->Run(20);
	// Both pumps draw from the same 5 units. Together the cars get exactly that much, however it
	// is divided.
	EXPECT_NEAR(cars[0]->currentDeliveredFuel + cars[1]->currentDeliveredFuel, 5, 0.001f);
	EXPECT_EQ(Station()->gasData->reserveGas, 0);
	EXPECT_LT(cars[0]->waitTime, 1) << "the car loses patience with the nozzle in it";
}

TEST_F(GasStationTest, AnOrderIsPaidOnceAndFitsIntoTheTank) {
	const int before = Money();
	// 5 in the tank and 496 more would be 501, which doesn't fit.
	EXPECT_FALSE(Station()->OrderFuel(496));
	EXPECT_TRUE(Station()->OrderFuel(100));
	// The same order is refused now because the first is still on its way. The money below shows
	// that it was charged once, at 1 for each unit.
	EXPECT_FALSE(Station()->OrderFuel(100));
	EXPECT_EQ(Money(), before - 100);
	EXPECT_TRUE(farm->RunUntil([] { return !Station()->IsAlreadyFuelOrdered(); }, 60));
	EXPECT_FLOAT_EQ(Station()->gasData->reserveGas, 105);

	PlayerDataManager::instance->playerData->playerCoin = 300; // less than a full tank costs, so half the money is spent
	Station()->FillTank();
	EXPECT_EQ(Money(), 150);
}
