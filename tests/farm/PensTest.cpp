/*
 * Checks how pens accept animals and furniture, how tanks are used up and how containers are
 * numbered, mostly by direct calls with little simulated time. Each test has its own world and
 * farm, so nothing carries over between tests. Tanks are made as loose items and then added to a
 * slot, which also creates a record for that pen in FarmManager. Several tests therefore compare
 * the pen's view with these records.
 */
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/eggs/EggPen.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/pens/PensManager.h"
#include "game/farm/tanks/FeedBottle.h"
#include "game/farm/tanks/FeedContainer.h"
#include "game/farm/tanks/WaterTank.h"
#include "game/player/world/DoorOpen.h"
#include "game/player/world/TriggerDetecter.h"
#include "game/shell/PlayerDataManager.h"
#include "game/ui/UIController.h"
#include "tests/PlayedFarm.h"

#include <gtest/gtest.h>

#include <cmath>

// Rules of the pens, their slots and the registry of things on the farm that are hard to see in play.
class PensTest : public testing::Test {
protected:
	// In these tests pen 0 belongs to the hens, 1 to the ducks, 2 to the turkeys and 4 to the
	// cows.
	static Ref<AnimalPen> Pen(int id) { return PensManager::instance->GetAnimalPen(id); }
	// Kind 0 is a feed tank and kind 1 a water tank.
	static Ref<SceneObject> Tank(int kind) { return PlayedFarm::NewItem(CategoryName::Furniture, kind, 0)->Object(); }
	static Ref<FeedContainer> FilledTank(int amount) {
		const Ref<SceneObject> tank = Tank(0);
		EXPECT_TRUE(Pen(0)->AddFeedTankToPen(tank, Pen(0)->slots[2]));
		// The amount goes into both the container and its slot record, so that the two agree. This
		// follows the placing in the pen, which ties the tank to its slot.
		tank->Find<FeedContainer>()->slotData->filledValue = tank->Find<FeedContainer>()->currentAmount = amount;
		return tank->Find<FeedContainer>();
	}

	World world{PROJECT "/content"};
	PlayedFarm farm{world};
};

TEST_F(PensTest, NewContainersGetTheNumberAfterTheLargest) {
	ContainerRegistry registry;
	const FarmContainerType crates = FarmContainerType::EggCrate;
	const Ref<SceneObject> a = NewObject("a"), b = NewObject("b"), c = NewObject("c");
	registry.RegisterExistingContainer(crates, a, 0);
	registry.RegisterExistingContainer(crates, b, 5);
	// The numbers 0 and 5 are taken, so the next is 5 + 1 = 6. The gap from 1 to 4 isn't filled.
	EXPECT_EQ(registry.RegisterContainer(crates, c), 6);
	EXPECT_EQ(registry.RegisterContainer(FarmContainerType::Coop, c), 0); // each kind has its own numbers

	registry.RemoveContainer(crates, 0);
	registry.RegisterExistingContainer(crates, a, 9); // takes the place of the removed one
	// The order follows the places in the registry and not the numbers: a has the largest number,
	// 9, but stands first.
	EXPECT_EQ(registry.GetFirstContainerOfType(crates), a);
	EXPECT_EQ(registry.FindNearestContainer(crates, {}), a); // all are equally near
	Destroy(a);
	world.Frame(0.1);
	// The destroyed object still counts as an entry, next to b and c, but the search for the first
	// container skips it.
	EXPECT_EQ(registry.GetCount(crates), 3);
	EXPECT_EQ(registry.GetFirstContainerOfType(crates), b);

	registry.RemoveContainer(crates, 9);
	registry.InitializeSpecificRegistry(crates);
	// With 9 removed and the registry initialized again, the largest number left is 6, so the next
	// is 7 and not 10.
	EXPECT_EQ(registry.RegisterContainer(crates, b), 7);
}

