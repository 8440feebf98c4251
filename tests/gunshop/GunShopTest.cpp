/*
 * Checks a toy shop: its racks and stock, the repair of customers' toys, and the bets and lessons
 * of its shooting range. The scene starts once per suite and not per test, so racks, stock and
 * money pass from one test to the next, and the shelf tests rely on their order. Toys go from a
 * delivery in the hand to a shelf and into the free stock, then onto a wish list, and leave the
 * save when they are sold. Tests that would disturb later ones remove their objects, orders and
 * open panels at the end.
 */
#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/gunshop/range/CompetitionObj.h"
#include "game/gunshop/range/ShootingAreaManager.h"
#include "game/gunshop/range/ShootingAreaUI.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/CustomerPickableGunRack.h"
#include "game/gunshop/repair/GunRepairFurniture.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/repair/Gunsmith.h"
#include "game/gunshop/shop/GunShopItemDeliveryRack.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/gunshop/shop/GunShopPanels.h"
#include "game/gunshop/shop/GunShopRack.h"
#include "game/gunshop/shop/GunShopRackShelf.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "tests/FarmTest.h"

class GunShopTest : public FarmTest {
protected:
	// Runs once before the first test of a suite. RangeTest inherits it and so gets a start of its
	// own.
	static void SetUpTestSuite() { Start("maps/gunshop"); }

	static int& Money() { return PlayerDataManager::instance->playerData->playerCoin; }

	// Fills a shelf as the player does, with a delivery in the hand.
	static Ref<GunShopItemDeliveryRack> Stock(Ref<GunShopRackShelf> shelf, int subCategory, int item, double seconds = 5) {
		const Ref<GunShopItemDeliveryRack> delivery = PlayedFarm::NewItem(CategoryName::Furniture, subCategory, item).As<GunShopItemDeliveryRack>();
		// Has to come before OnInteract(), because the shelf is filled from what the player holds.
		delivery->OnNewSpawnItem();
		shelf->OnInteract();
		// An emptied carrier is destroyed, so the reference is tested before it is used. The
		// caller gets null if everything fit, and otherwise the carrier with the rest. After a
		// refusal nothing is being placed, so the wait ends at once.
		farm->RunUntil([&] { return !delivery || !delivery->isPlacingProducts; }, seconds);
		return delivery;
	}
	static void EmptyHand(Ref<GunShopItemDeliveryRack> delivery) {
		// Cleared first, so that the controller doesn't keep a carrier that is being destroyed.
		GameController::instance->currentPicketItem = none;
		Destroy(delivery->Object());
	}
};

TEST_F(GunShopTest, ShelfHoldsOneKindAtOnePrice) {
	const Ref<GunShopManager> shop = GunShopManager::instance;
	const Ref<GunShopRack> rack = PlayedFarm::NewItem(CategoryName::Furniture, 1, 0).As<GunShopRack>();
	rack->itemsSavingProps->isPlacedRight = true;
	rack->OnSpawnSavedItem({});
	// The first rack gets number 0. The rest of the test makes no sense without it, hence the
	// ASSERT.
	ASSERT_EQ(shop->GetRack(0), rack);

	const Ref<GunShopRackShelf> shelf = rack->shelves[0];
	EXPECT_FALSE(Stock(shelf, 0, 0)); // all six red pistols fit, and the empty carrier is gone
	// Set while only the first six toys are there. Those that come later have to take over this
	// price.
	shelf->UpdatePriceOnRackShelf(20);
	EmptyHand(Stock(shelf, 0, 1)); // the shelf refuses blue pistols
	EmptyHand(Stock(shelf, 2, 0)); // the shelf refuses larger toys
	// The count is still that of the first delivery, so the refused toys didn't enter the stock.
	EXPECT_EQ(shop->stock.free.size(), 6u);

	Stock(shelf, 0, 0);
	const Ref<GunShopItemDeliveryRack> rest = Stock(shelf, 0, 0); // only six of the twelve places were free
	ASSERT_TRUE(rest);
	// The first two deliveries brought 6 + 6 = 12 toys and filled the shelf, so the third carrier
	// keeps all of its six.
	EXPECT_EQ(rest->itemsSavingProps->itemCount, 6);
	EmptyHand(rest);
	for (const Shared<GunShopitem>& toy : shop->stock.free)
		EXPECT_EQ(toy->sellingPrice, 20);
}

