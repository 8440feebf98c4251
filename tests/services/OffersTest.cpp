/*
 * Plays through the ways to get money, vehicles and goods for ads or real payments, and compares
 * what the player sees and owns afterwards. The tests call the handlers that a watched ad or a
 * payment would call, then run the farm for a moment so that timers and panels can follow. They
 * share one farm and its singletons, so a test that changes a price, a vehicle type or the payment
 * state puts it back at its end. The last test writes old save files and checks the sum counted
 * from them.
 */
#include "engine/data/Preferences.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/beach/TotalSpendingCalculator.h"
#include "game/motel/rooms/RoomSaveable.h"
#include "game/player/controls/Charactercontroller.h"
#include "game/player/world/PlayerVechicle.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/player/world/Playervehiclemanager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/services/offers/Drone.h"
#include "game/services/offers/EnvRVCoinReward.h"
#include "game/services/offers/GameBoostersManager.h"
#include "game/services/offers/MonetizationManager.h"
#include "game/services/offers/Moneyboxes.h"
#include "game/services/offers/Welcomebackreward.h"
#include "game/services/shop/IAPUiManager.h"
#include "game/services/shop/ProductButtons.h"
#include "game/services/shop/PurchaseService.h"
#include "game/services/shop/StoreManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/remote/TenjinManager.h"
#include "game/staff/EmployeeSavableData.h"
#include "game/ui/UIController.h"
#include "tests/FarmTest.h"

#include <algorithm>
#include <chrono>

// Tests the shop and the offers in the world, as if the player watched every ad. The farm is started once for all tests.
class OffersTest : public FarmTest {
protected:
	static int Money() { return PlayerDataManager::instance->playerData->playerCoin; }
	// Sets the flag and then calls the matching handler, as the two have to agree. Tests that
	// switch payments on switch them off again at the end, because the next test uses the same
	// store.
	static void AcceptPayments(bool accept) {
		const Ref<StoreManager> store = StoreManager::instance;
		store->isIAPInitialized = accept;
		accept ? store->OnInitializationComplete() : store->OnInitializationFailed();
	}
};

TEST_F(OffersTest, EachMoneyBoxHoldsMoreUpToALimit) {
	const Ref<MonetizationManager> offers = MonetizationManager::instance;
	std::vector<int> rewards;
	for (int i = 0; i < 13; i++) {
		// Puts the box at the end of a drone's route without waiting for the flight.
		offers->SpawnMoneyBox(offers->droneSpawnPoints.front().wavepoints.back());
		const Ref<Moneyboxes> box = Scene()->FindAllBelow<Moneyboxes>().back();
		rewards.push_back(box->cashReward);
		Destroy(box->Object());
		farm->Run(0.1f);
	}
	// The amounts are 150 times a power of 1.2, cut to whole numbers only for display in the box:
	// 259.2 gives 259, and the next is 259.2 * 1.2 = 311.04, so 311. Starting again from 259 would
	// give 310. The last value repeats because the limit is reached.
	EXPECT_EQ(rewards, (std::vector{150, 180, 216, 259, 311, 373, 447, 537, 644, 773, 928, 1114, 1114}));
}

TEST_F(OffersTest, DronesKeepComingIfEachBoxIsOpenedAtOnce) {
	const Ref<MonetizationManager> offers = MonetizationManager::instance;
	// A fast drone and a timer set to 0 below keep the test short; the route itself is still
	// flown.
	offers->deliveryDrone->Find<Drone>()->speed = 40;
	offers->ResetDroneMechanism();
	for (int i = 0; i < 7; i++) {
		offers->reSpawnDroneTimer = 0;
		ASSERT_TRUE(farm->RunUntil([] { return bool(Scene()->FindBelow<Moneyboxes>()); }, 20)) << "box " << i;
		const Ref<Moneyboxes> box = Scene()->FindBelow<Moneyboxes>();
		// Each call stands for one watched ad, and the box opens when the required number is
		// reached.
		while (box->totalRVWatched < box->requiredRVToUnlocked)
			box->OnSuccessRV();
		// The reference becomes empty when the box is destroyed. The next round waits for the
		// drone as well, so that it can't take the old box for a new one.
		farm->RunUntil([&] { return !box && !offers->deliveryDrone->IsActive(); }, 20);
	}
}

