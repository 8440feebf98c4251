/*
 * Keeps the saved animal records and the registry of live animals in step. Loading hands each
 * record to SpawnAnimal(), which finds the catalogue entry, creates the object for the growth
 * stage, registers it and gives its body the record. The body goes on writing its place into that
 * record. RemoveAnimal() takes the number out of both lists, and does nothing before the records
 * are loaded.
 */
#include "game/farm/animals/AnimalManager.h"

#include "engine/core/Register.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/save/Saved.h"

REGISTER(AnimalSaveData)
REGISTER(AnimalsSaveableData)
REGISTER(AnimalManager)

bool AnimalsSaveableData::RemoveAnimalFromSaving(int id) {
	return std::erase_if(animalsSaveData, [id](const Shared<AnimalSaveData>& animal) { return animal->animalUniqueId == id; }) > 0;
}

void AnimalManager::RemoveAnimal(int id) {
	if (!animalsSaveableData)
		return;
	animalsSaveableData->RemoveAnimalFromSaving(id);
	animalRegistry.RemoveAnimal(id);
}

bool AnimalManager::AreNeedsAwake() {
	// Once true, the answer stays true and the tutorial isn't asked again.
	areNeedsAwake = areNeedsAwake || GameTutorialManager::instance->IsAreaTutorialComplete("Farm_PlaceEggInCoop");
	return areNeedsAwake;
}

// Finds "AnimalItem", the first animal of all, or "AnimalInPen_3", the third one in the first pen.
void AnimalManager::FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) {
	if (const Ref<SceneObject> animal = kind == "AnimalItem" ? GetFirstAnimal() : none)
		target = animal;
	const std::vector<Ref<SceneObject>> inPen = animalRegistry.GetAnimalsInPen(0);
	// Lesson numbers count from 1, so "3" picks inPen[2]. With 0, text that isn't a number, or
	// more than the pen holds, target keeps its value.
	if (std::size_t number; kind == "AnimalInPen" && !ids.empty() && ReadText(ids[0], number) && number > 0 && number <= inPen.size())
		target = inPen[number - 1];
}

// ---- loading and saving

Routine AnimalManager::InitializeAnimalsSaveableData() {
	animalsSaveableData = Saved<AnimalsSaveableData>("_AnimalsData", this);
	Await(RestoreEach(animalsSaveableData->animalsSaveData, {this, &AnimalManager::SpawnAnimal}, 1));
}

// Creates an animal from its record. Records that this version of the game doesn't know stay in the save.
void AnimalManager::SpawnAnimal(Shared<AnimalSaveData> record) {
	// Comes before the lookups that can fail, so that a record left without an object still keeps
	// its number from being given to a new animal.
	animalRegistry.ReserveNumber(record->animalUniqueId);
	const Ref<ItemDatabase> item = GameManager::instance->GetItem({CategoryName(record->mainCatId), record->subCatId, record->itemId});
	if (!item)
		return;
	const Ref<AnimalItemData> kind = item.As<AnimalItemData>();
	const Ref<SceneObject> prefab = kind ? GetCurrentStagePrefab(*kind, record->growthStage) : none;
	if (!kind) {
		LogError("Item is not an AnimalItemData! Cat:{0} Sub:{1} ID:{2}", record->mainCatId, record->subCatId, record->itemId);
	} else if (!prefab) {
		LogError("No prefab found for stage: {0}", record->growthStage);
	} else {
		const Ref<SceneObject> animal = Spawn(prefab);
		animalRegistry.RegisterExistingAnimal(animal, record->animalUniqueId);
		const Ref<AnimalBase> body = animal->Find<AnimalBase>();
		// The kind must be set first, since the body consults it when it settles into a pen.
		body->BecomeKind(kind);
		body->OnSpawnSavedAnimal(record);
	}
}

Ref<SceneObject> AnimalManager::GetCurrentStagePrefab(const AnimalItemData& animal, AnimalGrowthStage growthStage) {
	for (const AnimalGrowthStageData& stage : animal.growthStages)
		if (stage.stage == growthStage)
			return stage.prefab;
	return none;
}
