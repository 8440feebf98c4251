/*
 * Keeps the bought items across a restart and finds them again for lessons, rooms and paint tools.
 * Loading reads the list, spawns an object for each record that the catalogue still has and hands
 * it that record, so what the item later writes there is in the list already. The pose is filled
 * in by SavePlaces, which is handed over together with the list. Until isDataInitialized is set at
 * the end of loading, adding and removing leave the list alone. Lookups read either the live
 * scene, the restored objects or the saved list.
 */
#include "game/player/items/ItemsSavingManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Effects.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/FreeGround.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/tools/PaintBox.h"
#include "game/player/world/PlayerVechicle.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/save/Saved.h"

#include <algorithm>

REGISTER(ItemSavingProps)
REGISTER(PurchasedItemsData)
REGISTER(ItemsSavingManager)

static constexpr float dropRadius = 1.5f;

Shared<ItemSavingProps> NewItemRecord(const ItemDatabase& item, bool isInBox) {
	const Shared<ItemSavingProps> record = New<ItemSavingProps>();
	record->mainCatId = int(item.mainCatID);
	record->subCatId = item.subCatId;
	record->itemId = item.itemID;
	record->itemCount = item.itemquantity;
	record->isInBox = isInBox;
	return record;
}

void ItemsSavingManager::OnCreated() {
	instance = this;
}

static Ref<ItemDatabase> EntryOf(const ItemSavingProps& record) {
	return GameManager::instance->GetItem(record.Key());
}

// Restores all items, at most two a frame, so that the loading screen keeps moving.
Routine ItemsSavingManager::LoadAndSpawnItems() {
	saveData = Saved<PurchasedItemsData>("PurchasedItems", this, {this, &ItemsSavingManager::SavePlaces});
	spawnedItems.clear();
	Await(RestoreEach(saveData->savedItems, {this, &ItemsSavingManager::SpawnItem}, 2));
	// Set last: restoring takes several frames, and until it ends AddPurchasedItem and
	// OnRemoveItem return without touching the list that is being worked through.
	isDataInitialized = true;
}

// Writes into the records where everything is now. Furniture of a business or a pen keeps its old place while the player moves it.
void ItemsSavingManager::SavePlaces() {
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	for (const Ref<ItemPickandPlace>& item : Scene()->FindAllBelow<ItemPickandPlace>()) {
		const Shared<ItemSavingProps> record = item->itemsSavingProps;
		// Held furniture that still has isPlacedRight set is skipped, so a save in the middle of a
		// move keeps the spot it was taken from. PlacableItem::TakeUp clears the flag for items
		// that can be set down freely, so those are saved at the player's pose instead.
		if (!record || !Contains(saveData->savedItems, record) || (item == held && record->isPlacedRight))
			continue;
		const Pose place = PlaceAfterRestart(item);
		record->itemPosition = place.position;
		record->itemRotation = place.rotation;
		record->positionSaved = true;
	}
}

Pose ItemsSavingManager::PlaceAfterRestart(Ref<ItemPickandPlace> item) {
	if (item == ItemPickandPlace::Held())
		return Controlsmanager::instance->Object()->WorldPose();
	// Anything below a vehicle in the scene tree gets its pose from that vehicle, not from where
	// it happens to ride now.
	const Ref<PlayerVechicle> trolley = item->Object()->FindAbove<PlayerVechicle>();
	return trolley ? trolley->PlaceAfterRestart(*item->Object()) : item->Object()->WorldPose();
}

bool ItemsSavingManager::IsWithinReach(Vec3 place) const {
	constexpr float armsReach = 2, sunk = 0.5f;
	Vec3 ground;
	// A place slightly below the ground still passes: with ground at height 0, -0.4 is accepted
	// and -0.6 is refused.
	if (!FindNavPoint(place, armsReach, ground) || place.y < ground.y - sunk)
		return false;
	const std::vector<Vec3> way = FindWay(itemsSpawnPoint->Position(), ground);
	// The end of the way is compared with the goal, so a way that stops short, for instance at a
	// fence, doesn't count as reaching it.
	return !way.empty() && Distance(way.back(), ground) < armsReach;
}