TEST_F(OffersTest, AnOfferOpensOnceWhileThePlayerLooks) {
	AddYard();
	const Ref<SceneObject> place = NewObject("place");
	place->SetPosition({yard, 0.5f, yard});
	MonetizationManager::instance->SpawnMoneyBox(place);
	// The player stands 1.2 in front of the box and looks down at it. The same place with a turn
	// of 180 degrees looks away from it.
	farm->Look(yard, yard - 1.2f, 52, 0);
	const Ref<SceneObject> panel = UIController::instance->moneyBoxPanel;
	ASSERT_TRUE(panel->IsActive());
	const Ref<Label> filled = UIController::instance->MoneyBoxQuantityText;
	// A marker: if the panel were filled again in each frame while the player keeps looking, the
	// text would be overwritten.
	filled->text = "old";
	farm->Run(0.1f);
	EXPECT_EQ(filled->text, "old");
	farm->Look(yard, yard - 1.2f, 52, 180);
	EXPECT_FALSE(panel->IsActive());

	const Ref<Moneyboxes> box = Scene()->FindAllBelow<Moneyboxes>().back();
	// Opens the panel although the player is turned away, so that only the loss of the box can be
	// the reason why it closes below.
	box->OnInteract();
	EXPECT_TRUE(panel->IsActive());
	Destroy(box->Object());
	farm->Run(0.1f);
	EXPECT_FALSE(panel->IsActive()) << "the box is gone";
}

TEST_F(OffersTest, AChestPaysAfterItsLastAdAndStaysAwayForAWhile) {
	const Ref<EnvRVCoinReward> chest = Scene()->FindAllBelow<EnvRVCoinReward>().back();
	// A fixed number, so that the remaining ads count down 2, 1 and then start again at 3 with the
	// payment.
	chest->requiredRVToUnlocked = 3;
	const int before = Money();
	for (const char* left : {"2", "1"}) {
		chest->OnSuccessRV();
		EXPECT_EQ(chest->totalAdsText->text, left);
	}
	EXPECT_EQ(Money(), before);
	chest->OnSuccessRV();
	EXPECT_EQ(chest->totalAdsText->text, "3");
	EXPECT_EQ(Money(), before + chest->coinReward);
	// Three calls would be enough for another payment if they counted.
	for (int i = 0; i < 3; i++)
		chest->OnSuccessRV(); // while the chest is away, a late answer pays nothing
	EXPECT_EQ(Money(), before + chest->coinReward);
	farm->Run(chest->respawnTime + 10); // with time to spare, since an ad may interrupt
	EXPECT_FALSE(chest->isOnCooldown);
}

TEST_F(OffersTest, TheWelcomeDependsOnTheAbsence) {
	using Kind = Welcomebackreward::RewardType;
	const Ref<Welcomebackreward> welcome = Welcomebackreward::instance;
	// The values lie on both sides of each border: a welcome begins at 5 minutes and the offline
	// reward at 360, which is six hours.
	const struct { int minutes; Kind shown; } cases[] = {{4, Kind::None}, {5, Kind::WelcomeBack}, {359, Kind::WelcomeBack}, {360, Kind::Offline}};
	for (const auto& [minutes, shown] : cases) {
		// The game keeps the time of the last visit as text, in milliseconds since 1970, so the
		// absence is made by moving this stamp into the past.
		const auto then = std::chrono::system_clock::now().time_since_epoch() - std::chrono::minutes(minutes);
		const std::string stamp = ToText(std::chrono::duration_cast<std::chrono::milliseconds>(then).count());
		GameController::instance->gameData->utcForLoyaltyReward = stamp;
		// The welcome is shown once per session, so the flag has to be cleared for each case.
		GameManager::instance->welcomeBackRewardDisplayed = false;
		welcome->rewardType = Kind::None;
		welcome->CheckForRewardPanel();
		EXPECT_EQ(welcome->rewardType, shown) << minutes;
		EXPECT_EQ(welcome->welcomeBacPanel->IsActive(), shown != Kind::None) << minutes;
		// The stamp is replaced only if a reward was shown. After 4 minutes it stays, and the
		// absence goes on being counted from the same moment.
		EXPECT_EQ(GameController::instance->gameData->utcForLoyaltyReward == stamp, shown == Kind::None) << minutes;
		welcome->HideWelcomeBackPanel();
	}

	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	lessons->currentArea = &lessons->tutorialAreas.at(0);
	// A stamp of 1 is an absence of decades, so without the lesson a panel would be due.
	GameController::instance->gameData->utcForLoyaltyReward = "1";
	GameManager::instance->welcomeBackRewardDisplayed = false;
	welcome->CheckForRewardPanel();
	EXPECT_FALSE(welcome->welcomeBacPanel->IsActive()) << "in the middle of a lesson";
	lessons->currentArea = nullptr;
}