// The shop doesn't count a rack in front of its door, but the next rack inside still gets a number of its own.
TEST_F(GunShopTest, NoTwoRacksHaveTheSameNumber) {
	const Ref<GunShopManager> shop = GunShopManager::instance;
	const auto place = [](Vec3 position) {
		const Ref<GunShopRack> rack = PlayedFarm::NewItem(CategoryName::Furniture, 1, 0).As<GunShopRack>();
		rack->itemsSavingProps->isPlacedRight = true;
		rack->itemsSavingProps->positionSaved = true;
		rack->itemsSavingProps->itemPosition = position;
		rack->OnSpawnSavedItem(position);
		return rack;
	};
	const Vec3 inside = shop->playerInsideShopPosition->Position();
	// The outdoor rack is placed first. If the next number came from the count of racks inside,
	// the indoor rack would get the same one.
	const Ref<GunShopRack> outdoors = place(inside + Vec3{0, 0, 40}), indoors = place(inside);
	// With a shared number, one of these two lookups would return the wrong rack.
	EXPECT_EQ(shop->GetRack(outdoors->Id()), outdoors);
	EXPECT_EQ(shop->GetRack(indoors->Id()), indoors);
}

TEST_F(GunShopTest, AShelfHasRoomAgainAfterCustomersTookToys) {
	const Ref<GunShopManager> shop = GunShopManager::instance;
	const Ref<GunShopRackShelf> shelf = shop->gunShopRacks[0]->shelves[0]; // full
	// The length of the list isn't fixed, so the numbers below are calculated from it.
	const std::vector<Shared<GunShopitem>> taken = shop->CreateCustomersWishList();
	// Frees the places on the shelf only. The toys stay in the save until RemoveItemsFromStore()
	// is called below.
	for (const Shared<GunShopitem>& toy : taken)
		shelf->TakeAway(*toy);
	const Ref<GunShopItemDeliveryRack> rest = Stock(shelf, 0, 0);
	ASSERT_TRUE(rest);
	// If two toys were taken, two of the six new ones fit and four stay in the carrier.
	EXPECT_EQ(rest->itemsSavingProps->itemCount, 6 - int(taken.size()));
	EmptyHand(rest);
	shop->RemoveItemsFromStore(taken);
	// The save held the old twelve and the new toys. Removing as many as were taken brings it back
	// to 12.
	EXPECT_EQ(shop->gunShopSaveableData->placedItems.size(), 12u); // the new ones stay
}

TEST_F(GunShopTest, ToysOnAWishListAreReservedAndThenSold) {
	const Ref<GunShopManager> shop = GunShopManager::instance;
	const std::size_t all = shop->stock.free.size();
	std::vector<Shared<GunShopitem>> wishes = shop->CreateCustomersWishList();
	ASSERT_FALSE(wishes.empty());
	// Being on a list takes a toy out of the free stock, so that no other customer can wish for
	// it.
	EXPECT_EQ(shop->stock.free.size() + wishes.size(), all);
	EXPECT_EQ(shop->gunShopSaveableData->placedItems.size(), all); // reserved toys stay in the save until they are sold
	shop->RemoveItemsFromStore(wishes);
	EXPECT_EQ(shop->gunShopSaveableData->placedItems.size() + wishes.size(), all);
	// Ends only because a new list has at least one toy as long as some are free.
	while (!shop->stock.free.empty())
		shop->RemoveItemsFromStore(shop->CreateCustomersWishList());
	EXPECT_TRUE(shop->CreateCustomersWishList().empty());
	// TakeAway() wasn't called in this test, so the sale itself has to clear the shelf.
	EXPECT_FALSE(shop->gunShopRacks[0]->shelves[0]->FirstItem()); // the empty shelf takes another kind
}

