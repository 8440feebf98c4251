/*
 * Drives the cafe through its parts: what guests may order, what is left to cook, who gets which
 * tray, and how the grill, the workers, the queue and the till behave. The tests share one world
 * and one farm, so whatever a test leaves in the cafe is there for the next one. TearDown takes
 * away the guests, while extra machines and trays are up to the test itself. Fill and Call set up
 * food and orders directly, so that few tests have to wait for real guests.
 */
#include "game/cafe/business/CafeManager.h"

#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "game/cafe/business/CafePanels.h"
#include "game/cafe/business/CafeSavableData.h"
#include "game/cafe/machines/BurgerMachine.h"
#include "game/cafe/business/CafeMachineItemDeliveryRack.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/cafe/machines/FinalProductInteraction.h"
#include "game/cafe/machines/GrillMachine.h"
#include "game/cafe/service/CafeCashCounterManager.h"
#include "game/cafe/service/CafeCustomer.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/cafe/service/CafeDeliveryCounter.h"
#include "game/cafe/service/CafeTray.h"
#include "game/motel/store/SuperStoreCustomer.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"
#include "tests/FarmTest.h"

// An open cafe with a burger machine, a cold grill and two tables. Guests only come when a test calls them.
class CafeTest : public FarmTest {
protected:
	// Builds the world by hand to seed the random numbers before the farm exists. Guests who came
	// while the farm was being set up are destroyed, and the short run lets that take effect
	// before the first test.
	static void SetUpTestSuite() {
		world.emplace(PROJECT "/content");
		SeedRandom(1);
		farm.emplace(*world, "cafe", "maps/beach");
		Guests()->Open(false);
		for (const Ref<SceneObject>& guest : Guests()->activeCustomers)
			Destroy(guest);
		farm->Run(0.1f);
	}
	// Destroys the guests but leaves trays, furniture and food as they are. The first test also
	// calls it between its cases.
	void TearDown() override {
		for (const Ref<SceneObject>& guest : Guests()->activeCustomers)
			Destroy(guest);
		farm->Run(0.1f);
	}

	static Ref<CafeManager> Cafe() { return CafeManager::instance; }
	static Ref<CafeCustomerManager> Guests() { return CafeCustomerManager::instance; }
	static Ref<BurgerMachine> Machine() { return Cafe()->OfNumber<BurgerMachine>(0); }

	// Sets the counts rather than adding to them: each container is emptied piece by piece until
	// NextPiece gives none, then filled anew. The ingredient's number is the index into counts,
	// and at() throws if the list is too short for it. The default machine is looked up at each
	// call.
	static void Fill(std::vector<int> counts, Ref<BurgerMachine> machine = Machine()) { // buns, tomatoes, cheese, raw and cooked patties, fries
		for (const Ref<CafeMachineContainer>& container : machine->machineContainers) {
			while (const Ref<SceneObject> piece = container->NextPiece())
				container->UseUp(piece);
			container->Fill(counts.at(std::size_t(container->ingredient)));
		}
	}
	// Puts a guest into the cafe without a walk or a queue. He must be in activeCustomers, since
	// TearDown destroys the guests it finds there. The state is set after Order, so the one asked
	// for holds whatever Order leaves behind.
	static Ref<CafeCustomer> Call(int recipe, OrderState state = OrderState::Wanted) {
		const Ref<SceneObject> object = Spawn(Guests()->availableCustomers.at(0));
		Guests()->activeCustomers.push_back(object);
		const Ref<CafeCustomer> guest = object->Find<CafeCustomer>();
		guest->Order(recipe);
		guest->orderState = state;
		return guest;
	}
};

