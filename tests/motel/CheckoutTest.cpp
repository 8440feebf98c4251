/*
 * Checks the till, the shoppers and the door of the beach supermarket in one farm that the whole
 * suite shares. The setup closes the store, removes the shoppers who are already there and puts
 * the player at the till, so a test meets the shoppers that it spawns itself or lets in by opening
 * the store. What a test changes is still there for the next one, which is why several of them
 * send their customer away, destroy their shopper or close the store again.
 */
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/Shopper.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/motel/store/StoreArrivals.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/player/world/DoorOpen.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/ui/UIController.h"
#include "tests/FarmTest.h"

// The player stands behind the supermarket's first till.
class CheckoutTest : public FarmTest {
protected:
	static void SetUpTestSuite() {
		world.emplace(PROJECT "/content");
		farm.emplace(*world, "beach-shop", "maps/beach");
		// Must come before the player uses the till, which turns him away while the tutorial isn't
		// complete.
		GameTutorialManager::instance->isTutorialComplete = true;
		till = SuperStoreManager::instance->Object()->FindBelow<Till>();
		SuperStoreManager::instance->Open(false);
		for (const Ref<SceneObject>& shopper : SuperStoreManager::instance->arrivals->activeCustomers)
			Destroy(shopper);
		till->OnInteract();
		// The camera has to stand still, because a later test turns places in the world into
		// points on the screen.
		farm->RunUntil([] { return CounterCamera::ofPlayer && !CounterCamera::ofPlayer->IsGliding(); });
	}

	static inline Ref<Till> till;
};

// The player may serve both guests in two rooms before he has cleaned one.
TEST_F(CheckoutTest, TheTillAsksForGuestsOnlyUntilTwoAreServed) {
	GameTutorialManager::instance->isTutorialComplete = false;
	till->OnInteract();
	EXPECT_EQ(UIController::instance->instructionsText->text, "Follow Objectives First!");
	GameTutorialManager::instance->isTutorialComplete = true;
}

// Small shoppers hold their money below the counter's edge, and a box on the counter may cover it.
TEST_F(CheckoutTest, CardAndMoneyOfEachShopperCanBeTapped) {
	const Ref<StoreArrivals> arrivals = SuperStoreManager::instance->Object()->Find<StoreArrivals>();
	const Ref<SceneObject> place = till->Object()->FindBelow<CounterQueue>()->places.at(0).queuePoint;
	for (const Ref<SceneObject>& kind : arrivals->availableCustomers)
		for (const PaymentMethod method : {PaymentMethod::Card, PaymentMethod::Cash}) {
			const Ref<SceneObject> person = Spawn(kind, place->Position(), place->Rotation());
			const Ref<Shopper> shopper = person->Find<Shopper>();
			shopper->queue = till->Object()->FindBelow<CounterQueue>();
			till->customer = shopper;
			// Setting the customer and the state by hand skips the walk to the counter and the
			// scanning of goods.
			till->cashCounterState = CashCounter::PaymentMode;
			shopper->HoldOut(method);
			// Gives the shopper time to hold out the card or money before its place is read.
			farm->Run(1.5f);
			const Ref<SceneObject> held = method == PaymentMethod::Card ? shopper->paymentCard : shopper->paymentCash;
			Vec2 point;
			ASSERT_TRUE(Camera::Current()->ToScreen(held->Find<Collider>()->WorldBounds().Centre(), point));
			const Ref<SceneObject> box = NewObject("box on the till", person);
			// Halfway between the held thing and the camera, the box covers it from the player's
			// view. It is a child of the shopper and goes away with him.
			box->SetPosition((held->Position() + Camera::Current()->Object()->Position()) * 0.5f);
			box->Add<BoxCollider>()->size = {0.3f, 0.3f, 0.3f};
			// A tap needs frames between press and lift, and again after the lift, for the game to
			// notice both.
			PressFinger(0, point);
			farm->Run(0.04f);
			LiftFinger(0);
			farm->Run(0.04f);
			EXPECT_NE(till->cashCounterState, CashCounter::PaymentMode) << kind->name << (method == PaymentMethod::Card ? "'s card" : "'s money");
			till->SendAway();
			Destroy(person);
		}
}

TEST_F(CheckoutTest, GoodsStayOnTheirShelfUntilTheyArePaid) {
	const Ref<SuperStoreManager> store = SuperStoreManager::instance;
	const Ref<StoreRack> rack = store->storeRacks.at(0);
	const int before = rack->placedItemsCount;
	store->Open(true);
	ASSERT_TRUE(farm->RunUntil([] { return bool(till->customer); }, 90));
	const int bought = int(till->customerItemsList.size());
	EXPECT_GT(bought, 0);
	// Goods in the customer's list still count as placed, and only the accepted checkout takes
	// them off. With 20 on the rack and 3 bought, the count stays 20 here and is 17 below.
	EXPECT_EQ(rack->placedItemsCount, before);
	till->customer->OnAcceptCheckoutCustomer(false);
	EXPECT_EQ(rack->placedItemsCount, before - bought);
	till->SendAway();
	store->Open(false);
}

TEST_F(CheckoutTest, ShoppersTurnToTheRack) {
	const Ref<SuperStoreManager> store = SuperStoreManager::instance;
	const Ref<SceneObject> place = store->storeRacks.at(0)->rackCustomerPoint;
	const Ref<SceneObject> shopper = Spawn(store->arrivals->availableCustomers.at(0), place->Position(), {});
	shopper->Activate();
	shopper->Find<Shopper>()->WalkTo(place);
	farm->Run(0.6f);
	// A dot product of 0.99 allows about eight degrees between the two directions.
	EXPECT_GT(Dot(shopper->Rotation().Forward(), place->Rotation().Forward()), 0.99f);
	Destroy(shopper);
}

TEST_F(CheckoutTest, TheDoorOpensForShoppers) {
	const Ref<SuperStoreManager> store = SuperStoreManager::instance;
	// A door that is still open from an earlier shopper would let the check below pass without
	// this one.
	farm->RunUntil([&] { return !store->door->isOpen; });
	const Ref<SceneObject> shopper = Spawn(store->arrivals->availableCustomers.at(0), store->door->Object()->Position(), {});
	farm->Run(0.1f);
	EXPECT_TRUE(store->door->isOpen);
	Destroy(shopper);
}

TEST_F(CheckoutTest, ASecondTillBringsMoreShoppers) {
	const Ref<SuperStoreManager> store = SuperStoreManager::instance;
	// After opening, the timer first holds the short wait for the first customer. It exceeds
	// firstCustomerAfter only once it is set to the wait between two customers, which is the value
	// wanted here.
	const auto secondsBetweenTwo = [&] {
		store->Open(true);
		EXPECT_TRUE(farm->RunUntil([&] { return store->arrivals->spawningTimer > store->firstCustomerAfter; }));
		return store->arrivals->spawningTimer;
	};
	const float alone = secondsBetweenTwo();
	store->posCounters[1].sign->Unlock();
	// The second till halves the wait: 20 seconds would become 10. The tolerance covers the time
	// that runs off before the timer is read.
	EXPECT_NEAR(secondsBetweenTwo(), alone / 2, 0.2f);
}
