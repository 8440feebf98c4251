/*
 * Plays the farm's market from the stocked rack to the paid sale. Stock fills the rack, customers
 * come by themselves while the farm runs, take goods to a counter and wait, and Serve or single
 * taps carry the sale through. Most tests wait with RunUntil, which ends when its condition holds
 * or its time is up, and then compare the money, the customer records and the free places on the
 * rack. The long random tests rest on one balance: recorded goods equal stocked goods minus sold
 * ones.
 */
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/CounterQueue.h"
#include "game/farm/checkout/FarmCounter.h"
#include "game/farm/checkout/FarmCounterManager.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/market/CustomerRackShelf.h"
#include "game/farm/market/FarmCustomer.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/market/FarmCustomerManager.h"
#include "game/farm/milk/CraftedItemManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"
#include "game/ui/UIController.h"
#include "tests/PlayedFarm.h"

#include <gtest/gtest.h>

#include <cmath>

// The market with a rack for milk and an unlocked counter.
class MarketTest : public testing::Test {
protected:
	MarketTest() {
		// A fixed seed makes the random choices in these tests repeatable.
		SeedRandom(3);
		rack = PlacedFarmRack();
		FarmCounterManager::instance->GetCounter(0)->sign->Unlock();
	}

	static Ref<CustomerRack> PlacedFarmRack() {
		const Ref<CustomerRack> placed = PlayedFarm::NewItem(CategoryName::Furniture, 5, 0)->Find<CustomerRack>();
		placed->OnSpawnInitialRack(FarmCounterManager::instance->Object()->Parent()->Child("racks/rack0"));
		return placed;
	}
	// Fails as soon as the rack refuses a bottle, so callers must leave enough room; an empty rack
	// has 24 places.
	void Stock(int bottles) const {
		for (int i = 0; i < bottles; i++)
			EXPECT_TRUE(rack->PlaceItemByEmployee(Spawn(CraftedItemManager::instance->GetPrefabByCustomerItemType(CustomerItemType::CowMilkBottle))));
	}

	static Ref<FarmCounter> Counter() { return FarmCounterManager::instance->GetCounter(0); }
	static Ref<FarmCustomerDataManager> Books() { return FarmCustomerDataManager::instance; }
	// Gives none both for an empty market and for a list whose first entry no longer exists, so
	// tests can use it to wait for arrival and for departure.
	static Ref<FarmCustomer> FirstCustomer() {
		const auto& all = FarmCustomerManager::instance->activeCustomers;
		return all.empty() || !all[0] ? none : all[0]->Find<FarmCustomer>();
	}
	// Counts sales by the customers who pay, since thieves may steal the money.
	void CountSales() {
		// Includes counters that are still locked, so the order of unlocking and counting doesn't
		// matter.
		for (const Ref<FarmCounter>& counter : FarmCounterManager::instance->countersData)
			counter->onCustomerServed.Subscribe({counter, [this] { sold++; }});
	}
	static int Money() { return PlayerDataManager::instance->playerData->playerCoin; }
	// Each call does one step of the sale, and the result tells whether there was something to do,
	// so the loop runs until the counter needs nothing more.
	static void Serve() {
		while (Counter()->OnCashierInteract())
			;
	}

	World world{PROJECT "/content"};
	PlayedFarm farm{world};
	Ref<CustomerRack> rack;
	int sold = 0;
};

TEST_F(MarketTest, GoodsLeaveRackAndRecordsOnlyWhenTheyArePaid) {
	Stock(2);
	const int before = Money();
	ASSERT_TRUE(farm.RunUntil([] { return bool(Counter()->customer); }, 90));
	EXPECT_EQ(Books()->GetCustomerItemsCount(), 2); // the bottle isn't paid yet
	// The bottle on the counter still holds its place: 24 - 2 = 22. The place becomes free with
	// the payment.
	EXPECT_EQ(rack->GetRemainingPlaceCount(), 22);
	Serve();
	EXPECT_EQ(Money(), before + 80);
	EXPECT_EQ(Books()->GetCustomerItemsCount(), 1);
	EXPECT_EQ(rack->GetRemainingPlaceCount(), 23);
	EXPECT_EQ(Books()->customersRelatedSaveData->customerServedCountAtCounter, 0u); // only counts customers whom the player has served
	ASSERT_TRUE(farm.RunUntil([] { return bool(Counter()->customer); }, 90));
	Serve();
	// The shelf forgets its kind of goods with the last bottle, so that it can take another
	// product.
	EXPECT_EQ(rack->CustomerShelf(0)->currentShelfItemType, -1);
	EXPECT_TRUE(farm.RunUntil([] { return !FirstCustomer(); }, 90)); // the customer goes home, and none comes to an empty market
}

