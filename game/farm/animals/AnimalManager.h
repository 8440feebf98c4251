#pragma once
#include "engine/core/Behaviour.h"
#include "game/farm/animals/AnimalRegistry.h"
#include "game/farm/animals/AnimalSaveData.h"
#include "game/ui/LessonTargets.h"

// Knows and saves every animal of the farm, and brings them back when the game starts.
class AnimalManager : public Behaviour, public LessonTargets {
public:
	static inline Ref<AnimalManager> instance;

	AnimalRegistry animalRegistry;
	Shared<AnimalsSaveableData> animalsSaveableData;

	void OnCreated() override { instance = this; }

	Routine InitializeAnimalsSaveableData();

	int RegisterAnimal(Ref<SceneObject> animal, Ref<AnimalItemData> data) { return animalRegistry.RegisterAnimal(animal, data); }
	void RegisterExistingAnimal(Ref<SceneObject> animal, int id) { animalRegistry.RegisterExistingAnimal(animal, id); }
	void UpdateAnimal(Ref<SceneObject> animal, int id) { animalRegistry.UpdateAnimal(animal, id); }
	void AddAnimalDataInSaving(Shared<AnimalSaveData> animal) { animalsSaveableData->AddAnimal(animal); }
	void RemoveAnimal(int id);

	Ref<SceneObject> GetAnimal(int id) const { return animalRegistry.GetAnimal(id); }
	Ref<SceneObject> GetFirstAnimal() const { return animalRegistry.GetFirstAnimal(); }
	static Ref<SceneObject> GetCurrentStagePrefab(const AnimalItemData& animal, AnimalGrowthStage growthStage); // none: the animal has no such stage
	bool AreNeedsAwake(); // returns whether animals get hungry and thirsty: once the coop lesson is done
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;

private:
	void SpawnAnimal(Shared<AnimalSaveData> record);

	bool areNeedsAwake = false;
};
