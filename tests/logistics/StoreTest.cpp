/*
 * Follows goods from the catalogue through the cart and the payment to boxes, saved records and
 * racks. A card puts its item into the cart, the purchase takes the coins and saves a record for
 * each box, and the boxes then appear over the following frames. Tests that change the catalogue
 * wait until its data is loaded, and one that checks the resulting list does so before the game
 * begins. The storage and catalogue tests at the end run on a farm started for the whole suite or
 * map by map.
 */
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/barn/StoreItemDeliveryRack.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/logistics/boxes/Box.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/logistics/storage/StorageRack.h"
#include "game/logistics/store/CartItemValues.h"
#include "game/logistics/store/StoreItemUIBase.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/shell/PlayerData.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"
#include "tests/FarmTest.h"
#include "tests/WorldTest.h"

#include <limits>

class StoreTest : public WorldTest {
protected:
	static Ref<ItemDatabase> Item(CategoryName category, int subCategory = 0) { return GameManager::instance->GetItem(category, subCategory, 0); }
	// The card is reached through the item it sells. The tests here ask for it only once the game
	// has begun.
	static Ref<StoreItemUIBase> Card(CategoryName category, int subCategory = 0) { return Item(category, subCategory)->uiItemObject->Find<StoreItemUIBase>(); }
	static int Money() { return PlayerDataManager::instance->playerData->playerCoin; }
	static std::size_t SavedItems() { return ItemsSavingManager::instance->saveData->savedItems.size(); }

	// Orders one box and runs the game until it has appeared. New boxes go to the end of the list,
	// so the last one is the box just ordered.
	Ref<Box> Deliver(CategoryName category) {
		const Ref<BoxManager> boxes = BoxManager::instance;
		const std::size_t before = boxes->spawnedBoxes.size();
		boxes->StartSpawnBoxes({{Item(category), 1}});
		game.RunUntil([&] { return boxes->spawnedBoxes.size() > before; });
		return boxes->spawnedBoxes.back()->Find<Box>();
	}

	PlayedGame game{world};
};

TEST_F(StoreTest, TheStoreListsGoodsByPriceAndThenInTheCataloguesOrder) {
	ASSERT_TRUE(game.RunUntil([] { return GameManager::instance && GameManager::instance->isDataLoaded; }));
	// A copy, so the numbers below keep meaning the catalogue's order even if the store sorts its
	// own list.
	const std::vector<Ref<ItemDatabase>> hens = GameManager::instance->itemCategories.at(CategoryName::Animal).subCategories.at(0).items;
	ASSERT_EQ(hens.size(), 3u);
	// Two equal prices and a lower one: the last hen at 40 comes first, then the two at 90 in
	// their old order, which gives 2, 0, 1.
	hens[0]->buyPrice = hens[1]->buyPrice = 90;
	hens[2]->buyPrice = 40;
	// The prices have to be set before this, as the store's list is checked right after it.
	ASSERT_TRUE(game.Begin());
	EXPECT_EQ(hens[2]->uiItemObject->Find<StoreItemUIBase>()->indexInParentList, 0);
	EXPECT_EQ(hens[0]->uiItemObject->Find<StoreItemUIBase>()->indexInParentList, 1);
	EXPECT_EQ(hens[1]->uiItemObject->Find<StoreItemUIBase>()->indexInParentList, 2);
}

TEST_F(StoreTest, TwoGoodsWithTheSameNumberAreReported) {
	ASSERT_TRUE(game.RunUntil([] { return GameManager::instance && GameManager::instance->isDataLoaded; }));
	const std::vector<Ref<ItemDatabase>> hens = GameManager::instance->itemCategories.at(CategoryName::Animal).subCategories.at(0).items;
	// Makes the clash in the loaded items, which the second loading then meets.
	hens[1]->itemID = hens[0]->itemID;
	GameManager::instance->LoadItems(CategoryName::Animal, "DataLoad/Animal");
	RunFrames(10);
	EXPECT_TRUE(WasLogged("are both Animal_0_2"));
	// Three hens less the one with the taken number. The second loading also replaces the list;
	// added to the old one, it would be longer.
	EXPECT_EQ(GameManager::instance->itemCategories.at(CategoryName::Animal).subCategories.at(0).items.size(), 2u); // the store leaves out the second one
}

