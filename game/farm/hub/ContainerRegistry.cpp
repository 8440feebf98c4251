/*
 * Keeps for each kind a list of entries and a map from a thing's number to its place in that list.
 * Removal leaves a hole in the list instead of moving the later entries, so the places stored in
 * the map stay right, and a later registration fills the hole. Lookups by number go through the
 * map, while the searches walk the list, whose order need not follow the numbers.
 */
#include "game/farm/hub/ContainerRegistry.h"

#include "engine/core/Class.h"
#include "game/farm/hub/FarmRecords.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/items/ItemSavingProps.h"

#include <algorithm>

// Creates the kinds up front, because the other methods use at(), which throws for a missing key.
// The loop stops at GoatMilkBottle, so a kind added behind it in the enum would be left out.
ContainerRegistry::ContainerRegistry() {
	for (int type = int(FarmContainerType::None); type <= int(FarmContainerType::GoatMilkBottle); type++)
		containers[FarmContainerType(type)];
}

int ContainerRegistry::RegisterContainer(FarmContainerType type, Ref<SceneObject> object) {
	const int id = containers.at(type).nextId;
	RegisterExistingContainer(type, object, id);
	if (const Ref<ItemPickandPlace> item = object->Find<ItemPickandPlace>())
		IfThere(item->itemsSavingProps)->itemUniqueId = id;
	LogInfo("Registered new {0} with ID {1}", type, id);
	return id;
}

void ContainerRegistry::RegisterExistingContainer(FarmContainerType type, Ref<SceneObject> object, int uniqueId) {
	Kind& kind = containers.at(type);
	// Keeps new numbers clear of restored ones: if nextId is 3, a saved 7 raises it to 8, while a
	// saved 1 leaves it at 3.
	kind.nextId = std::max(kind.nextId, uniqueId + 1);
	if (const auto known = kind.placeOfId.find(uniqueId); known != kind.placeOfId.end()) {
		// A known number keeps its place and just gets the new object, so registering it twice
		// adds no second entry.
		kind.entries[known->second].object = object;
	} else if (kind.leftPlaces.empty()) {
		kind.placeOfId[uniqueId] = kind.entries.size();
		kind.entries.push_back({uniqueId, object});
	} else {
		kind.placeOfId[uniqueId] = kind.leftPlaces.back();
		kind.entries[kind.leftPlaces.back()] = {uniqueId, object};
		kind.leftPlaces.pop_back();
	}
}

void ContainerRegistry::RemoveContainer(FarmContainerType type, int uniqueId) {
	Kind& kind = containers.at(type);
	const auto known = kind.placeOfId.find(uniqueId);
	if (known == kind.placeOfId.end())
		return;
	// A hole and a thing that no longer exists both have an empty object; isUsed tells them apart.
	kind.entries[known->second] = {-1, none, false};
	kind.leftPlaces.push_back(known->second);
	// Comes last, because erasing invalidates the iterator that the lines above still read.
	kind.placeOfId.erase(known);
	LogInfo("Removed {0} with ID {1}", type, uniqueId);
}

// ---- finding

Ref<SceneObject> ContainerRegistry::GetContainerObject(FarmContainerType type, int uniqueId) const {
	const Kind& kind = containers.at(type);
	const auto known = kind.placeOfId.find(uniqueId);
	return known == kind.placeOfId.end() ? none : kind.entries[known->second].object;
}

std::vector<Ref<SceneObject>> ContainerRegistry::GetContainersOfType(FarmContainerType type) const {
	// The result can hold empty references to things that are gone but were not removed, so
	// callers must check each one. The searches below skip them.
	std::vector<Ref<SceneObject>> objects;
	for (const Entry& entry : containers.at(type).entries)
		if (entry.isUsed)
			objects.push_back(entry.object);
	return objects;
}

Ref<SceneObject> ContainerRegistry::GetFirstContainerOfType(FarmContainerType type) const {
	for (const Entry& entry : containers.at(type).entries)
		if (entry.object)
			return entry.object;
	return none;
}

Ref<SceneObject> ContainerRegistry::FindNearestContainer(FarmContainerType type, Vec3 position) const {
	Ref<SceneObject> nearest;
	for (const Entry& entry : containers.at(type).entries)
		if (entry.object && (!nearest || Distance(entry.object->Position(), position) < Distance(nearest->Position(), position)))
			nearest = entry.object;
	return nearest;
}

Ref<SceneObject> ContainerRegistry::GetFirstContainerWithComponent(const std::string& component, FarmContainerType type) const {
	for (const Entry& entry : containers.at(type).entries)
		if (entry.object)
			for (const Ref<Behaviour>& behaviour : entry.object->FindAll<Behaviour>())
				if (Class::Of(*behaviour).DerivesFrom(component))
					return entry.object;
	return none;
}

Ref<SceneObject> ContainerRegistry::GetFirstEggCrateWithEggs() const {
	for (const Entry& entry : containers.at(FarmContainerType::EggCrate).entries) {
		const Ref<IRackItem> crate = entry.object ? entry.object->Find<IRackItem>() : none;
		const Shared<RackItemSaveData> record = crate ? crate->GetRackItemSaveData() : none;
		if (record && record->fillSize >= 1)
			return entry.object;
	}
	return none;
}

// ---- counting

int ContainerRegistry::GetCount(FarmContainerType type) const {
	// Counts numbers in use, not places in the list: after one of three things is removed, the
	// list still has three places but the count is 2.
	return int(containers.at(type).placeOfId.size());
}

int ContainerRegistry::GetTotalCount() const {
	int count = 0;
	for (const auto& [type, kind] : containers)
		count += GetCount(type);
	return count;
}

void ContainerRegistry::InitializeSpecificRegistry(FarmContainerType type) {
	Kind& kind = containers.at(type);
	// The map is sorted by number, so its last key is the largest: 0, 2 and 7 give 8. Unlike
	// registering, this can also lower nextId.
	kind.nextId = kind.placeOfId.empty() ? 0 : kind.placeOfId.rbegin()->first + 1;
}

void ContainerRegistry::InitializeFromScene() {
	for (const auto& [type, kind] : containers)
		InitializeSpecificRegistry(type);
}
