#pragma once
#include "game/FutureManager.h"
#include "game/progression/tutorial/LessonTargets.h"

// Still to come: knows and saves every egg.
class EggManager : public FutureManager<EggManager>, public LessonTargets {
public:
	Routine InitializeEggsData() { co_return; }
	virtual Ref<SceneObject> GetFirstEgg() const { return none; }
	void FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) override {
		if (const Ref<SceneObject> egg = kind == "Egg" ? GetFirstEgg() : none)
			target = egg;
	}
};
