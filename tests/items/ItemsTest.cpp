/*
 * Runs a live farm and checks how things are held, aimed, placed, thrown, sold, selected by tap
 * and carried on the trolley, along with the tools, doors and lesson hints around them. A typical
 * test unpacks an item into the player's hand, aims with Look, lets frames pass so that preview,
 * physics and selection catch up, and then reads the state. The farm, the player and the hand are
 * shared, so a test has to undo what it sets up, or its leftovers block the aim or the hand of a
 * later one. The restart test replaces the scene halfway and has to build the yard again.
 */
#include "engine/core/Register.h"
#include "engine/input/Input.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "game/business/UnlockSign.h"
#include "game/farm/hub/FarmRecords.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/logistics/boxes/Box.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/player/controls/Charactercontroller.h"
#include "game/player/interaction/EnvInteract.h"
#include "game/player/interaction/GuideLine.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/player/items/PlacableItem.h"
#include "game/player/items/PlacedItem.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/tools/ToolsManager.h"
#include "game/player/world/DoorOpen.h"
#include "game/player/world/PlayerVechicle.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/player/world/Playervehiclemanager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/SceneMarks.h"
#include "game/ui/Hud.h"
#include "game/ui/UIController.h"
#include "tests/FarmTest.h"

#include <array>
#include <cmath>

// Tests things in the player's hands, in a yard far from everything on the farm. The farm is started once for all tests.
class ItemsTest : public FarmTest {
protected:
	static void SetUpTestSuite() {
		Start();
		// A plain thing stands in for tanks, since real tanks can only stand in a pen's slots.
		const Ref<SceneObject> thing = Template("items/Thing");
		thing->Add<Model>()->model.name = "feedTank";
		// Kind 0 is what UnpackTank makes. Kind 1 looks the same but keeps its own SubCatId, which
		// the restart test uses to tell a thrown thing from a placed one.
		for (const int kind : {0, 1})
			GameManager::instance->GetItem(CategoryName::Furniture, kind, 0)->itemPrefab = thing;
		AddYard();
	}

	// Makes the item and runs its spawn step, after which the tests treat it as lying in the
	// player's hand. Tests that need a thing outside the hand call PlayedFarm::NewItem directly.
	// The item must have an IRuntimeSpawn, since the result of Find is used unchecked.
	static Ref<ItemPickandPlace> Unpack(CategoryName category, int subCategory, int id) {
		const Ref<ItemPickandPlace> item = PlayedFarm::NewItem(category, subCategory, id);
		item->Find<IRuntimeSpawn>()->OnNewSpawnItem();
		return item;
	}
	static Ref<ItemPickandPlace> UnpackTank() { return Unpack(CategoryName::Furniture, 0, 0); }
	// For a thing that is still in the hand. Selling alone is enough for placed or thrown things,
	// but here the controller's reference has to be cleared and the placement ended too, or the
	// next test would begin with full hands.
	static void SellFromHand(const Ref<ItemPickandPlace>& item) {
		item->OnSellItem();
		GameController::instance->currentPicketItem = none;
		item->OnEndPlacement();
	}
	// Stands the player at z = yard, moved sideways by x, facing 180 degrees, which is towards
	// lower z. So `yard - 3.5f` in a test is 3.5 m in front of him, and the far side of a thing is
	// its low z. A positive `down` looks at the floor, a negative one at the sky.
	static void Look(float x, float down) { farm->Look(yard + x, yard, down, 180); }

	// At 30 frames a second, at 60, and at an uneven rate.
	static inline const std::vector<std::vector<double>> frameRates{{1 / 30.0}, {1 / 60.0}, {0.01, 0.04}};
	// Repeats the given frame lengths in turn until the time is used up. With {0.01, 0.04} and 0.2
	// seconds that makes eight frames. The last frame isn't shortened: 0.25 seconds at 1/30 runs
	// eight frames, or 0.267 seconds. The limit of 0.001 keeps rounding errors from adding a
	// frame. The list must not be empty, because its size is a divisor.
	static void RunAt(const std::vector<double>& frameRate, double seconds) {
		for (std::size_t frame = 0; seconds > 0.001; seconds -= frameRate[frame++ % frameRate.size()])
			world->Frame(frameRate[frame % frameRate.size()]);
	}

	// Searches the current scene on each call, so the result is also right after a restart. It
	// returns none if no door has that name, and the callers use the result unchecked.
	static Ref<DoorOpen> BarnDoors() {
		for (const Ref<DoorOpen>& door : Scene()->FindAllBelow<DoorOpen>())
			if (door->interactName == "Barn Door")
				return door;
		return none;
	}
	static bool IsHeld(const Ref<ItemPickandPlace>& item) { return GameController::instance->currentPicketItem == item->Object(); }
};

TEST_F(ItemsTest, AThingStandsOnlyWhereThereIsRoom) {
	const Ref<ItemPickandPlace> first = UnpackTank();
	Look(0, 30);
	EXPECT_TRUE(first->CanPlaceObject());
	// Putting down has to release the hand, fix the body and write the final position into the
	// saved record. The checks below look at each of these effects.
	first->OnPlaceItemDynamically();
	EXPECT_FALSE(IsHeld(first));
	EXPECT_TRUE(first->Find<RigidBody>()->isKinematic);
	EXPECT_TRUE(first->itemsSavingProps->isPlacedRight);
	EXPECT_EQ(first->itemsSavingProps->itemPosition, first->Object()->Position());
	farm->Run(1);

	const Ref<ItemPickandPlace> second = UnpackTank();
	// The aim is only 0.2 m beside the first tank's, so the two would overlap.
	Look(0.2f, 30); // into the first tank
	EXPECT_FALSE(second->CanPlaceObject());
	second->OnPlaceItemDynamically();
	// A refused placement must leave the thing in the hand instead of dropping or losing it.
	EXPECT_TRUE(IsHeld(second));

	first->Object()->Deactivate(); // a deactivated object doesn't report that it leaves
	farm->Run(0.5f);
	// The second tank must find out by itself that the place is free again, since no leave event
	// arrives for the first one.
	EXPECT_TRUE(second->CanPlaceObject());

	Look(0, -40); // in the air
	EXPECT_FALSE(second->CanPlaceObject());
	first->OnSellItem();
	SellFromHand(second);
}

TEST_F(ItemsTest, NothingCanBePutOnAWallAboveAnotherThing) {
	const Ref<ItemPickandPlace> first = UnpackTank();
	Look(0, 30);
	first->OnPlaceItemDynamically();
	farm->Run(1);
	const Ref<ItemPickandPlace> second = UnpackTank();
	const Ref<SceneObject> wall = NewObject("Wall");
	wall->tag = "Wood";
	// The wall reaches from the floor to 4 m, and its near face is at yard - 3.4. The first tank
	// is then put at yard - 2.9, directly before it.
	wall->SetPosition({yard, 2, yard - 3.5f});
	wall->Add<BoxCollider>()->size = {6, 4, 0.2f};
	first->Object()->SetPosition({yard, 0, yard - 2.9f}); // in front of the wall
	Look(0, -10);                                         // at the wall, above the first tank
	// The spot in the crosshair is bare wall, but the tank would have to stand on the floor below
	// it, where the first one is.
	EXPECT_FALSE(second->CanPlaceObject());
	Destroy(wall);
	first->OnSellItem();
	SellFromHand(second);
}

TEST_F(ItemsTest, AThingStandsInFrontOfAWallsPanelling) {
	const Ref<SceneObject> wall = NewObject("Wall"), panelling = NewObject("Panelling");
	for (const Ref<SceneObject>& part : {wall, panelling})
		part->tag = "Wood";
	wall->SetPosition({yard - 12, 2, yard - 3.5f});
	wall->Add<BoxCollider>()->size = {6, 4, 0.2f};
	panelling->SetPosition({yard - 12, 0.5f, yard - 3.36f});
	panelling->Add<BoxCollider>()->size = {6, 1, 0.1f};
	const Ref<ItemPickandPlace> tank = UnpackTank();
	Look(-12, 5); // above the panelling
	farm->Run(1);
	EXPECT_TRUE(tank->CanPlaceObject());
	// The line of sight passes over the panelling, which is 1 m high, and meets the wall at yard -
	// 3.4. The tank's far side must still stop at the panelling's face, at -3.36 + 0.05 = -3.31.
	EXPECT_NEAR(tank->Find<Collider>()->WorldBounds().low.z, yard - 3.3f, 0.1f);
	Destroy(wall);
	Destroy(panelling);
	SellFromHand(tank);
}

TEST_F(ItemsTest, AThingAlsoHasRoomAtAWallWhenItIsTurned) {
	const Ref<SceneObject> wall = NewObject("Wall");
	wall->SetPosition({yard - 20, 1, yard - 3.5f});
	wall->Add<BoxCollider>()->size = {6, 2, 0.2f};
	const Ref<ItemPickandPlace> tank = UnpackTank();
	// One step is 45 degrees, so the tank meets the wall with another outline than an unturned
	// one. The low z of its world bounds is then the point that reaches farthest towards the wall.
	tank->UpdateItemRotation(1);
	Look(-20, 28); // at the foot of the wall
	farm->Run(1);
	EXPECT_TRUE(tank->CanPlaceObject());
	// The wall's face is at -3.5 + 0.1 = -3.4. The tank must reach it without entering it.
	EXPECT_NEAR(tank->Find<Collider>()->WorldBounds().low.z, yard - 3.4f, 0.1f);
	Destroy(wall);
	SellFromHand(tank);
}

