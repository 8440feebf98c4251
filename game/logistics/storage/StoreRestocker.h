#pragma once
#include "game/staff/Carrier.h"

class StoreRack;

// Fills the racks of a store: fetches a box or a pack for which a rack has room, and empties it onto the shelves.
class StoreRestocker : public Carrier {
public:
	void UnRegisterWithWorkManager() override;

protected:
	void LookForWork() override;
	Routine Job() override;

private:
	bool TakeGoods(Ref<SceneObject> thing);
	void Reserve(Ref<SceneObject> thing);

	Ref<SceneObject> goods;
	Ref<StoreRack> rack;
};
