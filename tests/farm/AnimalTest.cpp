/*
 * Plays saved farms in simulated time and checks how animals eat, lay, grow, get sold and die
 * together with their pens, tanks and houses. The tests reach into the live objects, set a timer,
 * an amount or a need to the edge of a rule, let the farm run for a while and look at the outcome.
 * Animals, pens and eggs are found through the managers' shared instances, which belong to the
 * farm that is loaded. Where an animal's own decisions would disturb a test, its AI is disabled
 * first.
 */
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/animals/Chicken.h"
#include "game/farm/animals/Coop.h"
#include "game/farm/animals/CowAI.h"
#include "game/farm/eggs/Egg.h"
#include "game/farm/eggs/EggManager.h"
#include "game/farm/eggs/EggPen.h"
#include "game/farm/hub/FarmRecords.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/pens/PensManager.h"
#include "game/farm/tanks/AnimalTank.h"
#include "game/ui/UIController.h"
#include "tests/PlayedFarm.h"

#include <gtest/gtest.h>

// Furnished pens, full of animals.
struct AnimalTest : testing::Test {
	World world{PROJECT "/content"};
	// Declared after the world because it is built from it: members are initialized in the order
	// of their declaration.
	PlayedFarm farm{world, "full-farm"};

	AnimalTest() { farm.Run(2); } // until all animals stand on the ground

	static Ref<AnimalPen> Pen(int id) { return PensManager::instance->GetAnimalPen(id); }
	// Looks the animal up anew on each call. This matters after growing up, when the same id leads
	// to a different object.
	static Ref<AnimalBase> Animal(int id) { return AnimalManager::instance->GetAnimal(id)->Find<AnimalBase>(); }
	static Ref<AnimalTank> Tank(const std::vector<Ref<SceneObject>>& tanks, int index = 0) { return tanks.at(std::size_t(index))->Find<AnimalTank>(); }
	// Asks before each step of 0.1 seconds and once more at the end, so a condition that comes
	// true in the last step still counts. The condition may also gather data, as in the test of
	// the milked cow.
	bool RunUntil(auto isTrue, float seconds) {
		for (float time = 0; time < seconds && !isTrue(); time += 0.1f)
			farm.Run(0.1f);
		return isTrue();
	}
};

TEST_F(AnimalTest, ThirstComesBeforeHunger) {
	const Ref<AnimalBase> hen = Animal(0);
	const Ref<AnimalTank> water = Tank(Pen(0)->GetWaterTanks()), feed = Tank(Pen(0)->GetFeedContainers());
	// The others are sated so that they stay away from the tanks. A second visitor would change
	// the amounts and the occupied places checked below.
	for (int id = 1; id < 10; id++)
		Animal(id)->saveData->thirst = Animal(id)->saveData->hunger = 100;
	// Hunger is the more urgent need by number, 10 against 30, and the hen must still drink first.
	hen->saveData->thirst = 30;
	hen->saveData->hunger = 10;
	ASSERT_TRUE(RunUntil([&] { return hen->animalAI->IsDrinking(); }, 5));
	EXPECT_TRUE(hen->CannotPick());
	ASSERT_TRUE(RunUntil([&] { return hen->animalAI->IsEating(); }, 60));
	EXPECT_GT(hen->saveData->thirst, 90);
	EXPECT_EQ(water->currentAmount, 95);
	EXPECT_EQ(water->GetOccupiedPointsCount(), 0);
	ASSERT_TRUE(RunUntil([&] { return !hen->animalAI->IsEating(); }, 60));
	EXPECT_GT(hen->saveData->hunger, 90);
	EXPECT_EQ(feed->currentAmount, 95);
}

TEST_F(AnimalTest, AnimalsAvoidAnEmptyTankAndATankWithACow) {
	const Ref<AnimalTank> first = Tank(Pen(4)->GetFeedContainers()), second = Tank(Pen(4)->GetFeedContainers(), 1);
	const int firstCow = Pen(4)->penAnimalIds.at(0), secondCow = Pen(4)->penAnimalIds.at(1);
	for (const int id : {firstCow, secondCow}) {
		const Ref<GrownAnimalAI> cow = Animal(id)->animalAI.As<GrownAnimalAI>();
		cow->TryToEat();
		EXPECT_TRUE(cow->IsEating());
	}
	// One cow at each tank: the second cow has to pass over the tank that the first one has taken.
	EXPECT_EQ(first->GetOccupiedPointsCount(), 1);
	EXPECT_EQ(second->GetOccupiedPointsCount(), 1);

	const Ref<AnimalTank> feed = Tank(Pen(0)->GetFeedContainers());
	// The amount is kept in the tank and in the record of its slot, so both are set. The other
	// tank is emptied next, or the second hen could simply eat there.
	feed->currentAmount = feed->slotData->filledValue = 9; // for one hen, not for two
	Tank(Pen(0)->GetFeedContainers(), 1)->currentAmount = 0;
	for (const int id : {0, 1})
		Animal(id)->animalAI->ForceStateEating();
	EXPECT_TRUE(Animal(0)->animalAI->IsEating());
	EXPECT_FALSE(Animal(1)->animalAI->IsEating());
}