// The place of a dumbbell bench is where guests lift, in front of the bench.
TEST_F(ItemsTest, AThingBehindItsPlaceStandsInFrontOfTheWall) {
	const Ref<SceneObject> wall = NewObject("Wall");
	wall->tag = "Wood";
	wall->SetPosition({yard - 8, 2, yard - 3.5f});
	wall->Add<BoxCollider>()->size = {6, 4, 0.2f};
	const Ref<ItemPickandPlace> bench = UnpackTank();
	// Changes the shape after unpacking, so the room must be worked out from the model that is
	// shown now.
	bench->Find<Model>()->Show("curlBench");
	Look(-8, 5);
	farm->Run(1);
	EXPECT_TRUE(bench->CanPlaceObject());
	// Position plus the model's low z gives the bench's far side. This holds while the bench isn't
	// turned. Checking the position alone would miss a bench whose back is inside the wall.
	EXPECT_NEAR(bench->Object()->Position().z + bench->Find<Model>()->BoundsLow().z, yard - 3.4f, 0.1f);
	Destroy(wall);
	SellFromHand(bench);
}

TEST_F(ItemsTest, ARackNeedsRoomBetweenThePlayerAndAWall) {
	const Ref<ItemPickandPlace> rack = Unpack(CategoryName::Furniture, 4, 0);
	const Ref<SceneObject> wall = NewObject("Wall");
	wall->tag = "Wood";
	wall->Add<BoxCollider>()->size = {6, 4, 0.2f};
	for (const auto& [away, fits] : {std::pair(0.8f, false), {3, true}}) { // metres from the player to the wall
		// The wall is 0.2 m thick, so its face is 0.1 m nearer than `away`: 0.7 m from the player
		// leaves no room for the rack, 2.9 m does.
		wall->SetPosition({yard - 28, 2, yard - away});
		Look(-28, 70); // at the floor before his feet
		farm->Run(1);
		EXPECT_EQ(rack->CanPlaceObject(), fits) << away;
	}
	Destroy(wall);
	SellFromHand(rack);
}

TEST_F(ItemsTest, AThingTurnsToStandAlongASlantingWall) {
	constexpr float askew = 35;
	const Ref<SceneObject> wall = NewObject("Wall");
	wall->tag = "Wood";
	wall->SetPosition({yard - 24, 2, yard - 4});
	wall->SetRotation(Quat::FromAngles({0, askew, 0}));
	wall->Add<BoxCollider>()->size = {8, 4, 0.2f};
	const Ref<ItemPickandPlace> tank = UnpackTank();
	Look(-24, 5);
	farm->Run(1);
	EXPECT_TRUE(tank->CanPlaceObject());
	// The thing takes over the wall's 35 degrees, which is no multiple of the 45 degrees that a
	// player's turn makes.
	EXPECT_NEAR(tank->Object()->Rotation().ToAngles().y, askew, 0.1f);
	Destroy(wall);
	SellFromHand(tank);
}

TEST_F(ItemsTest, AThingStandsBesideADoorwayAndNotInIt) {
	const Ref<SceneObject> doorway = NewObject("Doorway");
	doorway->tag = "Doorway";
	doorway->layer = areaLayer;
	doorway->SetPosition({yard - 16, 1, yard - 3});
	const Ref<BoxCollider> room = doorway->Add<BoxCollider>();
	room->size = {2, 2, 6};
	// A trigger doesn't push anything, so the doorway can keep things out only through its tag and
	// layer.
	room->isTrigger = true;
	const Ref<ItemPickandPlace> tank = UnpackTank();
	// The doorway covers x from yard - 17 to yard - 15. The aim is 0.1 m outside, where a tank
	// centred on it would still reach in.
	Look(-14.9f, 30); // at the edge of the doorway
	farm->Run(1);
	EXPECT_TRUE(tank->CanPlaceObject());
	// The tank must be moved sideways until its low x is at the doorway's edge, instead of being
	// refused.
	EXPECT_NEAR(tank->Find<Collider>()->WorldBounds().low.x, yard - 15, 0.1f);
	// Half a metre inside the doorway, the thing must be refused and not moved out.
	Look(-15.5f, 30);
	farm->Run(1);
	EXPECT_FALSE(tank->CanPlaceObject());
	Destroy(doorway);
	SellFromHand(tank);
}

TEST_F(ItemsTest, AThingStandsOnARugOnlyIfTheRugLiesOnAFloor) {
	const Ref<SceneObject> table = NewObject("Table"), rug = NewObject("Rug");
	table->Add<BoxCollider>()->size = {1.5f, 0.5f, 1.5f};
	rug->tag = "Wood";
	rug->Add<BoxCollider>()->size = {1.4f, 0.02f, 1.4f};
	rug->Add<PlacableItem>();
	const Ref<ItemPickandPlace> tank = UnpackTank();
	for (const auto& [height, isFloor] : {std::pair(0.5f, false), {0.f, true}}) {
		// The table is 0.5 m high, so its top is at `height`, and the rug hovers just above it,
		// from 0.02 to 0.04 m. The first round has the rug on a table half a metre up, the second
		// at the level of the ground.
		table->SetPosition({yard - 28, height - 0.25f, yard - 2.5f});
		rug->SetPosition({yard - 28, height + 0.03f, yard - 2.5f});
		Look(-28, 30);
		// Makes sure that the line of sight ends on the rug. If it met the table or the ground
		// instead, the check below would say nothing about rugs.
		ASSERT_EQ(tank->FindPlace().at(0).hitCollider->Object(), rug);
		EXPECT_EQ(tank->CanPlaceObject(), isFloor);
		// Takes the table away for the second round, where the rug has to lie over the yard's own
		// ground.
		table->Deactivate();
	}
	Destroy(table);
	Destroy(rug);
	SellFromHand(tank);
}

TEST_F(ItemsTest, RacksDontStandInEachOther) {
	const Ref<ItemPickandPlace> first = Unpack(CategoryName::Furniture, 4, 0);
	Look(-4, 30);
	first->OnPlaceItemDynamically();
	farm->Run(1);
	const Ref<ItemPickandPlace> second = Unpack(CategoryName::Furniture, 4, 0);
	second->UpdateItemRotation(2);
	Look(4, 30);
	const Vec3 front = second->Object()->Rotation().Forward(), place = second->Object()->Position();
	// The second rack's front turned by 90 degrees. The first rack faces this way, so it points at
	// the second one with its end.
	const Vec3 side = Quat::FromAngles({0, 90, 0}) * front;
	for (const auto& [gap, fits] : {std::pair(-0.15f, false), {0.15f, true}}) { // metres from the second rack's front to the first one's end
		// The middles are 0.35 + 0.93 = 1.28 m apart along `front` when the racks just touch. So
		// the two rounds put them at 1.13 m, which overlaps, and at 1.43 m, which doesn't. The 0.6
		// m sideways lets them meet off centre, where a check of the middles alone would fail.
		first->Object()->SetPosition(place + front * (0.35f + 0.93f + gap) + side * 0.6f);
		first->Object()->SetRotation(Quat::Facing(side));
		farm->Run(0.3f);
		EXPECT_EQ(second->CanPlaceObject(), fits) << gap;
	}
	first->OnSellItem();
	SellFromHand(second);
}

TEST_F(ItemsTest, NothingStandsWhereTheBarnsDoorsSlide) {
	const Ref<ItemPickandPlace> incubator = Unpack(CategoryName::Machine, 1, 0);
	farm->Look(-10.9f, 12.7f, 15, 255); // at the wall beside the doors, too far away to open them
	farm->Run(1);
	const Ref<SceneObject> doors = BarnDoors()->Object();
	// Converts the incubator's position into the doors' own axes: x runs along the doors and z
	// away from them. The limits below then don't depend on how the barn is turned.
	const Vec3 place = doors->Rotation().Inverse() * (incubator->Object()->Position() - doors->Position());
	EXPECT_TRUE(incubator->CanPlaceObject());
	// Proves that the incubator is still beside the doors, where a leaf slides. Without this, a
	// preview that had moved far away would pass as well.
	EXPECT_LT(place.x, 3);
	EXPECT_GT(place.z, 0.34f + 0.06f); // half the incubator and half a door leaf
	SellFromHand(incubator);
}

TEST_F(ItemsTest, TheBarnsDoorsCloseOnlyWhenTheTrolleyIsAway) {
	const Ref<DoorOpen> doors = BarnDoors();
	const Ref<SceneObject> trolley = Playervehiclemanager::instance->carts.at(0)->Object();
	const Vec3 usualPlace = trolley->Position();
	doors->InteractWithDoor(true);
	farm->Run(1);
	// The blocked round has to come first: the doors stay open then, so the second round can close
	// them without opening them again. It also brings the trolley back to its usual place for
	// later tests.
	for (const auto& [place, staysOpen] : {std::pair(doors->Object()->Position(), true), {usualPlace, false}}) {
		trolley->SetPosition(place);
		doors->InteractWithDoor(false);
		farm->Run(1);
		EXPECT_EQ(doors->isOpen, staysOpen);
	}
}