TEST_F(GunShopTest, ProfitIsCountedForEachToyOfABox) {
	const Ref<GunShopPanels> panels = GunShopPanels::instance;
	const Shared<GunShopitem> pistol = New<GunShopitem>();
	pistol->catId = int(CategoryName::Furniture);
	pistol->sellingPrice = 14; // the price of a whole box of six
	panels->SetDataOnChangeRackPricePanel(pistol);
	// One toy of the box costs 14 / 6, a little over 2, so a price of 14 leaves about 12. With the
	// cost of the whole box the profit would be 0.
	EXPECT_EQ(panels->changeRackPriceHoverPanelProfitPriceTxt->text, "12");
	// The scene is shared, so the panel must not stay open for the next test.
	panels->ShowPriceTagPanel(false);
}

// Returns a new repair table with a customer's broken gun on it.
static Ref<GunRepairFurniture> NewTableWithGun() {
	const Ref<GunsManager> guns = GunsManager::instance;
	const Ref<GunRepairFurniture> table = PlayedFarm::NewItem(CategoryName::Furniture, 1, 1).As<GunRepairFurniture>();
	table->itemsSavingProps->isPlacedRight = true;
	table->OnSpawnSavedItem({});
	// The order creates the toy. It is then made known to the manager and only after that put on
	// the table.
	const Ref<AssembleGun> gun = guns->CreateCustomerOrder()->repairGun->Find<AssembleGun>();
	guns->AddCustomerGun(gun);
	table->SpawnSavedGun(gun);
	return table;
}

// Makes GiveUpOn() public, so that a test can call it directly instead of letting a gunsmith fail
// to reach a table.
struct TestGunsmith : Gunsmith {
	using Gunsmith::GiveUpOn;
};
REGISTER(TestGunsmith)

TEST_F(GunShopTest, GunsmithsWorkAtTablesThatTheyReachAndNobodyCarries) {
	const Ref<GunsManager> guns = GunsManager::instance;
	const Ref<TestGunsmith> gunsmith = NewObject("gunsmith")->Add<TestGunsmith>();
	const Ref<GunRepairFurniture> table = NewTableWithGun();
	const Ref<AssembleGun> gun = table->gunNeedToRepair;
	// Enough for the parts, so that the first answers depend on the table alone.
	Money() = 5000;
	EXPECT_EQ(guns->CanAssignTaskToEmployee(*gunsmith), gun);
	// The player picks up the table, and a toy on a carried table isn't offered as work.
	table->OnInteract();
	EXPECT_FALSE(guns->CanAssignTaskToEmployee(*gunsmith));
	EXPECT_EQ(guns->WhatGunsmithsLack(*gunsmith), "needs a broken toy on a repair table");
	table->ThrowPickedObjects(); // the table is back in its place
	EXPECT_EQ(guns->CanAssignTaskToEmployee(*gunsmith), gun);
	// The toy is within reach again, so the money is the only thing that is missing.
	Money() = 0;
	EXPECT_EQ(guns->WhatGunsmithsLack(*gunsmith), "needs money for new parts");

	Money() = 5000;
	const Ref<GunRepairFurniture> second = NewTableWithGun();
	// Only the first toy is given up, so the search has to go on to the second table instead of
	// ending without a task.
	gunsmith->GiveUpOn(gun->Object());
	EXPECT_EQ(guns->CanAssignTaskToEmployee(*gunsmith), second->gunNeedToRepair) << "one table out of reach keeps the gunsmith from the other";

	for (const Ref<GunRepairFurniture>& one : {table, second}) {
		// The order is reached through the table's toy, so it is removed before the table is
		// destroyed.
		guns->RemoveCustomerOrder(one->gunNeedToRepair->orderSaveableData);
		Destroy(one->Object());
	}
	// The lesson test below looks for furniture depending on this list, so it must not keep
	// destroyed tables.
	guns->repairTables.clear();
	Destroy(gunsmith->Object());
}

