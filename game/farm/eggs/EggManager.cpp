#include "game/farm/eggs/EggManager.h"

#include "engine/core/Register.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/eggs/Egg.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/save/PlayServicesManager.h"

#include <algorithm>

REGISTER(EggSaveData)
REGISTER(EggsSaveableData)
REGISTER(EggManager)

static constexpr int eggsInOneFrame = 3;

Routine EggManager::InitializeEggsData() {
	eggsSaveableData = PlayServicesManager::instance->FetchOrNew<EggsSaveableData>("_EggsData");
	Await(LoadEggs());
	GameController::instance->AddSavingAction({this, &EggManager::SaveEggsData});
	isDataInitialized = true;
}

// An egg whose animal the catalogue no longer has stays away, and its record and number stay.
Routine EggManager::LoadEggs() {
	int loaded = 0;
	for (std::size_t i = 0; i < eggsSaveableData->eggsSaveData.size(); i++) {
		const Shared<EggSaveData> record = eggsSaveableData->eggsSaveData[i];
		eggRegistry.nextEggId = std::max(eggRegistry.nextEggId, record->eggUniqueId + 1);
		const Ref<AnimalItemData> animal = GameManager::instance->GetItem(CategoryName(record->animalMainCatId), record->animalSubCatId, record->animalItemId).As<AnimalItemData>();
		if (!animal || animal->growthStages.empty() || !animal->growthStages[0].prefab)
			continue;
		const Ref<SceneObject> object = Spawn(animal->growthStages[0].prefab, record->position, record->rotation);
		object->Activate();
		const Ref<Egg> egg = object->Find<Egg>();
		egg->sourceAnimalData = animal;
		RegisterExistingEgg(object, record->eggUniqueId);
		egg->OnSpawnSavedEgg(record);
		if (++loaded % eggsInOneFrame == 0)
			Await(NextFrame());
	}
}

void EggManager::SaveEggsData(bool) {
	if (isDataInitialized)
		PlayServicesManager::instance->AddFileInGameData("_EggsData", eggsSaveableData);
}

void EggManager::AddEggInSaveable(Ref<SceneObject>, Shared<EggSaveData> saveData) {
	if (!eggsSaveableData)
		eggsSaveableData = New<EggsSaveableData>();
	eggsSaveableData->AddEgg(saveData);
}

void EggManager::RemoveEgg(int uniqueId) {
	IfThere(eggsSaveableData)->RemoveEggFromSaving(uniqueId);
	eggRegistry.RemoveEgg(uniqueId);
}

void EggManager::FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) {
	if (const std::vector<Ref<SceneObject>> eggs = GetEggsByState(EggState::OnGround); kind == "Egg" && !eggs.empty())
		target = eggs.front();
}