TEST_F(ItemsTest, ATapSelectsAnEggBesideAHenButNotOneBehindIt) {
	const Ref<SceneObject> hen = NewObject("Hen"), egg = NewObject("Egg");
	hen->tag = "Animal";
	egg->tag = "Egg";
	hen->SetPosition({yard + 5, 0.2f, yard - 1.5f});
	hen->Add<BoxCollider>()->size = {0.4f, 0.4f, 0.4f};
	hen->Add<PlacableItem>();
	egg->Add<SphereCollider>()->radius = 0.04f;
	egg->Add<PlacableItem>();
	Look(5, 40);
	const Ref<PlayerInteraction> player = PlayerInteraction::instance;
	// The direction from the player to the hen. An egg moved along it ends up behind the hen as he
	// sees it.
	const Vec3 way = (hen->Position() - player->Object()->Position()).Normalized();
	// The hen's collider reaches 0.2 m from its middle. The first offset puts the egg 0.17 m to
	// the side and near the ground, so its 0.04 m radius just sticks out. The second puts it 0.2 m
	// farther away, covered by the hen's body.
	for (const auto& [place, meant] : {std::pair(Vec3{0.17f, -0.16f, -0.1f}, egg), {way * 0.2f, hen}}) {
		egg->SetPosition(hen->Position() + place); // inside the hen's collider
		farm->Run(0.1f);
		Vec2 finger;
		ASSERT_TRUE(player->playerCamera->ToScreen(egg->Position(), finger));
		// OnPress notes where the finger is, and LookAtPressed then selects by that place. Calling
		// the two directly tests the choice without carrying out the tap's action.
		player->OnPress(finger);
		player->LookAtPressed();
		EXPECT_EQ(player->interactingObj, meant);
	}
	Destroy(hen);
	Destroy(egg);
}

TEST_F(ItemsTest, ATapThatJustMissesAThingSelectsIt) {
	const Ref<ItemPickandPlace> tank = UnpackTank();
	Look(5, 40);
	tank->OnPlaceItemDynamically();
	farm->Run(1);
	const auto bounds = tank->Find<Collider>()->WorldBounds();
	const Ref<PlayerInteraction> player = PlayerInteraction::instance;
	Vec2 top;
	// Touches above the point `top` by a share of the screen's height and returns what was
	// selected. Screen y grows downwards, hence the minus. `top` is taken by reference, so the
	// same function serves the tank first and the price tag later.
	const auto touchAbove = [&](float share) {
		player->OnPress(top - Vec2{0, share * ScreenSize().y});
		player->LookAtPressed();
		const Ref<SceneObject> meant = player->interactingObj;
		return meant;
	};
	Look(5, -5); // the crosshair is in the air
	ASSERT_TRUE(player->playerCamera->ToScreen({bounds.Centre().x, bounds.high.y, bounds.low.z}, top)); // the tank's far upper edge
	EXPECT_EQ(touchAbove(0.03f), tank->Object());
	farm->Run(0.1f);
	// A miss of 3 percent of the screen's height still counts as the tank, one of 10 percent
	// selects nothing.
	EXPECT_FALSE(touchAbove(0.1f));

	const Ref<SceneObject> tag = NewObject("price tag", tank->Object()); // hangs on the tank
	tag->SetPosition({bounds.Centre().x, bounds.Centre().y, bounds.high.z + 0.05f});
	tag->Add<BoxCollider>()->size = {0.2f, 0.1f, 0.02f};
	tag->Add<PickableDetecter>()->detecterContaniningItem = tank->Object();
	Look(5, 30);
	// The tag is 0.1 m high, so this is its upper edge. A touch just above it lies on the tank
	// itself.
	ASSERT_TRUE(player->playerCamera->ToScreen(tag->Position() + Vec3{0, 0.05f, 0}, top));
	// The near miss must prefer the small tag to the tank that the finger is actually on, or the
	// tag would be hard to hit. At 6 percent the touch belongs to the tank again.
	EXPECT_EQ(touchAbove(0.02f), tag);
	farm->Run(0.1f);
	EXPECT_EQ(touchAbove(0.06f), tank->Object());
	tank->OnSellItem();
}

TEST_F(ItemsTest, ATapThatMissesAPriceBoardDoesntBuy) {
	const Ref<SceneObject> board = NewObject("price board");
	board->SetPosition({yard + 5, 1, yard - 2});
	board->Add<BoxCollider>()->size = {0.4f, 0.4f, 0.1f};
	board->Add<UnlockSign>();
	Look(5, 30);
	const Ref<PlayerInteraction> player = PlayerInteraction::instance;
	// The board reaches 0.2 m above its middle. A touch at 0.1 m is on it, and one at 0.25 m
	// misses by 0.05 m, which must not be rounded to the board as it is for ordinary things,
	// because a tap there spends money.
	for (const auto& [height, isMeant] : {std::pair(0.1f, true), {0.25f, false}}) {
		Vec2 finger;
		ASSERT_TRUE(player->playerCamera->ToScreen(board->Position() + Vec3{0, height, 0}, finger));
		player->OnPress(finger);
		player->LookAtPressed();
		EXPECT_EQ(player->interactingObj == board, isMeant) << height;
		farm->Run(0.1f);
	}
	Destroy(board);
}

// Something to interact with that counts how often it was used, so a test can tell a tap that took
// effect from one that was swallowed. `isCostly` is passed on through IsCostly, so a test can
// choose how the game treats it. Hovering offers the outline, which the highlight test relies on.
class Offer : public Behaviour, public InteractableObjects {
public:
	int taken = 0;
	bool isCostly = true;
	void OnHoverItems() override { OfferOutline(Object()); }
	void OnInteract() override { taken++; }
	bool IsCostly() const override { return isCostly; }
};
REGISTER(Offer)

TEST_F(ItemsTest, ATapOnAWindowThatJustOpenedBuysAndSellsNothingBehindIt) {
	const Ref<SceneObject> sign = NewObject("sign"), window = UIController::instance->inGameRewardPanel;
	sign->SetPosition({yard + 5, 1, yard - 2});
	sign->Add<BoxCollider>()->size = {2, 2, 0.1f};
	const Ref<Offer> offer = sign->Add<Offer>();
	sign->Add<PlacableItem>(); // so that the sell machine can sell it
	Look(5, 10);
	for (const bool isSold : {false, true}) {
		// The first round offers a costly sign to an empty hand. The second makes it cost nothing
		// and puts the sell tool in the hand, so a tap would sell it.
		offer->isCostly = !isSold;
		offer->taken = 0;
		if (isSold)
			UIController::instance->OnClickToolsButton(sellTool);
		farm->Run(0.1f);
		// The window opens after the sign was selected, and no frame passes before the press. So
		// the tap can't rely on the next frame to drop the old selection.
		window->Activate();
		PlayerInteraction::instance->OnPress(ScreenSize() * 0.5f);
		PlayerInteraction::instance->OnButton();
		EXPECT_EQ(offer->taken, 0);
		window->Deactivate();
		// The same call now counts. This shows that the window held it back before, and not a bad
		// aim.
		PlayerInteraction::instance->OnButton();
		EXPECT_EQ(offer->taken, 1);
	}
	UIController::instance->OnPressDeactivateAllToolsButton();
	Destroy(sign);
}

TEST_F(ItemsTest, ThePlayerSeesALooseThingBetweenThePartsOfFurnitureButNotThroughThem) {
	// The sack is made without the spawn step, so the hand holds only the table and can put it
	// down.
	const Ref<ItemPickandPlace> table = UnpackTank(), sack = PlayedFarm::NewItem(CategoryName::Food, 0, 0);
	Look(0, 40);
	table->OnPlaceItemDynamically();
	farm->Run(1);
	const Ref<Collider> outline = table->Find<Collider>();
	outline->isTrigger = true; // as furniture in a business has it
	const Collider::Bounds bounds = outline->WorldBounds();
	const Ref<SceneObject> part = NewObject("Part");
	part->PutUnder(table->Object());
	part->SetPosition(bounds.Centre());
	// Fills the outline almost completely but stays inside it, so the line of sight meets the
	// outline first and the part directly after it.
	part->Add<BoxCollider>()->size = bounds.Size() * 0.99f;
	// Otherwise physics would push the sack out of the part in which it is put.
	sack->Find<RigidBody>()->isKinematic = true;
	sack->Object()->SetPosition(table->Object()->Position());
	farm->Run(0.1f);
	EXPECT_EQ(PlayerInteraction::instance->interactingObj, table->Object());
	part->Deactivate();
	farm->Run(0.1f);
	// With the part gone, only the trigger outline is left around the sack, and that must not hide
	// it.
	EXPECT_EQ(PlayerInteraction::instance->interactingObj, sack->Object());
	sack->OnSellItem();
	table->OnSellItem();
}

// The rack with the crates may stand right behind it.
TEST_F(ItemsTest, ThePlayerReachesOverTheBeltOfTheSellMachine) {
	const Ref<ItemPickandPlace> machine = Unpack(CategoryName::Machine, 0, 0);
	Look(0, 40);
	machine->OnPlaceItemDynamically();
	farm->Run(1);
	const Ref<SceneObject> crate = NewObject("crate");
	// The crate is behind the machine as the player sees it, and reaches from 0.35 to 0.65 m in
	// height.
	crate->SetPosition(machine->Object()->Position() + Vec3{0, 0.5f, -0.75f});
	crate->Add<BoxCollider>()->size = {0.5f, 0.3f, 0.4f};
	crate->Add<Offer>();
	// Stands 0.7 m nearer than Look would. From here 30 degrees passes over the belt to the crate,
	// while 45 degrees ends on the machine.
	farm->Look(yard, yard - 0.7f, 30, 180);
	EXPECT_EQ(PlayerInteraction::instance->interactingObj, crate);
	farm->Look(yard, yard - 0.7f, 45, 180);
	EXPECT_EQ(PlayerInteraction::instance->interactingObj, machine->Object());
	Destroy(crate);
	machine->OnSellItem();
}

