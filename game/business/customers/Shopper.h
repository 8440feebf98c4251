#pragma once
#include "game/business/counter/Till.h"
#include "game/business/customers/Customers.h"

class Particles;

// A customer who pays at a till. Each business has a derived class, which decides what the customer buys. Templates derive from
// business/Shopper, which has the money, the card and the bag.
class Shopper : public Customers {
public:
	int FIELD(checkOutXP) = 7; // for the player, if he served the customer
	bool FIELD(canBoostXP) = false; // the XP booster doubles checkOutXP
	std::string FIELD(collectedText); // a toast when the customer pays, such as "{0}$ Collected"
	SoundName FIELD(helloSound);
	std::vector<SoundName> FIELD(happySounds); // one of them is played
	std::vector<SoundName> FIELD(unhappySounds);

	Ref<SceneObject> paymentCard, paymentCash, customerShoppingBag; // its children "card", "cash" and "bag"
	Ref<Particles> hearts; // shown when the customer thanks the player

	void OnCreated() override;
	void OnAtCounter() override;
	virtual std::vector<CartItem> LayOutCart() = 0;
	virtual PaymentMethod ChoosePayment(); // at random
	virtual void OnAcceptCheckoutCustomer(bool isCashier); // pays and leaves
	virtual void OnWrongCheckout();

	void HoldOut(PaymentMethod method);
	void PutAway();
	Ref<Till> GetTill() const { return queue->Object()->FindAbove<Till>(); }

protected:
	void ThankPlayer(); // with a happy sound and some XP

private:
	void GoHome();
	void SayOneOf(const std::vector<SoundName>& sounds) const;
	float bill = 0;
};
