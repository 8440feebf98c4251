#pragma once
#include "game/staff/Carrier.h"

class BurgerMachine;
class GrillMachine;

// Builds ordered burgers layer by layer, as the player does, and fetches patties from the grill for them.
class CafeChef : public Carrier {
protected:
	void LookForWork() override;
	Routine Job() override;
	void OnJobEnd() override;

private:
	bool TakeOrder(int recipe);
	Ref<GrillMachine> FindGrill() const;
	Routine FetchPatties();

	int currentRecipeID = -1;
	Ref<BurgerMachine> currentMachineRef;
	Ref<GrillMachine> currentGrillMachineRef; // none: no patties have to be fetched
	Reservations grillReserved;               // until the chef has taken patties from it
};
