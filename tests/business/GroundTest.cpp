/*
 * Checks how a business takes in the furniture that stands in its area, and how a painted surface
 * restores, counts and receives paint. The suite builds one shop by hand, with an area collider, a
 * wall of three panels and one item slot, and the tests share it through `shop` and `surface`. The
 * furniture test puts tables in and beside the area and sells them again. The paint tests each
 * restore the paints they start from, then read the surface, the chores or the player's brush.
 */
#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "game/business/Business.h"
#include "game/business/EarningBoost.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/Arrivals.h"
#include "game/business/furniture/BusinessFurniture.h"
#include "game/business/grounds/PaintedSurface.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/player/tools/PaintBrushTool.h"
#include "game/player/world/DoorOpen.h"
#include "game/ui/UIController.h"
#include "tests/FarmTest.h"

// A business whose chores the tests can read.
class TestShop : public Business {
public:
	std::vector<Chore> Chores() const override { return Business::Chores(); }
	// False means that the chore is done or that no chore has this id. So the tests also expect
	// each id to be open at another moment, which shows that the chore exists.
	bool IsOpen(const std::string& id) const {
		for (const Chore& chore : Chores())
			if (chore.id == id)
				return !chore.isDone;
		return false;
	}
};
REGISTER(TestShop)

class TestTable : public BusinessFurniture {};
REGISTER(TestTable)

// Furniture and paint of a business, on a yard far from the farm.
class GroundTest : public FarmTest {
protected:
	static void SetUpTestSuite() {
		Start();
		AddYard();
		const Ref<SceneObject> home = NewObject("Shop");
		home->tag = "AreaTrigger";
		home->layer = 3;
		home->SetPosition({yard, 1, yard});
		const Ref<BoxCollider> area = home->Add<BoxCollider>();
		// The area reaches 5 to each side of the yard's middle: tables at yard and yard + 2 stand
		// in it, one at yard + 20 doesn't.
		area->size = {10, 4, 10};
		area->isTrigger = true;
		surface = NewObject("wall", home)->Add<PaintedSurface>();
		surface->insideText = "";
		surface->choreId = "Paint";
		for (int i = 0; i < 3; i++)
			NewObject("panel", surface->Object())->Add<Model>()->model = {"tileBare"};
		surface->paintedModels["tileBare"] = {"poolTile"};
		// The panels must exist by now, because Restore fits the list of paints to them.
		surface->Restore({});
		shop = home->Add<TestShop>();
		shop->surfaces = {surface};
		// The chore ItemPlace0 hangs on this slot: it is open without a table in the area and done
		// when tables stand there.
		shop->slots = PlacedItemSlots({{CategoryName::Furniture, 0}});
		shop->Restore(New<BusinessRecord>());
	}

	static Shared<ItemSavingProps> NewRecord() {
		const Shared<ItemSavingProps> record = NewItemRecord(*GameManager::instance->GetItem(CategoryName::Furniture, 0, 0), false);
		ItemsSavingManager::instance->AddPurchasedItem(record, true);
		return record;
	}
	static Ref<TestTable> TableAt(Vec3 place, Shared<ItemSavingProps> record) { // as after a restart
		const Ref<SceneObject> object = NewObject("table");
		object->Add<BoxCollider>();
		object->Add<RigidBody>();
		const Ref<TestTable> table = object->Add<TestTable>();
		table->canPlaceDynamically = true;
		table->mainCat = CategoryName::Furniture;
		record->itemPosition = place;
		record->isPlacedRight = true;
		// The record already holds its place here, and the table has the record before it is told
		// that it spawned.
		table->UpdateItemSavingData(record);
		table->OnSpawnSavedItem(place);
		return table;
	}

	static inline Ref<TestShop> shop;
	static inline Ref<PaintedSurface> surface;
};

