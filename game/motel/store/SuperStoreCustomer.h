#pragma once
#include "game/business/customers/RackShopper.h"
#include "game/motel/store/SuperStoreSavableData.h"

// A shopper of the supermarket, with a list of what he wants. The goods stay on their shelves until he has paid.
class SuperStoreCustomer : public RackShopper {
public:
	bool FIELD(isContestCustomer) = false;

	std::vector<Shared<SuperStoreItems>> customerWishList; // reserved for this shopper

	void OnDestroyed() override;
	void BeginVisit() override;
	void OnAtCounter() override;
	std::vector<CartItem> LayOutCart() override;
	void OnAcceptCheckoutCustomer(bool isCashier) override;

protected:
	int CountWishes() const override { return int(customerWishList.size()); }
	Ref<SceneObject> PlaceBefore(int wish) const override;
};
