#pragma once
#include "game/business/Shopper.h"
#include "game/gunshop/shop/GunShopitem.h"

class CustomerPickableGunRack;
struct CustomerRepairOrder;

// Somebody who walks from rack to rack, takes toys and pays for them; or brings a broken one, and comes back for it.
class GunShopCustomer : public Shopper {
public:
	int FIELD(customerID) = 0; // this look's place in the manager's list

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

private:
	void MoveToRack();
	void GunPickWithDelay();
	float CalculateRepairMoney() const;

	int rackTraverseCount = -1; // the wish for which it walks
	Ref<CustomerPickableGunRack> repairedGunRack;
	int repairedGunPlace = -1;
};
