#pragma once
#include "engine/core/SceneObject.h"

#include <map>

class AnimalItemData;

// Every animal of the farm by its number.
class AnimalRegistry {
public:
	int RegisterAnimal(Ref<SceneObject> animal, Ref<AnimalItemData> data); // a new one: it gets a number and a record
	void RegisterExistingAnimal(Ref<SceneObject> animal, int id);
	void UpdateAnimal(Ref<SceneObject> animal, int id) { animals[id] = animal; } // it has grown into another object
	void RemoveAnimal(int id);
	void KeepFree(int id); // nobody new gets the number of an animal that couldn't come back

	Ref<SceneObject> GetAnimal(int id) const;
	Ref<SceneObject> GetFirstAnimal() const;
	std::vector<Ref<SceneObject>> GetAnimalsInPen(int penId) const;
	int GetUniqueId() const { return nextAnimalId; }
	int GetTotalCount() const { return int(animals.size()); }

private:
	std::map<int, Ref<SceneObject>> animals;
	int nextAnimalId = 0;
};
