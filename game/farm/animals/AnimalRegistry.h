#pragma once
#include "engine/core/SceneObject.h"

#include <map>

class AnimalItemData;

// Finds every animal of the farm by its number.
class AnimalRegistry {
public:
	int RegisterAnimal(Ref<SceneObject> animal, Ref<AnimalItemData> data); // gives a new animal a number and a record
	void RegisterExistingAnimal(Ref<SceneObject> animal, int id);
	void UpdateAnimal(Ref<SceneObject> animal, int id) { animals[id] = animal; } // call it when an animal has grown up, which replaces its object
	void RemoveAnimal(int id);
	void ReserveNumber(int id); // lets new animals get higher numbers than this

	Ref<SceneObject> GetAnimal(int id) const;
	Ref<SceneObject> GetFirstAnimal() const;
	std::vector<Ref<SceneObject>> GetAnimalsInPen(int penId) const;
	int GetUniqueId() const { return nextAnimalId; }
	int GetTotalCount() const { return int(animals.size()); }

private:
	std::map<int, Ref<SceneObject>> animals;
	int nextAnimalId = 0;
};
