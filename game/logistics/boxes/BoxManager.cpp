/*
 * Turns orders and tutorial rewards into boxes in the world. StartSpawnBoxes writes a saving
 * record for each ordered box and queues the order lines; a single SpawnBoxes routine then empties
 * the queue, placing one box per interval. MakeBox builds the object for both new deliveries and
 * boxes restored by the storage room, while SpawnBox adds what belongs to a delivery: the drop,
 * the message, the sound and the experience. The list spawnedBoxes is what lessons and restockers
 * search.
 */
#include "game/logistics/boxes/BoxManager.h"

#include "engine/core/Register.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Effects.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/boxes/Box.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/FreeGround.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/Permissions.h"
#include "game/shell/SoundController.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(BoxManager)

static constexpr int xpForFirstBoxes = 10;
static constexpr float fall = 0.8f; // metres above the ground at which a new box appears

void BoxManager::OnCreated() {
	instance = this;
}

void BoxManager::OnFirstFrame() {
	// Without a tutorial manager there are no rewards to deliver, so the subscription is left out.
	if (const Ref<GameTutorialManager> lessons = GameTutorialManager::instance)
		lessons->onItemGiven.Subscribe({this, &BoxManager::BringReward});
}

void BoxManager::BringReward(Ref<ItemDatabase> item, int count) {
	StartSpawnBoxes({{item, count}});
}

// ---- orders

void BoxManager::StartSpawnBoxes(const std::vector<BoxDataToSpawn>& items, Ref<SceneObject> spawnPointParent, bool, bool) {
	for (const BoxDataToSpawn& line : items) {
		SpawnItemData queued{line.count, line.item, {}};
		for (int i = 0; i < line.count; i++) {
			// One record per box, saved before any box appears: an order of 3 gives 3 records at
			// once, so boxes still waiting in the queue are already among the purchased items.
			const Shared<ItemSavingProps> record = NewItemRecord(*line.item, true);
			ItemsSavingManager::instance->AddPurchasedItem(record, true);
			queued.savingProps.push_back(record);
		}
		boxQueue.push_back(queued);
	}
	// Just one routine may run. An order that comes during a delivery is only appended, and the
	// running loop reaches it because it tests the queue again after each line.
	if (!isSpawningBoxes) {
		isSpawningBoxes = true;
		SpawnBoxes(spawnPointParent);
	}
}

// Returns the pallet that is nearest to the player and has room for the box; when all are full, the nearest.
static Ref<SceneObject> FindPallet(Ref<SceneObject> places, const SceneObject& box) {
	std::vector<Ref<SceneObject>> all = places->Children();
	// A child that contains a Box is a delivered box and not a pallet, because MakeBox parents new
	// boxes to the place they are given.
	std::erase_if(all, [](const Ref<SceneObject>& child) { return bool(child->Find<Box>()); });
	// Sorting by distance first makes the first pallet with room also the nearest one with room.
	// Without a player the pallets keep their order in the scene.
	if (const Ref<Controlsmanager> player = Controlsmanager::instance)
		std::ranges::stable_sort(all, {}, [&](const Ref<SceneObject>& place) { return Distance(place->Position(), player->Object()->Position()); });
	const auto free = std::ranges::find_if(all, [&](const Ref<SceneObject>& place) { return FindGroundFor(box, place->WorldPose()).has_value(); });
	// With no pallets at all, the parent itself serves as the place. When all are full the nearest
	// is returned, and SpawnBox then looks for ground near it.
	return free != all.end() ? *free : all.empty() ? places : all.front();
}

Routine BoxManager::SpawnBoxes(Ref<SceneObject> spawnPointParent) {
	Await(NextFrame());
	for (int lines = 0; !boxQueue.empty(); lines++) {
		// Copied before the pop, which destroys the queue's own element; the copy must also last
		// through the waits below.
		const SpawnItemData line = boxQueue.front();
		boxQueue.pop_front();
		for (const Shared<ItemSavingProps>& record : std::vector(line.savingProps)) {
			// Without given places, each box goes to a pallet. Otherwise the lines of the order take the places in turn.
			const Ref<SceneObject> place = spawnPointParent && spawnPointParent->ChildCount() > 0 ? spawnPointParent->Child(lines % spawnPointParent->ChildCount()) : FindPallet(spawnPoint, *line.item->itemBoxPrefab);
			SpawnBox(line.item, record, place);
			Await(Seconds(spawnInterval));
		}
		if (lines % 5 == 0)
			Await(NextFrame());
	}
	// Nothing waits between the last look at the empty queue and this line, so no order can slip
	// in while the flag still claims that a routine is running.
	isSpawningBoxes = false;
}

