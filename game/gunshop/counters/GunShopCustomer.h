#pragma once
#include "game/business/customers/RackShopper.h"
#include "game/gunshop/shop/GunShopitem.h"

class CustomerPickableGunRack;
struct CustomerRepairOrder;

// A customer of the gun shop: walks from rack to rack for toys and pays for them, or brings a broken toy and comes back for it.
class GunShopCustomer : public RackShopper {
public:
	float FIELD(repairPay) = 1.4f; // the customer pays this many times the price of the new parts
	int FIELD(customerID) = 0; // index of the customer's look in the manager's list

	std::vector<Shared<GunShopitem>> customerWishList;
	Shared<CustomerRepairOrder> customerRepairOrder;

	void BeginVisit() override;
	void OnArrived() override;
	void OnAtCounter() override;
	std::vector<CartItem> LayOutCart() override;
	void OnAcceptCheckoutCustomer(bool isCashier) override;

	void OnAcceptGunShopRepairCustomer(bool isCashier);
	void OnRejectGunShopRepairCustomer();
	void FetchRepairedGun(Ref<CustomerPickableGunRack> rack, int place);

protected:
	int CountWishes() const override { return int(customerWishList.size()); }
	Ref<SceneObject> PlaceBefore(int wish) const override;

private:
	void GunPickWithDelay();
	float CalculateRepairMoney() const;

	Ref<CustomerPickableGunRack> repairedGunRack;
	int repairedGunPlace = -1;
};
