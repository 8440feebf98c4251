/*
 * Maps each egg's number to its object and hands out new numbers, which always lie above those
 * registered so far.
 */
#include "game/farm/eggs/EggRegistry.h"

#include "game/farm/eggs/Egg.h"
#include "game/farm/eggs/EggSaveData.h"

#include <algorithm>

int EggRegistry::RegisterEgg(Ref<SceneObject> egg, Ref<AnimalItemData>) {
	const int id = nextEggId;
	RegisterExistingEgg(egg, id);
	return id;
}

void EggRegistry::RegisterExistingEgg(Ref<SceneObject> egg, int uniqueId) {
	eggs[uniqueId] = egg;
	// Saved eggs may come in any order: after numbers 7 and 3, the next is still 8.
	nextEggId = std::max(nextEggId, uniqueId + 1);
}

void EggRegistry::RemoveEgg(int uniqueId) { eggs.erase(uniqueId); }

Ref<SceneObject> EggRegistry::GetEgg(int uniqueId) const {
	const auto egg = eggs.find(uniqueId);
	return egg == eggs.end() ? none : egg->second;
}

Ref<SceneObject> EggRegistry::GetFirstEgg() const {
	for (const auto& [id, egg] : eggs)
		if (egg)
			return egg;
	return none;
}

std::vector<Ref<SceneObject>> EggRegistry::GetEggsByState(EggState state) const {
	std::vector<Ref<SceneObject>> found;
	// An entry whose object is gone is skipped, not removed.
	for (const auto& [id, egg] : eggs)
		if (egg && egg->Find<Egg>()->eggSaveData->IsIn(state))
			found.push_back(egg);
	return found;
}
