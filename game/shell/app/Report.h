#pragma once
#include "game/shell/app/GameManager.h"

// Reports an event to the analytics. "" does nothing, for events that content may leave out.
inline void Report(const std::string& event) {
	if (!event.empty())
		GameManager::instance->CallFireBase(event);
}

// Counts an event and reports every tenth, beginning with the first. {0} in its name, as in "CusServe_{0}", stands for the number of earlier events.
inline void ReportEveryTenth(const std::string& event, int& total, const std::string& parameter = "") {
	if (total % 10 == 0)
		GameManager::instance->CallFireBase(Format(event, total), parameter, parameter.empty() ? 1 : total);
	total++;
}
