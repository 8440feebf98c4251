#pragma once
#include "game/farm/animals/GrownAnimal.h"

// The body of a hen, and of every other grown bird: she lays eggs while she wanders about her pen.
class Chicken : public GrownAnimal {
public:
	float FIELD(eggLayInterval) = 120;
	float FIELD(hurriedLayInterval) = 12; // seconds, while a lesson waits for eggs; only for the first eggs
	Ref<SceneObject> FIELD(eggLayingPoint);

	float eggLayTimer = 0; // seconds since the bird was last due to lay
	float hurryTimer = 0;  // seconds since the bird last tried to lay, when due or early

	void LayEgg() override;
	void OnSpawnSavedAnimal(Shared<AnimalSaveData> record) override;

protected:
	void UpdateLife() override;

private:
	bool MayHurry() const;
};
