#pragma once
#include "game/business/furniture/BusinessFurniture.h"
#include "game/business/furniture/Reservable.h"

class AssembleGun;
class CounterCamera;

// A repair table. A broken gun is laid on its mat; the player bends over it and drags new parts into their places, or a
// gunsmith does it while he has reserved it.
class GunRepairFurniture : public BusinessFurniture, public Reservable {
public:
	Ref<CounterCamera> FIELD(tableCameraScript);
	Ref<SceneObject> FIELD(gunPlacerPoint);
	Ref<SceneObject> FIELD(draggableArea); // the height at which parts are dragged
	Ref<SceneObject> FIELD(employeeStandPoint);

	Ref<AssembleGun> gunNeedToRepair; // which lies here

	int Id() const;
	bool IsPlayerThere() const;
	void SpawnSavedGun(Ref<AssembleGun> gun); // lays it down

	// ---- the player repairs

	void OfferRepair(); // to who looks here
	void SwitchToRepairFurnitureCamera();
	void OnLeaveRepairFunriture();
	void LeaveWithGun(); // in his hands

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
	void OnGoneWithGun();
	void Leave(Action<> onGone);
};