TEST_F(MarketTest, CustomersChooseEachProductEquallyOften) {
	std::vector<Shared<CustomerItemData>> shelves;
	for (int i = 0; i < 10; i++) {
		shelves.push_back(New<CustomerItemData>());
		// Nine bottles of cow milk stand against one of goat milk.
		shelves.back()->itemType = i < 9 ? int(CustomerItemType::CowMilkBottle) : int(CustomerItemType::GoatMilkBottle);
	}
	int goats = 0;
	for (int i = 0; i < 1000; i++) {
		// Refills the list each time, because making a wishlist takes the chosen item out of it;
		// that is why 9 of the 10 are left at the end.
		Books()->stock.free = shelves;
		goats += Books()->GenerateCustomerWishlist().at(0) == shelves[9];
	}
	// Choosing a product first gives about 500 goats in 1000 tries, while choosing among all
	// bottles would give about 100. The tolerance of 60 is nearly four standard deviations, which
	// are about 16 here.
	EXPECT_NEAR(goats, 500, 60);
	EXPECT_EQ(Books()->GetTotalItemsInCustomerRacks(), 9);
}

TEST_F(MarketTest, ACustomerPaysForABottleThatHasDisappeared) {
	Stock(1);
	ASSERT_TRUE(farm.RunUntil([] { return bool(FirstCustomer()); }));
	// Removes the bottle while the customer is already in the market. The sale, the record and the
	// place on the rack must still be settled as usual.
	Destroy(rack->GetItemInShelf(0, 0));
	const int before = Money();
	ASSERT_TRUE(farm.RunUntil([] { return bool(Counter()->customer); }, 90));
	Serve();
	EXPECT_EQ(Money(), before + 80);
	EXPECT_EQ(Books()->GetCustomerItemsCount(), 0);
	EXPECT_EQ(rack->GetRemainingPlaceCount(), 24);
}

TEST_F(MarketTest, ACustomerWhoLeavesWithoutPayingPutsTheGoodsBack) {
	Stock(1);
	ASSERT_TRUE(farm.RunUntil([] { return bool(Counter()->customer); }, 90));
	const Ref<SceneObject> bottle = rack->GetItemInShelf(0, 0);
	// The shelf still knows the bottle although the customer has carried it off, which is how it
	// can be put back later.
	EXPECT_GT(Distance(bottle->Position(), rack->Object()->Position()), 3);
	FirstCustomer()->OnRejectRepairCustomer(false);
	farm.Run(1);
	EXPECT_LT(Distance(bottle->Position(), rack->Object()->Position()), 2);
	EXPECT_FALSE(Counter()->customer);
	// The returned bottle must be free again and not stay reserved, or the next customer would not
	// come for it.
	EXPECT_EQ(Books()->GetTotalItemsInCustomerRacks(), 1);
	ASSERT_TRUE(farm.RunUntil([] { return bool(Counter()->customer); }, 90)); // the next customer takes the bottle
	const int before = Money();
	Serve();
	EXPECT_EQ(Money(), before + 80);
}

// If the place in front of a rack is blocked, customers take the goods from nearby.
TEST_F(MarketTest, CustomersGiveUpARackThatTheyCannotReach) {
	Stock(1);
	rack->rackCustomerPoint->SetLocalPosition({});
	EXPECT_TRUE(farm.RunUntil([] { return bool(Counter()->customer); }, 90));
	Serve();
	ASSERT_TRUE(farm.RunUntil([] { return !FirstCustomer(); }, 90));
	// A point 9 m up can't be reached on foot, unlike the blocked one above, so the customer has
	// to leave with nothing.
	rack->rackCustomerPoint->SetPosition({18, 9, 5});
	Stock(1);
	ASSERT_TRUE(farm.RunUntil([] { return bool(FirstCustomer()); }));
	const Ref<FarmCustomer> unlucky = FirstCustomer();
	// The reference turns false when the customer is removed from the market.
	EXPECT_TRUE(farm.RunUntil([&] { return !unlucky; }, 90));
	EXPECT_FALSE(Counter()->customer);
	EXPECT_EQ(Books()->GetCustomerItemsCount(), 1);
}

