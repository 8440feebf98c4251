#pragma once
#include "game/gunshop/counters/GunShopCounter.h"

class GunShopCustomer;

// Customers bring broken toys here. The player decides on the repair screen whether he takes one in; a cashier takes it as
// long as not too many are waiting.
class GunRepairCounter : public GunShopCounter {
public:
	Ref<SceneObject> FIELD(customerGunPoint);                  // where a customer lays it down
	std::vector<Ref<SceneObject>> FIELD(onAcceptGunSpawnPos); // where accepted ones wait for the player

	void OnHoverItems() override;
	void OnInteract() override;
	void OnReachAtRepairCounter(Ref<GunShopCustomer> owner);
	void OnAcceptRepairGunCustomer(bool byCashier = false);
	void OnRejectRepairGunCustomer();
	void SpawnSavedGunAtCounter(Ref<SceneObject> gun);

	bool OnCashierInteract() override;

protected:
	std::string WhatLessonsForbid() const override;
	bool MayLeave() override;
	void OnPlayerThere() override;
	void OnPlayerLeaves() override;

private:
	Ref<GunShopCustomer> Owner() const; // who is at the counter
	Ref<SceneObject> FreePlace() const;
	static void PutAt(Ref<SceneObject> gun, Ref<SceneObject> point);
};