TEST_F(PensTest, AFullPenOnlyAcceptsAnimalsThatItHas) {
	const Ref<AnimalPen> pen = Pen(0);
	// Registers one animal more than the pen holds, with the ids 0 to maxAnimals. The last one is
	// for the refusal below.
	for (int i = 0; i <= pen->maxAnimals; i++)
		AnimalManager::instance->RegisterExistingAnimal(NewObject("animal"), i);
	for (int i = 0; i < pen->maxAnimals; i++)
		EXPECT_TRUE(pen->AddAnimalToPen(i));
	EXPECT_FALSE(pen->AddAnimalToPen(pen->maxAnimals));
	// Animal 3 is already inside, so the call succeeds even though the pen is full, and the size
	// below shows that it isn't listed twice.
	EXPECT_TRUE(pen->AddAnimalToPen(3));
	EXPECT_EQ(int(pen->penAnimalIds.size()), pen->maxAnimals);
	EXPECT_EQ(pen->CanAnimalPlaceInPen(AnimalType::Chicken), "Limit Reached");
	// This pen has room, so the refusal comes from the type alone.
	EXPECT_EQ(Pen(1)->CanAnimalPlaceInPen(AnimalType::Chicken), "This type of animal cannot place here");
}

TEST_F(PensTest, EachWalkPointIsHeldByOneAnimalAndIsFarEnoughAway) {
	const Ref<AnimalPen> pen = Pen(0);
	const Vec3 here = pen->walkPoints[0]->pos->Position();
	std::vector<Shared<WalkPoint>> taken;
	// Each request takes a point, so the loop ends when no suitable one is left and the result is
	// null.
	while (const Shared<WalkPoint> point = pen->RequestWalkPoint(none, here))
		taken.push_back(point);
	EXPECT_EQ(taken.size(), pen->walkPoints.size() - 1); // all but the point at which the animal stands
	pen->ReleaseWalkPoint(taken[4]);
	// Only the released point and the one underfoot are free now, and the latter is too near, so
	// the answer is certain.
	EXPECT_EQ(pen->RequestWalkPoint(none, here), taken[4]);
}

TEST_F(PensTest, FurnitureStandsInItsOwnSlotsOnly) {
	const Ref<AnimalPen> pen = Pen(0);
	const Ref<SceneObject> feed = Tank(0), other = Tank(0), water = Tank(1);
	EXPECT_FALSE(pen->AddFeedTankToPen(feed, pen->slots[4])); // a slot for water
	EXPECT_TRUE(pen->AddFeedTankToPen(feed, pen->slots[2]));
	EXPECT_FALSE(pen->AddFeedTankToPen(other, pen->slots[2]));
	EXPECT_TRUE(pen->AddWaterTankToPen(water, pen->slots[4]));
	// One record for feed and one for water: the two refused attempts left none behind.
	EXPECT_EQ(FarmManager::instance->GetPenSlotData(0).size(), 2u);
	EXPECT_EQ(feed->Position(), pen->slots[2]->Object()->Position());

	// A turkey house doesn't suit the hens' pen.
	const Ref<PenFurniture> hens = PlayedFarm::NewItem(CategoryName::Furniture, 3, 0)->Find<PenFurniture>(), turkeys = PlayedFarm::NewItem(CategoryName::Furniture, 3, 2)->Find<PenFurniture>();
	EXPECT_TRUE(hens->Suits(*pen));
	EXPECT_FALSE(turkeys->Suits(*pen));
	EXPECT_TRUE(turkeys->Suits(*Pen(2)));

	// A tank that moves to another pen keeps its water, and its record moves to that pen.
	const Ref<WaterTank> tank = water->Find<WaterTank>();
	tank->slotData->filledValue = 60;
	// The tank keeps its reference to the record, which is handed to the new pen in the next call
	// together with the water level of 60.
	pen->RemoveFromPen(PenSlotType::Water, tank->slotData->uniqueId);
	EXPECT_TRUE(Pen(1)->MoveToPen(PenSlotType::Water, water, Pen(1)->slots[5], tank->slotData));
	// Only the feed tank's record remains here.
	EXPECT_EQ(FarmManager::instance->GetPenSlotData(0).size(), 1u);
	ASSERT_EQ(FarmManager::instance->GetPenSlotData(1).size(), 1u);
	EXPECT_EQ(FarmManager::instance->GetPenSlotData(1)[0]->filledValue, 60);
	EXPECT_EQ(Pen(1)->GetWaterTanks().size(), 1u);
	EXPECT_TRUE(pen->GetWaterTanks().empty());
}