// Restores one item. If the catalogue no longer has it, its record stays in the list.
void ItemsSavingManager::SpawnItem(Shared<ItemSavingProps> record) {
	const Ref<ItemDatabase> entry = EntryOf(*record);
	if (!entry)
		return;
	const Ref<SceneObject> object = Spawn(record->isInBox ? entry->itemBoxPrefab : entry->itemPrefab);
	object->Activate();
	Ref<RigidBody> body = object->Find<RigidBody>();
	if (!body)
		body = object->Add<RigidBody>();
	// Set before OnSpawnSavedItem, so that what the item does to its body there isn't overwritten.
	body->isKinematic = false;
	body->hasGravity = true;

	const Ref<ItemPickandPlace> item = object->Find<ItemPickandPlace>();
	if (record->isInBox) {
		item->OnSpawnItem(entry);
	} else {
		item->BecomeItem(*entry);
		// Boxes are not entered here, and AddPurchasedItem doesn't enter anything either, so
		// GetItemById and RemoveRoomItems work on items that were restored unpacked.
		spawnedItems.push_back(object);
	}
	// Must come before OnSpawnSavedItem, which reads the flags and the pose from the item's
	// record.
	item->UpdateItemSavingData(record);
	// Forgets a loose item's spot that can't be walked to, so it comes back at a spawn point.
	// isPlacedRight is left as it is: a placed item returns to its saved spot without this test.
	record->positionSaved = record->positionSaved && IsWithinReach(record->itemPosition);

	if (const Ref<IRuntimeSpawn> spawned = object->Find<IRuntimeSpawn>()) {
		const bool hasPlace = record->isPlacedRight || record->positionSaved;
		spawned->OnSpawnSavedItem(hasPlace ? record->itemPosition : FindGroundNear(*object, spawnPoints.at(spawnPointsCounter)->WorldPose()));
		// Moves on even when the item had its own place. With three points the counter runs 0, 1,
		// 2, 0; the list needs at least one point.
		spawnPointsCounter = (spawnPointsCounter + 1) % int(spawnPoints.size());
	}
}

void ItemsSavingManager::AddPurchasedItem(Shared<ItemSavingProps> item, bool defaultPosition) {
	if (!isDataInitialized || Contains(saveData->savedItems, item))
		return;
	if (defaultPosition) {
		// The height of the random offset is dropped: {0.9, 1.2, 0.3} shifts the place by 0.9 and
		// 0.3 sideways and leaves it level with the spawn point. Only the record is written, the
		// object isn't moved.
		const Vec3 drop = RandomInSphere() * dropRadius;
		item->itemPosition = itemsSpawnPoint->Position() + Vec3{drop.x, 0, drop.z};
		item->itemRotation = itemsSpawnPoint->Rotation();
	}
	saveData->savedItems.push_back(item);
}

void ItemsSavingManager::DropSomewhere(Ref<SceneObject> object) {
	const Ref<SceneObject> point = AnyOf(spawnPoints);
	object->SetPosition(FindGroundNear(*object, point->WorldPose()));
	object->SetRotation(point->Rotation());
}

void ItemsSavingManager::PutBack(Ref<SceneObject> object, Vec3 place) {
	IsWithinReach(place) ? object->SetPosition(place) : DropSomewhere(object);
}

// Takes the record off the list and leaves the object in the scene. From then on SavePlaces passes
// over that item.
void ItemsSavingManager::OnRemoveItem(Shared<ItemSavingProps> item) {
	if (isDataInitialized)
		std::erase(saveData->savedItems, item);
}

