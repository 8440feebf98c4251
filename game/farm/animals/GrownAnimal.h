#pragma once
#include "game/farm/animals/AnimalBase.h"

// The body of a grown animal: hunger and thirst grow, and it dies when nobody cares for it.
class GrownAnimal : public AnimalBase {
public:
	void OnAnimalDeath() override;
	void InitializeData(Shared<AnimalSaveData> record) override;
	bool CannotPick() const override;

	void NeedSystem();

protected:
	void Live() override { NeedSystem(); }

private:
	void Die();
};
