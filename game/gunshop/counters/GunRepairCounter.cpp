/*
 * Takes a repair order from the customer's arrival to the toy's place on the counter.
 * OnReachAtRepairCounter remembers the customer and creates the order with its toy, and accepting
 * or refusing ends it. Both endings first copy the owner and clear customer, then deal with the
 * toy, and only then send the owner away. The lesson steps advance along the same path and decide
 * when the player may enter or leave.
 */
#include "game/gunshop/counters/GunRepairCounter.h"

#include "engine/core/Register.h"
#include "engine/physics/RigidBody.h"
#include "game/gunshop/counters/GunShopCustomer.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/repair/GunsRepairUI.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(GunRepairCounter)

static constexpr float toysApart = 0.2f; // metres
static const Lesson repairs{"RepairGun"}, firstOrder{"RepairGun", "CustomerServeAtRepairCounter"};

Ref<GunShopCustomer> GunRepairCounter::Owner() const {
	return customer.As<GunShopCustomer>();
}

// ---- showing a customer's order

void GunRepairCounter::OnReachAtRepairCounter(Ref<GunShopCustomer> owner) {
	customer = owner;
	owner->customerRepairOrder = GunsManager::instance->CreateCustomerOrder();
	const Ref<SceneObject> gun = owner->customerRepairOrder->repairGun;
	gun->PutUnder(none);
	PutAt(gun, customerGunPoint);
	gun->Find<AssembleGun>()->counter = this;
	firstOrder.Teach("RepairCustomerWait");
	// If the player already stands here, he entered before there was an order to show. Entering is
	// therefore repeated to open the repair screen.
	if (counterCamScript->IsServing() && !counterCamScript->IsGliding())
		OnPlayerEntered();
}

void GunRepairCounter::PutAt(Ref<SceneObject> gun, Ref<SceneObject> point) {
	gun->SetPosition(point->Position());
	gun->SetRotation(point->Rotation());
}

void GunRepairCounter::OnPlayerEntered() {
	GunShopCounter::OnPlayerEntered();
	if (!customer)
		return;
	firstOrder.Teach("InteractWithRepairCounter");
	IfThere(GunsRepairUI::instance)->DisplayRepairOrder(Owner()->customerRepairOrder);
}

void GunRepairCounter::OnPlayerLeaving() {
	GunShopCounter::OnPlayerLeaving();
	IfThere(GunsRepairUI::instance)->OnLeaveCounterDisableRepairPanel();
}

// ---- accepting and refusing orders

void GunRepairCounter::OnAcceptRepairGunCustomer(bool byCashier) {
	const Ref<GunShopCustomer> owner = Owner();
	const Ref<SceneObject> gun = owner->customerRepairOrder->repairGun;
	// From here on the counter has no order: OnCashierInteract returns false, so a cashier can't
	// accept the same toy twice.
	customer = none;
	gun->Find<AssembleGun>()->GunSettingOnAcceptOrder(Id(), owner);
	SpawnSavedGunAtCounter(gun);
	owner->OnAcceptGunShopRepairCustomer(byCashier);
	// A cashier's acceptance completes the whole first-order lesson at once; the player's is
	// reported as an event instead.
	if (byCashier)
		firstOrder.Complete();
	else
		Report(cashServedEvent);
}

void GunRepairCounter::OnRejectRepairGunCustomer() {
	const Ref<GunShopCustomer> owner = Owner();
	customer = none;
	Destroy(owner->customerRepairOrder->repairGun);
	owner->OnRejectGunShopRepairCustomer();
	firstOrder.BeginAnew(); // the lesson goes on with the next customer
}

// Returns the first place for accepted toys on which none lies. If all are taken, returns the first.
Ref<SceneObject> GunRepairCounter::FreePlace() const {
	const std::vector<Ref<AssembleGun>>& guns = GunsManager::instance->assembleGuns;
	// A toy 0.15 m from a place blocks it, one at 0.25 m doesn't. Empty entries in the list of
	// toys are skipped.
	for (const Ref<SceneObject>& place : onAcceptGunSpawnPos)
		if (std::none_of(guns.begin(), guns.end(), [&](const Ref<AssembleGun>& gun) { return gun && Distance(place->Position(), gun->Object()->Position()) < toysApart; }))
			return place;
	// At least one place has to be set up, as at(0) throws on an empty list.
	return onAcceptGunSpawnPos.at(0);
}

void GunRepairCounter::SpawnSavedGunAtCounter(Ref<SceneObject> gun) {
	PutAt(gun, FreePlace());
	// Physics takes over the toy from here, so it must already lie in its place.
	IfThere(gun->Find<RigidBody>())->isKinematic = false;
	gun->Find<AssembleGun>()->isGunPickable = true;
}

bool GunRepairCounter::OnCashierInteract() {
	if (!customer || !GunsManager::instance->CanAcceptOrder())
		return false;
	OnAcceptRepairGunCustomer(true);
	return true;
}

// ---- lessons

std::string GunRepairCounter::WhatLessonsForbid() const {
	// Once all repair lessons are done, nothing is forbidden. Before that, the selling lessons
	// come first, then the wait for the first customer; after his order, the counter stays closed
	// until the remaining repair steps are done.
	if (repairs.IsDone())
		return "";
	if (!Lesson{lessonArea}.IsDone())
		return "Serve Counter 1 Customers First!";
	if (firstOrder.IsDone())
		return followTutorial;
	return firstOrder.IsDone("RepairCustomerWait") ? "" : "Follow Tutorial Instructions! Wait For The Customer";
}

bool GunRepairCounter::CanPlayerLeave() {
	// Replaces the check of GunShopCounter: what counts here is the customer with an open order,
	// not the queue.
	if (!customer || firstOrder.IsDone())
		return true;
	Say("Follow Tutorial Steps!");
	return false;
}