TEST_F(OffersTest, AfterABoostThePlayerHasTheVehiclesSpeed) {
	const Ref<GameBoostersManager> boosts = GameBoostersManager::instance;
	const Ref<PlayervehicleInteraction> rider = Controlsmanager::instance->playervehicleInteraction;
	// A reference, so that each comparison below sees the current speed, while `usual` keeps the
	// value from before the boost.
	const float& speed = Controlsmanager::instance->charactercontroller->MaxStableMoveSpeed;
	const float usual = speed;
	// The boost is given in minutes: 245.9 are 4 hours, 5 minutes and 54 seconds, and the label
	// leaves out the seconds.
	boosts->AddSpeedBoost(245.9f);
	farm->Run(0.5f);
	EXPECT_EQ(UIController::instance->SpeedBoosterTimerText->text, "4H : 5M");
	EXPECT_EQ(speed, boosts->speedBoostSpeed);
	// Only the type is set, without a real ride, since the end of the boost picks the speed by it.
	// The player walks again before the last check, which also leaves the shared farm as it was.
	rider->VehicleType = VehicleType::HoverBoard;
	boosts->ExitSpeedBoost();
	EXPECT_EQ(speed, boosts->hoverSpeed);
	rider->VehicleType = VehicleType::Walk;
	boosts->ExitSpeedBoost();
	EXPECT_EQ(speed, usual);
}

// ---- the shop

TEST_F(OffersTest, TheCashForAnAdGrowsByAFifth) {
	const Ref<StoreManager> store = StoreManager::instance;
	const int usual = store->GetCashRVAmount();
	store->OnUpdateRVCashPrice(300);
	store->OnUpdateRVCashPrice(0); // ignores a remote value for which no player would watch an ad
	// Here the fraction is lost at each step, unlike with the money boxes: 432 * 1.2 = 518.4
	// becomes 518, and 518 * 1.2 = 621.6 becomes 621. After 894 the next would be 1072, so the
	// limit of 1000 holds.
	for (const int amount : {360, 432, 518, 621, 745, 894, 1000, 1000}) {
		store->OnIncrementRVCashPrice();
		EXPECT_EQ(store->GetCashRVAmount(), amount);
	}
	EXPECT_EQ(store->inAppProducts[1]->displayBtnRef->Find<InAppBtn>()->rewardDesc->text, "Get 1000 Cash");
	store->OnUpdateRVCashPrice(usual);
}

