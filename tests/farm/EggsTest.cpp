/*
 * Plays eggs, crates and sell machines in a running farm and checks how they react to each other,
 * to the player and to the tutorial arrow. The static helpers make ready objects, farm.Run lets
 * simulated time pass so that flights and landings can finish, and the expectations then read
 * counts, positions and owners. Much of the state sits in singletons such as EggManager and
 * GameTutorialManager, so the tests that point the tutorial at a local area detach it again at
 * their end.
 */
#include "engine/input/Input.h"
#include "engine/physics/RigidBody.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/catalogue/GoodsItemData.h"
#include "game/farm/eggs/Egg.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/eggs/EggManager.h"
#include "game/farm/eggs/SellMachine.h"
#include "game/farm/hub/FarmManager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/ui/UIController.h"
#include "tests/PlayedFarm.h"

#include <gtest/gtest.h>

class EggsTest : public testing::Test {
protected:
	static constexpr int hen = 0, duck = 1; // sub-categories

	static Ref<AnimalItemData> Kind(int animal) { return GameManager::instance->GetItem(CategoryName::Animal, animal, 0).As<AnimalItemData>(); }
	// Registers the spawned object before filling the record, because the record needs the id that
	// the registration returns. InitializeData comes last, when both the record and the source
	// animal are complete. Every egg starts at the same spot, so tests that depend on distance
	// must move it.
	static Ref<Egg> NewEgg(int animal) {
		const Ref<AnimalItemData> kind = Kind(animal);
		const Ref<Egg> egg = Spawn(kind->growthStages[0].prefab, Vec3{0, 1, 20})->Find<Egg>();
		const Shared<EggSaveData> record = New<EggSaveData>();
		record->eggUniqueId = EggManager::instance->RegisterEgg(egg->Object(), kind);
		record->animalSubCatId = animal;
		record->animalMainCatId = record->animalItemId = 0;
		egg->sourceAnimalData = kind;
		egg->InitializeData(record);
		return egg;
	}
	// Fills the crate by the employees' way, which allows many eggs without a frame between them.
	// TryPlaceEgg would refuse the second egg while the first is still flying. All these eggs are
	// hens' eggs.
	static Ref<EggCrate> NewCrate(int eggs = 0) {
		const Ref<ItemDatabase> item = GameManager::instance->GetItem(CategoryName::Packaging, 0, 0);
		const Ref<EggCrate> crate = Spawn(item.As<PackagingItemData>()->GetSingleItemPrefab(), Vec3{1, 0, 20})->Find<EggCrate>();
		crate->BecomeItem(*item);
		for (int i = 0; i < eggs; i++)
			crate->OnPlaceEggInCrateByEmployee(NewEgg(hen));
		return crate;
	}
	// Marks the machine as placed before handing it an empty saved item, so that it starts as a
	// standing machine without crates.
	static Ref<SellMachine> NewMachine() {
		const Ref<ItemPickandPlace> machine = PlayedFarm::NewItem(CategoryName::Machine, 0, 0);
		machine->itemsSavingProps->isPlacedRight = true;
		machine->Find<IRuntimeSpawn>()->OnSpawnSavedItem({});
		return machine->Find<SellMachine>();
	}
	static int Money() { return PlayerDataManager::instance->playerData->playerCoin; }
	// Counts saved records, not eggs in the scene. The two can differ, because the record of an
	// egg that can't be spawned is kept.
	static std::size_t SavedEggs() { return EggManager::instance->eggsSaveableData->eggsSaveData.size(); }

	// The farm is built from the world, and members are constructed in the order of their
	// declaration, so the world must stay above the farm.
	World world{PROJECT "/content"};
	PlayedFarm farm{world};
};