Routine ItemsSavingManager::RemoveRoomItems(int roomIndex) {
	// Goes by index and asks for the size each time, because the routine waits a frame after each
	// removal and the vector may change meanwhile. Removed objects keep their entry, switched off.
	for (std::size_t i = 0; i < spawnedItems.size(); i++) {
		if (!spawnedItems[i])
			continue;
		const Shared<ItemSavingProps> record = spawnedItems[i]->Find<ItemPickandPlace>()->itemsSavingProps;
		if (record->isPlacedRight && record->placedAreaId == roomIndex) {
			spawnedItems[i]->Deactivate();
			OnRemoveItem(record);
			Await(NextFrame());
		}
	}
}

// Returns a restored item by its category (name or number), sub-category and item, and outlines it.
Ref<SceneObject> ItemsSavingManager::GetItemById(const std::vector<std::string>& ids) const {
	ItemKey key;
	if (ids.size() < 3 || !ReadItemKey(ids, key))
		return none;
	for (const Ref<SceneObject>& object : spawnedItems)
		if (object && object->Find<ItemPickandPlace>()->itemsSavingProps->Key() == key) {
			Highlight(object, true);
			return object;
		}
	return none;
}

// Returns whether the player holds the thing that another manager finds by this name, such as "CrateItemEgg".
static bool Holds(const std::string& name) {
	Ref<SceneObject> found;
	FindLessonItem(*Scene(), name, found);
	// Without the first test, an unknown name and empty hands would compare none with none and
	// count as held.
	return found && found == GameController::instance->currentPicketItem;
}

// Finds an item such as "Item_Food_0_0", or "Item_Food_0" for any item of this sub-category. Chooses the nearest one that is unpacked but
// not in its place, else one in its box, else one in its place. "Loose_Food_0_0" finds only the first kind, "Held_Food_0_0" and
// "Held_CrateItem" only what the player holds.
void ItemsSavingManager::FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) {
	// With a single part the size test below ends the search, so this is the only result such a
	// name can give.
	if (kind == "Held" && ids.size() == 1 && Holds(ids[0]))
		target = GameController::instance->currentPicketItem;
	ItemKey key;
	if ((kind != "Item" && kind != "Loose" && kind != "Held") || ids.size() < 2 || !ReadItemKey(ids, key))
		return;
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	std::vector<Ref<SceneObject>> loose, packed, placed;
	for (const Ref<ItemPickandPlace>& item : Scene()->FindAllBelow<ItemPickandPlace>())
		if (const Shared<ItemSavingProps> record = item->itemsSavingProps; record && key.Names(record->Key()) && item->Object()->IsActiveInScene() && (kind != "Held" || item == held))
			(record->isInBox ? packed : item->IsPlacedRight() ? placed : loose).push_back(item->Object());
	// "Loose" uses the loose list even if it is empty, so it doesn't fall back to boxes. For
	// "Item" with nothing loose, two boxes and one placed, the nearer box wins even if the placed
	// one is closer. If nothing is found, target keeps its value.
	if (const Ref<SceneObject> nearest = NearestToPlayer(!loose.empty() || kind == "Loose" ? loose : !packed.empty() ? packed : placed))
		target = nearest;
}

// Asks the saved list and not the scene, so boxed items and items that are switched off count too.
bool ItemsSavingManager::HasLessonItem(const ItemKey& item) const {
	return std::any_of(saveData->savedItems.begin(), saveData->savedItems.end(), [&](const Shared<ItemSavingProps>& record) { return item.Names(record->Key()); });
}

// The first match is kept until an unpacked one replaces it, and after that nothing does: of a
// boxed A, an unpacked B and an unpacked C, in this order, B is returned.
Ref<ItemDatabase> ItemsSavingManager::FindOwnedPaint(const ItemKey& kind) const {
	Shared<ItemSavingProps> owned;
	for (const Shared<ItemSavingProps>& record : saveData->savedItems)
		if (kind.Names(record->Key()) && !PaintBox::PaintOf(record->Key()).IsEmpty() && (!owned || (owned->isInBox && !record->isInBox)))
			owned = record;
	return owned ? EntryOf(*owned) : none;
}
