#pragma once
#include "game/FutureManager.h"

// Still to come: the farm, with a register of all its tanks, racks, crates and coops.
class FarmManager : public FutureManager<FarmManager> {
public:
	Routine InitializeFarmData() { co_return; }
	virtual Ref<SceneObject> GetFirstItemWithComponent(const std::string&, const std::string&) const { return none; }
	virtual Ref<SceneObject> GetFirstEggCrateWithEggs() const { return none; }
};
