#pragma once
#include "game/cafe/staff/KitchenWorker.h"

class BurgerMachine;
class GrillMachine;

// Builds the burgers that were ordered, layer by layer as the player does, and fetches patties from the grill for them.
class CafeChef : public KitchenWorker {
protected:
	void LookForWork() override;

private:
	bool TakeOrder(int recipe);
	Ref<GrillMachine> FindGrill() const;
	Routine Cook(Ref<BurgerMachine> machine, Ref<GrillMachine> grill, int recipe);
	Routine FetchPatties(Ref<BurgerMachine> machine, Ref<GrillMachine> grill);
};