TEST_F(GroundTest, FurnitureJoinsAndLeavesTheBusiness) {
	EXPECT_EQ(shop->record->status, BusinessStatus::NotReady); // a business without a sign belongs to the player from the beginning
	const Shared<ItemSavingProps> carriedAway = NewRecord();
	// Numbers 5 and 4 are set by hand, so that the table without a number has to find one that
	// neither uses.
	carriedAway->itemUniqueId = 5;
	TableAt({yard + 20, 0.5f, yard}, carriedAway);
	EXPECT_TRUE(shop->furniture.empty());
	EXPECT_TRUE(shop->IsOpen("ItemPlace0"));

	const Shared<ItemSavingProps> saved = NewRecord();
	saved->itemUniqueId = 4;
	// The old table is finished before the record of the next one is made, so 4 and 5 are both
	// taken by then.
	const Ref<TestTable> old = TableAt({yard, 0.5f, yard}, saved), next = TableAt({yard + 2, 0.5f, yard}, NewRecord());
	EXPECT_EQ(shop->OfNumber<TestTable>(4), old);
	EXPECT_EQ(shop->OfNumber<TestTable>(6), next); // the table outside keeps number 5
	EXPECT_FALSE(shop->IsOpen("ItemPlace0"));

	old->OnInteract(); // a table in the player's hands still belongs to the business
	EXPECT_EQ(shop->OfNumber<TestTable>(4), old);
	// The table must leave the player's hands before it is sold.
	old->ThrowPickedObjects();
	old->OnSellItem();
	next->OnSellItem();
	EXPECT_TRUE(shop->furniture.empty());
	EXPECT_TRUE(shop->IsOpen("ItemPlace0"));
}

TEST_F(GroundTest, PaintsAreRestoredAndCountTheirPriceOnce) {
	const auto look = [](int panel) { return surface->Object()->Child(panel)->Find<Model>()->model.name; };
	surface->Restore({0, -1, 0, 7}); // saved when the surface had one panel more
	EXPECT_EQ(surface->paints, (std::vector{0, -1, 0}));
	// -1 is a bare panel, so two of {0, -1, 0} are painted.
	EXPECT_EQ(surface->Painted(), 2);
	EXPECT_EQ(look(0) + " " + look(1), "poolTile tileBare");
	const int price = GameManager::instance->GetItem(CategoryName::Furniture, 0, 0)->buyPrice;
	EXPECT_EQ(surface->Value(), price); // panels of the same colour count once, also with bare ones between them
	EXPECT_TRUE(shop->IsOpen("Paint"));
	// Two painted panels of three left the chore open; the third finishes it.
	surface->Restore({0, 0, 0});
	EXPECT_FALSE(shop->IsOpen("Paint"));
}

// A tap can paint a panel beside the crosshair, so the player may not look at the surface afterwards.
TEST_F(GroundTest, ATapOnTheLastBarePanelHidesItsArrow) {
	const Ref<PaintBrushTool> brush = GameController::instance->toolParent->Child("Paint Brush")->Find<PaintBrushTool>();
	// Two strokes for one bare panel: the brush still holds paint after the tap, so the arrow
	// can't vanish just because the paint has run out.
	brush->SetPaintProperties({}, 2, CategoryName::Furniture, 0, 0);
	GameController::instance->currentPickedTool = brush->Object();
	surface->Restore({0, 0, -1});
	surface->Object()->Child(2)->Add<BoxCollider>();
	PlayerInteraction::instance->aimedAt = surface->Object()->Child(2);
	surface->OnHoverItems();
	EXPECT_TRUE(brush->pointer->IsActive());
	// OnHoverItems isn't called again after the tap, so OnInteract itself has to hide the arrow.
	surface->OnInteract();
	EXPECT_EQ(surface->Painted(), 3);
	EXPECT_FALSE(brush->pointer->IsActive());
	// The controller outlives this test, and the next one would otherwise begin with the brush in
	// hand.
	GameController::instance->currentPickedTool = none;
}

TEST_F(GroundTest, TheLastStrokeTellsThatThePaintIsEmpty) {
	const Ref<PaintBrushTool> brush = GameController::instance->toolParent->Child("Paint Brush")->Find<PaintBrushTool>();
	GameController::instance->currentPickedTool = brush->Object();
	PlayerInteraction::instance->aimedAt = surface->Object()->Child(2);
	// With two strokes one is left after the tap and no message may come; with one stroke the tap
	// uses up the paint.
	for (const int strokes : {2, 1}) {
		brush->SetPaintProperties({}, strokes, CategoryName::Furniture, 0, 0);
		surface->Restore({0, 0, -1});
		// Ends an instruction from before, so that the text compared below belongs to this round.
		UIController::instance->TurnOffInstruction();
		surface->OnInteract();
		EXPECT_EQ(UIController::instance->instructionsText->text == "Paint is empty, buy a new one", strokes == 1);
	}
	GameController::instance->currentPickedTool = none;
}
