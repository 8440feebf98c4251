#pragma once
#include "engine/core/Behaviour.h"
#include "game/farm/hub/FarmContainerType.h"

#include <map>

// Numbers the things placed on the farm, each kind by itself, and finds them again. A thing that no longer
// exists keeps its entry until RemoveContainer().
class ContainerRegistry {
public:
	ContainerRegistry();

	int RegisterContainer(FarmContainerType type, Ref<SceneObject> object);
	void RegisterExistingContainer(FarmContainerType type, Ref<SceneObject> object, int uniqueId);
	void RemoveContainer(FarmContainerType type, int uniqueId);

	Ref<SceneObject> GetContainerObject(FarmContainerType type, int uniqueId) const;
	Ref<SceneObject> GetFirstContainerOfType(FarmContainerType type) const;
	std::vector<Ref<SceneObject>> GetContainersOfType(FarmContainerType type) const;
	Ref<SceneObject> FindNearestContainer(FarmContainerType type, Vec3 position) const;
	int GetTotalCount() const;
	int GetCount(FarmContainerType type) const;

	// Returns the first thing that has a T, or a behaviour of the named class.
	template<class T>
	Ref<SceneObject> GetFirstContainerWithComponent(FarmContainerType type) const {
		for (const Ref<SceneObject>& object : GetContainersOfType(type))
			if (object && object->Find<T>())
				return object;
		return none;
	}
	Ref<SceneObject> GetFirstContainerWithComponent(const std::string& component, FarmContainerType type) const;
	template<class T>
	Ref<T> GetFirstComponentOfType(FarmContainerType type) const {
		const Ref<SceneObject> object = GetFirstContainerWithComponent<T>(type);
		return object ? object->Find<T>() : none;
	}
	Ref<SceneObject> GetFirstEggCrateWithEggs() const;

	void InitializeSpecificRegistry(FarmContainerType type); // the next number follows the largest one in use
	void InitializeFromScene();

private:
	struct Entry {
		int id;
		Ref<SceneObject> object;
		bool isUsed = true;
	};
	struct Kind {
		std::vector<Entry> entries; // a new thing takes the place that became free last
		std::vector<std::size_t> leftPlaces;
		std::map<int, std::size_t> placeOfId;
		int nextId = 0;
	};
	std::map<FarmContainerType, Kind> containers;
};