TEST_F(EggsTest, TheFirstEggDecidesWhatACrateHolds) {
	const Ref<EggCrate> crate = NewCrate();
	// Both kinds are allowed, so the later refusal can only come from the egg inside and not from
	// this list.
	crate->acceptedEggsAnimalType = {AnimalType::Chicken, AnimalType::Duck};
	// Asking must not settle the kind: the hen's egg fits the empty crate, and yet the duck's egg
	// can go in next.
	EXPECT_TRUE(crate->IsEggCompatible(NewEgg(hen)));
	EXPECT_TRUE(crate->TryPlaceEgg(NewEgg(duck)));
	// Lets the duck's egg arrive. Otherwise the crate would refuse the next egg just because one
	// is still on its way.
	farm.Run(1);
	EXPECT_FALSE(crate->TryPlaceEgg(NewEgg(hen)));
	EXPECT_EQ(crate->GetDisplayName(), "Duck Egg Crate");
}

TEST_F(EggsTest, LessonsLeadToTheNearestCrate) {
	const Ref<SceneObject> far = NewCrate()->Object(), near = NewCrate()->Object();
	// The far crate is announced first, so a search that simply took the first known crate would
	// fail here.
	for (const Ref<SceneObject>& crate : {far, near})
		FarmManager::instance->OnNewEggCreatePlaced(crate);
	far->SetPosition({30, 0, 30});
	near->SetPosition(Controlsmanager::instance->Object()->Position());
	Ref<SceneObject> target;
	FarmManager::instance->FindLessonItem("CrateItem", {}, target);
	EXPECT_EQ(target, near);
}

TEST_F(EggsTest, LessonsFindNoCrateInAMachineAndNoEmptyMachine) {
	const Ref<SellMachine> filled = NewMachine(), empty = NewMachine();
	// The empty machine stands at the player and the filled one far off, so a search by distance
	// alone would choose the wrong one.
	filled->Object()->SetPosition({30, 0, 30});
	empty->Object()->SetPosition(Controlsmanager::instance->Object()->Position());
	filled->PlaceCrateInMachine(NewCrate(12));
	farm.Run(1);
	const auto find = [](const char* kind) {
		Ref<SceneObject> found;
		FarmManager::instance->FindLessonItem(kind, {}, found);
		return found;
	};
	EXPECT_EQ(find("Outline"), filled->Object());
	EXPECT_FALSE(find("CrateItem"));
	EXPECT_FALSE(FarmManager::instance->HasLessonItem({CategoryName::Packaging, 0, 0})); // the player gets new crates

	// Eleven eggs still count as started and twelve as full. The started crate stands at the
	// player, so the search for a full one has to pass over a nearer crate.
	const Ref<SceneObject> started = NewCrate(11)->Object(), full = NewCrate(12)->Object();
	started->SetPosition(Controlsmanager::instance->Object()->Position());
	EXPECT_EQ(find("CrateItemEgg"), started);
	EXPECT_EQ(find("CrateItemFull"), full);
}

// Shows a step whose arrow leads to such a thing, or else to `otherwise`.
static void ShowStep(AreaTutorials& area, const char* thing, Ref<SceneObject> otherwise) {
	TutorialSubTask& step = area.tutorialTasks.emplace_back().subTasks.emplace_back();
	step.taskTarget = otherwise;
	step.dynamicItemId = thing;
	step.displayNavigationToTarget = true;
	// The manager keeps the address of the caller's area, so each caller must set currentArea back
	// to null before that area goes out of scope.
	GameTutorialManager::instance->currentArea = &area;
	GameTutorialManager::instance->DisplaySubTask(step);
}

TEST_F(EggsTest, TheArrowStaysAtOneCrateOnAShelf) {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	const Ref<SceneObject> first = NewCrate(1)->Object(), second = NewCrate(1)->Object();
	const auto stand = [](Ref<SceneObject> crate, float metres) {
		crate->Find<Collider>()->isTrigger = true; // as on each shelf
		crate->SetPosition(Controlsmanager::instance->Object()->Position() + Vec3{metres, 0, 0});
	};
	stand(first, 2);
	stand(second, 2.3f);
	AreaTutorials area;
	ShowStep(area, "CrateItem", none);
	EXPECT_EQ(lessons->pointerTarget, first);
	// The distances are now 2.6 m and 2.3 m, so a fresh search for the nearest crate would make
	// the arrow jump to the second one.
	stand(first, 2.6f); // the player has come a little nearer to the other one
	// Gives the manager frames in which it could choose again; without them the check would merely
	// repeat the first choice.
	farm.Run(0.5f);
	EXPECT_EQ(lessons->pointerTarget, first);
	lessons->currentArea = nullptr;
}

