#pragma once
#include "game/FutureManager.h"
#include "game/progression/tutorial/LessonTargets.h"

// Still to come: the farm, with a register of all its tanks, racks, crates and coops.
class FarmManager : public FutureManager<FarmManager>, public LessonTargets {
public:
	Routine InitializeFarmData() { co_return; }
	virtual Ref<SceneObject> GetFirstItemWithComponent(const std::string&, const std::string&) const { return none; }
	virtual Ref<SceneObject> GetFirstEggCrateWithEggs() const { return none; }
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override; // FarmLessons.cpp
};
