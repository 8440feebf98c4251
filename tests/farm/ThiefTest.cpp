/*
 * Checks robberies from the decision to start one up to the return of the stolen money, together
 * with the guards who chase the thieves. Most tests skip the wait for a wave: Send() sets the
 * manager's robbery fields by hand and spawns a single thief at a given place. A theft is first
 * requested, which gives a ticket, and then committed, which takes the money. Pausing through
 * ThiefManager has to hold both thieves and guards.
 */
#include "engine/data/Preferences.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "game/business/UnlockSign.h"
#include "game/farm/checkout/FarmCounter.h"
#include "game/farm/checkout/FarmCounterManager.h"
#include "game/security/GuardController.h"
#include "game/security/SecurityGuardManager.h"
#include "game/security/ThiefController.h"
#include "game/security/ThiefManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"
#include "tests/PlayedFarm.h"

#include <gtest/gtest.h>

class ThiefTest : public testing::Test {
protected:
	// A reference, so that a test can set the player's money by assigning to the call.
	static int& Money() { return PlayerDataManager::instance->playerData->playerCoin; }
	static Ref<ThiefManager> Thieves() { return ThiefManager::instance; }
	static Ref<ThiefController> Send(Vec3 place) {
		// The manager is initialized first, and the fields are set afterwards so that they hold
		// when the thief appears. The 100 seconds keep the robbery from running out early.
		Thieves()->InitializeThiefManager();
		Thieves()->robberyActive = true;
		Thieves()->robberyTimeRemaining = 100;
		return Spawn(Thieves()->avlThieves[0], place)->Find<ThiefController>();
	}

	World world{PROJECT "/content"};
	PlayedFarm farm{world};
};

TEST_F(ThiefTest, ThievesTakeMoreFromARichPlayer) {
	// The limits 3000 and 10000 still belong to the lower level. The thefts are 5% of 3000 = 150,
	// 10% of 3001 = 300 and 15% of 10001 = 1500, without fractions. With only 100 coins the thief
	// takes 8, which is more than 5%.
	const struct { int money; TheftLevel level; int fewest, most, theft; } cases[] = {
		{100, TheftLevel::TheftLevel1, 1, 1, 8}, {3000, TheftLevel::TheftLevel1, 1, 1, 150}, {3001, TheftLevel::TheftLevel2, 1, 2, 300},
		{10000, TheftLevel::TheftLevel2, 1, 2, 1000}, {10001, TheftLevel::TheftLevel3, 3, 3, 1500},
	};
	for (const auto& expected : cases) {
		Money() = expected.money;
		Thieves()->UpdateTheftLevel();
		EXPECT_EQ(Thieves()->theftLevel, expected.level) << expected.money;
		// At the second level one or two thieves may come, so the count is checked as a range.
		EXPECT_GE(Thieves()->thiefCountThisWave, expected.fewest) << expected.money;
		EXPECT_LE(Thieves()->thiefCountThisWave, expected.most) << expected.money;
		Thieves()->theftPercentPerThief = Thieves()->GetTheftPercentage(); // as if one thief came alone
		EXPECT_EQ(Thieves()->CalculateTheftAmount(), expected.theft) << expected.money;
	}
}

TEST_F(ThiefTest, ThievesOnlyComeIfThereIsMoneyAndAnUnlockedCounter) {
	Thieves()->InitializeThiefManager();
	EXPECT_FALSE(Thieves()->CanStartRobbery()) << "all counters are locked";
	FarmCounterManager::instance->GetCounter(1)->sign->Unlock();
	EXPECT_TRUE(Thieves()->CanStartRobbery());
	// Changed last, with a counter already unlocked, so that only the lack of money can cause the
	// refusal.
	Money() = 49;
	EXPECT_FALSE(Thieves()->CanStartRobbery());
}

TEST_F(ThiefTest, ThievesStandStillWhileThePlayerReadsAboutThem) {
	const Ref<ThiefController> thief = Send({0, 0, 13});
	// Measures the distance between start and end of two seconds, not the length of the path.
	const auto walked = [&] {
		const Vec3 before = thief->Object()->Position();
		farm.Run(2);
		return Distance(before, thief->Object()->Position());
	};
	EXPECT_GT(walked(), 1);
	Thieves()->SetPaused(true);
	// Time to come to a halt before the measurement starts.
	farm.Run(1);
	EXPECT_LT(walked(), 0.01f);
	Thieves()->SetPaused(false);
	EXPECT_GT(walked(), 1);
}

TEST_F(ThiefTest, AGuardStopsInTheMiddleOfAStrikeWhileThePlayerReadsAboutThieves) {
	EmployeeManager::instance->SpawnNewEmployee(int(EmployeeType::SecurityGuard), 0, 0, 1);
	const Ref<GuardController> guard = SecurityGuardManager::instance->hiredGuards.at(0);
	const Ref<ThiefController> thief = Send({0, 0, 13});
	guard->SetTargetThief(thief);
	ASSERT_TRUE(farm.RunUntil([&] { return guard->guardState == GuardState::Attacking; }, 60));
	// maxHealth goes down with each hit, so it serves as the current health here.
	const float health = thief->maxHealth, dutyTime = guard->savableData->remDutyTime;
	Thieves()->SetPaused(true);
	// Longer than the 2 seconds within which the strike lands below, so a guard who went on would
	// have hit by now.
	farm.Run(3);
	EXPECT_EQ(thief->maxHealth, health);
	EXPECT_EQ(guard->savableData->remDutyTime, dutyTime);
	Thieves()->SetPaused(false);
	EXPECT_TRUE(farm.RunUntil([&] { return thief->maxHealth < health; }, 2));
}

