/*
 * Brings guests in, has them served or sent away at the counter, and works out what cooks and
 * waiters still have to do. No list of orders is stored: Orders builds it afresh from the active
 * guests, and the other methods strike one entry for each tray or machine that already covers one.
 * Duplicates matter, since two guests who want the same recipe need two burgers. Accepting relies
 * on WhyNotAccept, which makes sure that BeServed finds a tray or a waiting place.
 */
#include "game/cafe/service/CafeCustomerManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/business/CafePanels.h"
#include "game/cafe/machines/BurgerMachine.h"
#include "game/cafe/service/CafeCustomer.h"
#include "game/cafe/service/CafeDeliveryCounter.h"
#include "game/cafe/service/CafeTray.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/staff/Employee.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(CafeCustomerManager)

void CafeCustomerManager::OnCreated() {
	instance = this;
}

bool CafeCustomerManager::TrySpawnCustomer() {
	const Ref<CounterQueue> queue = FindQueue(queues);
	const int recipe = CafeManager::instance->GetCustomerOrderOfRecipe();
	// Checked before spawning, so that no guest comes in without a queue to stand in or a recipe
	// to order.
	if (!queue || recipe < 0)
		return false;
	SpawnCustomer(queue)->Find<CafeCustomer>()->Order(recipe);
	return true;
}

// ---- at the counter

Ref<CafeCustomer> CafeCustomerManager::GetCustomerAtCounter() const {
	return CustomerAtCounter<CafeCustomer>(*queues.at(0));
}

std::string CafeCustomerManager::WhyNotAccept() const {
	const Ref<CafeCustomer> guest = GetCustomerAtCounter();
	if (!guest)
		return "No customer available!";
	// FindTray only looks; the tray is claimed later, when BeServed calls IsMatchRecipe.
	const bool canGo = CafeManager::instance->cafeDeliveryCounter->FindTray(guest->recipeID) >= 0 || cafeWaitingPoint->GetEmptyCounterPoint() >= 0;
	return canGo ? "" : "First Serve The Waiting Customer!";
}

void CafeCustomerManager::OnAcceptCustomerInQueue(bool byPlayer) {
	if (const std::string reason = WhyNotAccept(); !reason.empty()) {
		Say(reason);
		return;
	}
	CafePanels::instance->ResetDataInCafeCashCounterPanel();
	// BeServed takes the guest out of the queue, so the guest is looked up before that and not
	// needed below.
	GetCustomerAtCounter()->BeServed();
	if (byPlayer) {
		SoundController::instance->OnPlayInteractionSound({"order_bell"});
		EarnXP(checkInXp, true);
	}
	ReportEveryTenth("CafeCusServe_{0}", totalAllotedCustomers, "accept");
	CafeManager::instance->CheckProgress(false);
}

void CafeCustomerManager::OnRejectCustomerInQueue() {
	const Ref<CafeCustomer> guest = GetCustomerAtCounter();
	if (!guest) {
		Say("No customer available!");
		return;
	}
	CafePanels::instance->ResetDataInCafeCashCounterPanel();
	guest->OnRejectCustomerAtQueue();
	ReportEveryTenth("CafeCusDcline_{0}", totalDeclinedCustomers, "declined");
}

// ---- orders

std::vector<int> CafeCustomerManager::Orders(bool onlyAccepted) const {
	std::vector<int> orders;
	// The list can hold empty entries, hence the test of the object before its guest is looked
	// for.
	for (const Ref<SceneObject>& object : activeCustomers)
		if (const Ref<CafeCustomer> guest = object ? object->Find<CafeCustomer>() : none)
			if (guest->orderState == OrderState::Accepted || (!onlyAccepted && guest->orderState == OrderState::Wanted))
				orders.push_back(guest->recipeID);
	return orders;
}

// Removes one order of this recipe, if there is one.
static void TakeOff(std::vector<int>& orders, int recipe) {
	if (const auto order = std::ranges::find(orders, recipe); order != orders.end())
		orders.erase(order);
}

std::vector<int> CafeCustomerManager::OpenOrders(bool onlyAccepted) const {
	std::vector<int> orders = Orders(onlyAccepted);
	// Each tray that isn't loose covers one order at most: orders 1, 1, 4 with trays 1 and 5 leave
	// 1, 4. Tray 5 matches nothing and is passed over.
	for (const Ref<CafeTray>& tray : CafeManager::instance->trays)
		if (!tray->IsLoose())
			TakeOff(orders, tray->recipeId);
	return orders;
}

bool CafeCustomerManager::IsSpareReady(int recipe) const {
	const auto isReady = [recipe](const Ref<CafeTray>& tray) { return !tray->IsLoose() && tray->recipeId == recipe; };
	// Counts orders that aren't accepted yet, too. Two trays for two orders are no spare; a third
	// one is.
	return std::ranges::count_if(CafeManager::instance->trays, isReady) > std::ranges::count(Orders(false), recipe);
}

std::vector<int> CafeCustomerManager::OrdersToCook() const {
	std::vector<int> orders = OpenOrders(true);
	// A chef's burger covers one order while it is being built, so two machines don't cook for the
	// same guest. A recipeOfChef that matches no order changes nothing.
	for (const Ref<BurgerMachine>& machine : CafeManager::instance->Furniture<BurgerMachine>())
		TakeOff(orders, machine->recipeOfChef);
	return orders;
}

int CafeCustomerManager::FindCurrentRecipe() const {
	const std::vector<int> orders = OrdersToCook();
	return orders.empty() ? -1 : orders.front();
}

Ref<CafeTray> CafeCustomerManager::FindTrayToServe(Ref<Employee> waiter) const {
	const Ref<CafeManager> cafe = CafeManager::instance;
	std::vector<int> orders = Orders(true);
	// First strikes the orders that a reserved tray or one on the counter will fill. This must be
	// finished before the search below, because such a tray may come later in the list than one at
	// a machine. With orders 2, 2 and one tray of recipe 2 on the counter, one order is left, and
	// a tray of that recipe at a machine is returned.
	for (const Ref<CafeTray>& tray : cafe->trays)
		if (tray->IsReserved() || cafe->cafeDeliveryCounter->SlotOf(tray) >= 0)
			TakeOff(orders, tray->recipeId);
	for (const Ref<CafeTray>& tray : cafe->trays) {
		const bool canBeReached = !waiter || !waiter->IsOutOfReach(tray->Object());
		if (canBeReached && tray->IsFree() && tray->Object()->FindAbove<BurgerMachine>() && Contains(orders, tray->recipeId))
			return tray;
	}
	return none;
}

bool CafeCustomerManager::IsAnybodyWaiting() const {
	return std::ranges::any_of(activeCustomers, [](const Ref<SceneObject>& guest) { return guest && guest->Find<CafeCustomer>()->orderState == OrderState::Accepted; });
}