TEST_F(CafeTest, GuestsOrderOnlyWhatTheKitchenCanCook) {
	struct Case { std::vector<int> food; std::vector<int> ordered; std::vector<bool> canMake; };
	// In the last case the two orders take two buns each and so use up all 4. Six of everything
	// else don't help then.
	for (const Case& one : {
			 // Recipe 0 needs neither a cooked patty nor fries, so two buns, a tomato and a slice
			 // of cheese are enough for it, but not for the other three.
			 Case{{2, 1, 1, 0, 0, 0}, {}, {true, false, false, false}},
			 Case{{1, 1, 1, 0, 1, 1}, {}, {false, false, false, false}}, // a burger needs two buns
			 Case{{4, 1, 2, 0, 1, 1}, {}, {true, true, true, true}},
			 Case{{4, 1, 2, 0, 1, 1}, {0}, {false, true, false, true}}, // the only tomato belongs to an earlier order
			 Case{{4, 6, 6, 0, 6, 6}, {0, 1}, {false, false, false, false}},
		 }) {
		Fill(one.food);
		for (const int recipe : one.ordered)
			Call(recipe);
		for (int recipe = 0; recipe < 4; recipe++)
			EXPECT_EQ(Cafe()->CanMake(recipe), one.canMake[std::size_t(recipe)]) << recipe << " with " << one.ordered.size() << " orders";
		// Without this, the orders of one case would still claim food in the next.
		TearDown();
	}
	Fill({0, 0, 0, 0, 0, 0});
	// With no food and no ready burger there is nothing to order, which is -1.
	EXPECT_EQ(Cafe()->GetCustomerOrderOfRecipe(), -1);
	const Ref<CafeTray> tray = Cafe()->MakeTray(1, {}, {});
	tray->StandOn(Machine()->FreePlaceForTray());
	EXPECT_EQ(Cafe()->GetCustomerOrderOfRecipe(), 1); // this burger is ready, and no guest has ordered it
	Fill({4, 4, 4, 0, 4, 4});
	// Twenty tries, as a choice left to chance could hit recipe 1 once or twice. There is food for
	// the other recipes too.
	for (int guest = 0; guest < 20; guest++)
		EXPECT_EQ(Cafe()->GetCustomerOrderOfRecipe(), 1); // a burger that is ready is ordered first
	Fill({0, 0, 0, 0, 0, 0});
	// This guest claims the ready burger, so with empty containers nothing is left for the next
	// one.
	Call(1);
	EXPECT_EQ(Cafe()->GetCustomerOrderOfRecipe(), -1);
	// The cafe outlives the test, so a tray left in its list could count as a ready burger later
	// on.
	std::erase(Cafe()->trays, tray);
	Destroy(tray->Object());
}

TEST_F(CafeTest, NoGuestOrdersABurgerWhoseFoodLiesInTwoMachines) {
	const Ref<BurgerMachine> second = PlayedFarm::NewItem(CategoryName::Furniture, 3, 0)->Find<BurgerMachine>();
	second->itemsSavingProps->itemUniqueId = 1;
	Cafe()->furniture.push_back(second->Object());
	// The first machine has no tomatoes and the second no buns. Added up, the food would do for
	// recipe 0, but neither machine can make it alone.
	Fill({4, 0, 6, 0, 6, 6});
	Fill({0, 6, 6, 0, 6, 6}, second);
	Call(0, OrderState::Accepted); // nobody can cook this one; others still come
	for (int recipe = 0; recipe < 4; recipe++)
		EXPECT_EQ(Cafe()->CanMake(recipe), recipe == 1 || recipe == 3) << recipe; // without tomatoes
	std::erase(Cafe()->furniture, second->Object());
	Destroy(second->Object());
}

TEST_F(CafeTest, TheBurgerMachineNamesWhatItLacksForABurger) {
	struct Case { std::vector<int> food; std::string line; };
	// An empty line means that nothing is missing. The second case has one bun of the two it
	// needs, the third no cheese.
	for (const Case& one : {
			 Case{{2, 1, 1, 0, 0, 1}, ""}, // patties come from the grill
			 Case{{1, 1, 1, 0, 0, 1}, "Place Buns At Burger Machine"},
			 Case{{2, 1, 0, 0, 0, 1}, "Place Cheese Slices At Burger Machine"},
		 }) {
		Fill(one.food);
		EXPECT_EQ(Machine()->CheckAnyProductMissingInMachine(), one.line);
	}
}

