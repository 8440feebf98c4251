/*
 * Shows a need and remembers its page; a call without a page forgets the previous one.
 */
#include "game/farm/hub/FarmPlace.h"

#include "game/ui/UIController.h"

void FarmPlace::ShowNeed(const std::string& line, std::optional<ComputerPage> where) {
	page = where;
	UIController::instance->UpdateGameProgressText(!line.empty(), line);
}
