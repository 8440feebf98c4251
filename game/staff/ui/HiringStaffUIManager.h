#pragma once
#include "game/FutureManager.h"

// Still to come: the page on which workers are hired.
class HiringStaffUIManager : public FutureManager<HiringStaffUIManager> {
public:
	Ref<SceneObject> FetchEmployeeDynamicBtn(const std::vector<std::string>&) const { return none; }
};
