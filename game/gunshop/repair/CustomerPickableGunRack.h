#pragma once
#include "game/business/BusinessFurniture.h"

class AssembleGun;

// Still to come: the rack on which repaired guns wait for their owners.
class CustomerPickableGunRack : public BusinessFurniture {
public:
	Ref<SceneObject> FIELD(rackCustomerPoint);
	Ref<AssembleGun> GetGun(int /*place*/) const { return none; }
	void OnGunPickedByCustomer(int /*place*/) {}
};
