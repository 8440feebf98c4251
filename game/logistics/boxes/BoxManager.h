#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/ui/LessonTargets.h"

#include <deque>

class Box;
class ItemDatabase;
struct ItemSavingProps;

// One line of an order: a number of boxes of the same item.
struct BoxDataToSpawn {
	Ref<ItemDatabase> item;
	int count = 1;
};

// Delivers what was ordered: every box is saved at once, and then they appear one after another.
class BoxManager : public Behaviour, public LessonTargets {
public:
	struct SpawnItemData {
		int itemCount = 0;
		Ref<ItemDatabase> item;
		std::vector<Shared<ItemSavingProps>> savingProps; // one for each box
	};

	static inline Ref<BoxManager> instance;

	Ref<SceneObject> FIELD(spawnPoint);
	float FIELD(spawnInterval) = 300;
	SoundName FIELD(boxDeliverSound);

	bool isSpawningBoxes = false;
	std::deque<SpawnItemData> boxQueue;
	std::vector<Ref<SceneObject>> spawnedBoxes;
	int totalBoxSpawned = 0;

	void OnCreated() override;
	void OnFirstFrame() override;

	void StartSpawnBoxes(const std::vector<BoxDataToSpawn>& items, Ref<SceneObject> spawnPointParent = none, bool autoSave = true, bool instantSaving = false);
	Ref<Box> MakeBox(Ref<ItemDatabase> item, Shared<ItemSavingProps> record, Ref<SceneObject> place); // `place`: the box's parent, whose scale it gets; or none
	void SpawnBox(Ref<ItemDatabase> item, Shared<ItemSavingProps> record, Ref<SceneObject> place);
	void OPERATION(OnPressOpenBoxPickedPanel)();
	void OnAddBox(Ref<SceneObject> box);
	void OnRemoveBox(Ref<SceneObject> box);
	Ref<SceneObject> GetBoxById(const std::vector<std::string>& ids, bool enableOutline) const;
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;

private:
	void BringReward(Ref<ItemDatabase> item, int count);
	Routine SpawnBoxes(Ref<SceneObject> spawnPointParent);
};
