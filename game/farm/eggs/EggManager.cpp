/*
 * Brings the saved eggs back into the world, a few in each frame, and keeps two lists: the records
 * for the save and the registry that finds an egg's object by its number. RemoveEgg clears both,
 * and the object is destroyed separately.
 */
#include "game/farm/eggs/EggManager.h"

#include "engine/core/Register.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/eggs/Egg.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/save/Saved.h"

#include <algorithm>

REGISTER(EggSaveData)
REGISTER(EggsSaveableData)
REGISTER(EggManager)

static constexpr int eggsInOneFrame = 3;

Routine EggManager::InitializeEggsData() {
	eggsSaveableData = Saved<EggsSaveableData>("_EggsData", this);
	Await(LoadEggs());
}

Routine EggManager::LoadEggs() {
	Await(RestoreEach(eggsSaveableData->eggsSaveData, {this, &EggManager::LoadEgg}, eggsInOneFrame));
}

// Creates an egg from its record. If the catalogue no longer has its animal, its record and number stay in the save.
void EggManager::LoadEgg(Shared<EggSaveData> record) {
	// Comes before the early return, so that a new egg can't get the number of a record whose
	// animal is missing. A record with number 41 raises the next number to at least 42.
	eggRegistry.nextEggId = std::max(eggRegistry.nextEggId, record->eggUniqueId + 1);
	const Ref<AnimalItemData> animal = GameManager::instance->GetAnimalData(record->animalMainCatId, record->animalSubCatId, record->animalItemId);
	if (!animal || animal->growthStages.empty() || !animal->growthStages[0].prefab)
		return;
	const Ref<SceneObject> object = Spawn(animal->growthStages[0].prefab, record->position, record->rotation);
	object->Activate();
	const Ref<Egg> egg = object->Find<Egg>();
	egg->sourceAnimalData = animal;
	RegisterExistingEgg(object, record->eggUniqueId);
	egg->OnSpawnSavedEgg(record);
}

void EggManager::AddEggInSaveable(Ref<SceneObject>, Shared<EggSaveData> saveData) {
	// An egg can be added before a save list exists.
	if (!eggsSaveableData)
		eggsSaveableData = New<EggsSaveableData>();
	eggsSaveableData->AddEgg(saveData);
}

void EggManager::RemoveEgg(int uniqueId) {
	IfThere(eggsSaveableData)->RemoveEggFromSaving(uniqueId);
	eggRegistry.RemoveEgg(uniqueId);
}

void EggManager::FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) {
	// For another kind, or with no egg on the ground, target keeps its value.
	if (const std::vector<Ref<SceneObject>> eggs = GetEggsByState(EggState::OnGround); kind == "Egg" && !eggs.empty())
		target = NearestToPlayer(eggs);
}