TEST_F(ItemsTest, KeysAndTapsReachAsFarAsTheCrosshair) {
	const Ref<SceneObject> sign = NewObject("sign");
	sign->Add<BoxCollider>()->size = {2, 4, 0.1f};
	const Ref<Offer> offer = sign->Add<Offer>();
	const Ref<PlayerInteraction> player = PlayerInteraction::instance;
	for (const auto& [distance, isReached] : {std::pair(0.9f, true), {1.1f, false}}) {
		// `distance` is a share of the player's reach, so the test still fits when that reach is
		// changed.
		sign->SetPosition({yard + 5, 1, yard - distance * player->envInteractionDistance});
		Look(5, 0);
		offer->taken = 0;
		// The second place is slightly off the middle, like a finger. With the button below, a
		// sign in reach is taken three times: by key, by tap and by button. At 1.1 times the reach
		// all three must fail.
		for (const float place : {0.5f, 0.52f}) { // a key taps the middle
			player->OnPress(ScreenSize() * place);
			player->OnTap();
		}
		player->OnButton();
		EXPECT_EQ(offer->taken, isReached ? 3 : 0) << distance;
	}
	Destroy(sign);
}

TEST_F(ItemsTest, ATapOnAnAdsButtonDoesntBuyTheSignAroundItWhenTheButtonMovesOn) {
	const Ref<SceneObject> sign = NewObject("sign"), button = NewObject("button");
	sign->SetPosition({yard + 5, 1, yard - 2});
	sign->Add<BoxCollider>()->size = {2, 2, 0.1f};
	button->Add<BoxCollider>()->size = {0.4f, 0.4f, 0.1f};
	const Ref<Offer> forMoney = sign->Add<Offer>(), forAnAd = button->Add<Offer>();
	for (const bool moves : {false, true}) {
		// The button covers x from 5.3 to 5.7 and is 0.1 m in front of the sign, which covers 4 to
		// 6. So whatever misses the button hits the sign.
		button->SetPosition({yard + 5.5f, 1, yard - 1.9f});
		Look(5, 20);
		Vec2 finger;
		ASSERT_TRUE(PlayerInteraction::instance->playerCamera->ToScreen(button->Position(), finger));
		PressFinger(0, finger);
		farm->Run(0.1f);
		if (moves)
			button->SetPosition({yard + 6, 1, yard - 1.9f});
		LiftFinger(0);
		farm->Run(0.1f);
		// Reads the count and sets it back to 0 for the next round.
		EXPECT_EQ(std::exchange(forAnAd->taken, 0), 1);
		EXPECT_EQ(forMoney->taken, 0);
	}
	Destroy(sign);
	Destroy(button);
}

TEST_F(ItemsTest, ATapSellsTheRackOnWhichItBeganAndNotTheOneThatMovesUnderTheFinger) {
	std::array<Ref<SceneObject>, 2> racks;
	for (Ref<SceneObject>& rack : racks) {
		const Ref<ItemPickandPlace> item = Unpack(CategoryName::Furniture, 4, 0);
		item->ThrowPickedObjects();
		farm->Run(2);
		item->Find<RigidBody>()->isKinematic = true;
		rack = item->Object();
		// A thrown rack lies at any angle. Without turning it back, the distances set below
		// wouldn't say what is under the finger.
		rack->SetRotation({});
	}
	racks[0]->SetPosition({yard, 0, yard - 1.6f});
	racks[1]->SetPosition({yard + 1.2f, 0, yard - 1.6f});
	Look(0, 15);
	UIController::instance->OnClickToolsButton(sellTool);
	Vec2 finger;
	PlayerInteraction::instance->playerCamera->ToScreen(racks[1]->Find<Collider>()->WorldBounds().Centre(), finger);
	PressFinger(0, finger);
	farm->Run(0.1f);
	// The rack that was pressed moves 1.4 m away, and the other one takes its place to within 0.2
	// m. Selling by the finger's position at the moment of lifting would sell the wrong one.
	racks[1]->SetPosition({yard + 2.6f, 0, yard - 1.6f});
	racks[0]->SetPosition({yard + 1, 0, yard - 1.6f});
	LiftFinger(0);
	farm->Run(0.1f);
	EXPECT_TRUE(racks[0]->IsActive());
	EXPECT_FALSE(racks[1]->IsActive());
	racks[0]->Find<ItemPickandPlace>()->OnSellItem();
	UIController::instance->OnPressDeactivateAllToolsButton();
}

TEST_F(ItemsTest, AHeldFingerLiftsTheThingOnWhichItLandedAlthoughThePlayerTurns) {
	const Ref<ItemPickandPlace> tank = UnpackTank();
	Look(0, 30);
	tank->OnPlaceItemDynamically();
	tank->itemsSavingProps->isPlacedRight = true;
	farm->Run(1);
	ASSERT_EQ(PlayerInteraction::instance->interactingObj, tank->Object());
	PressFinger(0, ScreenSize() * 0.5f);
	farm->Run(0.3f);
	// The finger is still down when the view turns to the sky. From here on the crosshair has
	// nothing to lift, so the thing must have been remembered from the landing.
	Look(0, -30);
	farm->Run(1);
	LiftFinger(0);
	EXPECT_TRUE(IsHeld(tank));
	SellFromHand(tank);
}

TEST_F(ItemsTest, TheActionButtonTakesTheThingOnWhichItWasPressedAlthoughThePlayerTurns) {
	const Ref<ItemPickandPlace> tank = UnpackTank();
	tank->ThrowPickedObjects();
	farm->Run(2);
	tank->Object()->SetPosition({yard, 0, yard - 2});
	Look(0, 30);
	ASSERT_EQ(PlayerInteraction::instance->interactingObj, tank->Object());
	// Presses the real button at its place on the screen, so the finger passes through the
	// interface instead of calling the action directly.
	PressFinger(0, UIController::instance->pickButton->Find<Rect>()->OnScreen());
	farm->Run(0.1f);
	Look(0, -30);
	farm->Run(0.1f);
	LiftFinger(0);
	farm->Run(0.1f);
	EXPECT_TRUE(IsHeld(tank));
	SellFromHand(tank);
}

TEST_F(ItemsTest, AWindowThatJustOpenedIgnoresTapsForHalfASecond) {
	const Ref<SceneObject> window = UIController::instance->inGameRewardPanel;
	window->Activate();
	for (const bool takesTaps : {false, true}) {
		// Presses and releases the key in turn, for 0.4 seconds in each round. The first round
		// ends before half a second is over, the second at 0.8 seconds.
		for (int tap = 0; tap < 4; tap++) {
			HoldKey(Key::Interact, tap % 2 == 0);
			farm->Run(0.1f);
		}
		EXPECT_EQ(window->Find<Fade>()->takesTaps, takesTaps);
	}
	window->Deactivate();
}

TEST_F(ItemsTest, TheLessonsHandOnlyShowsNearTheTarget) {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	const Ref<ItemPickandPlace> tank = UnpackTank();
	const Ref<SceneObject> door = NewObject("Door");
	door->SetPosition({yard, 0, yard});
	TutorialSubTask step;
	step.displayHandAnim = true;
	step.btnToBeCutOut = UIController::instance->throwBtn;
	// The player stands this many metres beside the door: 2 counts as near, 5 as far. The hand's
	// opacity must then be exactly 1 or 0.
	for (const float distance : {2, 5}) {
		Look(distance, 0);
		lessons->DisplaySubTask(step);
		lessons->UpdateTargetPointer(door, true);
		farm->Run(0.1f);
		EXPECT_EQ(lessons->animHandObj->Find<Fade>()->opacity, distance < 3) << distance;
	}
	// An empty step ends the hint, so that the hand doesn't stay on the screen for later tests.
	step = {};
	lessons->DisplaySubTask(step);
	Destroy(door);
	SellFromHand(tank);
}

TEST_F(ItemsTest, TheLessonsHandPointsAtAToolOnlyWhenThePlayersHandsAreFree) {
	const Ref<UIController> screen = UIController::instance;
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	const auto isAt = [&](const Ref<SceneObject>& button) {
		farm->Run(0.1f);
		const Ref<Rect> hand = lessons->animHandObj->Find<Rect>(), home = lessons->animHandObj->Parent()->Find<Rect>();
		// The hand's offset counts from the low corner of its parent, so that corner is added
		// before comparing with the button's middle. Less than 1 apart counts as the same place.
		return (hand->offset + home->Low() - button->Find<Rect>()->Middle()).Length() < 1;
	};
	const Ref<ItemPickandPlace> tank = UnpackTank();
	TutorialSubTask step;
	step.displayHandAnim = true;
	step.btnToBeCutOut = screen->toolOpenPanel->Child("grid")->Child(dustBinTool);
	lessons->DisplaySubTask(step);
	// The step asks for a tool, but with a tank in the hand the player has to get rid of that
	// first. Once the tank is sold, the hand must move on to the button that opens the tools.
	EXPECT_TRUE(isAt(screen->throwBtn));
	SellFromHand(tank);
	EXPECT_TRUE(isAt(screen->playerStoreBtn->Parent()->Child("toolButton")));
	step = {};
	lessons->DisplaySubTask(step);
}

