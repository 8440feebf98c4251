/*
 * Leads a customer from the wish list to the rack, the counter and the way out. Each wish is the
 * record of an item on a shelf: the customer walks to its rack, hides the item in the basket, and
 * the item reappears when the cart is laid out. The item's place stays taken throughout, so a
 * visit must end either with the sale, which removes the items from the market, or with a
 * rejection, which releases them. Both ends empty the list.
 */
#include "game/farm/market/FarmCustomer.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/market/FarmCustomerManager.h"
#include "game/farm/market/ICustomerRackItem.h"

REGISTER(FarmCustomer)

static constexpr float lookingSeconds = 0.9f, takeSeconds = 0.4f, sizeInBasket = 0.3f;
static constexpr float armLength = 2; // metres; a customer who stops farther away doesn't reach the rack

void FarmCustomer::OnCreated() {
	RackShopper::OnCreated();
	basket = Object()->Child("basket");
}

void FarmCustomer::BeginVisit() {
	// The list must exist before the visit begins, since the base class steers by the wishes in
	// it.
	customerWishList = FarmCustomerDataManager::instance->GenerateCustomerWishlist();
	RackShopper::BeginVisit();
}

// ---- at the rack

Ref<SceneObject> FarmCustomer::PlaceBefore(int wish) const {
	const Ref<CustomerRack> rack = FarmCustomerDataManager::instance->GetRack(customerWishList[std::size_t(wish)]->rackId);
	// The rack may be gone by now; none then means that there is no point to walk to.
	return rack ? rack->rackCustomerPoint : none;
}

void FarmCustomer::OnArrived() {
	if (Distance(Object()->Position(), targetPoint->Position()) < armLength)
		TakeFromRack();
	else
		OnRejectRepairCustomer(false); // the way to the rack is blocked
}

// Looks along the shelves, and puts the wished item into the basket.
Routine FarmCustomer::TakeFromRack() {
	FaceRack();
	Await(Seconds(lookingSeconds));
	const Ref<SceneObject> item = FarmCustomerDataManager::instance->GetItemOnRack(*customerWishList.at(std::size_t(wish)));
	// If the item is gone, the customer skips the taking but still goes on with the visit below.
	if (item) {
		IfThere(anim)->Trigger("take");
		basket->Activate();
		item->PutUnder(basket);
		ScaleTo(item, Vec3::All(sizeInBasket), takeSeconds);
		MoveLocal(item, {}, takeSeconds).With(Ease::InOutSine);
		Await(Seconds(takeSeconds));
		// Hidden once the shrinking is over, so the item doesn't vanish in mid-air.
		item->Find<ICustomerRackItem>()->HideItemVisually();
		StopTweens(item);
		// The item leaves the basket before the basket is switched off at the counter, and gets
		// its full size back for the cart. It isn't put back below the shelf, which is how the
		// shelf knows that a customer has it.
		item->PutUnder(none);
		item->SetLocalScale({1, 1, 1});
	}
	RackShopper::OnArrived();
}

// ---- at the counter

void FarmCustomer::OnAtCounter() {
	basket->Deactivate();
	FarmCustomerManager::instance->OnCustomerReachedToCounter();
	RackShopper::OnAtCounter();
}

std::vector<CartItem> FarmCustomer::LayOutCart() {
	std::vector<CartItem> cart;
	for (const Shared<CustomerItemData>& wish : customerWishList) {
		const Ref<SceneObject> item = FarmCustomerDataManager::instance->GetItemOnRack(*wish);
		if (const Ref<ICustomerRackItem> goods = item ? item->Find<ICustomerRackItem>() : none) {
			goods->ShowItemVisually();
			goods->DisableTheScript();
		}
		// An entry is added for each wish even if its item is missing; the price comes from the
		// record and doesn't need the object.
		cart.push_back({item, wish->sellingPrice});
	}
	return cart;
}

// Returns cash and card by turns. The first customer pays in cash, as the lesson tells.
PaymentMethod FarmCustomer::ChoosePayment() {
	// The parity of the served count decides: 0 gives cash, 1 card, 2 cash again.
	return FarmCustomerDataManager::instance->customersRelatedSaveData->customerServedCountAtCounter % 2 == 0 ? PaymentMethod::Cash : PaymentMethod::Card;
}

void FarmCustomer::OnAcceptCheckoutCustomer(bool isCashier) {
	const Ref<FarmCustomerDataManager> market = FarmCustomerDataManager::instance;
	// Items are found through the wishes, so each is told of its sale before the list is given
	// away below.
	for (const Shared<CustomerItemData>& wish : customerWishList)
		if (const Ref<SceneObject> item = market->GetItemOnRack(*wish))
			IfThere(item->Find<ICustomerRackItem>())->OnSellItemAtCounter();
	RackShopper::OnAcceptCheckoutCustomer(isCashier);
	// The exchange empties the customer's list while handing it over, so a later call can't
	// release or remove the same goods again.
	market->RemoveItemsFromStore(std::exchange(customerWishList, {}));
}

void FarmCustomer::OnRejectRepairCustomer(bool isCashier) {
	// The till has to be cleared just for a customer who got there; a blocked way to the rack ends
	// here too.
	if (visit == Visit::AtCounter)
		GetTill()->SendAway();
	// Gives the wished goods back to the market, as nothing was paid.
	FarmCustomerDataManager::instance->ReleaseWishlist(std::exchange(customerWishList, {}));
	basket->Deactivate();
	if (!isCashier)
		OnWrongCheckout();
	// Leaves the queue before walking off, so the customer no longer holds a place in it.
	LeaveQueue();
	Leave();
}
