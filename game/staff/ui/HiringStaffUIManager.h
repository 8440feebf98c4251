#pragma once
#include "game/FutureManager.h"
#include "game/progression/tutorial/LessonTargets.h"

// Still to come: the page on which workers are hired.
class HiringStaffUIManager : public FutureManager<HiringStaffUIManager>, public LessonTargets {
public:
	Ref<SceneObject> FetchEmployeeDynamicBtn(const std::vector<std::string>&) const { return none; }
	void FindLessonButton(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& button) override {
		if (kind == "Employee")
			button = FetchEmployeeDynamicBtn(ids);
	}
};
