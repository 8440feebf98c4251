#pragma once
#include "game/gunshop/counters/GunShopCounter.h"

class GunShopCustomer;

// Customers bring broken toys here. The player accepts or refuses each on the repair screen; a cashier accepts them until too many
// are waiting.
class GunRepairCounter : public GunShopCounter {
public:
	Ref<SceneObject> FIELD(customerGunPoint);                  // where a customer lays the toy down
	std::vector<Ref<SceneObject>> FIELD(onAcceptGunSpawnPos); // where accepted toys wait for the player

	void OnReachAtRepairCounter(Ref<GunShopCustomer> owner);
	void OnAcceptRepairGunCustomer(bool byCashier = false);
	void OnRejectRepairGunCustomer();
	void SpawnSavedGunAtCounter(Ref<SceneObject> gun);

	bool OnCashierInteract() override;

protected:
	std::string WhatLessonsForbid() const override;
	bool CanPlayerLeave() override;
	void OnPlayerEntered() override;
	void OnPlayerLeaving() override;

private:
	Ref<GunShopCustomer> Owner() const; // the customer at the counter
	Ref<SceneObject> FreePlace() const;
	static void PutAt(Ref<SceneObject> gun, Ref<SceneObject> point);
};
