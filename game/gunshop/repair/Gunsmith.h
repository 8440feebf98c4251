#pragma once
#include "game/staff/Employee.h"

class AssembleGun;
class CustomerPickableGunRack;
class GunRepairFurniture;

// Repairs what lies on a repair table while the player can pay for the parts, and brings repaired guns to the rack.
class Gunsmith : public Employee {
public:
	enum class RepairFlowState { None, MovingToGun, Repairing, MovingToShelf };

	std::string FIELD(employeeName) = "Gunsmith";
	Ref<SceneObject> FIELD(gunCarryPoint);
	float FIELD(repairDelay) = 1.2f;

	RepairFlowState flowState = RepairFlowState::None;
	Ref<AssembleGun> gun;
	Ref<GunRepairFurniture> currentRepairTable;
	Ref<CustomerPickableGunRack> rack;

	void OnDutyEnded() override { FinishEmployeeTask(); }

	void OnHoverItems() override;

protected:
	void LookForWork() override;
	void Serve() override;
	void OnStuck() override;

private:
	void RepairGun();
	void CarryToShelf();
	void FinishEmployeeTask(); // whatever he carries lies within the player's reach again

	float repairTimer = 0;
};
