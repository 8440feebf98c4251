/*
 * Plays a small business through the farm's own game loop: it is bought, furnished, opened, served
 * by the player, a cashier and a hired seller, and closed. The tests share one stand with its till
 * and the player's money, and each goes on from what the one before left, so their order matters.
 * The helpers let time pass until the till is in a certain state, and the tests compare money
 * before and after a payment. The last two tests use price signs of their own and need no
 * customer.
 */
#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/ui/Widgets.h"
#include "game/business/Business.h"
#include "game/business/EarningBoost.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/Arrivals.h"
#include "game/business/customers/Shopper.h"
#include "game/progression/LevelManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"
#include "tests/FarmTest.h"

// All the code that a small business needs; the rest stands in LemonadeStand.json.
class LemonadeStand : public Business {};
REGISTER(LemonadeStand)

class LemonadeGuest : public Shopper {
public:
	// Each cart costs 2.5 + 2.25 = 4.75, and the sums in the tests below rest on that: 5 coins
	// after rounding up, the typed "4.75", and 9.5 when earnings are doubled.
	std::vector<CartItem> LayOutCart() override { return {{Spawn(Template("items/Water")), 2.5f}, {Spawn(Template("items/Water")), 2.25f}}; }
};
REGISTER(LemonadeGuest)

class ShopTest : public FarmTest {
protected:
	static void SetUpTestSuite() {
		Start();
		stand = Spawn(Template("../../tests/business/LemonadeStand"), Vec3{0, 0, 26}); // in the yard
		stand->Find<Business>()->CheckProgress(true); // saved furniture may join before the business is restored
		stand->Find<Business>()->Restore(New<BusinessRecord>());
	}

	static Ref<Till> TheTill() { return stand->FindBelow<Till>(); }
	static int Money() { return PlayerDataManager::instance->playerData->playerCoin; }
	static bool WaitFor(CashCounter state) {
		// The state counts only while a customer is there, so one that is left on an empty till
		// doesn't end the wait.
		return farm->RunUntil([&] { return TheTill()->customer && TheTill()->cashCounterState == state; });
	}
	// Scans the next customer's things one by one.
	static void ScanAll() {
		// If this fails, only the helper returns; the test that called it goes on.
		ASSERT_TRUE(farm->RunUntil([] { return !TheTill()->customerItemsList.empty(); }));
		// A tap takes the thing out of the list, so the first one is always the next to scan. The
		// loop ends only because of that.
		while (!TheTill()->customerItemsList.empty())
			TheTill()->customerItemsList[0]->Find<ICounterThing>()->OnTapped();
		ASSERT_TRUE(WaitFor(CashCounter::PaymentMode));
	}
	static inline Ref<SceneObject> stand;
};

// The tests follow each other: a day at the stand.

TEST_F(ShopTest, IsBoughtAndOpened) {
	const Ref<Business> business = stand->Find<Business>();
	const int before = Money();
	EXPECT_FALSE(business->CanOpen());
	EXPECT_TRUE(stand->FindBelow<UnlockSign>()->Buy());
	EXPECT_EQ(Money(), before - 100);
	EXPECT_FALSE(business->CanOpen()); // it has no rack yet
	const Ref<ItemPickandPlace> rack = PlayedFarm::NewItem(CategoryName::Furniture, 2, 0);
	rack->Find<IRuntimeSpawn>()->OnNewSpawnItem();
	// The player has to stand at the stand, as the rack must land where the business counts it.
	// Otherwise CanOpen below stays false.
	farm->Look(-2.8f, 31, 30, 180);
	rack->OnPlaceItemDynamically();
	ASSERT_TRUE(business->CanOpen());
	business->Open(true);
	// The next test begins with this customer at the till.
	EXPECT_TRUE(farm->RunUntil([] { return bool(TheTill()->customer); }));
}