// If the disk is full, the payment service reports the purchase again at the next start.
TEST_F(OffersTest, APurchaseIsConfirmedOnceItIsSaved) {
	const Ref<StoreManager> store = StoreManager::instance;
	const Ref<PurchaseService> usual = store->purchaserScript;
	// The scripted service keeps its open purchase in a preference. As long as the preference is
	// there, the purchase isn't confirmed.
	store->purchaserScript = store->Object()->Add<ScriptedPurchaseService>();
	const std::string cash = "com.tavrin.games.dunmore.cash1";
	SetPreference("ScriptedPurchase", cash);
	farm->Run(3); // until no save is under way
	SerializationManager::projectName = "/Harrowmere/AllGameData.meta"; // no folder can be made there
	// The purchase arrives while saving can't work, so it has to stay open.
	store->OnSuccessPurchase(cash);
	SerializationManager::projectName = "/Harrowmere";
	EXPECT_EQ(GetPreference("ScriptedPurchase", std::string()), cash);
	farm->Run(3);
	// Read after the failed attempt and right before the good save, so the difference of one
	// belongs to the confirmation alone.
	const int reported = TenjinManager::instance->reportedPurchases;
	GameController::instance->SaveData(true);
	EXPECT_EQ(GetPreference("ScriptedPurchase", std::string()), "");
	EXPECT_EQ(TenjinManager::instance->reportedPurchases, reported + 1);
	Remove(store->purchaserScript);
	store->purchaserScript = usual;
}

// Makes a product that isn't in the store's list. The button's template decides which text is
// built and which checks are made, so the cases below differ mainly in it.
static Shared<InAppProduct> Product(const std::string& button, std::vector<RewardItem> rewards) {
	const Shared<InAppProduct> product = New<InAppProduct>();
	product->iapBtnRef = Template(button);
	product->rewards = rewards;
	return product;
}

static RewardItem Reward(RewardType type, int amount, const std::string& text) {
	RewardItem reward;
	reward.rewardType = type;
	reward.amount = amount;
	reward.rewardDesc = text;
	return reward;
}

TEST_F(OffersTest, AProductShowsItsContentAndWhyItIsRefused) {
	const Ref<IAPUiManager> shop = IAPUiManager::instance;
	const RewardItem cash = Reward(RewardType::Currency, 100, "Cash"), vavod = Reward(RewardType::Vavod, 5, "Vavod");
	const RewardItem tool = Reward(RewardType::Tool, 1, "Sell Machine"), noAds = Reward(RewardType::RemoveAds, -1, "Remove Ads");
	// Makes each "Sell Machine" reward count as owned already, which the cases for tools and
	// special packages rely on.
	GameController::instance->gameData->sellmachinePurchased = true;
	const std::string notHere = "Unable To Purchase Item"; // the answer if no check refuses the purchase
	// The free button lists every amount, even -1, while the currency button leaves the amount out
	// for removed ads and drops "Get" if nothing else is in the product. For a special package,
	// two owned of four are still allowed, but three of four are more than half. An empty text
	// means that it isn't compared.
	const struct { const char* button; std::vector<RewardItem> rewards; std::string text, refusal; } cases[] = {
		{"ui/FreeCurrencyBtn", {cash, vavod, noAds}, "Get 100 Cash, 5 Vavod and -1 Remove Ads", notHere},
		{"ui/InAppCurrencyBtn", {cash, noAds}, "Get 100 Cash and Remove Ads", notHere},
		{"ui/InAppCurrencyBtn", {noAds}, "Remove Ads", notHere},
		{"ui/InAppEmployeeBtn", {cash}, "Get Cash", "Can Not Hire More Employees Of This Type!"},
		{"ui/InAppToolPkg", {tool, cash}, "", "Sell Machine Already Purchased!"},
		{"ui/InAppSpecialPkg", {tool, tool, cash, cash}, "", notHere},
		{"ui/InAppSpecialPkg", {tool, tool, tool, cash}, "", "Already Purchased More Than Half Items Of this Deal!"},
		{"ui/InAppVehicleBtn", {cash}, "", "Can Not Purchase More Vehicles Of This Type!"},
	};
	for (const auto& one : cases) {
		const Shared<InAppProduct> product = Product(one.button, one.rewards);
		const Ref<InAppBtn> button = Spawn(product->iapBtnRef, shop->iapSubPanels.front().iapProductContainer)->Find<InAppBtn>();
		button->OnInitializeIAPBtn(product);
		if (!one.text.empty()) {
			EXPECT_EQ(button->rewardDesc->text, one.text);
		}
		button->OnPressPurchase();
		EXPECT_EQ(shop->failureResponseText->text, one.refusal) << one.button;
		// A refusal must not leave the shop covered by the loading panel.
		EXPECT_FALSE(shop->loadingPanel->IsActive());
		Destroy(button->Object());
		farm->Run(2.1f);
	}

	const auto& products = StoreManager::instance->inAppProducts; // promotions do the same checks
	// The click handler takes a position in the store's list, so the product is looked up by its
	// ID and turned into an index.
	const auto tools = std::ranges::find_if(products, [](const Shared<InAppProduct>& product) { return product->productID == "com.tavrin.games.dunmore.selltool"; });
	shop->OnIAPButtonClicked(int(tools - products.begin()));
	EXPECT_EQ(shop->failureResponseText->text, "Sell Machine Already Purchased!");
	farm->Run(2.1f);
	GameController::instance->gameData->sellmachinePurchased = false;
}

