#pragma once
#include "game/farm/animals/AnimalBase.h"

// The body of a young animal, which needs neither feed nor water, and grows up after a while.
class BabyChicken : public AnimalBase {
public:
	float nextStageDuration = 0; // seconds that the animal's present stage lasts

	void OnFirstFrame() override;
	void InitializeData(Shared<AnimalSaveData> record) override;
	void OnSpawnSavedAnimal(Shared<AnimalSaveData> record) override;

protected:
	void UpdateLife() override;
};