// Hens lay early only for one crate, so that a second one would take minutes to fill.
TEST_F(EggsTest, TheMarketLessonLeadsBackToTheCrateWithEggs) {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	const Ref<SceneObject> begun = NewCrate(1)->Object(), empty = NewCrate()->Object();
	// The empty crate is the announced one and also stands at the player. The arrow must still
	// prefer the distant crate, because it already holds an egg.
	FarmManager::instance->OnNewEggCreatePlaced(empty);
	begun->SetPosition({30, 0, 30});
	empty->SetPosition(Controlsmanager::instance->Object()->Position());
	AreaTutorials area;
	// Copies the game's own step instead of making one up, so the test covers the settings that
	// players meet. If no step has this id, the at(0) below throws and the test fails.
	for (const AreaTutorials& one : lessons->tutorialAreas)
		for (const TutorialTask& task : one.tutorialTasks)
			for (const TutorialSubTask& step : task.subTasks)
				if (step.subTaskId == "Market_FillCrate")
					area.tutorialTasks.emplace_back().subTasks = {step};
	TutorialSubTask& filling = area.tutorialTasks.at(0).subTasks.at(0);
	// Changes the copy alone; the step in the game's tutorial areas keeps its state.
	filling.subTaskComplete = false;
	lessons->currentArea = &area;
	lessons->DisplaySubTask(filling);
	EXPECT_EQ(lessons->pointerTarget, begun);
	lessons->currentArea = nullptr;
}

TEST_F(EggsTest, TheArrowLeavesAnEggThatLiesInACrate) {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	const Ref<SceneObject> pen = NewObject("pen");
	const Ref<Egg> egg = NewEgg(hen);
	AreaTutorials area;
	ShowStep(area, "Egg", pen);
	EXPECT_EQ(lessons->pointerTarget, egg->Object());
	// The only egg made here is now in a crate, so no loose one is left and the arrow has to fall
	// back to the pen.
	EXPECT_TRUE(NewCrate()->TryPlaceEgg(egg));
	farm.Run(0.5f);
	EXPECT_EQ(lessons->pointerTarget, pen);
	lessons->currentArea = nullptr;
}

TEST_F(EggsTest, AnEggThatFliesToACrateCannotBeReservedAndArrives) {
	const Ref<EggCrate> crate = NewCrate();
	const Ref<Egg> egg = NewEgg(hen);
	EXPECT_TRUE(crate->TryPlaceEgg(egg));
	EXPECT_FALSE(egg->TryReserve(1));
	EXPECT_FALSE(crate->TryPlaceEgg(NewEgg(hen))); // the crate takes one egg at a time
	// Moves the crate while the egg is in the air. An egg that flew to a fixed point would land
	// where the crate used to be, metres away.
	const Ref<SceneObject> carried = NewObject("carried away");
	crate->Object()->PutUnder(carried);
	carried->SetPosition({5, 0, 5});
	farm.Run(1);
	EXPECT_LT(Distance(egg->Object()->Position(), crate->Object()->Position()), 0.3f);
	EXPECT_EQ(crate->GetEggCount(), 1);
}