TEST_F(OffersTest, OffersForRealMoneyOnlyOpenIfThePlayerCanPayAndHasFreeHands) {
	const Ref<IAPUiManager> shop = IAPUiManager::instance;
	const Ref<GameController> game = GameController::instance;
	const Ref<SceneObject> panel = shop->employeePromoPanels.at(1).promoPanel;
	shop->DisplayEmployeePromoPanel(1);
	EXPECT_FALSE(panel->IsActive());
	AcceptPayments(true);
	// A full hand holds the offer back although payments now work.
	game->UpdateCurrentPickedItem(NewObject("Crate"));
	shop->DisplayEmployeePromoPanel(1);
	EXPECT_FALSE(panel->IsActive());
	game->UpdateCurrentPickedItem(none);
	UIController::instance->pcClickPanel->Activate();
	farm->Run(0.1f);
	EXPECT_FALSE(panel->IsActive()) << "the offer covers the computer";
	UIController::instance->pcClickPanel->Deactivate();
	farm->Run(0.1f);
	// No new request was made since the hand was full. The offer has been waiting and opens by
	// itself once the hand is empty and the computer is closed.
	EXPECT_TRUE(panel->IsActive());
	shop->OnCloseEmpPromoPanel();
	AcceptPayments(false);
}

TEST_F(OffersTest, OnlyOneOfferIsShownAtATime) {
	const Ref<IAPUiManager> shop = IAPUiManager::instance;
	const Ref<SceneObject> sold = shop->vehiclesPromoPanels.at(0).promoPanel, lent = UIController::instance->vehicleRVPanel;
	const Ref<PlayerVechicle> board = MonetizationManager::instance->hoverboardlist.at(0)->Find<PlayerVechicle>();
	AcceptPayments(true);
	shop->DisplayVehiclePromoPanel(VehicleType::HoverBoard, false);
	// Only looking at the board doesn't push away an offer that is open; using the board below
	// does, since the player asked for it.
	board->OnHoverItems();
	EXPECT_TRUE(sold->IsActive());
	EXPECT_FALSE(lent->IsActive());
	board->OnInteract();
	EXPECT_FALSE(sold->IsActive());
	EXPECT_TRUE(lent->IsActive());
	// This request comes while the other panel is open, so it waits until that one closes.
	shop->DisplayVehiclePromoPanel(VehicleType::HoverBoard, false);
	EXPECT_FALSE(sold->IsActive());
	UIController::instance->ShowVehicleRVPanel(false);
	farm->Run(0.1f);
	EXPECT_TRUE(sold->IsActive());
	shop->OnCloseVehiclePromoPanel();
	AcceptPayments(false);
}

TEST_F(OffersTest, AnOfferHidesNoButtonThatStandsInItsPlace) {
	const Ref<SceneObject> paint = UIController::instance->paintCountContainer, offer = UIController::instance->moneyBoxPanel;
	// Runs a moment first, so that the layout has followed the last change.
	const auto lowerEdge = [&] {
		farm->Run(0.1f);
		return paint->Find<Rect>()->Low().y;
	};
	paint->Activate();
	const float usual = lowerEdge();
	offer->Activate();
	// Heights grow upwards, so this says that the whole counter has moved above the offer. Without
	// the offer it must return to exactly the same place.
	EXPECT_GT(lowerEdge(), offer->Find<Rect>()->High().y);
	offer->Deactivate();
	EXPECT_EQ(lowerEdge(), usual);
	paint->Deactivate();
}