// The player may have bought the second counter first.
TEST_F(MarketTest, LessonsLeadToTheCounterWithCustomers) {
	const Ref<FarmCounter> second = FarmCounterManager::instance->GetCounter(1);
	second->sign->Unlock();
	const auto find = [] {
		Ref<SceneObject> found;
		FarmManager::instance->FindLessonItem("CustomerQueue", {}, found);
		return found;
	};
	EXPECT_EQ(find(), Counter()->queue->Object());
	// Locks the first counter again, so the second is the only one that customers can choose.
	Counter()->sign->Restore(false, 0);
	EXPECT_EQ(find(), second->queue->Object());
	Stock(1);
	ASSERT_TRUE(farm.RunUntil([] { return bool(FirstCustomer()); }, 90));
	// Both counters are open again and the first one would win without customers, as the first
	// check showed. The customer on the way to the second must now decide.
	Counter()->sign->Unlock();
	EXPECT_EQ(find(), second->queue->Object()); // the customer still goes there
}

// The first queue fills up, and more customers pass it on their way to the next counter.
TEST_F(MarketTest, CustomersWalkAroundAQueue) {
	FarmCounterManager::instance->GetCounter(1)->sign->Unlock();
	Stock(7);
	float nearest = 10;
	ASSERT_TRUE(farm.RunUntil([&] {
		const auto& all = FarmCustomerManager::instance->activeCustomers;
		// Compares each customer with every other one who already stands in a queue; those waiting
		// next to each other are measured too.
		for (const Ref<SceneObject>& walking : all)
			for (const Ref<SceneObject>& waiting : all)
				if (waiting->Find<FarmCustomer>()->visit == Customers::Visit::InQueue && walking != waiting)
					nearest = std::min(nearest, Distance(walking->Position(), waiting->Position()));
		// Seven bottles bring seven customers, and the run ends when the last of them has joined a
		// queue.
		return all.size() == 7 && all[6]->Find<FarmCustomer>()->visit == Customers::Visit::InQueue;
	}, 200));
	EXPECT_GT(nearest, 0.45f); // their shoulders may touch
}

TEST_F(MarketTest, AFilledRackStays) {
	Stock(1);
	const Ref<IPickableDetectorHandler> shelf = rack->CustomerShelf(0);
	ASSERT_TRUE(shelf->CanPickItem());
	// The shelf reports that something can be picked, but the rack itself must not end up in the
	// player's hands while it holds goods.
	shelf->PickItem();
	EXPECT_FALSE(GameController::instance->currentPicketItem);
}

TEST_F(MarketTest, RacksOfferNothingToAPlayerAtTheTrolley) {
	const Ref<GoodsRack> barnRack = PlayedFarm::NewItem(CategoryName::Furniture, 2, 0).As<GoodsRack>();
	GameController::instance->SetTrolleyMounting(true);
	for (const Ref<GoodsRack>& seen : {rack.As<GoodsRack>(), barnRack}) {
		// The offer is global, so it is cleared to keep the first rack's result from passing for
		// the second's.
		lookOffer = {};
		seen->OnHoverItems();
		EXPECT_EQ(lookOffer.hint, seen->itemName);
		EXPECT_FALSE(lookOffer.button);
		EXPECT_TRUE(lookOffer.outlined.empty());
	}
}