TEST_F(AnimalTest, HensLayNoMoreEggsThanThePenHolds) {
	const Ref<EggPen> pen = PensManager::instance->GetEggPen(0);
	const Ref<Chicken> hen = Animal(0).As<Chicken>();
	pen->maxEggsLimitInPen = 1;
	for (int attempt = 0; attempt < 2; attempt++) {
		// Makes an egg due at once. A timer below 1 then shows that it has started over, which
		// must happen on the second attempt too, although the full pen gets no further egg.
		hen->eggLayTimer = hen->eggLayInterval;
		ASSERT_TRUE(RunUntil([&] { return hen->eggLayTimer < 1; }, 20));
		EXPECT_EQ(pen->penEggIds.size(), 1u);
		EXPECT_NE(hen->animalAI->currentState, AnimalState::LayEgg) << "she lays where she stands";
	}
}

TEST_F(AnimalTest, BirdsBesideAFenceLayNoEggsBehindIt) {
	const Ref<EggPen> pen = PensManager::instance->GetEggPen(2);
	const Ref<Chicken> turkey = Animal(pen->penAnimalIds.at(0)).As<Chicken>();
	const Vec3 gateSide = pen->Object()->Position() + Vec3{4, 0, 6};
	for (int i = 0; i < 20; i++) {
		turkey->agent->Teleport(gateSide);
		turkey->Object()->SetRotation(Quat::FromAngles({0, 180, 0})); // away from the fence
		turkey->LayEgg();
	}
	// The eggs need time to come to rest before their state can be OnGround. An egg stuck in a
	// fence or outside would show up in the loop below.
	farm.Run(2);
	ASSERT_EQ(pen->penEggIds.size(), 20u);
	for (const int id : pen->penEggIds)
		EXPECT_TRUE(EggManager::instance->GetEgg(id)->Find<Egg>()->eggSaveData->IsIn(EggState::OnGround)) << "only then workers collect it";
}

struct FirstEggsTest : testing::Test {
	World world{PROJECT "/content"};

	// Puts a new bird into the hens' pen, and returns whether an egg comes long before the bird is due to lay.
	static bool LaysEarly(PlayedFarm& farm, int kind) {
		const Ref<EggPen> pen = PensManager::instance->GetEggPen(0);
		const Ref<AnimalItemData> bird = GameManager::instance->GetItem(CategoryName::Animal, kind, 0).As<AnimalItemData>();
		const Ref<Chicken> body = Spawn(bird->itemPrefab, pen->spawnPoint->Position())->Find<Chicken>();
		AnimalManager::instance->RegisterAnimal(body->Object(), bird);
		body->SettleIn(pen);
		// Makes the hurried egg due at once, while the usual timer is left alone. The eggs are
		// counted after the bird has settled, so that only a new one ends the wait.
		body->hurryTimer = body->hurriedLayInterval;
		const std::size_t eggs = pen->penEggIds.size();
		const bool lays = farm.RunUntil([&] { return pen->penEggIds.size() > eggs; }, 15);
		EXPECT_GT(body->eggLayTimer, 0) << "early eggs don't delay the usual ones";
		return lays;
	}
	static constexpr int hen = 0, duck = 1; // sub-categories
};

// Without this limit, a player who leaves the market's lesson open could earn without end.
TEST_F(FirstEggsTest, OnlyHensHurryAndOnlyForTwelveEggs) {
	PlayedFarm farm{world, "market-lesson"};
	int& hurriedEggs = EggManager::instance->eggsSaveableData->hurriedEggs;
	EXPECT_FALSE(LaysEarly(farm, duck));
	// One below the limit: the first hen's egg raises the count to 12, and the second hen gets
	// none. The reference leads into the saved data, so setting it changes what the game reads.
	hurriedEggs = 11;
	EXPECT_TRUE(LaysEarly(farm, hen));
	EXPECT_EQ(hurriedEggs, 12);
	EXPECT_FALSE(LaysEarly(farm, hen));
}