TEST_F(OffersTest, OnlyTheHoverboardTakenLastStaysLent) {
	const std::vector<Ref<SceneObject>>& boards = MonetizationManager::instance->hoverboardlist;
	// Takes two boards one after the other and gets off each time, as if an ad had been watched
	// for both.
	for (int i = 0; i < 2; i++) {
		boards[std::size_t(i)]->Find<PlayerVechicle>()->OnSuccessRV();
		farm->Run(1);
		Controlsmanager::instance->playervehicleInteraction->ExitVehicle();
	}
	farm->Run(20); // until the boards are offered again
	EXPECT_TRUE(boards[0]->Find<PlayerVechicle>()->IsForAds());
	EXPECT_FALSE(boards[1]->Find<PlayerVechicle>()->IsForAds());
}

TEST_F(OffersTest, AHoverboardIsNoLongerOfferedOrLentOnceThePlayerOwnsOne) {
	const Ref<Playervehiclemanager> vehicles = Playervehiclemanager::instance;
	const Ref<PlayervehicleInteraction> rider = Controlsmanager::instance->playervehicleInteraction;
	const Ref<IAPUiManager> shop = IAPUiManager::instance;
	const Ref<SceneObject> offer = shop->vehiclesPromoPanels.at(0).promoPanel, lent = MonetizationManager::instance->hoverboardlist.at(0);
	// Starts with a lent board, so that the purchase has something to end.
	lent->Find<PlayerVechicle>()->OnSuccessRV();
	vehicles->SpawnNewVehicle(VehicleType::HoverBoard);
	const Ref<SceneObject> bought = vehicles->spawnedVehciles.back();
	EXPECT_GT(bought->Position().y, Controlsmanager::instance->Object()->Position().y) << "the board is below the player's floor";
	farm->Run(1);
	EXPECT_FALSE(IsHighlighted(*bought)); // only lent ones are
	// The lent board disappears when the player gets off, since there is now an own one.
	rider->ExitVehicle();
	EXPECT_FALSE(lent->IsActive());

	// Payments are on, so the offer can't stay closed merely because the player is unable to pay.
	AcceptPayments(true);
	shop->DisplayVehiclePromoPanel(VehicleType::HoverBoard, false);
	farm->Run(0.1f);
	EXPECT_FALSE(offer->IsActive());
	AcceptPayments(false);
	Destroy(bought);
}

TEST_F(OffersTest, TheOfferToLendAVehicleAlsoSellsIt) {
	const Ref<UIController> screen = UIController::instance;
	for (const auto& [vehicle, price] : {std::pair(VehicleType::HoverBoard, "$1.49"), {VehicleType::Trolly, "$1.79"}}) {
		// The first value is the product's position in the store's list, and a negative one means
		// that there is none.
		const int product = IAPUiManager::instance->GetVehicleIAPPrice(int(RewardType::Vehicle), int(vehicle)).first;
		ASSERT_GE(product, 0);
		// The test chooses the price itself, so a match on the button shows that it comes from
		// this product and not from a text in the template.
		StoreManager::instance->inAppProducts.at(std::size_t(product))->localizedPriceString = price;
		screen->EnableMonetizationRVPanel("", {}, vehicle, 1, 1, {}, {}, 1);
		EXPECT_EQ(screen->vehicleRvPanelBuyBtn->Child("label")->Find<Label>()->text, price);
		screen->ShowVehicleRVPanel(false);
	}
}