// A gate stays open while someone stands in its area, so its leaf must not reach beyond this area.
TEST_F(PensTest, GatesSwingInsideTheirOwnAreas) {
	int gates = 0;
	for (const Ref<TriggerDetecter>& detecter : Scene()->FindAllBelow<TriggerDetecter>()) {
		const Ref<SceneObject> leaf = detecter->door->Object(), area = detecter->Object();
		if (!detecter->door->Find<BoxCollider>())
			continue; // sliding doors
		// The width in world units, as the collider's size is given before scaling.
		const float width = leaf->Find<BoxCollider>()->size.x * leaf->WorldPose().scale.x;
		const Vec3 size = area->Find<BoxCollider>()->size;
		for (float angle = 0; angle <= detecter->door->doorOpenAngle; angle += 4) {
			// The free edge of the leaf at this angle. It starts from the parent's rotation, so it
			// doesn't matter how far the door is open now. At 0 degrees the edge lies one width
			// along the parent's x axis, at 90 degrees one width along its z axis.
			const Vec3 end = leaf->Position() + leaf->Parent()->Rotation() * Quat::FromAngles({0, angle, 0}) * Vec3{width, 0, 0};
			// Turned into the area's own axes, so that a rotated gate can be compared with the
			// plain half sizes. Height plays no part.
			const Vec3 inArea = area->Rotation().Inverse() * (end - area->Position());
			EXPECT_TRUE(std::abs(inArea.x) < size.x / 2 && std::abs(inArea.z) < size.z / 2) << "at " << angle << " degrees";
		}
		gates++;
	}
	// Without this the test would also pass if no gate were found.
	EXPECT_GE(gates, 6);
}

TEST_F(PensTest, ATankTakesAsManyAnimalsAsItHasFeedFor) {
	const Ref<FeedContainer> tank = FilledTank(12);
	// Each animal needs 5 of the 12. One needs 5 and two need 10, but a third would need 15, so
	// the answer turns to false after two points are taken.
	EXPECT_TRUE(tank->CanAssignToAnimal(5));
	const Shared<FeedContainerPoint> first = tank->RequestFeedingPoint(none);
	EXPECT_TRUE(tank->CanAssignToAnimal(5));
	tank->RequestFeedingPoint(none);
	EXPECT_FALSE(tank->CanAssignToAnimal(5));
	tank->ReleasePoint(first);
	EXPECT_EQ(tank->GetOccupiedPointsCount(), 1);

	EXPECT_TRUE(tank->OnConsumeFeed(5));
	EXPECT_TRUE(tank->OnConsumeFeed(5));
	// The amount went from 12 to 7 to 2. A meal of 5 is refused as a whole and leaves the 2
	// untouched.
	EXPECT_FALSE(tank->OnConsumeFeed(5));
	EXPECT_EQ(tank->currentAmount, 2);
	EXPECT_FALSE(tank->CanFill()); // only an empty tank takes feed
	EXPECT_TRUE(tank->OnConsumeFeed(2));
	EXPECT_TRUE(tank->IsEmpty());
	// An emptied tank also forgets which item it was filled with.
	EXPECT_EQ(tank->slotData->filledItemId, -1);
	EXPECT_TRUE(tank->CanFill());
}

TEST_F(PensTest, ThreeAdsOpenAPenAndTheFirstOneCreatesItsRecord) {
	const Ref<PensManager> pens = PensManager::instance;
	const Ref<PenZone> ducks = pens->GetPen(1);
	EXPECT_FALSE(pens->HasPenSaveData(1));
	for (const int watched : {1, 2}) {
		ducks->OnRVWatchSuccessToUnlockPen();
		// The record didn't exist before the first ad, and it counts 1 and then 2 while the pen
		// stays locked.
		EXPECT_EQ(pens->GetPenSaveData(1)->rvWatchedToUnlockPen, watched);
		EXPECT_FALSE(ducks->IsUnlocked());
	}
	ducks->OnRVWatchSuccessToUnlockPen();
	EXPECT_TRUE(ducks->IsUnlocked());
	// The third ad opens the pen and sets the count back. Opening it again then reports false.
	EXPECT_EQ(pens->GetPenSaveData(1)->rvWatchedToUnlockPen, 0);
	EXPECT_FALSE(ducks->UnlockPen());

	// An open pen tells what its animals lack.
	AnimalManager::instance->RegisterExistingAnimal(NewObject("duck"), 0);
	Pen(1)->AddAnimalToPen(0);
	// Gives the pen time to notice the duck and to update the text.
	farm.Run(1.5f);
	EXPECT_EQ(UIController::instance->instructionsText->text, "Ducks need feed and water");
	EXPECT_FALSE(pens->GetEggPen(4)); // cows live there
}