TEST_F(CafeTest, EachBurgerIsForOneOrder) {
	Call(1, OrderState::Accepted);
	Call(1, OrderState::Accepted);
	Call(0, OrderState::Wanted); // not accepted yet
	// One entry for each accepted order, so recipe 1 is there twice. The order for recipe 0 is
	// still just wanted and stays out.
	EXPECT_EQ(Guests()->OrdersToCook(), (std::vector{1, 1}));
	const Ref<CafeTray> tray = Cafe()->MakeTray(1, {}, {});
	EXPECT_EQ(Guests()->OrdersToCook(), (std::vector{1, 1})); // the tray isn't in its place, so its burger doesn't count
	tray->StandOn(Machine()->FreePlaceForTray());
	EXPECT_EQ(Guests()->OrdersToCook(), (std::vector{1}));
	EXPECT_EQ(Guests()->FindTrayToServe(), tray);
	GameController::instance->currentPicketItem = Machine()->Object(); // the player carries the machine with all that stands on it
	EXPECT_FALSE(Guests()->FindTrayToServe());
	GameController::instance->currentPicketItem = none;

	const Ref<CafeDeliveryCounter> counter = Cafe()->cafeDeliveryCounter;
	// On the delivery counter the tray has arrived, so there is nothing left to carry there.
	tray->StandOn(counter->delieveryCounterIndexData[2].placerPoint);
	EXPECT_FALSE(Guests()->FindTrayToServe());
	const Ref<CafeCustomer> guest = Call(1, OrderState::Accepted);
	EXPECT_EQ(counter->IsMatchRecipe(0, guest), -1);
	// The result is the index of the place on the counter, here 2 as chosen above, or -1 without a
	// match. A match also reserves the tray for this guest: the next guest with the same order
	// gets -1, and the tray can't be picked up.
	EXPECT_EQ(counter->IsMatchRecipe(1, guest), 2);
	EXPECT_EQ(counter->IsMatchRecipe(1, Call(1, OrderState::Accepted)), -1);
	EXPECT_FALSE(tray->CanPickItem());
	Destroy(guest->Object()); // the tray is no longer reserved for this guest
	farm->Run(0.1f);
	EXPECT_TRUE(tray->CanPickItem());
}

TEST_F(CafeTest, AnOrderIsReadyOnlyWhenTheChefHasFinishedIt) {
	// The text is written by CheckProgress, so it has to run before each look at it.
	const auto line = [] {
		Cafe()->CheckProgress(false);
		return UIController::instance->areaProgressText->text;
	};
	Fill({4, 4, 4, 0, 4, 4});
	// Both are switched on for the progress line and off again at the end, as later tests use the
	// same cafe.
	Cafe()->record->openStatus = Cafe()->isPlayerInside = true;
	Call(0, OrderState::Accepted);
	// The chef is at work on recipe 0, so the burger counts as unfinished until the tray stands in
	// its place and recipeOfChef is back at -1.
	Machine()->recipeOfChef = 0;
	EXPECT_EQ(line(), "Prepare Required Product At Burger Machine");
	const Ref<CafeTray> tray = Cafe()->MakeTray(0, {}, {});
	tray->StandOn(Machine()->FreePlaceForTray());
	Machine()->recipeOfChef = -1;
	EXPECT_EQ(line(), "Place Prepared Product on Delivery Counter");
	Cafe()->record->openStatus = Cafe()->isPlayerInside = false;
	std::erase(Cafe()->trays, tray);
	Destroy(tray->Object());
}

