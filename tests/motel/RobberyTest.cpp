/*
 * Spawns thieves on the beach and checks what a robbery costs the player, how guards stop it and
 * how fast thieves run. Send sets the state of the robbery in ThiefManager by hand and returns one
 * thief, who has already stolen if the test asks for it. Damage from the test itself or from a
 * guard's strike then makes him flee or catches him. All tests share one farm, so thieves and
 * guards left over from one test can still act in the next.
 */
#include "game/business/grounds/StolenMoney.h"
#include "engine/navigation/NavAgent.h"
#include "game/motel/security/TheifManager.h"
#include "game/security/GuardController.h"
#include "game/security/SecurityGuardManager.h"
#include "game/security/ThiefController.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/EmployeeManager.h"
#include "tests/FarmTest.h"

// Robbers on the beach, and how their robberies end.
class RobberyTest : public FarmTest {
protected:
	static void SetUpTestSuite() { Start("maps/beach"); }

	static PlayerData& Player() { return *PlayerDataManager::instance->playerData; }
	static Ref<ThiefController> Send(bool steals) {
		const Ref<ThiefManager> thieves = ThiefManager::instance;
		thieves->InitializeThiefManager();
		thieves->robberyActive = true;
		thieves->robberyTimeRemaining = 100;
		// Five percent of the 2000 coins that the first test sets are the 100 in its table.
		thieves->theftPercentPerThief = 5;
		const Ref<ThiefController> thief = Spawn(thieves->avlThieves[0], Vec3{0, 0, -26})->Find<ThiefController>();
		// The request yields a ticket and the commit takes the money. The thief keeps the ticket,
		// so that the money can be traced back to him when he is caught.
		if (steals) {
			thief->stolenTickets.push_back(thieves->RequestTheft(thief));
			thieves->CommitTheft(thief->stolenTickets.back());
		}
		return thief;
	}
	static int OnTheGround() {
		int money = 0;
		for (const Ref<StolenMoney>& dropped : Scene()->FindAllBelow<StolenMoney>())
			money += std::exchange(dropped->moneytoAddBack, 0);
		return money;
	}
};

TEST_F(RobberyTest, AThiefWhoIsCaughtDropsTheMoneyOrAGuardReturnsIt) {
	// A thief without loot drops 50 for the player but nothing for a guard. Stolen money stays off
	// the account and lies on the ground if the player catches him, while a guard puts it straight
	// back.
	const struct { bool steals, byGuard; int taken, onGround; } cases[] = {
		{false, false, 0, 50}, {false, true, 0, 0}, {true, false, 100, 100}, {true, true, 0, 0}};
	for (const auto& end : cases) {
		Player().playerCoin = 2000;
		Send(end.steals)->ApplyDamage(3, end.byGuard);
		EXPECT_EQ(Player().playerCoin, 2000 - end.taken) << end.steals << end.byGuard;
		EXPECT_EQ(OnTheGround(), end.onGround) << end.steals << end.byGuard;
	}
}

// The cards of the guards promise 33, 50 and 100 % for each strike.
TEST_F(RobberyTest, DearerGuardsNeedFewerStrikes) {
	for (int kind = 0; kind < 3; kind++) {
		EmployeeManager::instance->SpawnNewEmployee(SecurityGuardManager::instance->departmentId, kind, kind, 1);
		const Ref<GuardController> guard = SecurityGuardManager::instance->hiredGuards.back();
		const Ref<ThiefController> thief = Send(false);
		// Without his agent the thief doesn't walk away between the strikes.
		thief->agent->Disable();
		// The kinds 0, 1 and 2 need 3, 2 and 1 strikes. The check before each strike fails if a
		// guard needs fewer, and the one after the loop if he needs more.
		for (int strike = 0; strike < 3 - kind; strike++) {
			EXPECT_FALSE(thief->IsDead()) << "kind " << kind << ", strike " << strike;
			// The next strike waits until the thief has recovered from the last one.
			farm->RunUntil([&] { return thief->state != ThiefState::Hit; }, 5);
			guard->SetTargetThief(thief);
			guard->OnAttackAnimationHit();
		}
		EXPECT_TRUE(thief->IsDead()) << "kind " << kind;
		guard->OnEndDuty();
	}
}

TEST_F(RobberyTest, AFreeGuardTakesOverTheThiefOfAGuardWhoLeaves) {
	for (int place = 0; place < 2; place++)
		EmployeeManager::instance->SpawnNewEmployee(SecurityGuardManager::instance->departmentId, 0, place, 1);
	// A copy, so both guards keep their index when the first one ends his duty.
	const std::vector<Ref<GuardController>> guards = SecurityGuardManager::instance->hiredGuards;
	farm->Run(1); // the end of the last thief also assigns guards, a moment later
	const Ref<ThiefController> thief = Send(false);
	guards.at(0)->SetTargetThief(thief);
	guards.at(0)->OnEndDuty();
	EXPECT_TRUE(farm->RunUntil([&] { return guards.at(1)->nearestThief == thief; }, 2));
	guards.at(1)->OnEndDuty();
	thief->ApplyDamage(3, true);
}

TEST_F(RobberyTest, ThievesRunFasterWhenTheirTimeIsUpButNotAfterAHit) {
	const Ref<ThiefController> hit = Send(false), late = Send(false);
	// One point of damage makes the thief flee but doesn't catch him, unlike the three points
	// below.
	hit->ApplyDamage(1, false);
	farm->Run(2);
	EXPECT_EQ(hit->state, ThiefState::Exiting);
	EXPECT_FLOAT_EQ(hit->agent->speed, hit->baseSpeed);
	ThiefManager::instance->robberyTimeRemaining = 0;
	farm->Run(0.1f);
	EXPECT_FLOAT_EQ(late->agent->speed, late->baseSpeed + 0.25f);
	// Catches both, so that they don't count as present in the next test, which waits until all
	// thieves are gone.
	for (const Ref<ThiefController>& thief : {hit, late})
		thief->ApplyDamage(3, true);
}

TEST_F(RobberyTest, AThiefWhoFleesWithNothingBringsXP) {
	const int before = Player().playerXP;
	Send(false)->ApplyDamage(1, false);
	EXPECT_TRUE(farm->RunUntil([] { return ThiefManager::AllThievesGone(); }, 90));
	EXPECT_EQ(Player().playerXP, before + 50);
}

TEST_F(RobberyTest, ThievesOnlyComeFromTheLevelAtWhichGuardsCanBeHired) {
	// The coins are the same for both levels, so only the level can make the difference.
	Player().playerCoin = 2000;
	for (const int level : {7, 8}) {
		Player().playerLevel = level;
		EXPECT_EQ(ThiefManager::instance->CanStartRobbery(), level == 8);
	}
}