TEST_F(ItemsTest, ALessonsHighlightEndsWithATapOrWithTheLessonButNotWithALook) {
	const Ref<SceneObject> sign = NewObject("sign");
	sign->SetPosition({yard + 5, 1, yard - 2});
	sign->Add<BoxCollider>()->size = {2, 2, 0.1f};
	sign->Add<Offer>();
	const auto lookAway = [] { Look(5, -60); };
	for (const bool isTapped : {false, true}) {
		Highlight(sign, true);
		Look(5, 10);
		// A short look at the sign and away again. The outline that hovering brings ends here, but
		// the lesson's highlight must not end with it.
		lookAway();
		EXPECT_TRUE(IsHighlighted(*sign));
		Look(5, 10);
		// The first round ends the highlight as the lesson does, the second by a tap. Both happen
		// while the player looks at the sign, so the outline from hovering stays until he looks
		// away.
		isTapped ? PlayerInteraction::instance->OnInteract() : Highlight(sign, false);
		EXPECT_TRUE(IsHighlighted(*sign)) << "the highlight disappeared while the player looks at the sign";
		lookAway();
		EXPECT_FALSE(IsHighlighted(*sign));
	}
	Destroy(sign);
}

TEST_F(ItemsTest, AKeyUsesWhatIsUnderTheCrosshairOrAsksThePlayerToComeCloser) {
	const Ref<SceneObject> carpet = NewObject("carpet");
	carpet->SetPosition({yard + 5, 0.5f, yard - 6});
	// The carpet begins at the player's feet and reaches 12 m forward. Raising the view by one
	// degree per round moves the crosshair along it, from within reach to beyond it.
	carpet->Add<BoxCollider>()->size = {2, 0.1f, 12};
	const Ref<Offer> offer = carpet->Add<Offer>();
	offer->isCostly = false;
	int calls = 0;
	for (float down = 40; down > 12; down--) { // looks farther and farther away
		Look(5, down);
		const int taken = offer->taken;
		// Clears the message of the round before, which would otherwise count as a new call.
		UIController::instance->TurnOffInstruction();
		PlayerInteraction::instance->OnPress(ScreenSize() * 0.5f);
		PlayerInteraction::instance->OnTap();
		const bool isCalled = UIController::instance->instructionsText->text == "Come closer!";
		// Exactly one of the two must happen: the carpet is used, or the player is asked to come
		// closer. Neither silence nor both together is accepted.
		EXPECT_NE(isCalled, offer->taken > taken) << down;
		calls += isCalled;
	}
	// Both outcomes must have occurred at some angle, or the loop would have tested one side of
	// the limit alone.
	EXPECT_GT(calls, 0);
	EXPECT_GT(offer->taken, 0);
	Destroy(carpet);
}

TEST_F(ItemsTest, ATapOnAFarThingDoesntPickUpTheOneUnderTheCrosshair) {
	const Ref<ItemPickandPlace> near = UnpackTank();
	Look(0, 30);
	near->ThrowPickedObjects();
	farm->Run(2);
	const Ref<ItemPickandPlace> far = UnpackTank();
	far->ThrowPickedObjects();
	farm->Run(2);
	far->Object()->SetPosition({yard + 3, 0, yard - 8});
	near->Object()->SetPosition({yard, 0, yard - 2.5f});
	Look(0, 25);
	const Ref<PlayerInteraction> player = PlayerInteraction::instance;
	ASSERT_EQ(player->interactingObj, near->Object());
	Vec2 place;
	ASSERT_TRUE(player->playerCamera->ToScreen(far->Find<Collider>()->WorldBounds().Centre(), place));
	player->OnPress(place);
	// The crosshair is on the near tank and the finger on the far one, 8 m away. The tap must not
	// fall back to the crosshair's thing. The tap in the middle afterwards shows that the near one
	// could be lifted all along.
	player->OnTap();
	EXPECT_FALSE(IsHeld(near));
	player->OnPress(ScreenSize() * 0.5f);
	player->OnTap();
	EXPECT_TRUE(IsHeld(near));
	farm->Run(1);
	near->OnSellItem();
	far->OnSellItem();
	GameController::instance->currentPicketItem = none;
	near->OnEndPlacement();
}

TEST_F(ItemsTest, ADoubleTapSellsOneThingAndTapsOnTwoThingsSellBoth) {
	// Sets up two racks, taps twice, and returns how many are sold. `place` finds where to tap for a rack.
	const auto sellTwo = [](Vec3 apart, auto place) {
		std::array<Ref<SceneObject>, 2> racks;
		for (Ref<SceneObject>& rack : racks) {
			const Ref<ItemPickandPlace> item = Unpack(CategoryName::Furniture, 4, 0);
			item->ThrowPickedObjects();
			farm->Run(2);
			item->Find<RigidBody>()->isKinematic = true; // so that the racks don't push each other
			rack = item->Object();
		}
		for (const Ref<SceneObject>& rack : racks) {
			// The first rack stands at the common place, the second is moved from there by
			// `apart`.
			rack->SetPosition(Vec3{yard, 0, yard - 1.6f} + (rack == racks[1] ? apart : Vec3{}));
			rack->SetRotation({});
		}
		Look(0, 15);
		const auto tap = [place](const Ref<SceneObject>& rack) {
			PressFinger(0, place(rack));
			farm->Run(0.1f);
			LiftFinger(0);
			farm->Run(0.1f);
		};
		// Both taps are over within 0.4 seconds, which is quick enough for a double tap.
		std::ranges::for_each(racks, tap);
		// Counted before the extra tap below, so the result says what the two quick taps did. A
		// sold rack is recognised by being inactive.
		const auto sold = std::ranges::count_if(racks, [](const Ref<SceneObject>& rack) { return !rack->IsActive(); });
		farm->Run(0.5f);
		// After a pause, a further tap must sell the rack that is left. So the second tap is
		// ignored for a short time and not for good.
		if (sold < 2)
			tap(racks[1]);
		EXPECT_FALSE(racks[1]->IsActive());
		farm->Run(0.5f);
		return sold;
	};
	ToolsManager::instance->UpdateSellMachineStatus(true);
	// The second rack is 0.8 m behind the first and comes under the same spot when that is sold.
	// The second tap must then count as part of a double tap, both on the sell button and, below,
	// in the middle of the screen.
	EXPECT_EQ(sellTwo({0, 0, -0.8f}, [](const Ref<SceneObject>&) { return UIController::instance->sellItemBtn->Find<Rect>()->OnScreen(); }), 1);
	UIController::instance->OnClickToolsButton(sellTool);
	EXPECT_EQ(sellTwo({0, 0, -0.8f}, [](const Ref<SceneObject>&) { return ScreenSize() * 0.5f; }), 1);
	// Here the racks stand side by side and each is tapped at its own place, so the two taps are
	// meant separately and both must sell.
	EXPECT_EQ(sellTwo({-1.2f, 0, 0}, [](const Ref<SceneObject>& rack) {
		Vec2 place;
		PlayerInteraction::instance->playerCamera->ToScreen(rack->Find<Collider>()->WorldBounds().Centre(), place);
		return place;
	}), 2);
	UIController::instance->OnPressDeactivateAllToolsButton();
}

TEST_F(ItemsTest, TheSellMachineLeavesTheHandWhenALessonForbidsSelling) {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	AreaTutorials& last = lessons->tutorialAreas.back(); // its last task allows selling
	// Permission is given, taken and given again, so a refusal must not last. Ending with true
	// also leaves the lessons marked as complete for later tests.
	for (const bool mayHoldIt : {true, false, true}) {
		lessons->isTutorialComplete = last.areaTutorialComplete = last.tutorialTasks.back().taskComplete = mayHoldIt;
		UIController::instance->OnClickToolsButton(sellTool);
		farm->Run(0.1f);
		EXPECT_EQ(IsToolHeld(sellTool), mayHoldIt);
	}
	UIController::instance->OnPressDeactivateAllToolsButton();
}

TEST_F(ItemsTest, ASlowPressPutsAThingDownButNotThePressThatPickedItUp) {
	// Goes through a whole press as the screen reports it: down, a wait, up, and then the button's
	// own event. That last event is what could put a thing down right after the hold has lifted
	// it.
	const auto press = [](float seconds) {
		EnvInteract::instance->OnActionBtnDown();
		farm->Run(seconds);
		EnvInteract::instance->OnActionBtnUp();
		UIController::instance->OnInteractBtnPressed();
	};
	const Ref<ItemPickandPlace> tank = UnpackTank();
	Look(8, 30);
	press(0.4f);
	EXPECT_FALSE(IsHeld(tank));
	farm->Run(1);
	// Long enough for the hold itself to lift the tank. The release and the button event still
	// belong to this press and must not put it down again.
	press(1.5f);
	EXPECT_TRUE(IsHeld(tank));
	press(0.4f);
	EXPECT_FALSE(IsHeld(tank));
	tank->OnSellItem();
}

TEST_F(ItemsTest, ThePutDownButtonStaysWhenAnotherOfferEnds) {
	const Ref<ItemPickandPlace> tank = UnpackTank();
	UIController::instance->OnChangeInteraction(InteractType::Pick, false); // as an unpacked animal does it
	// The hand still holds the tank, so the button is needed although the other offer has ended.
	EXPECT_TRUE(UIController::instance->pickButton->IsActive());
	SellFromHand(tank);
}

TEST_F(ItemsTest, AThingTurnsInStepsOf45Degrees) {
	const Ref<ItemPickandPlace> tank = UnpackTank();
	Look(4, 30);
	// The steps add up: 45, then 45 + 90 = 135, then 135 - 180 = -45 or 315, then 315 + 405 = 720,
	// which is 0 again. This covers turning back and passing a full circle.
	for (const auto& [steps, angle] : {std::pair(1, 45.f), {2, 135.f}, {-4, 315.f}, {9, 0.f}}) {
		tank->UpdateItemRotation(steps);
		farm->Run(0.7f);
		// The remainder measures the shortest way round the circle, so 359.95 and 0 degrees count
		// as 0.05 apart.
		EXPECT_NEAR(std::remainder(tank->Object()->Rotation().ToAngles().y - angle, 360.f), 0, 0.1f);
	}
	tank->OnPlaceItemDynamically();
	tank->OnSellItem();
}

