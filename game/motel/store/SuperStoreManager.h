#pragma once
#include "game/FutureManager.h"
#include "game/ui/LessonTargets.h"

// Still to come: the supermarket beside the motel.
class SuperStoreManager : public FutureManager<SuperStoreManager>, public LessonTargets {
public:
	Routine InitializeStoreData() { co_return; }
	bool OnPurchaseSuperStore() { return false; }
	void OpenMarketDoors() {}
	void OnRemoveStoreWood() {}
	virtual Ref<SceneObject> GetRackById(const std::vector<std::string>&, bool) const { return none; }
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override {
		if (kind == "StoreRack")
			target = GetRackById(ids, true);
	}
};
