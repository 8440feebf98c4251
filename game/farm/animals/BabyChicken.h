#pragma once
#include "game/farm/animals/AnimalBase.h"

// The body of a young animal: it needs nothing, and one day it is grown.
class BabyChicken : public AnimalBase {
public:
	float nextStageDuration = 0; // of the stage it is in

	void OnFirstFrame() override;
	void InitializeData(Shared<AnimalSaveData> record) override;
	void OnSpawnSavedAnimal(Shared<AnimalSaveData> record) override;

protected:
	void Live() override;
};
