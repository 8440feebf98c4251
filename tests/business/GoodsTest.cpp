/*
 * Tests how furniture and deliveries behave in a running game, and whether the colliders in the
 * content suit their furniture. Small test classes record or answer the calls that the game makes
 * to furniture, rooms and shelves. The fixture starts one game for all its tests and splits the
 * yard into two trigger areas. Its helpers make a purchased record and tie new things to it, so a
 * second thing with the same record can act as the first one after a restart.
 */
#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "game/business/furniture/BusinessFurniture.h"
#include "game/business/furniture/DeliveryRack.h"
#include "game/business/furniture/Places.h"
#include "game/player/items/ItemPlace.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/player/items/TriggerArea.h"
#include "game/shell/PlayerDataManager.h"
#include "tests/FarmTest.h"

#include <filesystem>

// Counts how often it joins and leaves its business; a text in busy is its reason for not being
// moved.
class TestMachine : public BusinessFurniture {
public:
	int joined = 0, left = 0;
	std::string busy;
	std::string WhyBusy() const override { return busy; }
	void OnJoin() override { joined++; }
	void OnLeave() override { left++; }
};
REGISTER(TestMachine)

class TestRoom : public Behaviour, public ItemPlace {
public:
	int items = 0;
	Ref<SceneObject> ParentOfItems() override { return none; }
	void OnPlaceItem(Ref<ItemPickandPlace>) override { items++; }
	void OnRemoveItem(Ref<ItemPickandPlace>) override { items--; }
};
REGISTER(TestRoom)

class TestShelf : public Behaviour, public TakesPieces {
public:
	// Gives out its children in order, one for each piece, and none once they are used up. The
	// number of children is therefore the number of free places.
	Ref<SceneObject> TakePiece(Ref<SceneObject>) override { return next < Object()->ChildCount() ? Object()->Child(next++) : none; }
	int next = 0;
};
REGISTER(TestShelf)

// Deliveries and furniture of a business, on a yard far from the farm.
class GoodsTest : public FarmTest {
protected:
	static void SetUpTestSuite() {
		Start();
		AddYard();
		const Ref<SceneObject> home = NewObject("Gym"); // the half of the yard with the larger x
		home->tag = "AreaTrigger";
		home->layer = 3;
		home->SetPosition({yard + 10, 1, yard});
		const Ref<BoxCollider> area = home->Add<BoxCollider>();
		// Centred on x = 310, this area reaches from 300 to 320, and the room's from 280 to 300,
		// so they meet without overlapping.
		area->size = {20, 4, 60};
		area->isTrigger = true;
		home->Add<TriggerArea>()->areaId = gym;
		room = NewObject("Room")->Add<TestRoom>(); // the other half
		room->Object()->tag = "AreaTrigger";
		room->Object()->layer = 3;
		room->Object()->SetPosition({yard - 10, 1, yard});
		const Ref<BoxCollider> space = room->Object()->Add<BoxCollider>();
		space->size = {20, 4, 60};
		space->isTrigger = true;
	}
	static inline Ref<TestRoom> room;

	// Makes a solid cube of one metre with a body, adds T and ties it to the record. Several
	// things may share one record.
	template<class T>
	static Ref<T> NewThing(Shared<ItemSavingProps> record) {
		const Ref<SceneObject> object = NewObject("thing");
		object->Add<BoxCollider>()->size = {1, 1, 1};
		object->Add<RigidBody>();
		const Ref<T> item = object->Add<T>();
		item->mainCat = CategoryName(record->mainCatId);
		item->UpdateItemSavingData(record);
		return item;
	}
	// The record comes from a fixed Furniture entry of the catalogue, whichever class is then
	// built on it.
	static Shared<ItemSavingProps> NewRecord() {
		const Shared<ItemSavingProps> record = NewItemRecord(*GameManager::instance->GetItem(CategoryName::Furniture, 0, 0), false);
		ItemsSavingManager::instance->AddPurchasedItem(record, true);
		return record;
	}
	static Ref<TestMachine> NewMachine(Shared<ItemSavingProps> record) {
		const Ref<TestMachine> machine = NewThing<TestMachine>(record);
		machine->canPlaceDynamically = true;
		// Equals the areaId of the trigger area at the larger x, which makes that half the
		// machine's home.
		machine->areaId = gym;
		machine->placableTags = {"Ground"};
		machine->ignoredTags = {"Ground", "Player", "AreaTrigger"};
		return machine;
	}

	static constexpr int gym = 7;
};