TEST_F(ShopTest, ACustomerWhoWasPushedAsideStepsBack) {
	const Ref<SceneObject> customer = TheTill()->customer->Object(), trolley = NewObject("Trolley");
	farm->Run(0.5);
	// Taken before the trolley comes, since the customer must return to within 0.05 of this point.
	const Vec3 place = customer->Position();
	const std::size_t things = TheTill()->customerItemsList.size();
	trolley->SetPosition(place);
	// The obstacle lies right on the customer's place, so the customer has to give way.
	trolley->Add<NavObstacle>();
	farm->Run(3);
	EXPECT_GT(Distance(customer->Position(), place), 0.4f);
	Destroy(trolley);
	farm->Run(3);
	EXPECT_LT(Distance(customer->Position(), place), 0.05f);
	EXPECT_EQ(TheTill()->customerItemsList.size(), things); // the customer doesn't lay them down again
}

TEST_F(ShopTest, PlayerGivesChange) {
	const Ref<UIController> screen = UIController::instance;
	TheTill()->OnInteract();
	ASSERT_TRUE(farm->RunUntil([&] { return screen->counterModePanel->IsActive(); }));
	ScanAll();
	const int before = Money();
	TheTill()->OnInteractionWithCashOrCard(PaymentMethod::Cash);
	// With too little change the confirmation must do nothing: no money comes in and the customer
	// stays.
	screen->OnExchangeCurrencyPressed(9); // a cent isn't enough
	screen->OnConfirmCash();
	EXPECT_EQ(Money(), before);
	screen->OnUndoExchangeCash();
	// Touches whatever button the till asks for next until the change is right. The sums are
	// fractions, so a difference up to 0.001 counts as none, and the limit of 20 ends the loop if
	// the till never gets there.
	for (int coins = 0; coins < 20 && TheTill()->changeRequired - TheTill()->changeGiven > 0.001; coins++)
		TouchButton(TheTill()->GetExpectedButtonToInteract());
	screen->OnExchangeCurrencyPressed(9);
	TouchButton(TheTill()->GetExpectedButtonToInteract()); // takes back the cent that was too much
	// The right sum alone doesn't end the sale; the customer waits for the confirmation.
	EXPECT_TRUE(TheTill()->customer);
	screen->OnConfirmCash();
	EXPECT_EQ(Money(), before + 5); // 4.75, rounded up
}

// The player stays at the counter from one lesson to the next.
TEST_F(ShopTest, CashLessonFollowsCardLesson) {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	const std::string lessons = "ServeBuyItemCustomerAtGunShop";
	// Replaces the tasks of this area with a card lesson and a cash lesson, both without progress.
	// The cash lesson gets its three steps, which are asked for by name below.
	for (AreaTutorials& area : tutorial->tutorialAreas)
		if (area.areadId == lessons) {
			area.areaTutorialComplete = false;
			area.tutorialTasks.assign(2, {});
			area.tutorialTasks[0].taskId = TheTill()->cardLesson;
			area.tutorialTasks[1].taskId = TheTill()->cashLesson;
			for (const char* step : {"CashCustomerWait", "PlyrCounterReachCashCus", "CashCusItemScan"})
				area.tutorialTasks[1].subTasks.emplace_back().subTaskId = step;
		}
	tutorial->isTutorialComplete = false;
	// Set before the scan, so that the till already knows its lesson area when it serves this
	// customer.
	TheTill()->lessonArea = lessons;
	ScanAll();
	TheTill()->OnInteractionWithCashOrCard(PaymentMethod::Card);
	UIController::instance->OnCardBtnPressed("7"); // a wrong key: the hand points at "Remove"
	// Six touches correct and finish the payment: "Remove" for the 7, then 4, the point, 7, 5 and
	// OK.
	for (int keys = 0; keys < 6; keys++)
		TouchButton(TheTill()->GetExpectedButtonToInteract());
	EXPECT_TRUE(tutorial->IsAreaTutorialComplete(lessons, TheTill()->cardLesson));
	EXPECT_TRUE(farm->RunUntil([] { return bool(TheTill()->customer); }));
	// The player never left the counter, so the step of reaching it must count as done as soon as
	// the cash customer is there.
	EXPECT_TRUE(tutorial->IsAreaTutorialComplete(lessons, TheTill()->cashLesson, "PlyrCounterReachCashCus"));
	// Three steps of a cashier serve one customer. The player didn't take this payment, so it must
	// not complete the cash lesson.
	for (int steps = 0; steps < 3; steps++)
		EXPECT_TRUE(TheTill()->OnCashierInteract());
	EXPECT_FALSE(tutorial->IsAreaTutorialComplete(lessons, TheTill()->cashLesson, "PlyrCounterReachCashCus")); // the lesson begins anew
	// Lessons are switched off again for the tests that follow.
	TheTill()->lessonArea = "";
	tutorial->isTutorialComplete = true;
}

