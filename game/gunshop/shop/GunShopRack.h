#pragma once
#include "game/business/furniture/BusinessFurniture.h"

class GunShopRackShelf;

// A display rack for toys, which works wherever the player sets it up. Toys on its shelves move with it.
class GunShopRack : public BusinessFurniture {
public:
	std::vector<Ref<GunShopRackShelf>> FIELD(shelves);
	Ref<SceneObject> FIELD(rackCustomerPoint); // where a customer stands to take something

	int Id() const; // -1 until it stands for the first time
	bool IsStanding() const; // false: it lies about, or the player is moving it

	void OnHoverItems() override;
	void OnInteract() override;

protected:
	void OnJoin() override;
	void OnSetDown() override;
};
