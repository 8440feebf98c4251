#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/ui/LessonTargets.h"

class ItemDatabase;
class ItemPickandPlace;

struct PurchasedItemsData : Record {
	std::vector<Shared<ItemSavingProps>> FIELD(savedItems);
};

// Keeps the list of everything bought that no business saves by itself, and brings it back into the
// scene when the game starts.
class ItemsSavingManager : public Behaviour, public LessonTargets {
public:
	static inline Ref<ItemsSavingManager> instance;

	Ref<SceneObject> FIELD(itemsSpawnPoint); // new things drop here, and what fell out of the world comes back here
	std::vector<Ref<SceneObject>> FIELD(spawnPoints);

	Shared<PurchasedItemsData> saveData;
	std::vector<Ref<SceneObject>> spawnedItems;
	bool isDataInitialized = false;
	int spawnPointsCounter = 0;

	void OnCreated() override;

	Routine LoadAndSpawnItems();
	void AddPurchasedItem(Shared<ItemSavingProps> item, bool defaultPosition);
	void OnRemoveItem(Shared<ItemSavingProps> item);
	Routine RemoveRoomItems(int roomIndex);
	void DropSomewhere(Ref<SceneObject> object); // puts something that has lost its place at one of the spawn points
	void PutBack(Ref<SceneObject> object, Vec3 place); // puts the object at `place`, or at a spawn point if the player can't get there
	static Pose PlaceAfterRestart(Ref<ItemPickandPlace> item); // returns where the item is now; what the player holds comes back to his feet
	bool IsWithinReach(Vec3 place) const; // returns whether the player can walk there: not below the ground, on a roof or beyond the last fence
	Ref<SceneObject> GetItemById(const std::vector<std::string>& ids) const;
	Ref<ItemDatabase> FindOwnedPaint(const ItemKey& kind) const; // returns a paint of this kind that the player owns, unpacked ones first, or none
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;
	bool HasLessonItem(const ItemKey& item) const override;

private:
	void SavePlaces();
	void SpawnItem(Shared<ItemSavingProps> record);
};