TEST_F(StoreTest, AllGoodsHaveABox) {
	ASSERT_TRUE(game.RunUntil([] { return GameManager::instance && GameManager::instance->isDataLoaded; }));
	// Goes through every page of every category, so a new item without its box or without the part
	// that lets it be carried is named here.
	for (const auto& [category, content] : GameManager::instance->itemCategories)
		for (const auto& [id, page] : content.subCategories)
			for (const Ref<ItemDatabase>& item : page.items)
				EXPECT_TRUE(item->itemPrefab->Find<ItemPickandPlace>() && item->itemBoxPrefab->Find<Box>()) << item->itemName;
}

TEST_F(StoreTest, LargeSumsDontOverflow) {
	ASSERT_TRUE(game.Begin());
	constexpr int most = std::numeric_limits<int>::max();
	const Ref<UIController> screen = UIController::instance;
	const Ref<StoreItemUIBase> card = Card(CategoryName::Furniture);
	// Twice as many presses as allowed, to show that the number stops at the limit.
	for (int i = 0; i < 2 * CartItemValues::mostUnits; i++)
		card->IncrementQuantity();
	EXPECT_EQ(card->selectedUnits, CartItemValues::mostUnits);
	// Two units at this price come to 2147483646, one less than the largest int, so a third would
	// already overflow the sum.
	card->itemData->buyPrice = most / 2;
	card->OnAddToCartBtnPress();
	card->OnAddToCartBtnPress(); // the cart takes no more of this kind
	EXPECT_EQ(card->cartItemBar->Find<CartItemValues>()->itemCount, CartItemValues::mostUnits);
	Card(CategoryName::Food)->OnAddToCartBtnPress();
	// The food comes on top of a sum that is already at its limit, and the bill stays at the
	// largest int instead of turning negative.
	EXPECT_EQ(StoreItemUIBase::totalBill, most);
	screen->OnPressBuyItems();
	// A bill beyond the player's coins takes nothing and saves nothing: the 2000 coins from the
	// start are all there.
	EXPECT_EQ(Money(), 2000);
	EXPECT_EQ(SavedItems(), 0u);

	card->cartItemBar->Find<CartItemValues>()->OnRemoveItemFromCart();
	// The bill was cut off at the limit, so subtracting the full price of the removed goods from
	// it could end below zero.
	EXPECT_GE(StoreItemUIBase::totalBill, 0);
	screen->OnPressRemoveAllItems();
	EXPECT_EQ(StoreItemUIBase::totalBill, 0);
}

TEST_F(StoreTest, GoodsRemovedAtTheCheckoutAreNeitherPaidNorDelivered) {
	ASSERT_TRUE(game.Begin());
	const Ref<UIController> screen = UIController::instance;
	// A card starts at one unit, so this makes two of food; with one of packaging the cart holds
	// three.
	Card(CategoryName::Food)->IncrementQuantity();
	Card(CategoryName::Food)->OnAddToCartBtnPress();
	Card(CategoryName::Packaging)->OnAddToCartBtnPress();
	screen->DisplayCheckoutPanel();
	EXPECT_EQ(screen->itemsInCart, 3);
	// The first row is the food, and removing it takes both units: 3 - 2 = 1.
	screen->checkoutItemsCntnr->Child(0)->Find<CheckoutCartItemValues>()->OnRemoveItemFromCart();
	EXPECT_EQ(screen->itemsInCart, 1);
	// No frame runs after the removal, so the purchase can't count on any later tidying up.
	screen->OnPressBuyItems(); // in the same frame
	EXPECT_EQ(Money(), 2000 - 30);
	EXPECT_EQ(SavedItems(), 1u);
}