// Otherwise a player who fills a crate before the first sale would wait for minutes when the market's lesson asks for a full one.
TEST_F(FirstEggsTest, OnlyOneEggComesEarlyBeforeTheFirstSale) {
	PlayedFarm farm{world, "first-eggs"};
	const auto removeEggs = [] {
		for (const Ref<SceneObject>& egg : EggManager::instance->GetEggsByState(EggState::OnGround))
			EggManager::instance->RemoveEgg(egg->Find<Egg>()->eggSaveData->eggUniqueId);
	};
	removeEggs();
	EXPECT_TRUE(LaysEarly(farm, hen));
	// removeEggs finds only eggs that lie on the ground, so the new egg gets two seconds to land.
	// With it gone, the second refusal can't come from eggs still lying about.
	farm.Run(2);
	removeEggs();
	EXPECT_FALSE(LaysEarly(farm, hen));
}

TEST_F(AnimalTest, ACowWalksAroundACowThatIsMilked) {
	const Ref<AnimalPen> pen = Pen(4);
	const Ref<AnimalBase> milked = Animal(pen->penAnimalIds.at(0)), other = Animal(pen->penAnimalIds.at(1));
	milked->animalAI.As<CowAI>()->TryGoToMilkingStation();
	ASSERT_TRUE(RunUntil([&] { return milked->animalAI->currentState == AnimalState::BeingMilked; }, 40));
	farm.Run(1);
	const Vec3 station = milked->Object()->Position(), aside{2.5f, 0, 0};
	other->animalAI->Disable(); // it only walks where the test sends it
	// Start and goal lie 2.5 to either side of the station, on a straight line through it. Without
	// a detour the cow would pass at a distance of about 0.
	other->agent->Teleport(station - aside);
	other->agent->isStopped = false;
	other->agent->GoTo(station + aside);
	float nearest = 9;
	EXPECT_TRUE(RunUntil([&] {
		// Noted after each step, because the closest approach happens on the way and can't be seen
		// from where the cow arrives.
		nearest = std::min(nearest, Distance(other->Object()->Position(), station));
		return other->agent->HasArrived();
	}, 30));
	EXPECT_GT(nearest, 0.8f);

	// After milking, the cow is still where it stood.
	milked->animalAI.As<CowAI>()->StopBeingMilked();
	farm.Run(0.2f);
	EXPECT_FALSE(milked->CannotPick());
	EXPECT_LT(Distance(milked->Object()->Position(), station), 0.2f);

	const Shared<WalkPoint> point = pen->walkPoints[5];
	other->agent->Teleport(point->pos->Position());
	// The cow was teleported here and not sent to this point, so IsFree has to go by where animals
	// stand, not by who is on the way.
	EXPECT_FALSE(pen->IsFree(point)) << "a cow stands there";
}

TEST_F(AnimalTest, AHenMakesRoomForATankThatIsPutDown) {
	const Ref<AnimalTank> tank = Tank(Pen(0)->GetFeedContainers());
	const Vec3 place = tank->Object()->Position();
	const Ref<AnimalBase> hen = Animal(0);
	hen->animalAI->Disable();
	tank->OnPickItem();
	// The player stands 2.2 beside the old place and looks towards it, so that the carried tank is
	// aimed there. The hen is moved in only now that the tank is out of the way.
	farm.Look(place.x + 2.2f, place.z, 25, -90);
	hen->agent->Teleport(place);
	farm.Run(0.5f);
	// Without the hen in the way, the rest of the test would prove nothing.
	ASSERT_LT(Distance(hen->Object()->Position(), place), 0.3f);
	EXPECT_TRUE(tank->canPlaceObject);
	tank->OnPlaceItemDynamically();
	farm.Run(2);
	EXPECT_LT(Distance(tank->Object()->Position(), place), 0.1f);
	EXPECT_GT(Distance(hen->Object()->Position(), place), 0.5f);
}

TEST_F(AnimalTest, ATankCanOnlyBeSoldWhileNoAnimalEatsThere) {
	const Ref<AnimalTank> tank = Tank(Pen(0)->GetFeedContainers());
	const Ref<PenPlacementSlot> slot = tank->penSlot;
	Animal(0)->animalAI->ForceStateEating();
	IfThere(tank->Find<ISellItem>())->SellItem();
	EXPECT_TRUE(slot->isOccupied);
	// Leaving the eating state frees the place at the tank, and the same sale that was refused
	// before goes through.
	Animal(0)->animalAI->ForceStateIdle();
	IfThere(tank->Find<ISellItem>())->SellItem();
	EXPECT_FALSE(slot->isOccupied);
	EXPECT_EQ(Pen(0)->GetFeedContainers().size(), 1u);
}

