#pragma once
#include "game/shell/app/GameManager.h"

// Events whose names stand in content. What has none isn't counted.
inline void Report(const std::string& event) {
	if (!event.empty())
		GameManager::instance->CallFireBase(event);
}