Ref<Box> BoxManager::MakeBox(Ref<ItemDatabase> item, Shared<ItemSavingProps> record, Ref<SceneObject> place) {
	const Ref<SceneObject> object = Spawn(item->itemBoxPrefab, place);
	// The zero position is only a start: SpawnBox moves the box above the ground, and the storage
	// room moves it to a shelf or to its saved position.
	object->SetLocalPosition({});
	object->SetLocalRotation({});
	object->SetLocalScale(place ? place->LocalScale() : Vec3::All(1));
	object->Activate();
	// A prefab without a body gets one that neither falls nor is pushed by physics. A body that
	// the prefab brings along keeps its own settings.
	if (!object->Find<RigidBody>()) {
		const Ref<RigidBody> body = object->Add<RigidBody>();
		body->isKinematic = true;
		body->hasGravity = false;
	}
	const Ref<Box> box = object->Find<Box>();
	box->RefrenceBoxItemData(item);
	box->UpdateItemSavingData(record);
	return box;
}

void BoxManager::SpawnBox(Ref<ItemDatabase> item, Shared<ItemSavingProps> record, Ref<SceneObject> place) {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	const Ref<SceneObject> box = MakeBox(item, record, place)->Object();
	// The height is added to the ground that was found and not to the place, so the box starts
	// above the spot where it fits.
	box->SetPosition(FindGroundNear(*box, place->WorldPose()) + Vec3{0, fall, 0}); // beside the place when that is full
	Mention("Box Delivered");
	if (!boxDeliverSound.IsEmpty())
		IfThere(SoundController::instance)->OnPlayInteractionSound(boxDeliverSound);
	// Deliveries earn experience only as long as the player may not use the cart yet.
	if (!May(Permission::UseCart))
		EarnXP(xpForFirstBoxes);
	tutorial->OnActionBtnPressed("Cart_Btn");
	UIController::instance->CanEnableStoreBtn();
	totalBoxSpawned++;
}

// ---- opening boxes, and finding them for lessons

void BoxManager::OnPressOpenBoxPickedPanel() {
	const Ref<Box> box = ItemPickandPlace::Held<Box>();
	if (!box)
		return;
	// The box leaves the search list and the saved items before its content is spawned, so that
	// lessons no longer point to it and the save doesn't keep both the box and what came out of
	// it.
	OnRemoveBox(box->Object());
	box->RemoveItemFromSavingList();
	box->SpawnFurnitureItems();
	GameTutorialManager::instance->OnActionBtnPressed("Box_Open");
}

void BoxManager::OnAddBox(Ref<SceneObject> box) {
	spawnedBoxes.push_back(box);
}

void BoxManager::OnRemoveBox(Ref<SceneObject> box) {
	std::erase(spawnedBoxes, box);
}

Ref<SceneObject> BoxManager::GetBoxById(const std::vector<std::string>& ids, bool enableOutline) const {
	ItemKey key;
	if (!ReadItemKey(ids, key))
		return none;
	std::vector<Ref<SceneObject>> found;
	// Entries may be none and boxes may lack an item; both are passed over.
	for (const Ref<SceneObject>& box : spawnedBoxes)
		if (const Ref<ItemDatabase> content = box ? box->Find<Box>()->itemData : none; content && key.Names(content->Key()))
			found.push_back(box);
	const Ref<SceneObject> nearest = NearestToPlayer(found);
	if (nearest && enableOutline)
		Highlight(nearest, true);
	return nearest;
}

void BoxManager::FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) {
	if (kind != "Box")
		return;
	// With ids, a failed search sets the target to none. Without ids any box will do, and the
	// target stays as it was if there is none.
	if (!ids.empty())
		target = GetBoxById(ids, false); // false: no outline, since the lesson adds its own
	else if (!spawnedBoxes.empty())
		target = spawnedBoxes.front();
}
