#pragma once
#include "engine/core/SceneObject.h"

#include <map>

class AnimalItemData;
enum class EggState;

// Gives each egg on the farm a number, and finds it by that.
class EggRegistry {
public:
	std::map<int, Ref<SceneObject>> eggs;
	int nextEggId = 0;

	int RegisterEgg(Ref<SceneObject> egg, Ref<AnimalItemData> animalData);
	void RegisterExistingEgg(Ref<SceneObject> egg, int uniqueId);
	void RemoveEgg(int uniqueId);
	Ref<SceneObject> GetEgg(int uniqueId) const;
	Ref<SceneObject> GetFirstEgg() const;
	std::vector<Ref<SceneObject>> GetEggsByState(EggState state) const;
	int GetTotalCount() const { return int(eggs.size()); }
};