TEST_F(StoreTest, PaidBoxesAreSavedAtOnceAndComeOneAfterAnother) {
	ASSERT_TRUE(game.Begin());
	Card(CategoryName::Food)->IncrementQuantity();
	Card(CategoryName::Food)->OnAddToCartBtnPress();
	Card(CategoryName::Packaging)->OnAddToCartBtnPress();
	UIController::instance->OnPressBuyItems();
	EXPECT_EQ(Money(), 2000 - 2 * 20 - 30);
	// All three records exist before the first box has appeared, so quitting now would lose
	// nothing that is paid for.
	EXPECT_EQ(SavedItems(), 3u);
	EXPECT_EQ(StoreItemUIBase::totalBill, 0);

	// A reference, so that it shows the boxes that come during the frames below.
	const std::vector<Ref<SceneObject>>& boxes = BoxManager::instance->spawnedBoxes;
	// Each round lasts 41 * 0.05 = 2.05 seconds and looks after the first half second, that is at
	// about 0.5, 2.55 and 4.6 seconds. One more box must have come each time.
	for (const std::size_t count : {1u, 2u, 3u}) {
		RunFrames(10, 0.05);
		EXPECT_EQ(boxes.size(), count);
		RunFrames(31, 0.05);
	}
	// Five more seconds without a fourth box.
	RunFrames(50, 0.1);
	EXPECT_EQ(boxes.size(), 3u);
	for (std::size_t i = 0; i < 3; i++) // each box is the one that was paid for
		EXPECT_EQ(boxes[i]->Find<Box>()->itemsSavingProps, ItemsSavingManager::instance->saveData->savedItems[i]);
	EXPECT_EQ(boxes[2]->Find<Box>()->itemsSavingProps->itemCount, 6); // a pack of six crates
}

TEST_F(StoreTest, WhenThePalletsAreFullBoxesStandBesideThem) {
	ASSERT_TRUE(game.Begin());
	const Ref<BoxManager> boxes = BoxManager::instance;
	// Twelve boxes, meant to be more than the pallets can take.
	boxes->StartSpawnBoxes({{Item(CategoryName::Furniture), 10}, {Item(CategoryName::Food), 2}});
	ASSERT_TRUE(game.RunUntil([&] { return !boxes->isSpawningBoxes; }));
	int onPallets = 0;
	for (const Ref<SceneObject>& box : boxes->spawnedBoxes) {
		EXPECT_LT(box->Position().y, 0.2f) << "the box stands on another one";
		EXPECT_LT(Distance(box->Position(), boxes->spawnPoint->Position()), 5) << "the box is too far away";
		// The height tells where a box stands: above 0.1 it is on a pallet, below that on the
		// ground, and from 0.2 on it would be on another box.
		onPallets += box->Position().y > 0.1f;
	}
	// At least one box for each child of the spawn point, so the boxes don't all end up on the
	// ground while pallets are free.
	EXPECT_GE(onPallets, int(boxes->spawnPoint->ChildCount()));
}

TEST_F(StoreTest, LateBoxesStandBesideEachOtherAfterARestart) {
	ASSERT_TRUE(game.Begin());
	BoxManager::instance->StartSpawnBoxes({{Item(CategoryName::Furniture), 14}});
	// No frame has run since the order, so the game is saved while boxes are still to come.
	world.Pause(true); // saves
	world.Pause(false);
	// The old controller is kept to tell it from the new one; waiting for just any controller
	// could end before the scene has changed.
	const Ref<GameController> last = GameController::instance;
	GoToScene("Farm");
	game.RunUntil([&last] { return GameController::instance && GameController::instance != last; });
	ASSERT_TRUE(game.Begin());
	// Two seconds are enough for all fourteen, so after a restart they don't come one by one as
	// they do after a purchase.
	RunFrames(40, 0.05);
	ASSERT_EQ(BoxManager::instance->spawnedBoxes.size(), 14u);
	for (const Ref<SceneObject>& box : BoxManager::instance->spawnedBoxes) {
		EXPECT_LT(box->Position().y, 0.2f) << "the box stands on another one";
		EXPECT_LT(Distance(box->Position(), ItemsSavingManager::instance->spawnPoints[0]->Position()), 5) << "the box is too far away";
	}
}