TEST_F(GunShopTest, TheRepairLessonLeadsToTheMissingFurniture) {
	// The result comes back through the last argument and stays null if nothing is found.
	const auto find = [] {
		Ref<SceneObject> found;
		GunsManager::instance->FindLessonItem("RepairFurniture", {}, found);
		return found;
	};
	const Ref<ItemPickandPlace> toyRack = PlayedFarm::NewItem(CategoryName::Furniture, 1, 0), table = PlayedFarm::NewItem(CategoryName::Furniture, 1, 1),
		spareTable = PlayedFarm::NewItem(CategoryName::Furniture, 1, 1), pickUpRack = PlayedFarm::NewItem(CategoryName::Furniture, 1, 2);
	// Puts the spare far from the origin, where the search starts, so the other table is the
	// nearest. The toy rack is there to be passed over.
	spareTable->Object()->SetPosition({0, 0, 100});
	EXPECT_EQ(find(), table->Object());
	GameController::instance->currentPicketItem = pickUpRack->Object();
	EXPECT_EQ(find(), pickUpRack->Object()) << "the lesson ignores what the player carries";
	GameController::instance->currentPicketItem = none;

	// Once a table is set up, the next thing that is missing is the rack from which customers pick
	// up their toys.
	GunsManager::instance->repairTables = {table.As<GunRepairFurniture>()};
	EXPECT_EQ(find(), pickUpRack->Object());
	GunsManager::instance->repairTables.clear();
	for (const Ref<ItemPickandPlace>& item : {toyRack, table, spareTable, pickUpRack})
		Destroy(item->Object());
}

TEST_F(GunShopTest, TheRepairLessonAsksForPartsThatFitTheToy) {
	const Ref<GunsManager> guns = GunsManager::instance;
	const Ref<AssembleGun> gun = guns->CreateCustomerOrder()->repairGun->Find<AssembleGun>();
	guns->AddCustomerGun(gun);
	const auto isFound = [&guns] {
		Ref<SceneObject> found;
		guns->FindLessonItem("SparePart", {}, found);
		return bool(found);
	};
	// A type that differs from the customer's toy, whichever of the two that is.
	const GunType other = gun->gun.gunType == GunType::M16A3Rifle ? GunType::MP44Rifle : GunType::M16A3Rifle;
	// The wrong type comes first. The check at the top of the loop thus runs once with no parts
	// and once with a full set that doesn't fit, and only the second set may count.
	for (const GunType type : {other, gun->gun.gunType}) {
		EXPECT_FALSE(isFound());
		for (const Shared<GunPartSaveableData>& part : gun->orderSaveableData->gunPartSaveableData)
			guns->AddInPlayerGunPart(type, GunPartType(part->gunPartType), part->Key());
	}
	EXPECT_TRUE(isFound());
	guns->RemoveCustomerOrder(gun->orderSaveableData);
	// Both the orders and the player's parts belong to the shared scene, so they are cleared for
	// later tests.
	guns->playerGunPartSaveableData->playerGunParts.clear();
	Destroy(gun->Object());
}

// ---- the shooting range

class RangeTest : public GunShopTest {
protected:
	static Ref<CompetitionObj> Stand() { return Scene()->FindBelow<CompetitionObj>(); }
	static Ref<ShootingAreaUI> Screen() { return ShootingAreaUI::instance; }
	static void BeginLesson() {
		// Opens the lesson again at its last task: the whole tutorial, the area and that task are
		// marked as unfinished, while earlier tasks keep their state.
		GameTutorialManager::instance->isTutorialComplete = false;
		for (AreaTutorials& area : GameTutorialManager::instance->tutorialAreas)
			if (area.areadId == "ShootingArea")
				area.areaTutorialComplete = area.tutorialTasks.back().taskComplete = false;
	}
	static void Lose() {
		// Leaves one second on the clock. No points are scored in that time, so the game ends as
		// lost.
		Stand()->currentChallengeTime = 1;
		farm->RunUntil([] { return !Stand()->isStartShooting; }, 3);
	}
};

