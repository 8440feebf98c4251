#pragma once
#include "game/shell/app/GameManager.h"

// Events whose names stand in content. What has none isn't counted.
inline void Report(const std::string& event) {
	if (!event.empty())
		GameManager::instance->CallFireBase(event);
}

// Counts what happens often, and tells only every tenth time: "CusServe_{0}" with the number of those before.
inline void ReportEveryTenth(const std::string& event, int& total, const std::string& parameter = "") {
	if (total % 10 == 0)
		GameManager::instance->CallFireBase(Format(event, total), parameter, parameter.empty() ? 1 : total);
	total++;
}