TEST_F(StoreTest, WithoutACartGoodsComeStraightIntoTheHand) {
	ASSERT_TRUE(game.Begin());
	// This mode skips the cart: the button on the card pays at once and puts the goods into the
	// player's hand.
	GameManager::instance->selectedDeliveryMode = 1;
	Card(CategoryName::Furniture)->OnAddToCartBtnPress();
	const Ref<SceneObject> held = GameController::instance->currentPicketItem;
	ASSERT_TRUE(held);
	EXPECT_EQ(held->Find<ItemPickandPlace>()->itemsSavingProps->mainCatId, int(CategoryName::Furniture));
	EXPECT_EQ(held->Find<ItemPickandPlace>()->itemName, Item(CategoryName::Furniture)->itemName);
	EXPECT_EQ(Money(), 2000 - 40);
	// Goods in the hand are saved as well, without having been put down anywhere.
	EXPECT_EQ(SavedItems(), 1u);

	// More than the 1960 coins that are left.
	Card(CategoryName::Food)->itemData->buyPrice = 5000;
	Card(CategoryName::Food)->OnAddToCartBtnPress();
	EXPECT_EQ(GameController::instance->currentPicketItem, held); // the player keeps what he holds if the money doesn't suffice
	EXPECT_EQ(Money(), 2000 - 40);
}

TEST_F(StoreTest, ABoxIsSavedOnlyOnceWhereverItStands) {
	ASSERT_TRUE(game.Begin());
	const Ref<Box> box = Deliver(CategoryName::Food);
	// The box already has its record from the delivery, and saving it again must not add a second
	// one.
	box->SaveDeliveredBox(); // as a truck does it
	EXPECT_EQ(SavedItems(), 1u);
	const Ref<SceneObject> shelf = NewObject("Shelf");
	box->OnPlaceInRack(3, 1, shelf);
	EXPECT_EQ(SavedItems(), 0u); // the storage room saves it
	// Taking the box off the shelf clears both marks of its place there to -1 and brings its
	// record back, so it is saved in exactly one place at any time.
	box->OnInteract();
	EXPECT_EQ(GameController::instance->currentPicketItem, box->Object());
	EXPECT_EQ(box->itemsSavingProps->itemUniqueId, -1);
	EXPECT_EQ(box->storageRackShelfIndex, -1);
	EXPECT_EQ(SavedItems(), 1u);
}

TEST_F(StoreTest, ABoxThatGlidesIntoItsPlaceCannotBeTakenOrThrown) {
	ASSERT_TRUE(game.Begin());
	const Ref<Box> box = Deliver(CategoryName::Food);
	const Ref<PlayerInteraction> player = PlayerInteraction::instance;
	const Ref<GameController> controller = GameController::instance;
	// Aims at the box anew each time, so a refused tap doesn't depend on what an earlier one left
	// behind.
	const auto tap = [&] {
		player->currentInteractingObj = box;
		player->interactingObj = box->Object();
		player->OnInteract();
	};
	// Starts the glide. No frame runs until the tap and the throw have been tried, so both fall
	// into it.
	box->OnItemRightPlaced(NewObject("Slot"));
	tap();
	EXPECT_FALSE(controller->currentPicketItem);
	// The tap was refused, so the box is put into the hand by force to try the throw as well.
	controller->currentPicketItem = box->Object();
	player->OnThrowItem();
	EXPECT_TRUE(controller->currentPicketItem); // not thrown
	controller->currentPicketItem = none;

	// Half a second lets the glide end, after which the same tap works.
	RunFrames(10, 0.05);
	tap();
	EXPECT_EQ(controller->currentPicketItem, box->Object());
}

