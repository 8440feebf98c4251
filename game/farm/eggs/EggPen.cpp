/*
 * Lists the numbers of the eggs lying in a pen, each once, and updates the progress bar when one
 * comes or goes.
 */
#include "game/farm/eggs/EggPen.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/ui/UIController.h"

REGISTER(EggPen)

void EggPen::InitializeList() {
	AnimalPen::InitializeList();
	penEggIds.clear();
}

void EggPen::RegisterEggInPen(int id) {
	if (Contains(penEggIds, id))
		return;
	penEggIds.push_back(id);
	UpdateGameProgressBar(true);
}

void EggPen::RemoveEggFromPen(int id) {
	if (std::erase(penEggIds, id) > 0)
		UpdateGameProgressBar(true);
}

bool EggPen::HandleProductionProgress() {
	// With a limit of 24, 23 eggs still return false; the 24th brings the message.
	if (IsPenHaveLimitToLayEgg())
		return false;
	ShowNeed(Format("Pen Full, Collect Eggs ({0}/{1}) In Crate", penEggIds.size(), maxEggsLimitInPen));
	return true;
}