TEST_F(RangeTest, GamesGetHarderWithThePoints) {
	// The target is 30 plus 0.3 for each point, up to 700, and the time is 30 seconds plus 0.1 for
	// each point, up to 200. For 1700 points this gives 30 + 510 = 540 and 30 + 170 = 200. For
	// 2233 the target is 699.9, rounded to 700, and 2400 would give 750 without the limit.
	struct { unsigned points; int target; float seconds; } const games[] = {{0, 30, 30}, {30, 39, 33}, {60, 48, 36}, {1700, 540, 200}, {2233, 700, 200}, {2400, 700, 200}};
	for (const auto& expected : games) {
		ShootingAreaManager::instance->shootingAreaSaveableData->playerShootingPoints = expected.points;
		Stand()->CalculateBetPrice();
		Stand()->StartCompetition(0);
		EXPECT_EQ(Stand()->targetShootingPoint, expected.target);
		EXPECT_FLOAT_EQ(Stand()->totalChallengeTime, expected.seconds);
		// Each game has to be over before the next one starts.
		Lose();
	}
	Screen()->OnLosePanelLeaveBtnClick();
	EXPECT_EQ(Stand()->CalculatePoints(0.15f), 10);
	// The limit of 0.3 still belongs to the better result, and just above it the points drop to 3.
	EXPECT_EQ(Stand()->CalculatePoints(0.3f), 7);
	EXPECT_EQ(Stand()->CalculatePoints(0.31f), 3);
}

TEST_F(RangeTest, BetsAreWonAndLost) {
	Money() = 120;
	Stand()->CalculateBetPrice();
	EXPECT_EQ(Screen()->betPanelSlider->Value(), 100);
	Stand()->StartCompetition(0);
	Lose();
	// The bet of 100 is gone from the 120 after the defeat.
	EXPECT_EQ(Money(), 20);
	Screen()->OnLosePanelPlayAgainBtnClick();
	Screen()->StartBtnClickOnPlayerWeapon(); // a bet that the player can't pay
	EXPECT_FALSE(Stand()->isStartShooting);
	EXPECT_TRUE(Screen()->noCashShootingPanel->IsActive());
	Screen()->CloseBtnOnNoCashShootingPanel();
	// The refused game cost nothing.
	EXPECT_EQ(Money(), 20);
}

TEST_F(RangeTest, TheFirstBetFitsThePlayersMoney) {
	// The bet follows the player's money while the lesson is open. BetsAreWonAndLost doesn't open
	// it, and there 120 coins give a bet of 100, not two fifths of them.
	BeginLesson();
	// The least bet is a fifth of the money and the first offer two fifths, both rounded to the
	// nearest whole number, and the most is all of it. For 37 coins, 7.4 becomes 7 and 14.8
	// becomes 15. With a single coin both round to 0.
	struct { int money, least, bet, most; } const purses[] = {{100, 20, 40, 100}, {249, 50, 100, 249}, {37, 7, 15, 37}, {250, 50, 100, 250}, {1, 0, 0, 1}};
	for (const auto& purse : purses) {
		Money() = purse.money;
		Stand()->CalculateBetPrice();
		EXPECT_EQ(Screen()->betPanelSlider->Min(), purse.least);
		EXPECT_EQ(Screen()->betPanelSlider->Value(), purse.bet);
		EXPECT_EQ(Screen()->betPanelSlider->Max(), purse.most);
	}
	Screen()->BetPanelCancelBtnClicked();
}

TEST_F(RangeTest, TheLessonEndsWithTheGame) {
	BeginLesson();
	const auto isDone = [] { return GameTutorialManager::instance->IsAreaTutorialComplete("ShootingArea", "ShootingChallenge"); };
	// Goes through the same steps as the player, from the stand to the bet, the weapon and the
	// first shot, because the lesson follows these calls.
	Stand()->OnInteract();
	Screen()->BetPanelOKBtnClicked();
	Screen()->StartBtnClickOnPlayerWeapon();
	Stand()->OnFireBtnClick();
	// A shot alone doesn't complete the task. The end of the game does, even when the player
	// loses.
	EXPECT_FALSE(isDone());
	Lose();
	EXPECT_TRUE(isDone());
	Screen()->OnLosePanelLeaveBtnClick();
}
