/*
 * Runs a loaded farm in simulated time and checks that milking recovers when a worker leaves or
 * when a rack or station can't be used. Each test builds its own world, changes the set-up through
 * the manager singletons and then lets the worker's and the cow's own logic react. farm.RunUntil
 * advances the game until a state or a bottle count is reached, or until its time is over. The
 * worker, station and rack are looked up again on each use, which matters once a test has replaced
 * the worker.
 */
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "engine/ui/Widgets.h"
#include "game/business/UnlockSign.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/animals/CowAI.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/market/FarmCustomerManager.h"
#include "game/farm/milk/CraftedItem.h"
#include "game/farm/milk/CraftedItemManager.h"
#include "game/farm/milk/DairyCowEmployee.h"
#include "game/farm/milk/DairyCowEmployeeManager.h"
#include "game/farm/milk/MilkPen.h"
#include "game/farm/milk/MilkingStationData.h"
#include "game/farm/pens/PensManager.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"
#include "tests/PlayedFarm.h"

#include <gtest/gtest.h>

// A cow, a milking station with its worker, and a rack for milk.
class MilkTest : public testing::Test {
protected:
	// The members world and farm are constructed before this body runs, so the manager exists by
	// now. Customers could take bottles from the rack that the tests count.
	MilkTest() { FarmCustomerManager::instance->Disable(); } // no customers come

	// Reads the list on each call, so after Replace() it gives whoever is first by then. at()
	// throws if nobody is employed.
	static Ref<DairyCowEmployee> Worker() { return DairyCowEmployeeManager::instance->employees.at(0); }
	static Ref<MilkingStationData> Station() { return PensManager::instance->GetMilkPen(4)->GetStationById(0); }
	static Ref<CustomerRack> Rack() { return FarmManager::instance->GetFirstItemOfType<CustomerRack>(FarmContainerType::CustomerRack); }
	// Returns false if the worker doesn't reach the step within 90 seconds of game time.
	bool RunUntilWorker(DairyEmployeeState step) {
		return farm.RunUntil([step] { return Worker()->dairyState == step; }, 90);
	}
	static void Replace() { // sends the worker home and hires another one
		// Held in a local, because Worker() may name somebody else after OnEndDuty().
		const Ref<DairyCowEmployee> worker = Worker();
		worker->OnEndDuty();
		// Checked before the next worker is hired, since a reservation left behind could keep that
		// one from the same bottle or rack.
		EXPECT_TRUE(worker->reserved.IsEmpty());
		EmployeeManager::instance->SpawnNewEmployee(0, 0, 0, 1);
	}

	// Must be declared before farm, which is constructed from it and has to be destroyed first.
	World world{PROJECT "/content"};
	PlayedFarm farm{world, "dairy"};
};

TEST_F(MilkTest, ABottleThatIsNotDeliveredReturnsToItsStation) {
	EXPECT_EQ(Worker()->employeestate, Employeestate::Waiting) << "a saved worker has to come from the road again";
	ASSERT_TRUE(RunUntilWorker(DairyEmployeeState::MovingToRack));
	// Kept here, because after Replace() the current bottle is that of the new worker.
	const Ref<CraftedItem> bottle = Worker()->currentBottle;
	EXPECT_TRUE(Rack()->isStockerOccupyRack);
	Replace();
	EXPECT_TRUE(bottle->CanEmployeePick());
	EXPECT_FALSE(bottle->IsReserved());
	EXPECT_FALSE(Rack()->isStockerOccupyRack);
	// The station lists both bottles of the milking, including the one that was already on its
	// way.
	EXPECT_EQ(Station()->GetSpawnedBottleIds().size(), 2u);
	EXPECT_LT(Distance(bottle->Object()->Position(), Station()->Object()->Position()), 2);
	bottle->rb->AddImpulse({3, 1, 0}); // as if an animal ran into it
	const Vec3 place = bottle->Object()->Position();
	farm.Run(0.5f);
	EXPECT_LT(Distance(bottle->Object()->Position(), place), 0.01f);
	// The limit is long because the new worker first has to arrive and then brings both bottles.
	EXPECT_TRUE(farm.RunUntil([] { return Rack()->placedItemsCount == 2; }, 240));
	EXPECT_TRUE(CraftedItemManager::instance->saveData->items.empty());
	EXPECT_TRUE(farm.RunUntil([] { return Station()->isOccupied; }, 90)) << "no cow comes after the bottles are gone";
}

// No worker was hired for the second station.
TEST_F(MilkTest, AWorkerAlsoMilksACowAtAStationWithoutAWorker) {
	const Ref<MilkPen> pen = PensManager::instance->GetMilkPen(4);
	const Ref<MilkingStationData> other = pen->GetStationById(1);
	other->lock->Unlock();
	// The station that has a worker comes first while it is free. The other one is only offered
	// once isOccupied is set on the first.
	EXPECT_EQ(pen->GetAvailableMilkingStation(AnimalType::Cow), Station());
	Station()->isOccupied = true;
	EXPECT_EQ(pen->GetAvailableMilkingStation(AnimalType::Cow), other);
	EXPECT_TRUE(farm.RunUntil([&] { return other->GetSpawnedBottleIds().size() == 2; }, 120));
}