TEST_F(ShopTest, PlayerTypesTheBillWhileCustomersBringTwiceTheXP) {
	const Ref<UIController> screen = UIController::instance;
	ScanAll();
	const int before = Money(), xpBefore = PlayerDataManager::instance->playerData->playerXP;
	GameController::instance->isXPBoosted = true;
	TheTill()->OnInteractionWithCashOrCard(PaymentMethod::Card);
	// The amount becomes "4.7", and OK is refused because the bill is 4.75. The customer and the
	// typed text stay, so the missing 5 can simply be added later.
	for (const char* key : {"4", ".", ".", "7", "OK"}) // the second point is ignored, and five cents are missing
		screen->OnCardBtnPressed(key);
	EXPECT_EQ(TheTill()->cardPaymentAmount, "4.7");
	const Ref<SceneObject> other = Spawn(Template("business/Till"), Vec3{0, 0, 40});
	other->Find<Till>()->SendAway(); // another till's customer leaves, which changes nothing here
	EXPECT_EQ(screen->cardEnterAmountText->text, "4.7");
	Destroy(other);
	EXPECT_EQ(Money(), before);
	screen->OnCardBtnPressed("5");
	screen->OnCardBtnPressed("OK");
	EXPECT_EQ(Money(), before + 5);
	// The boost doubles the XP from 7 to 14, but the money above is the usual 5.
	EXPECT_EQ(PlayerDataManager::instance->playerData->playerXP, xpBefore + 2 * 7);
	GameController::instance->isXPBoosted = false;

	screen->OnLeaveCounter();
	farm->Run(0.5f);
	// The camera's sideways axis has no height while it doesn't roll. Half a second is short
	// enough to catch it on its way.
	EXPECT_NEAR((CounterCamera::ofPlayer->Object()->Rotation() * Vec3{1, 0, 0}).y, 0, 0.001f); // the view stays level on its way back
	EXPECT_TRUE(farm->RunUntil([] { return !CounterCamera::ofPlayer; }));
	screen->OnCardBtnPressed("1"); // no customer is there
	EXPECT_EQ(TheTill()->cardPaymentAmount, "0");
}

TEST_F(ShopTest, CashierServesWhileEarningsAreDoubled) {
	const Ref<EarningBoost> boost = stand->FindBelow<EarningBoost>();
	ASSERT_TRUE(farm->RunUntil([] { return bool(TheTill()->customer); }));
	// Starts the first of the three boosts that are counted below.
	boost->OnSuccessDoubleEarning();
	const int before = Money();
	for (int steps = 0; steps < 3; steps++)
		EXPECT_TRUE(TheTill()->OnCashierInteract());
	EXPECT_FALSE(TheTill()->OnCashierInteract()); // the next customer is still on the way
	EXPECT_EQ(Money(), before + 10);              // 9.5, rounded up

	// Each round cuts the running boost to 0.1 seconds and lets it run out. The first two rounds
	// then start the next one; after the third, the state is CoolDown and the sign is hidden.
	for (int times = 1; times <= 3; times++) {
		boost->remDoubleEarningTime = 0.1f;
		farm->Run(0.3f);
		EXPECT_EQ(boost->doubleEarningState, times < 3 ? DoubleEarning::NotValid : DoubleEarning::CoolDown);
		EXPECT_EQ(boost->signs[0]->IsActive(), times < 3); // after the third time, the offer pauses
		if (times < 3)
			boost->OnSuccessDoubleEarning();
	}
	// The pause is cut short in the same way, and the offer must come back by itself.
	boost->coolDownTime = 0.1f;
	farm->Run(0.3f);
	EXPECT_TRUE(boost->signs[0]->IsActive());
}

