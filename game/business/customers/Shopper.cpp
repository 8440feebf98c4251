/*
 * Takes a customer through payment: at the counter the cart is summed into bill and handed to the
 * till, and on acceptance that bill is paid. The shopper keeps its place during a short farewell,
 * and only then do those behind move up. Thanks and XP are given only if no cashier served.
 */
#include "game/business/customers/Shopper.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "game/shell/SoundController.h"
#include "game/ui/Hud.h"

REGISTER(Shopper)

static constexpr float thanksSeconds = 1.1f;

void Shopper::OnCreated() {
	Customers::OnCreated();
	paymentCard = Object()->Child("card");
	paymentCash = Object()->Child("cash");
	customerShoppingBag = Object()->Child("bag");
	if (const Ref<SceneObject> child = Object()->Child("hearts"))
		hearts = child->Find<Particles>();
}

void Shopper::OnAtCounter() {
	const std::vector<CartItem> cart = LayOutCart();
	bill = 0;
	for (const CartItem& item : cart)
		bill += item.price;
	IfThere(anim)->Trigger("greet");
	GetTill()->PlaySound(helloSound);
	// Comes last, so that bill is complete before the till starts on the cart.
	GetTill()->AcceptCustomerWishList(this, cart);
}

PaymentMethod Shopper::ChoosePayment() {
	return RandomInt(0, 2) == 0 ? PaymentMethod::Card : PaymentMethod::Cash;
}

void Shopper::HoldOut(PaymentMethod method) {
	const Ref<SceneObject> held = method == PaymentMethod::Card ? paymentCard : paymentCash;
	held->Activate();
	Highlight(held, true);
	IfThere(anim)->SetFlag("pay", true);
}

void Shopper::PutAway() {
	// Both are put away, so the caller needn't know which one was held out.
	paymentCard->Deactivate();
	paymentCash->Deactivate();
	IfThere(anim)->SetFlag("pay", false);
}

void Shopper::OnAcceptCheckoutCustomer(bool isCashier) {
	IfThere(customerShoppingBag)->Activate();
	Pay(bill, collectedText);
	if (!isCashier) {
		IfThere(SoundController::instance)->OnPlayInteractionSound({"money_gain"});
		ThankPlayer();
	}
	IfThere(anim)->Trigger("greet");
	CallAfter(thanksSeconds, &Shopper::GoHome);
}

void Shopper::GoHome() {
	// LeaveQueue sets the visit to Errand and Leave sets it to Leaving. In the opposite order, the
	// customer wouldn't be destroyed at the exit.
	LeaveQueue();
	Leave();
}

void Shopper::ThankPlayer() {
	SayOneOf(happySounds);
	IfThere(hearts)->Restart();
	EarnXP(checkOutXP, canBoostXP);
}

void Shopper::OnWrongCheckout() {
	SayOneOf(unhappySounds);
}

void Shopper::SayOneOf(const std::vector<SoundName>& sounds) const {
	if (!sounds.empty())
		GetTill()->PlaySound(AnyOf(sounds));
}