TEST_F(ItemsTest, AThingStandsOnTheGroundAndFullyTurnedHoweverSoonItIsPutDown) {
	const Ref<ItemPickandPlace> tank = UnpackTank();
	Look(4, -40); // at the sky
	// Turns the view to the ground at once. Just 0.1 seconds follow, so the preview is still on
	// its way down from the sky and still turning when it is put down.
	Controlsmanager::instance->charactercontroller->LookAlong(Quat::FromAngles({30, 180, 0}));
	tank->UpdateItemRotation(1);
	farm->Run(0.1f);
	tank->OnPlaceItemDynamically();
	EXPECT_FALSE(IsHeld(tank));
	EXPECT_NEAR(tank->Object()->Position().y, 0, 0.01f);
	// Any multiple of 45 degrees is accepted. What must not remain is an angle from the middle of
	// the turn.
	EXPECT_NEAR(std::remainder(tank->Object()->Rotation().ToAngles().y, 45.f), 0, 0.1f);
	tank->OnSellItem();
}

TEST_F(ItemsTest, ABoxPushedOverAnEdgeSlidesOff) {
	const Ref<SceneObject> pallet = NewObject("Pallet");
	pallet->SetPosition({yard + 12, 0.2f, yard});
	pallet->Add<BoxCollider>()->size = {1, 0.4f, 1};
	const Ref<ItemDatabase> item = GameManager::instance->GetItem(CategoryName::Furniture, 0, 0);
	// The pallet ends 0.5 m from its middle, and its top is at 0.4 m. At 0.3 the box's middle is
	// above the pallet and it stays up there. At 0.7 its middle is 0.2 m past the edge and it must
	// reach the ground.
	for (const auto& [aside, height] : {std::pair(0.3f, 0.4f), {0.7f, 0.f}}) {
		const Ref<SceneObject> box = BoxManager::instance->MakeBox(item, NewItemRecord(*item, true), none)->Object();
		box->SetPosition({yard + 12 + aside, 0.42f, yard});
		farm->Run(3);
		EXPECT_NEAR(box->Position().y, height, 0.03f) << aside;
		// The manager is told while the box still exists, and the box is destroyed after that.
		BoxManager::instance->OnRemoveBox(box);
		Destroy(box);
	}
	Destroy(pallet);
}

TEST_F(ItemsTest, ABoxSlidesOffAPostThatIsNotUnderItsMiddle) {
	const Ref<SceneObject> post = NewObject("Post");
	// The post covers x from 12.1 to 12.2, while the box's middle is at 12. The box rests on it
	// 0.1 m off centre and has to tip over instead of balancing.
	post->SetPosition({yard + 12.15f, 0.2f, yard});
	post->Add<BoxCollider>()->size = {0.1f, 0.4f, 0.1f};
	const Ref<ItemDatabase> item = GameManager::instance->GetItem(CategoryName::Furniture, 0, 0);
	const Ref<SceneObject> box = BoxManager::instance->MakeBox(item, NewItemRecord(*item, true), none)->Object();
	box->SetPosition({yard + 12, 0.42f, yard});
	farm->Run(3);
	EXPECT_NEAR(box->Position().y, 0, 0.03f);
	BoxManager::instance->OnRemoveBox(box);
	Destroy(box);
	Destroy(post);
}

TEST_F(ItemsTest, ABoxAcrossAGapLiesStill) {
	std::vector<Ref<SceneObject>> pallets;
	for (const float x : {11.6f, 12.5f}) {
		pallets.push_back(NewObject("Pallet"));
		pallets.back()->SetPosition({yard + x, 0.2f, yard});
		pallets.back()->Add<BoxCollider>()->size = {0.6f, 0.4f, 1};
	}
	const Ref<ItemDatabase> item = GameManager::instance->GetItem(CategoryName::Furniture, 0, 0);
	// The pallets leave a gap from x = 11.9 to 12.2. The box's middle goes from 12.0 to 12.15, so
	// it is above the gap in each round and held up from both sides.
	for (const float aside : {-0.05f, 0.f, 0.05f, 0.1f}) {
		const Ref<SceneObject> box = BoxManager::instance->MakeBox(item, NewItemRecord(*item, true), none)->Object();
		box->SetPosition({yard + 12.05f + aside, 0.42f, yard});
		RunAt({1 / 60.0}, 2);
		const Vec3 place = box->Position();
		EXPECT_NEAR(place.y, 0.4f, 0.01f) << aside;
		// Compares each of 20 single frames with the same starting place. This finds trembling as
		// well as a slow creep, which a look at the end alone could miss.
		for (int i = 0; i < 20; i++) {
			RunAt({1 / 60.0}, 1 / 60.0);
			EXPECT_LT(Distance(box->Position(), place), 0.001f) << aside;
		}
		EXPECT_TRUE(box->Find<RigidBody>()->IsAsleep()) << aside;
		BoxManager::instance->OnRemoveBox(box);
		Destroy(box);
	}
	for (const Ref<SceneObject>& pallet : pallets)
		Destroy(pallet);
}

TEST_F(ItemsTest, AHenHouseThrownAtTheBorderStaysInside) {
	// Each row is a place and the direction of the throw. The places are 0.5 m inside the limits
	// checked below, for example 57.9 against 58.4, so the throw itself would carry the house
	// over. The last row throws into a corner.
	struct { float x, z, around; } borders[] = {{57.9f, 0, 90}, {-57.9f, 20, 270}, {0, -47.9f, 180}, {20, 48.5f, 0}, {57.9f, 48.5f, 45}};
	for (const auto& [x, z, around] : borders) {
		const Ref<ItemPickandPlace> house = Unpack(CategoryName::Furniture, 3, 0);
		farm->Look(x, z, 30, around);
		house->ThrowPickedObjects();
		farm->Run(3);
		const Vec3 place = house->Object()->Position();
		EXPECT_TRUE(std::abs(place.x) < 58.4f && place.z > -48.4f && place.z < 49) << "from " << x << ' ' << z << " to " << place.x << ' ' << place.z;
		house->OnSellItem();
	}
}

TEST_F(ItemsTest, AThingThrownRightBeforeAWallLiesBesideThePlayer) {
	const Ref<SceneObject> wall = NewObject("Wall");
	wall->SetPosition({0, 1.5f, 27.9f});
	// The wall's face is at z = 28.4, just 0.6 m before the player, so the thing has no room in
	// front of him.
	wall->Add<BoxCollider>()->size = {6, 3, 1};
	for (const float down : {0.f, 30.f}) {
		const Ref<ItemPickandPlace> tank = UnpackTank();
		farm->Look(0, 29, down, 180);
		tank->ThrowPickedObjects();
		farm->Run(0.1f);
		const Vec3 way = tank->Object()->Position() - Controlsmanager::instance->Object()->Position();
		// Measured without height: the thing must not lie in the player himself. The upper limit
		// of 2 m keeps it from landing beyond the wall or far away.
		EXPECT_GT(std::hypot(way.x, way.z), 0.6f) << down;
		EXPECT_LT(way.Length(), 2) << down;
		tank->OnSellItem();
	}
	Destroy(wall);
}

TEST_F(ItemsTest, AThingThrownDownBesideAThinWallStaysOnThisSide) {
	const Ref<SceneObject> wall = NewObject("Wall");
	wall->SetPosition({yard, 1.5f, yard - 0.45f});
	wall->Add<BoxCollider>()->size = {6, 3, 0.1f};
	// Tries the angles from 20 to 75 degrees, since the way from the hand to the ground is
	// different for each.
	for (float down = 20; down < 80; down += 5) {
		const Ref<ItemPickandPlace> sack = Unpack(CategoryName::Food, 0, 0);
		Look(0, down);
		farm->Run(0.5);
		sack->ThrowPickedObjects();
		farm->Run(2);
		// The player's side of the wall is at -0.45 + 0.05 = -0.4, so a smaller z means that the
		// sack went in or through.
		EXPECT_GT(sack->Object()->Position().z, yard - 0.4f) << down;
		sack->OnSellItem();
	}
	Destroy(wall);
}

// Such as on a thin edge, high up.
TEST_F(ItemsTest, AThingThatTremblesOutOfReachComesBackSoon) {
	farm->Look(1, 30, 0, 0); // away from the roof
	const Ref<SceneObject> roof = NewObject("Roof");
	roof->SetPosition({1, 2, 26});
	roof->Add<BoxCollider>()->size = {2, 4, 2};
	const Ref<ItemPickandPlace> sack = Unpack(CategoryName::Food, 0, 0);
	sack->ThrowPickedObjects();
	farm->Run(0.1f);
	// The roof's top is at 4 m, out of the player's reach.
	sack->Object()->SetPosition({1, 4, 26});
	sack->Find<RigidBody>()->SetVelocity({});
	for (int i = 0; i < 12; i++) {
		// A small push every half second, for 6 seconds, keeps the sack from coming to rest. So
		// its return must not depend on it lying still.
		sack->Find<RigidBody>()->AddImpulse({0, 1, 0});
		farm->Run(0.5f);
	}
	EXPECT_LT(sack->Object()->Position().y, 1);
	sack->OnSellItem();
	Destroy(roof);
}

