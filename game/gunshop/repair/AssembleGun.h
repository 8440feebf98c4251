#pragma once
#include "game/gunshop/repair/GunRepairOrder.h"
#include "game/player/items/PlacableItem.h"

class GunRepairCounter;
class GunRepairFurniture;
class GunShopCustomer;

// A toy gun that was brought for repair. Each of its parts is broken, whole or replaced. It is carried from the counter to a
// repair table, and from there to the rack where its owner fetches it.
class AssembleGun : public PlacableItem {
public:
	Gun FIELD(gun);

	Shared<OrderSaveableData> orderSaveableData; // saved only once the order is accepted
	Ref<GunRepairCounter> counter;                // the counter on which the gun lies until the order is accepted or refused
	Ref<GunRepairFurniture> repairTableRef;       // the table on which the gun lies
	bool isGunPickable = false;
	bool isGunPrepared = false; // nothing is broken any more

	void BeOrdered(const CustomerRepairOrder& order);
	void GunSettingOnAcceptOrder(int counterId, Ref<GunShopCustomer> owner);
	void SpawnGunParts();
	void MoveToRepairedParts(Shared<GunPartSaveableData> part);
	void CheckRepairDamagePartsTaskIsComplete(bool canShowIns);
	void ResetGunPlaceArea(); // takes the gun off its table
	void EnableUI(bool enable); // shows the rings around parts that were broken
	std::string Errand() const; // returns the text that tells the player where to bring the gun
	void LieAt(Ref<SceneObject> place, Ref<SceneObject> parent); // puts the gun there at once

	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;
	void ThrowPickedObjects() override;

private:
	std::string WhyNot() const;
};
