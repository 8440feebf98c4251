#pragma once
#include "game/business/customers/RackShopper.h"
#include "game/farm/market/CustomerItemData.h"

// A customer who comes to the market for one thing, takes it from its rack, queues, pays and carries it home.
class FarmCustomer : public RackShopper {
public:
	std::vector<Shared<CustomerItemData>> customerWishList;
	Ref<SceneObject> basket;    // the part that holds what the customer has taken

	void OnCreated() override;
	void BeginVisit() override;
	void OnArrived() override;
	void OnAtCounter() override;
	std::vector<CartItem> LayOutCart() override;
	PaymentMethod ChoosePayment() override;
	void OnAcceptCheckoutCustomer(bool isCashier) override;
	void OnRejectRepairCustomer(bool isCashier); // sends the customer away; others can buy the wished item again

protected:
	int CountWishes() const override { return int(customerWishList.size()); }
	Ref<SceneObject> PlaceBefore(int wish) const override;

private:
	Routine TakeFromRack();
};