TEST_F(ItemsTest, DoorsOpenAsFastAtAnyFrameRate) {
	for (const std::vector<double>& frameRate : frameRates) {
		const Ref<SceneObject> object = NewObject("Door");
		const Ref<DoorOpen> door = object->Add<DoorOpen>();
		door->doorOpenAngle = 90;
		RunAt(frameRate, 0.01);
		door->InteractWithDoor(true);
		RunAt(frameRate, 0.25);
		// The door is still on its way after a quarter of a second, at about 63 percent of its 90
		// degrees. The tolerance of 5 degrees covers frames that don't fit: at 30 a second the
		// time runs to 0.267 seconds.
		EXPECT_NEAR(object->LocalRotation().ToAngles().y, 57, 5) << frameRate[0];
		Destroy(object);
	}
}

TEST_F(ItemsTest, ThePreviewGlidesAndTurnsAsFastAtAnyFrameRate) {
	const Ref<ItemPickandPlace> tank = UnpackTank();
	Look(0, 30);
	farm->Run(1);
	// After a second the preview has settled, so this is the place to which it must glide back in
	// each round.
	const Vec3 target = tank->Object()->Position();
	for (const std::vector<double>& frameRate : frameRates) {
		const float angle = tank->Object()->Rotation().ToAngles().y;
		tank->Object()->SetPosition(target + Vec3{1, 0, 0});
		tank->UpdateItemRotation(1);
		RunAt(frameRate, 0.2);
		// All three frame rates add up to exactly 0.2 seconds, so the tolerance can be small. Of
		// the 1 m, a 64th is left, and the turn has covered 31 of its 45 degrees.
		EXPECT_NEAR(Distance(tank->Object()->Position(), target), 0.0156f, 0.001f) << frameRate[0];
		EXPECT_NEAR(std::remainder(tank->Object()->Rotation().ToAngles().y - angle, 360.f), 31, 2) << frameRate[0];
		// Lets the turn finish, so the next round reads its starting angle from a thing at rest.
		farm->Run(1);
	}
	SellFromHand(tank);
}

TEST_F(ItemsTest, PlacedAndThrownThingsAreThereAgainAfterARestart) {
	const Ref<ItemPickandPlace> placed = UnpackTank();
	Look(-4, 30);
	placed->UpdateItemRotation(1);
	farm->Run(0.7f);
	placed->OnPlaceItemDynamically();
	const Vec3 place = placed->Object()->Position();

	const Ref<ItemPickandPlace> thrown = Unpack(CategoryName::Furniture, 1, 0);
	thrown->ThrowPickedObjects();
	farm->Run(3);
	EXPECT_FALSE(thrown->Find<RigidBody>()->isKinematic);
	EXPECT_GT((thrown->Object()->Position() - Controlsmanager::instance->Object()->Position()).Length(), 1.5f);
	const Vec3 meadow{1, 0, 26};
	// This place can be reached on foot, so the thing must come back here. `lost` stays in the
	// yard to test the opposite.
	thrown->Object()->SetPosition(meadow);
	const Ref<ItemPickandPlace> lost = Unpack(CategoryName::Furniture, 1, 0);
	lost->ThrowPickedObjects(); // it lands in the tests' yard, which can't be reached on foot
	farm->Run(1);

	const Ref<ItemPickandPlace> sold = UnpackTank();
	farm->Run(0.5f);
	const int money = PlayerDataManager::instance->playerData->playerCoin, price = GameManager::instance->GetItem(CategoryName::Furniture, 0, 0)->buyPrice;
	sold->OnSellItem();
	// Selling pays 15 percent of the buying price in whole coins, rounded down: a price of 90
	// gives 13.
	EXPECT_EQ(PlayerDataManager::instance->playerData->playerCoin, money + price * 15 / 100);

	const Vec3 restingPlace = thrown->Object()->Position();
	world->Pause(true); // saves
	world->Pause(false);
	// Keeps the old controller for comparison, because the new scene is ready only when another
	// one has taken its place.
	const Ref<GameController> last = GameController::instance;
	GoToScene("Farm");
	farm->RunUntil([&last] { return GameController::instance && GameController::instance != last; });
	// Static, since the action stays with the controller and may be called by later saves, when a
	// local variable of this test would be gone.
	static int saves = 0;
	GameController::instance->AddSavingAction({GameController::instance, [](bool) { saves++; }}); // before the game itself has begun
	farm->Run(0.1f);
	ASSERT_TRUE(farm->Begin());
	world->Pause(true);
	world->Pause(false);
	// The action was added before the game had begun, and must be neither lost nor run twice.
	EXPECT_EQ(saves, 1);
	std::vector<Ref<ItemPickandPlace>> found;
	for (const Ref<SceneObject>& object : ItemsSavingManager::instance->spawnedItems)
		found.push_back(object->Find<ItemPickandPlace>());
	// The placed, the thrown and the lost thing, in the order in which they were unpacked. The
	// sold one must not come back.
	ASSERT_EQ(found.size(), 3u);
	EXPECT_LT((found[0]->Object()->Position() - place).Length(), 0.01f);
	EXPECT_NEAR(found[0]->Object()->Rotation().ToAngles().y, 45, 0.1f);
	EXPECT_TRUE(found[0]->Find<RigidBody>()->isKinematic);
	EXPECT_EQ(found[1]->SubCatId, 1);
	EXPECT_FALSE(found[1]->Find<RigidBody>()->isKinematic);
	EXPECT_LT(Distance(found[1]->Object()->Position(), restingPlace), 0.5f);
	EXPECT_LT(Distance(found[2]->Object()->Position(), ItemsSavingManager::instance->itemsSpawnPoint->Position()), 8); // a thing that can't be reached returns here
	AddYard(); // for the next tests: the new scene has none
}

TEST_F(ItemsTest, APlayerWhoIsStoppedCanEndTheTapOrTapAgain) {
	const Ref<EnvInteract> view = EnvInteract::instance;
	view->OnPointerDown({1, {700, 300}, {}});
	Controlsmanager::instance->StopMovementAndRotation();
	// Stopping the player must not drop a finger that has not moved yet, or its tap would have no
	// end.
	EXPECT_EQ(view->tapPointerId, 1);
	// The drag moves the finger 200 to the side. The stop after it gives the finger up, so another
	// one can begin a tap although this one was never lifted.
	view->OnDrag({1, {900, 300}, {}});
	Controlsmanager::instance->StopMovementAndRotation(); // forgets the finger, which is never reported as lifted
	view->OnPointerDown({0, {700, 300}, {}});
	EXPECT_EQ(view->tapPointerId, 0);
	view->OnPointerUp({0, {700, 300}, {}});
}

TEST_F(ItemsTest, TheDustBinLeavesTheHandAfterEachUse) {
	const Ref<GameController> game = GameController::instance;
	const Ref<ToolsManager> tools = ToolsManager::instance;
	for (int use = 0; use < 2; use++) {
		UIController::instance->OnClickToolsButton("Dust Bin");
		// Taps at 0, 0.15 and 0.3 seconds, all during one use. They must neither put the bin away
		// early nor make the use last longer. The second round shows that the tool can be used
		// again afterwards.
		for (int tap = 0; tap < 3; tap++) {
			tools->OnPressActionButton();
			EXPECT_TRUE(game->currentPickedTool);
			farm->Run(0.15);
		}
		farm->Run(0.2); // 0.65 seconds after the first tap
		EXPECT_FALSE(game->currentPickedTool);
	}

	UIController::instance->OnClickToolsButton("Hammer");
	tools->OnPressActionButton();
	farm->Run(1);
	EXPECT_TRUE(game->currentPickedTool); // other tools stay in the hand
	tools->DeactivateAllTools();
	EXPECT_FALSE(game->currentPickedTool);
}

TEST_F(ItemsTest, ATrolleyThatIsRefusedDoesntCountAsRidden) {
	// Taking the trolley is tried with a thing in the hand.
	const Ref<ItemPickandPlace> tank = UnpackTank();
	const Ref<PlayervehicleInteraction> rider = Controlsmanager::instance->playervehicleInteraction;
	rider->EnterVechicle(4, VehicleType::Trolly, 0, 0, NewObject("Trolley"), true, -1);
	EXPECT_FALSE(rider->isPurchasedVehicle); // true would stop the clock of a lent hoverboard
	SellFromHand(tank);
}

TEST_F(ItemsTest, AToolsGuideLineReplacesTheLessonsLineAndArrow) {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	const Ref<GuideLine> guide = GuideLine::instance;
	const Ref<SceneObject> room = NewObject("room"), panel = NewObject("panel");
	// Room and panel are on opposite sides of the player, who stands at z = 26. So the z of the
	// line's last point tells to which of them it leads.
	room->SetPosition({1, 0, 29});
	panel->SetPosition({1, 0, 23});
	farm->Look(1, 26, 0, 0);
	for (const bool isLedByTool : {false, true}) {
		AreaTutorials area;
		TutorialSubTask& step = area.tutorialTasks.emplace_back().subTasks.emplace_back();
		step.taskTarget = room;
		step.isDrawPath = step.displayNavigationToTarget = true;
		step.isLedByTool = isLedByTool;
		lessons->currentArea = &area;
		lessons->DisplaySubTask(step);
		const auto leadsToRoom = [&] {
			farm->Run(0.05f);
			return guide->line->points.back().z > 26;
		};
		EXPECT_TRUE(leadsToRoom());
		guide->LeadTo(panel);
		EXPECT_EQ(leadsToRoom(), !isLedByTool);
		EXPECT_EQ(lessons->targetArrow->IsActive(), !isLedByTool);
		guide->LeadTo(none); // the tool is put away
		EXPECT_TRUE(leadsToRoom());
		EXPECT_TRUE(lessons->targetArrow->IsActive());
		// `area` lives for one round only, and the lessons hold a plain pointer to it, so the
		// pointer must be cleared before the round ends.
		lessons->currentArea = nullptr;
	}
	Destroy(room);
	Destroy(panel);
}

