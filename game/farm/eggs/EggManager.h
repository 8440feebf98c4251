#pragma once
#include "engine/core/Behaviour.h"
#include "game/farm/eggs/EggRegistry.h"
#include "game/farm/eggs/EggSaveData.h"
#include "game/ui/LessonTargets.h"

// Knows every egg of the farm, keeps their records, and puts them back where they were when the game is loaded.
class EggManager : public Behaviour, public LessonTargets {
public:
	static inline Ref<EggManager> instance;

	EggRegistry eggRegistry;
	Shared<EggsSaveableData> eggsSaveableData;

	void OnCreated() override { instance = this; }

	Routine InitializeEggsData();
	Routine LoadEggs();

	int RegisterEgg(Ref<SceneObject> egg, Ref<AnimalItemData> animalData) { return eggRegistry.RegisterEgg(egg, animalData); }
	void RegisterExistingEgg(Ref<SceneObject> egg, int uniqueId) { eggRegistry.RegisterExistingEgg(egg, uniqueId); }
	void AddEggInSaveable(Ref<SceneObject> egg, Shared<EggSaveData> saveData);
	void RemoveEgg(int uniqueId); // removes the egg's record and number; the object stays
	void DestroyEgg(Ref<SceneObject> egg) { Destroy(egg); }

	Ref<SceneObject> GetEgg(int uniqueId) const { return eggRegistry.GetEgg(uniqueId); }
	Ref<SceneObject> GetFirstEgg() const { return eggRegistry.GetFirstEgg(); }
	std::vector<Ref<SceneObject>> GetEggsByState(EggState state) const { return eggRegistry.GetEggsByState(state); }
	int GetTotalEggCount() const { return eggRegistry.GetTotalCount(); }

	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;

private:
	void LoadEgg(Shared<EggSaveData> record);
};
