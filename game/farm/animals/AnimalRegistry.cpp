/*
 * Numbers the animals and maps each number to the object that now stands for it in the scene. A
 * new animal also gets its saved record here, which goes to its body and to the save list of
 * AnimalManager, while an animal from a save comes back under the number it had.
 */
#include "game/farm/animals/AnimalRegistry.h"

#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/animals/AnimalManager.h"

int AnimalRegistry::RegisterAnimal(Ref<SceneObject> animal, Ref<AnimalItemData> data) {
	const int id = nextAnimalId++;
	animals[id] = animal;
	// An object without an AnimalBase still gets a number, but no record, so it does not enter the
	// save list.
	if (const Ref<AnimalBase> body = animal->Find<AnimalBase>()) {
		const Shared<AnimalSaveData> record = New<AnimalSaveData>();
		record->animalUniqueId = id;
		record->mainCatId = int(data->mainCatID);
		record->subCatId = data->subCatId;
		record->itemId = data->itemID;
		body->BecomeKind(data);
		body->InitializeData(record);
		AnimalManager::instance->AddAnimalDataInSaving(record);
	}
	LogInfo("Registered new animal with ID {0}", id);
	return id;
}

void AnimalRegistry::RegisterExistingAnimal(Ref<SceneObject> animal, int id) {
	animals[id] = animal;
	ReserveNumber(id);
}

void AnimalRegistry::ReserveNumber(int id) {
	// With the next number at 3, a loaded animal 7 moves it to 8, and a loaded animal 1 leaves it
	// at 3. New animals thus never take a loaded animal's number, in whatever order the animals
	// load.
	nextAnimalId = std::max(nextAnimalId, id + 1);
}

void AnimalRegistry::RemoveAnimal(int id) {
	if (animals.erase(id))
		LogInfo("Removed animal with ID {0}", id);
}

Ref<SceneObject> AnimalRegistry::GetAnimal(int id) const {
	const auto found = animals.find(id);
	return found == animals.end() ? none : found->second;
}

Ref<SceneObject> AnimalRegistry::GetFirstAnimal() const {
	for (const auto& [id, animal] : animals)
		if (animal)
			return animal;
	return none;
}

std::vector<Ref<SceneObject>> AnimalRegistry::GetAnimalsInPen(int penId) const {
	std::vector<Ref<SceneObject>> inPen;
	for (const auto& [id, animal] : animals)
		if (const Ref<AnimalBase> body = animal ? animal->Find<AnimalBase>() : none; body && body->saveData->location.penId == penId)
			inPen.push_back(animal);
	return inPen;
}