// Eggs hop into a carried crate by themselves, also while the player presses the action button to put them there.
TEST_F(EggsTest, APressedEggGoesIntoTheCrateOnlyOnce) {
	const Ref<EggCrate> crate = NewCrate();
	crate->OnPickItem();
	const Ref<Egg> egg = NewEgg(hen);
	// Keeps the egg hanging still, so that it stays in the line of sight two metres before the
	// eye.
	egg->rb->isKinematic = true;
	farm.Look(20, 20, 30, 0);
	const Ref<SceneObject> eye = PlayerInteraction::instance->Object();
	egg->Object()->SetPosition(eye->Position() + eye->Rotation().Forward() * 2);
	farm.Run(0.1f);
	ASSERT_EQ(PlayerInteraction::instance->interactingObj, egg->Object());
	PressFinger(0, UIController::instance->pickButton->Find<Rect>()->OnScreen());
	farm.Run(0.1f);
	// The egg enters the crate by itself while the finger is still down. The held press and the
	// later release must not count it a second time.
	crate->TryPlaceEgg(egg);
	farm.Run(0.6f);
	LiftFinger(0);
	farm.Run(0.1f);
	EXPECT_EQ(crate->GetEggCount(), 1);
}

TEST_F(EggsTest, AThrownCrateLandsUpright) {
	const Ref<EggCrate> crate = NewCrate(2);
	crate->OnPickItem();
	farm.Run(0.5f);
	crate->ThrowPickedObjects();
	crate->rb->AddTorque({0.5f, 0, 0}); // as if it hit an edge
	farm.Run(3);
	// The y part of the turned up vector is the cosine of the tilt, so 0.99 allows about 8
	// degrees.
	EXPECT_GT((crate->Object()->Rotation() * Vec3{0, 1, 0}).y, 0.99f);
}

TEST_F(EggsTest, ANewEggTurnsSlowly) {
	const Ref<Egg> egg = NewEgg(hen);
	egg->SpawnAsNewEgg();
	// Measures right after the start, so that a later slowdown can't hide a wild spin.
	farm.Run(0.02f);
	EXPECT_LT(egg->rb->AngularVelocity().Length(), 3600); // ten turns a second
}

// Workers must be able to get to the egg.
TEST_F(EggsTest, AnEggThatBouncesOffLandsInsideThePen) {
	const Ref<Egg> egg = NewEgg(hen);
	egg->SpawnAsNewEgg();
	egg->OnCollisionWithPenGround(0);
	// At 3 m/s sideways an unhindered egg would be 3 m away after one second, while it is still in
	// the air. The limit on x below therefore holds only if something keeps the egg inside.
	egg->rb->SetVelocity({3, 9, 0});
	farm.Run(1);
	EXPECT_GT(egg->Object()->Position().y, 2);
	farm.Run(6);
	EXPECT_LT(egg->Object()->Position().y, 0.1f);
	EXPECT_LT(std::abs(egg->Object()->Position().x), 3);
	EXPECT_TRUE(egg->rb->isKinematic);
}

TEST_F(EggsTest, AnEggThatHasJustLandedStaysInThePlayersHands) {
	const Ref<Egg> egg = NewEgg(hen);
	egg->SpawnAsNewEgg();
	egg->OnCollisionWithPenGround(0);
	egg->OnInteract();
	farm.Look(20, 0, 0, 0);
	// Two seconds give a leftover landing motion time to pull the egg out of the hands, if picking
	// it up did not end that motion.
	farm.Run(2);
	ASSERT_EQ(GameController::instance->currentPicketItem, egg->Object());
	EXPECT_LT(Distance(egg->Object()->Position(), egg->Object()->Parent()->Position()), 2);
}

TEST_F(EggsTest, NobodyTakesACrateOutOfACarriedMachine) {
	const Ref<ItemPickandPlace> machine = PlayedFarm::NewItem(CategoryName::Machine, 0, 0);
	machine->itemsSavingProps->isPlacedRight = true;
	machine->Find<IRuntimeSpawn>()->OnSpawnSavedItem({});
	const Ref<EggCrate> crate = NewCrate(12);
	machine->Find<SellMachine>()->PlaceCrateInMachine(crate);
	farm.Run(1);
	EXPECT_TRUE(crate->IsFree());
	// Sets the carried item directly, without any call to the crate. IsFree must therefore work
	// out the answer from what the player holds at that moment, and it must not rely on being
	// told.
	GameController::instance->currentPicketItem = machine->Object();
	EXPECT_FALSE(crate->IsFree());
	GameController::instance->currentPicketItem = none;
	// No check follows: selling a machine with a crate inside just has to run through.
	machine->OnSellItem();
}