TEST_F(CafeTest, TheCookTakesFoodOnlyFromTheMachineAtWhichHeStands) {
	const Ref<BurgerMachine> beside = PlayedFarm::NewItem(CategoryName::Furniture, 3, 0).As<BurgerMachine>();
	const Ref<SceneObject> machine = Machine()->Object();
	const Vec3 right = machine->Rotation() * Vec3{1, 0, 0};
	// The offset is turned with the machine, so the second one stands 2.5 to its right whichever
	// way it faces.
	beside->Object()->SetPosition(machine->Position() + right * 2.5f);
	beside->Object()->SetRotation(machine->Rotation());
	Fill({4, 4, 4, 0, 4, 4});
	Fill({4, 4, 4, 0, 4, 4}, beside);
	Machine()->SwitchToMachineCamera();
	// Gives the camera time to reach the machine, since the taps below are aimed through it.
	farm->Run(1.5f);
	for (const Ref<BurgerMachine>& tapped : {beside, Machine()})
		for (const Ref<CafeMachineContainer>& container : tapped->machineContainers) {
			const Ref<SceneObject> piece = container->NextPiece();
			Vec2 place;
			// The tap goes to the middle of the container's collider as the camera sees it. If
			// that point is off the screen, the test stops here instead of tapping somewhere else.
			ASSERT_TRUE(Camera::Current()->ToScreen(container->Find<Collider>()->WorldBounds().Centre(), place));
			PressFinger(0, place);
			farm->Run(0.1f);
			LiftFinger(0);
			farm->Run(0.5f);
			// A tap that takes food changes the next piece. So the piece must stay the same at the
			// machine beside, and be another one at the machine in use.
			EXPECT_EQ(container->NextPiece() == piece, tapped == beside) << container->Object()->name;
		}
	Machine()->ResetPlacedStackedIngredients();
	Machine()->LeaveMachine();
	farm->Run(1.5f);
	beside->RemoveItemFromSavingList();
	Destroy(beside->Object());
}

TEST_F(CafeTest, TappingTheMachinesTraysTakesTheOldestOne) {
	const Ref<FinalProductInteraction> spot = Machine()->Object()->FindBelow<FinalProductInteraction>();
	spot->OnInteract();
	EXPECT_FALSE(ItemPickandPlace::Held());
	// The older tray is put down second, so the test can tell the order of making from the order
	// of placing.
	const Ref<CafeTray> oldest = Cafe()->MakeTray(1, {}, {}), next = Cafe()->MakeTray(0, {}, {});
	next->StandOn(Machine()->FreePlaceForTray());
	oldest->StandOn(Machine()->FreePlaceForTray());
	spot->OnInteract();
	EXPECT_EQ(ItemPickandPlace::Held<CafeTray>(), oldest);
	GameController::instance->currentPicketItem = none;
	next->TryReserve(1); // a waiter comes for it
	// A reserved tray is kept for the one who reserved it: neither the spot nor the machine itself
	// hands it to the player.
	spot->OnInteract();
	Machine()->OnInteract();
	EXPECT_FALSE(ItemPickandPlace::Held());
	for (const Ref<CafeTray>& tray : {oldest, next}) {
		std::erase(Cafe()->trays, tray);
		Destroy(tray->Object());
	}
}

TEST_F(CafeTest, ATrayThatFliesIntoTheHandCantBeThrown) {
	const Ref<CafeTray> tray = Cafe()->MakeTray(1, {}, {});
	tray->OnInteract();
	// The first throw comes at once and must do nothing. After a run of 0.2 the same call lets go
	// of the tray.
	tray->ThrowPickedObjects();
	EXPECT_EQ(ItemPickandPlace::Held<CafeTray>(), tray);
	farm->Run(0.2f);
	tray->ThrowPickedObjects();
	EXPECT_FALSE(ItemPickandPlace::Held());
	std::erase(Cafe()->trays, tray);
	Destroy(tray->Object());
}

TEST_F(CafeTest, TheGrillCooksFullBatchesAndGivesSixPattiesAtATime) {
	const Ref<GrillMachine> grill = Cafe()->OfNumber<GrillMachine>(0);
	const Ref<CafeMachineContainer> raw = grill->ContainerOf(IngredientType::RawPatty), cooked = grill->ContainerOf(IngredientType::CookedPatty);
	grill->machineWorkingTime = 1;
	struct Case { int added, cooked; };
	// The raw patties add up from case to case: 5 stay raw, 1 more makes a batch of 6, and the
	// next 6 bring the cooked ones to 12.
	for (const Case& one : {Case{0, 0}, Case{5, 0}, Case{1, 6}, Case{6, 12}}) { // in the last case, the batch before still lies on the grill
		raw->Fill(one.added);
		grill->controlSwitch->OnInteract();
		farm->Run(4);
		EXPECT_EQ(cooked->Count(), one.cooked);
	}
	const Ref<FinalProductInteraction> spot = grill->Object()->FindBelow<FinalProductInteraction>();
	// What remains of the 12 cooked patties after each tray of 6.
	for (const int left : {6, 0}) {
		spot->OnInteract();
		const Ref<CafeMachineItemDeliveryRack> tray = ItemPickandPlace::Held<CafeMachineItemDeliveryRack>();
		ASSERT_TRUE(tray);
		EXPECT_EQ(tray->itemsSavingProps->itemCount, 6);
		EXPECT_EQ(cooked->Count(), left);
		GameController::instance->currentPicketItem = none;
		tray->RemoveItemFromSavingList();
		Destroy(tray->Object());
	}
	// Five are less than a tray holds, so nothing is handed out and none of them is lost.
	cooked->Fill(5);
	spot->OnInteract();
	EXPECT_FALSE(ItemPickandPlace::Held());
	EXPECT_EQ(cooked->Count(), 5);
}

