/*
 * Leads a customer through one of three errands. BeginVisit chooses by the counter his queue
 * belongs to: for a repair counter he queues at once, otherwise he gets a wish list and
 * RackShopper handles his way past the racks. FetchRepairedGun starts the third, collecting a
 * repaired toy. While that lasts, repairedGunRack is set, and OnArrived goes by it.
 */
#include "game/gunshop/counters/GunShopCustomer.h"

#include "engine/core/Register.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/counters/GunRepairCounter.h"
#include "game/gunshop/counters/GunShopCustomerManager.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/CustomerPickableGunRack.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/gunshop/shop/GunShopRack.h"
#include "game/shell/app/GameManager.h"

REGISTER(GunShopCustomer)

// ---- arriving and visiting racks

void GunShopCustomer::BeginVisit() {
	if (queue->Object()->FindAbove<GunRepairCounter>()) {
		arrivalText = "New Customer At Gun Shop Repairing Counter";
		JoinQueue();
		return;
	}
	customerWishList = GunShopManager::instance->CreateCustomersWishList();
	RackShopper::BeginVisit();
}

Ref<SceneObject> GunShopCustomer::PlaceBefore(int wish) const {
	const Ref<GunShopRack> rack = GunShopManager::instance->GetRack(customerWishList[std::size_t(wish)]->rackId);
	// The rack of a wish may not be found; the base class then gets none instead of a place.
	return rack ? rack->rackCustomerPoint : none;
}

void GunShopCustomer::OnArrived() {
	if (!repairedGunRack) {
		RackShopper::OnArrived();
		return;
	}
	FaceRack();
	CallAfter(secondsAtRack, &GunShopCustomer::GunPickWithDelay);
}

// ---- at a counter

void GunShopCustomer::OnAtCounter() {
	GunShopCustomerManager::instance->OnCustomerReachedToCounter();
	// The repair counter creates the order and its toy only now, on arrival; at other counters the
	// base class goes on with the checkout.
	if (const Ref<GunRepairCounter> repairs = GetTill().As<GunRepairCounter>())
		repairs->OnReachAtRepairCounter(this);
	else
		Shopper::OnAtCounter();
}

std::vector<CartItem> GunShopCustomer::LayOutCart() {
	std::vector<CartItem> cart;
	for (const Shared<GunShopitem>& item : customerWishList)
		cart.push_back({GunShopManager::SpawnToy(*item), item->sellingPrice});
	return cart;
}

void GunShopCustomer::OnAcceptCheckoutCustomer(bool isCashier) {
	const Ref<GunShopManager> shop = GunShopManager::instance;
	Shopper::OnAcceptCheckoutCustomer(isCashier);
	// The wish list must still be complete here, as it tells the shop which toys leave its stock.
	shop->RemoveItemsFromStore(customerWishList);
	shop->OnCustomerServeAtGunShopCounter();
	shop->UpdateGameProgressBar();
}

// ---- bringing a broken toy

void GunShopCustomer::OnAcceptGunShopRepairCustomer(bool isCashier) {
	if (!isCashier)
		ThankPlayer();
	LeaveQueue();
	Leave();
	GunShopManager::instance->OnCustomerServeAtGunShopCounter();
	GunShopManager::instance->UpdateGameProgressBar();
}

void GunShopCustomer::OnRejectGunShopRepairCustomer() {
	// A refused customer reacts as after a wrong checkout. He leaves the queue like an accepted
	// one.
	OnWrongCheckout();
	LeaveQueue();
	Leave();
	GunShopManager::instance->OnCustomerServeAtGunShopCounter();
}

// ---- fetching the repaired toy

void GunShopCustomer::FetchRepairedGun(Ref<CustomerPickableGunRack> rack, int place) {
	// Rack and place are set before walking, because OnArrived needs them to tell this errand from
	// shopping.
	repairedGunRack = rack;
	repairedGunPlace = place;
	WalkTo(rack->rackCustomerPoint);
}

void GunShopCustomer::GunPickWithDelay() {
	// Paying comes first, since the price is worked out from the toy that still stands in the
	// rack.
	Pay(CalculateRepairMoney(), "{0}$ Collected From Repaired Gun Customer");
	repairedGunRack->OnGunPickedByCustomer(repairedGunPlace);
	// Cleared before leaving, so that a later arrival isn't taken for one at this rack.
	repairedGunRack = none;
	Leave();
}

float GunShopCustomer::CalculateRepairMoney() const {
	int cost = 0;
	const Shared<OrderSaveableData> order = repairedGunRack->GetGun(repairedGunPlace)->orderSaveableData;
	// Parts from both lists are charged, but only those with strength above 0 and an entry in the
	// catalogue.
	for (const std::vector<Shared<GunPartSaveableData>>* parts : {&order->gunPartSaveableData, &order->gunPartSaveableDataRef})
		for (const Shared<GunPartSaveableData>& part : *parts)
			if (const Ref<ItemDatabase> entry = part->strength > 0 ? GameManager::instance->GetItem(part->Key()) : none)
				cost += entry->buyPrice;
	// Two charged parts at 100 and 50 cost 150; with the default repairPay of 1.4, the customer
	// pays 210.
	return float(cost) * repairPay;
}
