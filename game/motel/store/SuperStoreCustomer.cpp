/*
 * Ties a shopper's visit to the supermarket's stock. The wish list made in BeginVisit() is his
 * reservation: it guides him from rack to rack and fills the cart at the till. It ends in one of
 * two ways, sold at checkout or offered again when he is destroyed.
 */
#include "game/motel/store/SuperStoreCustomer.h"

#include "engine/core/Register.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/progression/ChallengesManager.h"
#include "game/progression/GameObjectiveManager.h"

REGISTER(SuperStoreCustomer)

void SuperStoreCustomer::BeginVisit() {
	// Must come before the base visit, as CountWishes() and PlaceBefore() read this list.
	customerWishList = SuperStoreManager::instance->CreateCustomersWishList();
	RackShopper::BeginVisit();
}

// ---- at the racks

Ref<SceneObject> SuperStoreCustomer::PlaceBefore(int wish) const {
	const Ref<StoreRack> rack = SuperStoreManager::instance->GetRack(customerWishList[std::size_t(wish)]->rackId);
	return rack ? rack->rackCustomerPoint : none;
}

// ---- at the till

void SuperStoreCustomer::OnAtCounter() {
	RackShopper::OnAtCounter();
	SuperStoreManager::instance->OnCustomerReachedToCounter();
}

std::vector<CartItem> SuperStoreCustomer::LayOutCart() {
	std::vector<CartItem> cart;
	// A product that can't be spawned gets no cart entry and so no price, but it stays in the wish
	// list.
	for (const Shared<SuperStoreItems>& wish : customerWishList)
		if (const Ref<SceneObject> thing = SuperStoreManager::SpawnItem(*wish))
			cart.push_back({thing, wish->sellingPrice});
	return cart;
}

void SuperStoreCustomer::OnAcceptCheckoutCustomer(bool isCashier) {
	RackShopper::OnAcceptCheckoutCustomer(isCashier);
	// Empties the list in the same step, so that OnDestroyed() doesn't offer sold goods again.
	SuperStoreManager::instance->RemoveItemsFromStore(std::exchange(customerWishList, {}));
	if (isContestCustomer)
		IfThere(ChallengesManager::instance)->OnUpdateChallengeProgress("CT_4", 1);
	IfThere(GameObjectiveManager::instance)->OnPerformTask("SrvStoreCustmr");
}

// Frees what was reserved for a shopper who disappears before he has paid.
void SuperStoreCustomer::OnDestroyed() {
	if (const Ref<SuperStoreManager> store = customerWishList.empty() ? none : SuperStoreManager::instance)
		store->OfferAgain(customerWishList);
}