TEST_F(MarketTest, ACustomerHoldsTheMoneyOutBesideTheBag) {
	Stock(1);
	ASSERT_TRUE(farm.RunUntil([] { return bool(Counter()->customer); }, 90));
	Counter()->OnCashierInteract(); // scans the goods
	farm.Run(2);
	ASSERT_TRUE(Counter()->bag->IsActive());
	Pose eyes;
	ASSERT_TRUE(Counter()->Find<Model>()->FindJoint("cam", eyes));
	const Vec3 toMoney = Counter()->customer->paymentCash->Position() - eyes.position, toBag = Counter()->bag->Position() - eyes.position;
	// Distance of the bag from the line of sight to the money, seen from above. With the money at
	// x 0, z 2 and the bag at x 0.3, z 1 it is |0 * 1 - 2 * 0.3| / 2 = 0.3 m, which would be
	// enough.
	const float aside = std::abs(toMoney.x * toBag.z - toMoney.z * toBag.x) / std::hypot(toMoney.x, toMoney.z);
	EXPECT_GT(aside, 0.25f);
}

// Plays ten minutes with three open counters, with random stocking and serving.
TEST_F(MarketTest, MoneyAndGoodsAddUp) {
	for (const int id : {1, 2})
		FarmCounterManager::instance->GetCounter(id)->sign->Unlock();
	CountSales();
	int stocked = 0;
	for (int second = 0; second < 600; second++) {
		// The condition is never true, so this just lets one second pass.
		farm.RunUntil([] { return false; }, 1);
		if (rack->GetRemainingPlaceCount() > 0 && RandomInt(0, 8) == 0) {
			Stock(1);
			stocked++;
		}
		if (RandomInt(0, 3) == 0)
			FarmCounterManager::instance->GetCounter(RandomInt(0, 3))->OnCashierInteract();
		// Goods count until they are paid, wherever they are, so both balances must hold after
		// every second and not merely at the end.
		ASSERT_EQ(Books()->GetCustomerItemsCount(), stocked - sold);
		ASSERT_EQ(rack->GetRemainingPlaceCount(), 24 - (stocked - sold));
	}
	// Without sales the balances above would hold trivially.
	EXPECT_GT(sold, 30);
}

// Taps goods and buttons at random, enters right and wrong sums, and leaves and returns to the till.
TEST_F(MarketTest, RandomTapsAtTheTillLoseNothing) {
	const Ref<UIController> screen = UIController::instance;
	CountSales();
	int stocked = 0;
	for (int taps = 0; taps < 2000; taps++) {
		farm.RunUntil([] { return false; }, 0.1);
		// Keeps a few goods in the market, so that customers go on coming during all the taps.
		if (Books()->GetCustomerItemsCount() < 3) {
			Stock(1);
			stocked++;
		}
		const Ref<Till> till = Counter();
		// The upper bound is excluded, so 12 values are possible. Eight of them are fixed actions
		// and the other four go to the default, which moves the sale along often enough for some
		// to be completed.
		switch (RandomInt(0, 12)) {
		case 0: till->OnInteract(); break;
		case 1: screen->OnLeaveCounter(); break;
		case 2: screen->OnConfirmCash(); break;
		case 3: screen->OnUndoExchangeCash(); break;
		case 4: screen->OnResetExchangeCurrency(); break;
		case 5: screen->OnExchangeCurrencyPressed(RandomInt(0, 11)); break;
		case 6: screen->OnCardBtnPressed(std::vector<std::string>{"1", "0", ".", "OK", "Remove", "Clear"}[std::size_t(RandomInt(0, 6))]); break;
		case 7: till->OnCashierInteract(); break;
		default:
			// Takes what the sale needs next: first a button that the till waits for, then goods
			// that aren't scanned yet, and last the customer's card.
			if (const Ref<SceneObject> button = till->GetExpectedButtonToInteract())
				TouchButton(button);
			else if (!till->customerItemsList.empty())
				till->customerItemsList[0]->Find<ICounterThing>()->OnTapped();
			else if (till->customer)
				till->customer->paymentCard->Find<ICounterThing>()->OnTapped();
		}
		ASSERT_EQ(Books()->GetCustomerItemsCount(), stocked - sold) << taps;
	}
	EXPECT_GT(sold, 5);
	// Whatever state the random taps left behind, the player must get away from the till within 30
	// seconds. Leaving may be refused during a payment, so the expected buttons are pressed in
	// between until the camera lets go.
	EXPECT_TRUE(farm.RunUntil([&] {
		screen->OnLeaveCounter();
		if (const Ref<SceneObject> button = Counter()->GetExpectedButtonToInteract())
			TouchButton(button);
		return !CounterCamera::ofPlayer;
	}, 30));
}
