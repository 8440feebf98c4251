#pragma once
#include "game/business/furniture/BusinessFurniture.h"

class GunShopRackShelf;

// A display rack: bought, set up anywhere and moved with all that stands on its shelves.
class GunShopRack : public BusinessFurniture {
public:
	std::vector<Ref<GunShopRackShelf>> FIELD(shelves);
	Ref<SceneObject> FIELD(rackCustomerPoint); // where a customer stands to take something

	double filledAt = -10; // when the last toy was put on it, in GameTime()

	int Id() const; // -1 until it stands for the first time
	bool IsStanding() const; // false: the player is moving it

	void OnHoverItems() override;
	void OnInteract() override;

protected:
	void OnJoin() override;
	void OnSetDown() override;
};