TEST_F(MilkTest, ACowWalksAroundAWaitingWorker) {
	farm.Run(2); // until the cow stands on the ground
	const Vec3 place = Worker()->Object()->Position(), aside{3, 0, 0};
	const Ref<AnimalBase> cow = AnimalManager::instance->GetFirstAnimal()->Find<AnimalBase>();
	cow->animalAI->Disable(); // the cow only walks where the test sends it
	cow->agent->isStopped = false;
	// The cow starts 3 to one side of the worker and is sent to 3 on the other side, so the
	// straight way leads through the worker.
	cow->agent->Teleport(place - aside);
	cow->agent->GoTo(place + aside);
	float nearest = 9;
	EXPECT_TRUE(farm.RunUntil([&] {
		nearest = std::min(nearest, Distance(cow->Object()->Position(), Worker()->Object()->Position()));
		return cow->agent->HasArrived();
	}, 30));
	// A straight walk would bring this close to 0.
	EXPECT_GT(nearest, 0.6f);
	EXPECT_LT(Distance(Worker()->Object()->Position(), place), 0.01f);
}

TEST_F(MilkTest, ACowWaitsForTheNextWorker) {
	ASSERT_TRUE(RunUntilWorker(DairyEmployeeState::Milking));
	// Remembered to show that the same cow, not a new one, is still at the station after the
	// change of workers.
	const int cow = Station()->currentAnimalId;
	Replace();
	EXPECT_EQ(Station()->currentAnimalId, cow);
	EXPECT_TRUE(RunUntilWorker(DairyEmployeeState::Milking));
	EXPECT_TRUE(farm.RunUntil([] { return Station()->GetSpawnedBottleIds().size() == 2; }));
	EXPECT_TRUE(farm.RunUntil([] { return !Station()->isOccupied; })) << "the cow doesn't leave the station";
}

TEST_F(MilkTest, WorkersTryAnotherRackWhenOneIsOutOfReach) {
	const Vec3 market = Rack()->Object()->Position();
	Rack()->Object()->SetPosition({120, 0, 100});
	// OnHoverItems() leaves its text in the shared lookOffer, so it has to run before each
	// reading.
	const auto hint = [] {
		Worker()->OnHoverItems();
		return lookOffer.hint;
	};
	EXPECT_TRUE(farm.RunUntil([&] { return hint() == "Cow Worker needs another milk rack"; }, 150)) << hint();

	// The new rack stands where the old one was. It is checked through its own reference, because
	// Rack() gives only the first rack, which may still be the distant one.
	const Ref<CustomerRack> near = PlayedFarm::NewItem(CategoryName::Furniture, 5, 0).As<CustomerRack>();
	near->itemsSavingProps->isPlacedRight = true;
	near->OnSpawnSavedItem(market);
	EXPECT_TRUE(farm.RunUntil([near] { return near->placedItemsCount > 0; }, 150));
}

TEST_F(MilkTest, AWorkerLooksForOtherWorkWhenTheStationIsOutOfReach) {
	Station()->employeeWorkPoint->SetPosition({120, 0, 100});
	ASSERT_TRUE(RunUntilWorker(DairyEmployeeState::MovingToStation));
	ASSERT_TRUE(RunUntilWorker(DairyEmployeeState::Idle));
	// The station that was given up is refused even when it is assigned directly, so the worker
	// doesn't set off for it again at once.
	EXPECT_FALSE(Worker()->AssignToMilkingStation(Station()));
}

TEST_F(MilkTest, WorkersCarryNoMilkToAFullRack) {
	while (Rack()->GetRemainingPlaceCount() > 0)
		Rack()->PlaceItemByEmployee(Spawn(CraftedItemManager::instance->GetPrefabByCustomerItemType(CustomerItemType::CowMilkBottle)));
	ASSERT_TRUE(farm.RunUntil([] { return Station()->GetSpawnedBottleIds().size() == 2 && Worker()->employeestate == Employeestate::Waiting; }, 90));
	// Ten more seconds show that the worker really stays, and wasn't just pausing between two
	// tasks.
	farm.Run(10);
	EXPECT_EQ(Worker()->employeestate, Employeestate::Waiting);
	EXPECT_EQ(Station()->GetSpawnedBottleIds().size(), 2u);
	Worker()->OnHoverItems();
	EXPECT_EQ(lookOffer.hint, "Cow Worker needs room in a milk rack");

	Rack()->OnStockerOccupyRack(); // as if another worker were on the way to it
	// No frame runs between these two calls, so the worker never sees a free place in a rack that
	// nobody has claimed. The hint changes because there is room now, but not for this worker.
	Rack()->RemoveItemFromRack(0, 0);
	farm.Run(10);
	Worker()->OnHoverItems();
	EXPECT_EQ(lookOffer.hint, "Cow Worker needs another milk rack");
}