TEST_F(AnimalTest, AHenHouseCanOnlyBeSoldAfterTheHenHasClimbedDown) {
	const Ref<Coop> house = Pen(0)->GetCoops().at(0)->Find<Coop>();
	const Ref<AnimalBase> hen = Animal(0);
	house->PlaceAnimalInCoop(hen);
	farm.Run(6);
	// The house already counts as empty while the hen is still climbing down. The sale must be
	// refused all the same, so the count alone can't decide it.
	ASSERT_EQ(house->GetOccupiedCount(), 0);
	house->OnAnimalLeftCoop();
	IfThere(house->Find<ISellItem>())->SellItem();
	EXPECT_EQ(Pen(0)->GetCoops().size(), 2u);
	farm.Run(4);
	// The agent is enabled again once the hen is down, and from then on the house can be sold.
	EXPECT_TRUE(hen->agent->IsEnabled());
	IfThere(house->Find<ISellItem>())->SellItem();
	EXPECT_EQ(Pen(0)->GetCoops().size(), 1u);
}

TEST_F(AnimalTest, IfPenAndHouseAreFullThePlayerReadsThatThePenIs) {
	const Ref<Coop> house = Pen(0)->GetCoops().at(0)->Find<Coop>();
	const Ref<Egg> egg = Spawn(Animal(0)->GetStageData(AnimalGrowthStage::Egg).prefab)->Find<Egg>();
	egg->sourceAnimalData = Animal(0)->animalItemData;
	for (const Shared<CoopEggSlot>& slot : house->eggSlots)
		slot->isOccupied = true;
	// Two reasons to refuse hold at once, a full pen and full slots. The text tells which of them
	// the player gets to read.
	house->TryPlaceEgg(egg);
	EXPECT_EQ(UIController::instance->instructionsText->text, "Limit Reached");
}

TEST_F(AnimalTest, ARefusedHenJoinsThePenWhenThereIsRoom) {
	const Ref<AnimalBase> hen = Animal(0);
	farm.Look(0, 3, 0, 0);
	hen->PickUpAnimal();
	// Lowered while the hen is in the player's hands, so the pen has no room when she lands. She
	// then lies there with canMove false.
	Pen(0)->maxAnimals--;
	hen->ThrowPickedObjects();
	farm.Run(3);
	EXPECT_FALSE(hen->canMove);
	Pen(0)->maxAnimals++;
	// Nobody picks her up again: she has to notice the free place by herself, within a tenth of a
	// second.
	farm.Run(0.1f);
	EXPECT_TRUE(hen->canMove);
	EXPECT_TRUE(Pen(0)->HasAnimal(0));
}

TEST_F(AnimalTest, AHenThrownOntoARoofComesBackToThePlayer) {
	const Ref<AnimalBase> hen = Animal(0);
	farm.Look(39.4f, 1, 0, 180); // before the cows' shed
	hen->PickUpAnimal();
	hen->ThrowPickedObjects();
	farm.Run(0.1f);
	// The throw only puts the hen into the thrown state. Her position and speed are then set by
	// hand, so that she lands on the roof whatever the throw did.
	hen->Object()->SetPosition({39.4f, 2.8f, -3.4f});
	hen->rb->SetVelocity({});
	farm.Run(0.5f);
	// Still above 2 after half a second, so she really lies on the roof and hasn't slid down by
	// herself.
	EXPECT_GT(hen->Object()->Position().y, 2);
	farm.Run(3);
	EXPECT_LT(Distance(hen->Object()->Position(), Controlsmanager::instance->Object()->Position()), 2);
}

TEST_F(AnimalTest, WhatIsTooLittleForACowIsEnoughForAHen) {
	// Pairs each pen with the number of tanks that should count as empty. The same amount of 5
	// gives 0 for the hens and 1 for the cows, so the limit depends on the kind of animal.
	for (const auto& [pen, empty] : {std::pair(Pen(0), 0), {Pen(4), 1}}) {
		const Ref<AnimalTank> water = Tank(pen->GetWaterTanks());
		water->slotData->filledValue = water->currentAmount = 5;
		EXPECT_EQ(pen->GetEmptyWaterTankCount(), empty);
	}
}