TEST_F(CafeTest, WorkersUseAnotherMachineWhenOneIsOutOfReach) {
	constexpr int waiters = 12, chefs = 13;
	const Ref<BurgerMachine> far = PlayedFarm::NewItem(CategoryName::Furniture, 3, 0).As<BurgerMachine>();
	far->itemsSavingProps->itemUniqueId = 1;
	far->itemsSavingProps->isPlacedRight = true;
	far->OnSpawnSavedItem({});
	far->Object()->SetPosition({120, 0, 100});
	// Put first in the list, so that a search which simply takes the first machine ends at the one
	// nobody can reach.
	Cafe()->furniture.insert(Cafe()->furniture.begin(), far->Object());
	Fill({4, 4, 4, 0, 4, 4});
	Fill({4, 4, 4, 0, 4, 4}, far);
	const Ref<CafeTray> outOfReach = Cafe()->MakeTray(0, {}, {});
	outOfReach->StandOn(far->FreePlaceForTray());
	// The tray out of reach covers one of the two orders for recipe 0. The other one and the order
	// for recipe 1 still have to be cooked, and that can happen just at the near machine.
	for (const int recipe : {0, 0, 1})
		Call(recipe, OrderState::Accepted);

	for (const int department : {waiters, chefs}) {
		EmployeeManager::instance->SpawnNewEmployee(department, 0, 0, 10);
		EmployeeManager::instance->Workers(department).back()->ArriveAtOnce();
	}
	const Ref<CafeDeliveryCounter> counter = Cafe()->cafeDeliveryCounter;
	for (const int recipe : {0, 1})
		EXPECT_TRUE(farm->RunUntil([&] { return counter->FindTray(recipe) >= 0; }, 90)) << recipe;

	for (const int department : {waiters, chefs})
		Destroy(EmployeeManager::instance->Workers(department).back()->Object());
	// std::exchange empties the cafe's list first, and the loop runs over the old one, so no
	// destroyed tray stays in it.
	for (const Ref<CafeTray>& tray : std::exchange(Cafe()->trays, {}))
		Destroy(tray->Object());
	std::erase(Cafe()->furniture, far->Object());
	Destroy(far->Object());
}

TEST_F(CafeTest, GuestsReserveAChairWhenTheyCome) {
	std::vector<Ref<CafeCustomer>> guests;
	for (int i = 0; i < 6; i++) // one table for two, and one for four
		guests.push_back(Call(0));
	for (const Ref<CafeCustomer>& guest : guests)
		EXPECT_EQ(guest->cafeCustomerCategory, CafeCustomerOrderCategory::DineIn);
	EXPECT_EQ(Call(0)->cafeCustomerCategory, CafeCustomerOrderCategory::TakeAway);
	// Frees one of the six chairs after the frames that follow, so the next guest can eat in
	// again.
	Destroy(guests[2]->Object());
	farm->Run(0.1f);
	EXPECT_EQ(Call(0)->cafeCustomerCategory, CafeCustomerOrderCategory::DineIn);
}

