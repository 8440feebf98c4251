#pragma once
#include "game/farm/pens/AnimalPen.h"

// A pen in which birds lay eggs, until maxEggsLimitInPen of them lie there.
class EggPen : public AnimalPen {
public:
	int FIELD(maxEggsLimitInPen) = 24;

	std::vector<int> penEggIds;

	void InitializeList() override;
	bool HandleProductionProgress() override;

	void RegisterEggInPen(int id);
	void RemoveEggFromPen(int id);
	bool IsPenHaveLimitToLayEgg() const { return int(penEggIds.size()) < maxEggsLimitInPen; }
};