TEST_F(ShopTest, SellerIsHired) {
	const int before = Money();
	EmployeeManager::instance->LoadData();
	EmployeeManager::instance->SpawnNewEmployee(0, 0, 0, 1);
	// The test doesn't touch the till here, so the money has to come from the seller's work.
	EXPECT_TRUE(farm->RunUntil([&] { return Money() > before; }));
}

TEST_F(ShopTest, NoCustomerComesToAClosedShop) {
	const Ref<Business> business = stand->Find<Business>();
	business->Open(false);
	EXPECT_TRUE(farm->RunUntil([] {
		// The condition also does work: at each try a cashier's step serves those who were already
		// in the queue, until place 0 is empty.
		TheTill()->OnCashierInteract();
		return stand->FindBelow<CounterQueue>()->GetEmptyCounterPoint() == 0;
	}));
	// Anybody who still came in these 10 seconds would take place 0.
	farm->Run(10);
	EXPECT_EQ(stand->FindBelow<CounterQueue>()->GetEmptyCounterPoint(), 0);
}

TEST_F(ShopTest, AdsLowerThePrice) {
	const Ref<UnlockSign> sign = Spawn(Template("business/LockBoard"))->Find<UnlockSign>();
	// Each of the three ads takes 300 off: 900, 600, 300, and the third unlocks the sign without a
	// purchase.
	sign->price = 900;
	sign->adsNeeded = 3;
	sign->requiredLevel = 1;
	sign->OnAdWatched();
	EXPECT_EQ(sign->Price(), 600);
	sign->OnAdWatched();
	EXPECT_FALSE(sign->isUnlocked);
	sign->OnAdWatched();
	EXPECT_TRUE(sign->isUnlocked);
	// There is nothing left to buy on an unlocked sign, and it has vanished.
	EXPECT_FALSE(sign->Buy());
	EXPECT_FALSE(sign->Object()->IsActive());
}

// Expected are the price after two ads, after a restart and after a new level, and the ads needed after the restart.
TEST_F(ShopTest, WatchedAdsCountAgainIfTheSignIsSetSo) {
	// 1000 over 4 ads is 250 for each, so two leave 500. With adsNeeded 0 the sign finds the
	// number itself: 5 ads of 700 for 3500, so two leave 2100. If ads count anew, 4 are needed
	// after the restart instead of 5, at the same price. Only adsLowerPriceAgain lets a new level
	// lower the price further.
	static const struct { int price, adsNeeded; bool again, anew; int watched, restarted, nextLevel, needed; } cases[] = {
		{1000, 4, true, false, 500, 500, 126, 4},
		{3500, 0, false, true, 2100, 2100, 2100, 4},
		{3500, 0, false, false, 2100, 2100, 2100, 5},
	};
	for (const auto& wanted : cases) {
		const Ref<UnlockSign> sign = Spawn(Template("business/LockBoard"))->Find<UnlockSign>();
		sign->price = wanted.price;
		sign->adsNeeded = wanted.adsNeeded;
		sign->adsLowerPriceAgain = wanted.again;
		sign->countsAdsAnew = wanted.anew;
		farm->Run(0.1f);
		sign->OnAdWatched();
		sign->OnAdWatched();
		EXPECT_EQ(sign->Price(), wanted.watched);
		// Restored as still locked with two ads watched, the sign must come to the same price as
		// before.
		sign->Restore(false, 2);
		EXPECT_EQ(sign->Price(), wanted.restarted);
		EXPECT_EQ(sign->AdsNeeded(), wanted.needed);
		// The event is raised by hand, so the sign reacts as to a new level without the player
		// earning XP.
		LevelManager::instance->onLevelUp.Raise();
		EXPECT_EQ(sign->Price(), wanted.nextLevel);
	}
}