TEST_F(CafeTest, AGuestWhoWaitsForABurgerFacesTheCounter) {
	Fill({9, 9, 9, 0, 9, 9});
	Guests()->Open(true);
	ASSERT_TRUE(farm->RunUntil([] { return bool(Guests()->GetCustomerAtCounter()); }, 60));
	// Closed as soon as one guest has reached the counter, so that no crowd disturbs the rest.
	Guests()->Open(false);
	const Ref<CafeCustomer> guest = Guests()->GetCustomerAtCounter();
	guest->BeServed();
	farm->Run(8);
	// The dot product of two directions is the cosine of the angle between them, so 0.99 allows
	// about 8 degrees.
	EXPECT_GT(Dot(guest->Object()->Rotation().Forward(), Guests()->cafeWaitingPoint->places[0].queuePoint->Rotation().Forward()), 0.99f);
}

TEST_F(CafeTest, ADoubleTapOnRefuseSendsOneGuestAway) {
	Fill({9, 9, 9, 0, 9, 9});
	Guests()->Open(true);
	const Ref<CounterQueue> queue = Guests()->queues[0];
	farm->Run(60); // the next guest stands right behind the first one then
	ASSERT_TRUE(Guests()->GetCustomerAtCounter());
	ASSERT_TRUE(queue->places[1].queCustomerRef);
	CafePanels::instance->EnableCafeCashCounterUIPanel(true);
	// Remembered before the taps, as the queue moves up when the first guest leaves.
	const Ref<SceneObject> next = queue->places[1].queCustomerRef;
	const Ref<Rect> refuse = CafePanels::instance->cafeCashCounterPanel->Child("cafeCashCounterRefuseBtn")->Find<Rect>();
	farm->Run(0.1f);
	for (int i = 0; i < 2; i++) {
		PressFinger(0, refuse->OnScreen());
		farm->Run(0.35f);
		LiftFinger(0);
		farm->Run(0.2f);
	}
	farm->Run(2);
	// Had the second tap counted as well, this guest would be gone too.
	EXPECT_EQ(queue->First(), next);
	CafePanels::instance->EnableCafeCashCounterUIPanel(false);
	Guests()->Open(false);
}

TEST_F(CafeTest, ShoppersOfTheSupermarketPayAtItsTill) {
	const Ref<CafeCashCounterManager> till = Spawn(Template("beach/CafeCheckout"), Vec3{0, 0, -60})->Find<CafeCashCounterManager>();
	farm->Run(0.1f);
	const auto serve = [&till](bool byCashier) {
		const Ref<SuperStoreCustomer> shopper = Spawn(Template("beach/people/ShopperMan"), till->Object()->Position())->Find<SuperStoreCustomer>();
		// The shopper is put straight into the first place of the till's own queue, without
		// walking there.
		shopper->queue = till->Object()->FindBelow<CounterQueue>();
		shopper->queue->Occupy(0, shopper->Object());
		till->AcceptCustomerWishList(shopper, {{Spawn(Template("beach/goods/BunWhole")), 12.5f}, {Spawn(Template("beach/goods/BunWhole")), 25}});
		// Each round has to take an item off the list, by the cashier or by a tap on the first
		// one, or the loop wouldn't end.
		while (!till->customerItemsList.empty())
			byCashier ? void(till->OnCashierInteract()) : till->customerItemsList[0]->Find<ICounterThing>()->OnTapped();
		EXPECT_TRUE(farm->RunUntil([&till] { return till->cashCounterState == CashCounter::PaymentMode; }));
		if (byCashier) {
			till->OnCashierInteract();
			return;
		}
		till->OnInteractionWithCashOrCard(PaymentMethod::Card);
		// The goods cost 12.5 + 25 = 37.5. The keys first give 37.4 with one dot too many, and OK
		// must not accept that. Remove takes back the 4, then 5 and OK complete the payment.
		for (const char* const key : {"3", "7", ".", ".", "4", "OK", "Remove", "5", "OK"})
			till->OnInteractionWithCardSwipeMachine(key);
	};
	const int before = SuperStoreManager::instance->storeData->servedCustomerCount;
	serve(false);
	serve(true);
	EXPECT_FALSE(till->customer);
	// The till's own count rises for just one of the two shoppers, while the store counts both.
	EXPECT_EQ(till->totalCustomersServed, 1);
	EXPECT_EQ(SuperStoreManager::instance->storeData->servedCustomerCount, before + 2);
	Destroy(till->Object());
}
