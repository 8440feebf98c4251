#pragma once
#include "game/FutureManager.h"

// Still to come: the supermarket beside the motel.
class SuperStoreManager : public FutureManager<SuperStoreManager> {
public:
	Routine InitializeStoreData() { co_return; }
	bool OnPurchaseSuperStore() { return false; }
	void OpenMarketDoors() {}
	void OnRemoveStoreWood() {}
	virtual Ref<SceneObject> GetRackById(const std::vector<std::string>&, bool) const { return none; }
};