TEST_F(EggsTest, TheSellMachineRoundsTheSumDown) {
	const Shared<EggData> eggData = Kind(hen)->productions.As<EggProductionData>()->eggData;
	// Keeps the old price, since the egg data belongs to the catalogue entry and not to this test;
	// it is put back at the end.
	const float price = std::exchange(eggData->sellPrice, 0.35f);
	const Ref<SellMachine> machine = NewMachine();
	for (const int times : {1, 2}) {
		machine->PlaceCrateInMachine(NewCrate(12));
		farm.Run(1);
		machine->PlaceCrateInMachine(NewCrate(12));
		farm.Run(1);
		const int before = Money();
		// For one time 8.40 becomes 8, and for two times 16.80 becomes 16. Rounding each egg by
		// itself would give nothing. The money and the records must change at once, before another
		// frame runs.
		machine->OnSellBtnInteract(times); // 24 eggs are worth 8.40
		EXPECT_EQ(Money() - before, 8 * times);
		EXPECT_EQ(SavedEggs(), 0);
		// The crates need time to leave, and the second round can fill the machine only when it is
		// empty.
		farm.Run(4);
		EXPECT_FALSE(machine->IsOccupied());
	}
	eggData->sellPrice = price;
}

TEST_F(EggsTest, SellingACrateEndsAWorkersReservation) {
	const Ref<ItemPickandPlace> item = PlayedFarm::NewItem(CategoryName::Machine, 0, 0);
	item->itemsSavingProps->isPlacedRight = true;
	item->Find<IRuntimeSpawn>()->OnSpawnSavedItem({});
	const Ref<SellMachine> machine = item->Find<SellMachine>();
	const Ref<EggCrate> crate = NewCrate(12);
	machine->PlaceCrateInMachine(crate);
	farm.Run(1);
	constexpr int worker = 7;
	ASSERT_TRUE(crate->TryReserve(worker));
	machine->OnSellBtnInteract(1);
	// Checked before any frame runs: the reservation ends with the press of the button, not when
	// the crate disappears later.
	EXPECT_FALSE(crate->IsReservedBy(worker));
	farm.Run(4);
	EXPECT_FALSE(machine->IsOccupied());
	// A reference turns false when its object is destroyed, so this shows that the crate is gone.
	EXPECT_FALSE(crate);
}

// The record of an egg of an unknown animal stays, and an egg whose crate is gone lies on the ground.
TEST_F(EggsTest, SavedEggsComeBack) {
	const Ref<EggManager> eggs = EggManager::instance;
	const auto save = [&](int id, int animal, EggState state) {
		const Shared<EggSaveData> record = New<EggSaveData>();
		record->eggUniqueId = id;
		record->animalMainCatId = record->animalItemId = 0;
		record->animalSubCatId = animal;
		record->eggLocation.state = int(state);
		// Nothing in this test has the id 77, so the egg that claims to be in a crate finds none
		// and its place is reset to -1.
		record->eggLocation.onPlaceItemUniqueId = 77;
		eggs->eggsSaveableData->AddEgg(record);
	};
	save(4, hen, EggState::OnGround);
	save(9, 99, EggState::OnGround);
	save(6, hen, EggState::InCrate);
	eggs->LoadEggs();
	farm.Run(1);
	EXPECT_EQ(SavedEggs(), 3);
	EXPECT_EQ(eggs->GetTotalEggCount(), 2);
	EXPECT_EQ(eggs->GetEgg(6)->Find<Egg>()->eggSaveData->eggLocation.onPlaceItemUniqueId, -1);
	// A new id must be above 9, the highest saved one, although that egg was not spawned and 6 was
	// saved after it. Otherwise a new egg could share its id with the kept record.
	EXPECT_GT(eggs->RegisterEgg(NewObject("egg"), none), 9);
}