TEST_F(AnimalTest, OutsideAPenAnAnimalIsSavedWhereItLies) {
	const Ref<AnimalBase> chick = Animal(9);
	farm.Look(0, 16, 0, 0); // away from the pens
	chick->PickUpAnimal();
	farm.Run(0.5f);
	// Saved while the chick is being carried. The record must move on from here after the throw
	// and end up within 0.05 of where the chick lies.
	const Vec3 before = chick->saveData->position;
	chick->ThrowPickedObjects();
	farm.Run(3);
	EXPECT_FALSE(chick->canMove);
	EXPECT_GT(Distance(chick->saveData->position, before), 1);
	EXPECT_LT(Distance(chick->saveData->position, chick->Object()->Position()), 0.05f);
}

TEST_F(AnimalTest, ThePlayerDoesntStepOntoAChick) {
	const Ref<AnimalBase> chick = Animal(9);
	chick->animalAI->Disable();
	// With its AI disabled and its agent stopped, the chick stays put under the player, who would
	// stand higher than 0.05 if it bore weight.
	chick->agent->isStopped = true;
	const Vec3 place = chick->Object()->Position();
	farm.Look(place.x, place.z, 0, 0);
	EXPECT_LT(Controlsmanager::instance->Object()->Position().y, 0.05f);
}

// The chick counts among the animals of the full pen.
TEST_F(AnimalTest, AChickGrowsUpInAFullPen) {
	const Ref<AnimalBase> chick = Animal(9);
	ASSERT_EQ(chick->saveData->growthStage, AnimalGrowthStage::Baby);
	// Held on its own because the chick's object goes away. The grown hen must take over this same
	// record, not a copy.
	const Shared<AnimalSaveData> record = chick->saveData;
	// Growth is due when this time reaches the duration of the stage, so the chick grows up in the
	// next moments.
	record->nextProductionTime = chick->GetCurrentStageDuration();
	ASSERT_TRUE(RunUntil([&] { return record->growthStage == AnimalGrowthStage::Adult; }, 1));
	farm.Run(2);
	const Ref<AnimalBase> grown = Animal(9);
	EXPECT_FALSE(chick);
	EXPECT_EQ(grown->saveData, record);
	EXPECT_TRUE(grown->canMove);
	EXPECT_EQ(grown->animalAI->assignedPen, Pen(0));
	// The id must be listed once: neither lost with the chick nor added again for the hen.
	EXPECT_EQ(std::ranges::count(Pen(0)->penAnimalIds, 9), 1);
	EXPECT_GT(record->hunger, 99);
}

TEST_F(AnimalTest, AStarvedHenLeavesItsPenAndItsPlaceAtTheTank) {
	const Ref<AnimalBase> hen = Animal(3);
	hen->animalAI->ForceStateEating();
	const Ref<AnimalTank> feed = Tank(Pen(0)->GetFeedContainers());
	ASSERT_EQ(feed->GetOccupiedPointsCount(), 1);
	// Death is put off while the hen is eating. Once she is idle, a tenth of a second is enough to
	// take her out of the pen, the manager and the tank.
	hen->saveData->hunger = hen->saveData->health = 0;
	farm.Run(0.1f);
	EXPECT_TRUE(Pen(0)->HasAnimal(3)) << "the hen starved while it was eating";

	hen->animalAI->ForceStateIdle();
	farm.Run(0.1f);
	EXPECT_FALSE(Pen(0)->HasAnimal(3));
	EXPECT_FALSE(AnimalManager::instance->GetAnimal(3));
	EXPECT_EQ(feed->GetOccupiedPointsCount(), 0);
	// The body outlasts the entry in the manager for a while. The reference turns false when the
	// object is gone.
	EXPECT_TRUE(hen);
	farm.Run(5);
	EXPECT_FALSE(hen);
}

// The animal comes back with a version of the game that knows it.
TEST_F(AnimalTest, AnUnknownAnimalKeepsItsRecordAndItsNumber) {
	const Ref<AnimalManager> manager = AnimalManager::instance;
	EXPECT_FALSE(manager->GetAnimal(60));
	// The record stays in the saved data although no animal stands for it. The next number is 61,
	// so a new animal can't take over 60.
	EXPECT_EQ(manager->animalsSaveableData->animalsSaveData.front()->animalUniqueId, 60);
	EXPECT_EQ(manager->animalRegistry.GetUniqueId(), 61);
}