TEST_F(OffersTest, ProductsForMoneyAreShownUnlessThePaymentServiceFails) {
	const Ref<StoreManager> store = StoreManager::instance;
	const Ref<IAPUiManager> shop = IAPUiManager::instance;
	const auto& products = store->inAppProducts;
	const Shared<InAppProduct> worker = *std::ranges::find_if(products, [](const Shared<InAppProduct>& product) { return product->inAppCategory == IAPCategory::Employees; });
	// The tabs stand in the order of IAPCategory, so the category serves as the index.
	const IAPSubPanels& tab = shop->iapSubPanels.at(std::size_t(IAPCategory::Employees));
	EXPECT_FALSE(worker->displayBtnRef->IsActive());
	EXPECT_FALSE(tab.subPanelBtn->Object()->IsActive());

	// While the service is still loading, the products are shown already. The status is set
	// directly here, so the shop has to be told to update.
	store->initializationStatus = PluginInitializationStatus::Loading;
	shop->UpdateProducts();
	EXPECT_TRUE(worker->displayBtnRef->IsActive());
	EXPECT_TRUE(tab.subPanelBtn->Object()->IsActive());
	EXPECT_GT(tab.iapProductContainer->Find<Rect>()->size.x, 200);

	// The price arrives with the end of the initialization, so the button has to be filled again
	// then.
	worker->localizedPriceString = "$1.99";
	store->OnInitializationComplete();
	EXPECT_EQ(worker->displayBtnRef->Find<InAppBtn>()->priceTxt->text, "$1.99");

	AcceptPayments(false);
	EXPECT_FALSE(worker->displayBtnRef->IsActive());
	EXPECT_FALSE(tab.subPanelBtn->Object()->IsActive());
}

// ---- money spent, according to old save files

TEST_F(OffersTest, OldFilesAreCountedAndDeletedOnceTheNewSaveHasThem) {
	const auto priceOf = [](int kind) { return GameManager::instance->GetItem(CategoryName::Furniture, kind, 0)->buyPrice; };
	const Shared<RoomSaveable> room = New<RoomSaveable>();
	// A -1 marks an empty place, so of the three items the first and the last count.
	room->placedItemsIds = {0, -1, 0};
	room->floorTextureIds = {0, 0, -1};
	room->wallTextureIds = {0};
	const Shared<GasStationData> gas = New<GasStationData>();
	gas->reserveGas = 10.9f;
	gas->inDeliveryFuel = 0.5f;
	gas->activeFillingPointsIndex = {1, 7};
	const Shared<EmplayeesSaveData> staff = New<EmplayeesSaveData>();
	SerializationManager::Save(room, "_RoomData_1");
	SerializationManager::Save(gas, "_GasData");
	SerializationManager::Save(staff, "EmployeesData");

	const Ref<TotalSpendingCalculator> tally = NewObject("Tally")->Add<TotalSpendingCalculator>();
	// The number in the file's name is the index of the room. Room 0 has no file and adds nothing.
	tally->rooms.resize(2);
	tally->rooms[1].indicatorIds = {{CategoryName::Furniture, 0}, {CategoryName::Furniture, 1}, {CategoryName::Furniture, 1}};
	tally->floorId = tally->wallId = tally->ceilingId = {CategoryName::Furniture, 2};
	tally->fillingPointsPrices = {100, 200};
	// Puts only the staff file into the new save. The other two are counted as well but must stay
	// on the disk, since nothing else holds their content yet.
	PlayServicesManager::instance->AddFileInGameData("EmployeesData", staff);
	tally->CalculateTotalSpendings();
	farm->Run(1);
	// The room gives the items of kinds 0 and 1 and twice kind 2 for the textures, all at half
	// price. The fuel gives 10, not the 11 that 10.9 + 0.5 = 11.4 would give if the fraction were
	// cut after adding. Filling point 1 costs 200, and 7 is ignored because there are only two
	// prices.
	EXPECT_EQ(tally->totalSpent, (priceOf(0) + priceOf(1) + 2 * priceOf(2)) / 2 + 10 + 200);
	EXPECT_TRUE(SerializationManager::IsInFolder("_RoomData_1"));
	EXPECT_TRUE(SerializationManager::IsInFolder("_GasData"));
	EXPECT_FALSE(SerializationManager::IsInFolder("EmployeesData"));
}