TEST_F(ThiefTest, ThievesWaitUntilThePlayerHasReadAboutThem) {
	SetPreference("showtheifintro", 0); // another test may have set it
	const Ref<UIController> screen = UIController::instance;
	Thieves()->InitializeThiefManager();
	// The caught thief has to come first: no explanation appears in that round, so it is still due
	// in the second one.
	for (const bool areCaught : {true, false}) { // true: a guard catches the thief at once, so there is nothing to explain
		Thieves()->RobberyBtnPressed();
		if (areCaught)
			Thieves()->activeThieves.at(0)->ApplyDamage(3, true);
		screen->OnPressPC();
		farm.Run(5);
		EXPECT_EQ(Thieves()->IsPaused(), !areCaught);
		// While the computer's screen is open the thieves already wait, but the explanation only
		// appears after it is closed.
		EXPECT_FALSE(screen->theifInstructionPanel->IsActive());
		screen->OnClosePCPanel();
		farm.Run(0.1f);
		EXPECT_EQ(screen->theifInstructionPanel->IsActive(), !areCaught);
		EXPECT_EQ(Thieves()->IsPaused(), !areCaught);
	}
}

// One thief was caught and his money lies on the ground, one has just escaped, and one still runs with the money.
TEST_F(ThiefTest, StolenMoneyIsBackAfterThePlayerLeavesTheGame) {
	FarmCounterManager::instance->GetCounter(0)->sign->Unlock();
	for (const std::string fate : {"caught", "escaped", "running"}) {
		const Ref<ThiefController> thief = Send({0, 0, 13});
		Thieves()->theftPercentPerThief = 5;
		// Each thief takes 5% of what is left: 100 of 2000, 95 of 1900 and 90 of 1805, which
		// leaves 1715.
		thief->stolenTickets.push_back(Thieves()->RequestTheft(thief));
		Thieves()->CommitTheft(thief->stolenTickets.back());
		if (fate == "caught")
			thief->ApplyDamage(3, false);
		else if (fate == "escaped")
			Thieves()->RegisterEscapedLoot(std::exchange(thief->stolenTickets, {}));
	}
	EXPECT_EQ(Money(), 2000 - 100 - 95 - 90);
	// The second start shows that the money is returned only once and not added again on each
	// start.
	for (int start = 0; start < 2; start++) {
		UIController::instance->OnPressHome();
		// The old game has to be gone before the next one begins.
		farm.RunUntil([] { return !GameController::instance; });
		ASSERT_TRUE(farm.Begin());
		EXPECT_EQ(Money(), 2000) << "at start " << start;
	}
}

TEST_F(ThiefTest, EachGuardChasesADifferentThief) {
	for (int place = 0; place < 2; place++)
		EmployeeManager::instance->SpawnNewEmployee(int(EmployeeType::SecurityGuard), 0, place, 1);
	// Refers to the manager's own list, so it shows later changes.
	const std::vector<Ref<GuardController>>& guards = SecurityGuardManager::instance->hiredGuards;
	ASSERT_EQ(guards.size(), 2u);
	const Ref<ThiefController> first = Send({0, 0, 13});
	SecurityGuardManager::instance->AssignNearestThiefToGuard();
	EXPECT_EQ(guards[0]->nearestThief, first);
	// There is only one thief and the first guard has him, so the second guard stays free instead
	// of joining the chase.
	EXPECT_FALSE(guards[1]->nearestThief);
	const Ref<ThiefController> second = Send({3, 0, 13});
	SecurityGuardManager::instance->AssignNearestThiefToGuard();
	EXPECT_EQ(guards[1]->nearestThief, second);

	guards[1]->OnEndDuty(); // a guard who leaves gives up the thief
	// With the mark removed, the remaining guard can take this thief after the first one.
	EXPECT_FALSE(second->isInFocus);
	EXPECT_TRUE(farm.RunUntil([] { return ThiefManager::AllThievesGone(); }, 90)) << "the remaining guard doesn't catch both thieves";
}

// A robbery only ends when all thieves are gone.
TEST_F(ThiefTest, AThiefBetweenWallsEscapesInTheEnd) {
	Send({0, 0, 13});
	for (const float side : {-1.f, 1.f})
		for (const bool isAcross : {false, true}) {
			const Ref<SceneObject> wall = NewObject("wall");
			// The walls stand 2 away from the thief on all four sides. Each is 5 long and so
			// reaches 2.5 to either side, past the neighbouring walls, which closes the corners.
			wall->SetPosition(isAcross ? Vec3{side * 2, 0, 13} : Vec3{0, 0, 13 + side * 2});
			wall->Add<NavObstacle>()->size = isAcross ? Vec3{0.5f, 4, 5} : Vec3{5, 4, 0.5f};
			// Add() comes before the size is set, so the obstacle is switched off and on to be
			// enabled with its final size.
			wall->Find<NavObstacle>()->Enable(false);
			wall->Find<NavObstacle>()->Enable();
		}
	// With one second left the thief soon has to flee, but finds no way out.
	Thieves()->robberyTimeRemaining = 1;
	EXPECT_TRUE(farm.RunUntil([] { return ThiefManager::AllThievesGone(); }, 60));
}