// Follows one record through a placing outside its home, a restart there, a placing at home, a
// refused move, a cancelled move, another restart and the sale. The order matters, since each part
// starts from what the one before it left.
TEST_F(GoodsTest, FurnitureWorksOnlyAtHome) {
	const Shared<ItemSavingProps> record = NewRecord();
	const Ref<TestMachine> machine = NewMachine(record);
	machine->OnNewSpawnItem();
	farm->Look(yard - 10, yard, 30, 180);
	machine->OnPlaceItemDynamically();
	EXPECT_EQ(machine->joined, 0);
	EXPECT_EQ(room->items, 0); // what doesn't work in a room doesn't belong to it
	farm->Run(1);
	const Ref<TestMachine> outside = NewMachine(record); // after a restart
	const Ref<BoxCollider> shelf = NewObject("shelf", outside->Object())->Add<BoxCollider>();
	outside->OnSpawnSavedItem({});
	EXPECT_TRUE(shelf->IsEnabled()); // it can be tapped, and is solid
	farm->Run(2);
	// The ground reaches from y = -1 to 0, so a thing that fell through it would be lower than -1
	// after two seconds.
	EXPECT_GT(outside->Object()->Position().y, -1); // on the ground, not below
	Destroy(outside->Object());

	machine->OnInteract();
	farm->Look(yard + 10, yard, 30, 180);
	machine->OnPlaceItemDynamically();
	EXPECT_EQ(machine->joined, 1);
	farm->Run(1);
	// Both the cancelled move and the restart must bring back exactly this position.
	const Vec3 place = machine->Object()->Position();

	// With a reason in busy, the interaction must leave the player's hands empty.
	machine->busy = "In Use";
	machine->OnInteract();
	EXPECT_FALSE(GameController::instance->currentPicketItem);
	machine->busy = "";
	const Ref<NavObstacle> obstacle = machine->Object()->Add<NavObstacle>();
	machine->OnInteract(); // the player carries it about, and puts it back with the throw button
	EXPECT_FALSE(obstacle->IsEnabled());
	// The player walks off first, so that the machine is elsewhere and its return to the old place
	// proves something.
	farm->Look(yard + 5, yard + 9, 30, 180);
	EXPECT_NE(machine->Object()->Position(), place);
	machine->ThrowPickedObjects();
	EXPECT_TRUE(obstacle->IsEnabled());
	EXPECT_EQ(machine->Object()->Position(), place);
	EXPECT_FALSE(GameController::instance->currentPicketItem);

	const Ref<TestMachine> again = NewMachine(record); // after a restart
	again->OnSpawnSavedItem({});
	EXPECT_EQ(again->Object()->Position(), place);
	EXPECT_EQ(again->joined, 1);
	Destroy(again->Object());
	machine->OnSellItem();
	EXPECT_EQ(machine->left, 1);
}

// Empties a rack of four pieces onto two shelves with three places each. The first shelf leaves
// one piece in the rack; the second takes it, after which the rack must be gone.
TEST_F(GoodsTest, DeliveryFillsShelves) {
	const Shared<ItemSavingProps> record = NewRecord();
	record->itemCount = 4;
	const Ref<DeliveryRack> rack = NewThing<DeliveryRack>(record);
	rack->productsContaienr = NewObject("products", rack->Object());
	for (int i = 0; i < 6; i++)
		NewObject("piece", rack->productsContaienr);
	rack->OnSpawnSavedItem({yard, 0, yard}); // two of its six pieces were placed before the restart
	farm->Run(0.1f);
	EXPECT_EQ(rack->productsContaienr->ChildCount(), 4);

	GameController::instance->currentPicketItem = rack->Object();
	// Builds a shelf with places one metre apart and starts to unload onto it. Throwing and
	// selling are tried at once, while the rack must stay in the player's hands; then three
	// seconds let the pieces arrive.
	const auto unload = [&](int places) {
		const Ref<TestShelf> shelf = NewObject("shelf")->Add<TestShelf>();
		for (int i = 0; i < places; i++)
			NewObject("place", shelf->Object())->SetPosition({yard, 1, yard + float(i)});
		rack->Unload(shelf->Find<TakesPieces>());
		rack->ThrowPickedObjects(); // refused while its pieces fly to the shelf
		rack->OnSellItem();
		EXPECT_TRUE(GameController::instance->currentPicketItem);
		farm->Run(3);
		return shelf->Object();
	};
	// Taken before unloading, to check that the piece at index 0 is the one that remains when
	// three of the four have left.
	const Ref<SceneObject> lowest = rack->productsContaienr->Child(0);
	const Ref<SceneObject> shelf = unload(3);
	EXPECT_EQ(record->itemCount, 1);
	EXPECT_EQ(lowest->Parent(), rack->productsContaienr); // else it would hang in the air
	// The third piece must have become a child of the third place and lie exactly on it.
	EXPECT_EQ(shelf->Child(2)->Child(0)->Position(), shelf->Child(2)->Position());
	// Read between the two shelves, so that the gain checked below comes from the one that empties
	// the rack.
	const int before = PlayerDataManager::instance->playerData->playerXP;
	unload(3);
	EXPECT_FALSE(rack);
	EXPECT_FALSE(GameController::instance->currentPicketItem);
	EXPECT_GT(PlayerDataManager::instance->playerData->playerXP, before);
}

