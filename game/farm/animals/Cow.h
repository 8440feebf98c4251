#pragma once
#include "game/farm/animals/GrownAnimal.h"

// The body of a cow or a goat, which goes to be milked from time to time.
class Cow : public GrownAnimal {
public:
	float FIELD(milkingInterval) = 60;
	Ref<SceneObject> FIELD(milkingPoint);

	float milkProductionTimer = 0;
	float currentMilkingInterval = 20; // seconds; shorter for the first time after a game was loaded

	void InitializeData(Shared<AnimalSaveData> record) override;
	float GetRandomMilkingInterval() const { return milkingInterval; }

protected:
	void UpdateLife() override;
};
