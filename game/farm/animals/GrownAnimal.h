#pragma once
#include "game/farm/animals/AnimalBase.h"

// The body of a grown animal, which gets hungry and thirsty, and dies when it gets no feed or no water for too long.
class GrownAnimal : public AnimalBase {
public:
	void OnAnimalDeath() override;
	void InitializeData(Shared<AnimalSaveData> record) override;
	bool CannotPick() const override;

	void NeedSystem();

protected:
	void UpdateLife() override { NeedSystem(); }

private:
	void Die();
};
