#pragma once
#include "game/business/furniture/BusinessFurniture.h"
#include "game/business/furniture/Reservable.h"

class AssembleGun;
class CounterCamera;

// A repair table. The player lays a broken gun on its mat and drags new parts into their places, or a gunsmith repairs it.
class GunRepairFurniture : public BusinessFurniture, public Reservable {
public:
	Ref<CounterCamera> FIELD(tableCameraScript);
	Ref<SceneObject> FIELD(gunPlacerPoint);
	Ref<SceneObject> FIELD(draggableArea); // at the height of the mat; dragged parts float above it
	Ref<SceneObject> FIELD(employeeStandPoint);

	Ref<AssembleGun> gunNeedToRepair; // the gun on the mat

	int Id() const;
	bool IsPlayerThere() const;
	void SpawnSavedGun(Ref<AssembleGun> gun); // puts it on the mat at once

	// ---- the player repairs

	void OfferRepair(); // shows the "Repair" button if there is something to repair
	void SwitchToRepairFurnitureCamera();
	void OnLeaveRepairFunriture();

	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;

protected:
	bool IsInUse() const override { return IsPlayerThere() || isObjectInteracting; }
	std::string WhyBusy() const override;
	void OnJoin() override;
	void OnSetDown() override;

private:
	bool IsGunBrought() const;
	void TakeHeldGun();
	void OnCompleteEnterToRepairFurniture();
	void OnCompleteLeaveToRepairFurniture();
};