class StorageTest : public FarmTest {
protected:
	// The farm is started once and shared by the tests of this suite, so each test makes its own
	// racks and goods.
	static void SetUpTestSuite() { Start("maps/beach"); }
};

// The record counts the places over all shelves, and one shelf may have fewer than another.
TEST_F(StorageTest, ABoxComesBackToItsPlaceOnARackWithUnlikeShelves) {
	const Ref<StorageRack> rack = PlayedFarm::NewItem(CategoryName::Packaging, 1, 0).As<StorageRack>();
	rack->InitializeRack();
	// If each shelf had n places, the first now has n - 1, and place 2 on the second shelf is
	// number n - 1 + 2 = n + 1, counted from zero. Multiplying the shelf by n would give n + 2,
	// one place too far.
	rack->shelves[0]->shelfItemPlacers.pop_back();
	const Ref<ItemDatabase> item = GameManager::instance->GetItem(CategoryName::Packaging, 1, 0);
	const Ref<Box> box = BoxManager::instance->MakeBox(item, NewItemRecord(*item, true), none);
	rack->shelves[1].As<RackShelf>()->Put(box, 2);
	// Takes the box off the shelf, so that PutBack has only the record to find the place by.
	rack->Release(1, box->Object());
	EXPECT_TRUE(rack->PutBack(box));
	EXPECT_EQ(rack->GetItemInShelf(1, 2), box->Object());
}

TEST_F(StorageTest, ATapOnAnotherRackDuringTheUnloadingKeepsNoRackBusy) {
	const auto newRack = [] {
		const Ref<StoreRack> rack = PlayedFarm::NewItem(CategoryName::Packaging, 0, 0).As<StoreRack>();
		rack->itemsSavingProps->isPlacedRight = true;
		rack->InitializeRack();
		return rack;
	};
	const Ref<StoreRack> filled = newRack(), tapped = newRack();
	const Ref<StoreItemDeliveryRack> apples = PlayedFarm::NewItem(CategoryName::Food, 0, 0).As<StoreItemDeliveryRack>();
	apples->PlaceItemsInRack(filled->Object(), -1);
	// Comes while the first rack is still being filled, since no frame has run in between.
	apples->PlaceItemsInRack(tapped->Object(), -1);
	// The reference turns empty when the unloaded goods are destroyed, which marks the end of the
	// unloading.
	EXPECT_TRUE(farm->RunUntil([&] { return !apples; }));
	// All three apples went to the rack that was tapped first; the second tap didn't divert them.
	EXPECT_EQ(filled->placedItemsCount, 3);
	// A rack left busy would keep stockers away from then on.
	EXPECT_TRUE(filled->CanStockerOccupyRack());
}

class CatalogueTest : public FarmTest {
protected:
	static void SetUpTestSuite() {} // the test starts one map after another
};

TEST_F(CatalogueTest, EveryMapSellsAllItsGoods) {
	for (const char* map : {"Menu", "maps/gunshop", "maps/beach"}) {
		// Each map is started and ended by hand within the loop. Googletest calls the teardown
		// once more after the suite, so it has to cope with a farm that is already gone.
		Start(map);
		// Fetched anew for every map, as the manager of the map before is no longer the current
		// one.
		const Ref<GameManager> game = GameManager::instance;
		for (const auto& [category, content] : game->itemCategories)
			for (const std::string& name : TemplatesIn(game->goods + "/" + ToText(category))) {
				// Starts from the templates on disk rather than the loaded pages, because an item
				// that the loading left out would be missing from those. Looking it up by its own
				// numbers must lead back to the same item.
				const Ref<ItemDatabase> item = Template(name)->Find<ItemDatabase>();
				EXPECT_TRUE(game->GetItem(category, item->subCatId, item->itemID) == item) << name << " is on a page that doesn't exist, or shares its number";
			}
		TearDownTestSuite();
	}
}
