#pragma once
#include "game/staff/Carrier.h"

class AssembleGun;
class GunRepairFurniture;

// Repairs guns on repair tables, as long as the player can pay for the parts, and brings repaired guns to a pick-up rack.
class Gunsmith : public Carrier {
public:
	float FIELD(repairDelay) = 1.2f;

	Ref<AssembleGun> gun;
	Ref<GunRepairFurniture> currentRepairTable; // the table where the gunsmith finds the gun; none: the gun lies elsewhere

protected:
	void LookForWork() override;
	Routine Job() override;
	void OnJobEnd() override;

private:
	bool IsAtGun();
	void RepairGun();
};