TEST_F(ItemsTest, LessonsLeadToAnUnpackedThingBeforeAPackedOne) {
	const Ref<ItemPickandPlace> tank = UnpackTank();
	const Ref<ItemDatabase> item = GameManager::instance->GetItem(CategoryName::Furniture, 0, 0);
	const Ref<SceneObject> box = BoxManager::instance->MakeBox(item, NewItemRecord(*item, true), none)->Object();
	box->SetPosition(Controlsmanager::instance->Object()->Position());
	Ref<SceneObject> target;
	// The box is at the player's feet and the tank 30 m away, so choosing by distance would pick
	// the box. No frame passes before the search, because the held tank would follow the view
	// again.
	tank->Object()->SetPosition({yard + 30, 0, yard});
	ItemsSavingManager::instance->FindLessonItem("Item", {"Furniture", "0", "0"}, target);
	EXPECT_EQ(target, tank->Object());
	BoxManager::instance->OnRemoveBox(box);
	Destroy(box);
	SellFromHand(tank);
}

TEST_F(ItemsTest, LessonsFindOpenedWaterAfterARestart) {
	const Ref<ItemDatabase> water = GameManager::instance->GetItem(CategoryName::Food, 1, 0);
	const Ref<SceneObject> bottle = Spawn(water->itemPrefab);
	bottle->Activate();
	// Builds the bottle as loading does: first it becomes the item, then it gets its saved state,
	// here an empty record. It doesn't pass through unpacking, so the search must not depend on
	// that.
	bottle->Find<ItemPickandPlace>()->BecomeItem(*water);
	bottle->Find<IRackItem>()->OnSpawnSavedItem(New<RackItemSaveData>());
	Ref<SceneObject> target;
	ItemsSavingManager::instance->FindLessonItem("Item", {"Food", "1", "0"}, target);
	EXPECT_EQ(target, bottle);
	Destroy(bottle);
}

// The box lies on the trolley's bed, and not on the invisible guard that stops a pushed trolley at obstacles.
TEST_F(ItemsTest, ABoxThatFallsOntoTheTrolleyRidesAlong) {
	const Ref<PlayervehicleInteraction> rider = Controlsmanager::instance->playervehicleInteraction;
	const Ref<SceneObject> trolley = Spawn(Template("farm/Trolley"));
	// Puts the same trolley into the player's hands whenever it is called. It is used before the
	// box falls and again to move the loaded trolley.
	const auto push = [&] { rider->EnterVechicle(4, VehicleType::Trolly, 0, 0, trolley, true, -1); };
	trolley->SetPosition({yard, 0, yard - 10});
	Look(0, 0);
	push();
	farm->Run(0.5f);
	rider->ExitVehicle();

	const Ref<ItemDatabase> item = GameManager::instance->GetItem(CategoryName::Animal, 0, 0);
	const Ref<SceneObject> box = BoxManager::instance->MakeBox(item, NewItemRecord(*item, true), none)->Object();
	box->SetPosition(trolley->Position() + Vec3{0, 1.5f, 0});
	farm->Run(5);
	// The box's resting height above the trolley, kept as the measure for the ride.
	const float height = box->Position().y - trolley->Position().y;
	EXPECT_NEAR(height, 0.32f, 0.02f);
	push();
	Look(5, 0);
	// The trolley has moved with the player by now. The box must have kept its height and stayed
	// within 0.6 m, instead of being left behind or sinking in.
	EXPECT_NEAR(box->Position().y - trolley->Position().y, height, 0.01f);
	EXPECT_LT(Distance(box->Position(), trolley->Position()), 0.6f);
	EXPECT_FALSE(box->Find<Box>()->CanStockerOccupyObject()); // restockers take nothing off a trolley that the player pushes
	rider->ExitVehicle();
	EXPECT_TRUE(box->Find<Box>()->CanStockerOccupyObject());

	// The player takes the box, looks up in the next frame, and sets it down elsewhere.
	box->Find<Box>()->OnInteract();
	RunAt({1 / 60.0}, 1 / 60.0);
	Look(-12, -40);
	// The box must now belong to the hand. If it were still tied to the trolley's bed, it would
	// stay there when the player moves on.
	EXPECT_EQ(box->Parent(), GameController::instance->parentOFPickedObj);
	Look(-12, 30);
	EXPECT_TRUE(box->Find<Box>()->canPlaceObject);
	SellFromHand(box->Find<Box>());
	BoxManager::instance->OnRemoveBox(box);
	Destroy(trolley);
}

TEST_F(ItemsTest, PeopleWalkAroundAPushedTrolley) {
	const Ref<PlayervehicleInteraction> rider = Controlsmanager::instance->playervehicleInteraction;
	const Ref<SceneObject> trolley = Spawn(Template("farm/Trolley")), person = NewObject("person");
	farm->Look(1, 26, 0, 0);
	rider->EnterVechicle(4, VehicleType::Trolly, 0, 0, trolley, true, -1);
	farm->Run(0.5f);
	// Points 2.5 m to the trolley's side, whichever way it is turned. The person starts on one
	// side and goes to the other, so the straight way leads through the trolley's middle.
	const Vec3 across = trolley->Rotation() * Vec3{2.5f, 0, 0};
	person->SetPosition(trolley->Position() - across);
	const Ref<NavAgent> agent = person->Add<NavAgent>();
	agent->GoTo(trolley->Position() + across);
	float nearest = 9;
	for (int i = 0; i < 60; i++) {
		farm->Run(0.1f);
		// Keeps the smallest distance of 60 samples, since arriving alone doesn't show whether the
		// person walked through the trolley. The starting value of 9 is larger than the 2.5 m at
		// the start.
		nearest = std::min(nearest, Distance(person->Position(), trolley->Position()));
	}
	EXPECT_TRUE(agent->HasArrived());
	EXPECT_GT(nearest, 0.6f);
	rider->ExitVehicle();
	Destroy(person);
	Destroy(trolley);
}

TEST_F(ItemsTest, ABoxOnTheTrolleyDoesntHangInTheAirBesideALowerOne) {
	constexpr int tank = 0, house = 3; // one in a middle-sized, one in a large box; both follow the small box of feed
	for (const auto& [furniture, highest] : {std::pair(std::vector{tank, tank}, 0.4f), std::pair(std::vector{house}, 0.1f)}) {
		const Ref<SceneObject> trolley = Spawn(Template("farm/Trolley")), bed = trolley->Child(0);
		std::vector<Ref<ItemDatabase>> items = {GameManager::instance->GetItem(CategoryName::Food, 0, 0)};
		for (const int kind : furniture)
			items.push_back(GameManager::instance->GetItem(CategoryName::Furniture, kind, 0));
		std::vector<Ref<SceneObject>> boxes;
		for (const Ref<ItemDatabase>& item : items) {
			const Ref<Box> box = BoxManager::instance->MakeBox(item, NewItemRecord(*item, true), none);
			const std::optional<Vec3> room = trolley->Find<PlayerVechicle>()->FindRoomFor(*box);
			ASSERT_TRUE(room);
			// Each box has to lie on the bed before room is sought for the next one, because
			// FindRoomFor must take the earlier boxes into account.
			box->Object()->PutUnder(bed);
			box->Object()->SetPosition(*room);
			boxes.push_back(box->Object());
		}
		// Looks at the last box only. The second tank may lie up to 0.4 m above the bed, while the
		// house must be practically on it, whatever the height of the feed box beside it.
		EXPECT_LT(boxes.back()->Position().y - bed->Position().y, highest);
		for (const Ref<SceneObject>& box : boxes)
			BoxManager::instance->OnRemoveBox(box);
		Destroy(trolley);
	}
}

TEST_F(ItemsTest, AThrownThingDoesntReturnToTheHandInWhichItWasMade) {
	const Ref<SceneObject> worker = NewObject("worker");
	const Ref<ItemPickandPlace> pack = PlayedFarm::NewItem(CategoryName::Furniture, 0, 0);
	pack->canPlaceDynamically = false;
	pack->Object()->PutUnder(worker);
	farm->Run(0.1f);
	pack->OnPickItem();
	farm->Run(0.1f);
	pack->ThrowPickedObjects();
	// If the thrown pack had gone back under the worker, it would be destroyed together with him.
	// The assertion below finds that and also guards the call after it.
	Destroy(worker);
	farm->Run(0.1f);
	ASSERT_TRUE(pack);
	pack->OnSellItem();
}

TEST_F(ItemsTest, ACarriedThingIsDrawnInFrontOfWalls) {
	const Ref<ItemPickandPlace> tank = UnpackTank();
	// Ends the preview on the ground, so that the tank can be carried in front of the camera
	// instead.
	tank->OnEndPlacement();
	tank->SetObjectToCam();
	farm->Run(0.1f);
	EXPECT_TRUE(tank->Find<Model>()->isInHands);
	tank->ThrowPickedObjects();
	farm->Run(0.1f);
	EXPECT_FALSE(tank->Find<Model>()->isInHands);
	tank->OnSellItem();
}
