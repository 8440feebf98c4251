/*
 * Places orders with the truck manager of a played beach game and follows their boxes until they
 * are delivered. The fixture starts the game and counts boxes in two places: the loads in
 * truckData that are still under way, and the saved items. The tests compare these counts with
 * what was ordered, while world.Frame or game.RunUntil lets the time pass.
 */
#include "engine/core/Lists.h"
#include "game/logistics/boxes/Box.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/logistics/trucks/DeliveryTruck.h"
#include "game/logistics/trucks/DeliveryTruckManager.h"
#include "game/player/items/ItemsSavingManager.h"
#include "tests/PlayedGame.h"
#include "tests/WorldTest.h"

// Tests orders at the beach. Each paid box must be either in a truckload or among the purchased items.
class TruckTest : public WorldTest {
protected:
	// A failed ASSERT leaves SetUp at once, and gtest then skips the test's body, so no test runs
	// without its manager.
	void SetUp() override {
		ASSERT_TRUE(game.Begin());
		trucks = DeliveryTruckManager::instance;
	}
	static Ref<ItemDatabase> Item(int id) { return GameManager::instance->GetItem(CategoryName::Food, 0, id); }
	int OnTheWay() const {
		int boxes = 0;
		for (const Shared<PlacedDelivery>& load : trucks->truckData->placedDeliveries)
			boxes += int(load->deliveryItems.size());
		return boxes;
	}
	static int Delivered() { return int(ItemsSavingManager::instance->saveData->savedItems.size()); }

	PlayedGame game{world, "", "maps/beach"};
	Ref<DeliveryTruckManager> trucks;
};

TEST_F(TruckTest, AnOrderIsSplitIntoLoads) {
	const struct {
		int capacity, boxes;
		std::vector<std::size_t> loads;
	} orders[] = {{4, 10, {4, 4, 2}}, {5, 10, {5, 5}}, {8, 3, {3}}};
	for (const auto& [capacity, boxes, loads] : orders) {
		// No frames run between two orders, so the loads of the last one would still be in the
		// list and be counted again.
		trucks->truckData->placedDeliveries.clear();
		trucks->availabeDeliveryTruck[0].deliveryTruckCapacity = capacity;
		// The order mixes two items to show that loads are filled across them: nine of one and one
		// of the other fill two loads of 4 and leave 2 for a third.
		trucks->PlaceDelivery({{Item(0), boxes - 1}, {Item(1), 1}});
		std::vector<std::size_t> found;
		for (const Shared<PlacedDelivery>& load : trucks->truckData->placedDeliveries)
			found.push_back(load->deliveryItems.size());
		EXPECT_EQ(found, loads) << boxes << " boxes, " << capacity << " in each";
	}
}

TEST_F(TruckTest, NoBoxIsLostOrDoubledWhateverThePlayerDoes) {
	constexpr int minutes = 15, mostOrders = 12;
	int paid = 0, orders = 0;
	// One pass is one second, 20 frames of 0.05. After 900 seconds the loop goes on only until
	// nothing is on the way, and gives up at 2700.
	for (int second = 0; second < minutes * 60 || OnTheWay() > 0; second++) {
		ASSERT_LT(second, 3 * minutes * 60) << "the trucks still bring " << OnTheWay() << " boxes";
		const Ref<DeliveryTruck> truck = trucks->currentActiveTruck;
		const Ref<Box> box = truck ? AnyOf(truck->deliveryTruckBoxes) : none;
		// Values from 3 up reach the default case, so in most seconds the player handles a box, if
		// the truck has one.
		switch (RandomInt(0, 12)) {
		case 0:
			if (orders++ < mostOrders) {
				const int boxes = RandomInt(1, 11);
				trucks->truckData->autoDeliveryUnloading = RandomInt(0, 2) == 0;
				trucks->truckData->activeTruckId = RandomInt(0, 3);
				trucks->PlaceDelivery({{Item(0), boxes}, {Item(1), 1}});
				// The order also holds one box of the second item.
				paid += boxes + 1;
			}
			break;
		case 1: trucks->OnFastDelivery(); break;
		case 2:
			if (truck && !truck->deliveryTruckBoxes.empty())
				truck->AutoUnloadByRV();
			break;
		default:
			if (box) {
				box->OnInteract();
				IfThere(ItemPickandPlace::Held())->ThrowPickedObjects();
			}
		}
		for (int frame = 0; frame < 20; frame++) {
			world.Frame(0.05);
			// Checked after each frame and not just at the end, so a box that is in both places or
			// in neither fails even if that is soon put right.
			ASSERT_EQ(OnTheWay() + Delivered(), paid) << "in second " << second;
		}
	}
	// With hardly any orders, the sums above would agree without proving much.
	EXPECT_GT(paid, 20);
	EXPECT_EQ(Delivered(), paid);
}

TEST_F(TruckTest, BoxesOfAllSizesArePutDownBesideEachOther) {
	const Ref<ItemDatabase> sofa = Template("beach/DataLoad/Furniture/Sofa")->Find<ItemDatabase>();
	trucks->truckData->activeTruckId = 2; // this truck carries eight boxes
	// 3 + 2 + 3 boxes fill this truck exactly, so they come in one delivery.
	trucks->PlaceDelivery({{sofa, 3}, {Item(0), 2}, {sofa, 3}});
	ASSERT_TRUE(game.RunUntil([&] { return trucks->truckData->deliveryCount == 1; }, 120));
	for (const Ref<SceneObject>& box : BoxManager::instance->spawnedBoxes) {
		EXPECT_LT(box->Position().y, 0.2f) << "the box stands on another one";
		EXPECT_LT(Distance(box->Position(), trucks->deliveryItemPoint->Position()), 3) << "the box is too far away";
	}
}

// Boxes lie everywhere in the truck's way.
TEST_F(TruckTest, BoxesInTheYardDontStopATruck) {
	// Two rows of twelve, one unit apart in x: box 0 lies at x 12, z -17, and box 13 at x 13, z
	// -15.
	for (int i = 0; i < 24; i++) {
		const Ref<SceneObject> place = NewObject("place");
		place->SetPosition({12 + float(i % 12), 0.4f, -17 + 2 * float(i / 12)});
		const Ref<Box> box = BoxManager::instance->MakeBox(Item(0), NewItemRecord(*Item(0), true), place);
		box->AddItemToSavingList();
		box->Object()->PutUnder(none);
		box->ResetDynamicItemColliders(false, true);
	}
	trucks->PlaceDelivery({{Item(1), 3}});
	EXPECT_TRUE(game.RunUntil([&] { return trucks->truckData->deliveryCount == 1; }, 120));
	EXPECT_EQ(OnTheWay(), 0);
	// The 24 boxes of the yard were added to the saved items by hand, and the order brings 3 more.
	EXPECT_EQ(Delivered(), 27);
}