// Puts items 7, 7 and 8 into the Machine slot. While any of them is left, FirstEmpty must pass
// over that slot and give the Furniture one, whose subCatId is 2.
TEST_F(GoodsTest, RequiredFurnitureCountsAsMissingOnlyWhenNoneIsLeft) {
	PlacedItemSlots slots({{CategoryName::Machine, 1, -1}, {CategoryName::Furniture, 2, -1}});
	for (const int item : {7, 7, 8})
		slots.Add(CategoryName::Machine, 1, item);
	for (const int item : {7, 7}) {
		slots.Remove(CategoryName::Machine, 1, item);
		EXPECT_EQ(slots.FirstEmpty()->subCatId, 2);
	}
	// Removing an item that has already run out must leave the 8 in place.
	slots.Remove(CategoryName::Machine, 1, 7); // there is none left
	EXPECT_EQ(slots.slots.at(0).itemId, 8);
	slots.Remove(CategoryName::Machine, 1, 8);
	EXPECT_EQ(slots.FirstEmpty()->subCatId, 1);
	// Items beyond the first must not have added slots of their own.
	EXPECT_EQ(slots.slots.size(), 2u);
}

// A thing that is pushed into a gap can neither be seen nor reached.
TEST_F(GoodsTest, FurnitureHasNoGapAtItsFoot) {
	constexpr float highestGap = 0.15f; // metres
	for (const char* folder : {"DataLoad/Furniture", "gunShop/DataLoad/Furniture", "beach/DataLoad/Furniture", "beach/DataLoad/Packaging"})
		for (const std::string& name : TemplatesIn(folder)) {
			const Ref<SceneObject> thing = Template(name)->Find<ItemDatabase>()->itemPrefab;
			const std::vector<Ref<BoxCollider>> parts = thing->FindAllOnChildren<BoxCollider>(); // once it stands, only these colliders are solid
			// Starts at a value above the limit, so furniture whose boxes all hang higher fails
			// too.
			float gap = 1;
			// The underside of a box is its height plus its centre minus half its size: 0.5 + 0 -
			// 0.4 leaves a gap of 0.1, which is below the limit.
			for (const Ref<BoxCollider>& part : parts)
				gap = std::min(gap, part->Object()->LocalPosition().y + part->centre.y - part->size.y / 2);
			// Things that aren't BusinessFurniture, or have no such colliders, pass unchecked.
			EXPECT_TRUE(!thing->Find<BusinessFurniture>() || parts.empty() || gap < highestGap) << name << " has a gap of " << gap << " m";
		}
}

// Where a rack has no collider, the player could set it down with this part inside another rack.
TEST_F(GoodsTest, FurnitureHasCollidersOverItsWholeGround) {
	constexpr float tolerance = 0.16f; // metres by which a part, such as an upper board, may stick out
	const std::filesystem::path templates = PROJECT "/content/templates";
	int count = 0;
	for (const auto& file : std::filesystem::recursive_directory_iterator(templates)) {
		if (file.path().extension() != ".json" || file.path().string().find("DataLoad") != std::string::npos)
			continue;
		// A file shop/rack.json below the templates folder becomes shop/rack, the form of name
		// that Template takes.
		const std::string name = file.path().lexically_relative(templates).replace_extension().string();
		const Ref<SceneObject> thing = Template(name);
		const Ref<BusinessFurniture> furniture = thing->Find<BusinessFurniture>();
		const Ref<Model> model = thing->Find<Model>();
		if (!furniture || !furniture->canPlaceDynamically || !model || model->model.IsEmpty())
			continue;
		count++;
		Vec3 low, high;
		for (const Ref<BoxCollider>& box : thing->FindAll<BoxCollider>()) {
			// A box of size zero stands for the whole model, so the model's bounds are used in its
			// place.
			const bool isAll = box->size == Vec3{};
			const Vec3 from = isAll ? model->BoundsLow() : box->centre - box->size * 0.5f, to = isAll ? model->BoundsHigh() : box->centre + box->size * 0.5f;
			// Merges the boxes into one rectangle on the ground; height plays no part.
			low = {std::min(low.x, from.x), 0, std::min(low.z, from.z)};
			high = {std::max(high.x, to.x), 0, std::max(high.z, to.z)};
		}
		// For a model from -1 to 1, the boxes must reach below -0.84 on one side and above 0.84 on
		// the other.
		EXPECT_LT(low.x, model->BoundsLow().x + tolerance) << name;
		EXPECT_LT(low.z, model->BoundsLow().z + tolerance) << name;
		EXPECT_GT(high.x, model->BoundsHigh().x - tolerance) << name;
		EXPECT_GT(high.z, model->BoundsHigh().z - tolerance) << name;
	}
	// Keeps the test from passing when the filters above let hardly anything through.
	EXPECT_GT(count, 10);
}
