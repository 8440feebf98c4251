#pragma once
#include "game/farm/pens/AnimalPen.h"

class ItemDatabase;

// A pen in which birds lay eggs, until as many lie there as it holds.
class EggPen : public AnimalPen {
public:
	int FIELD(maxEggsLimitInPen) = 24;

	std::vector<int> penEggIds;

	void InitializeList() override;
	bool HandleProductionProgress() override;

	void RegisterEggInPen(int id);
	void RemoveEggFromPen(int id);
	bool IsPenHaveLimitToLayEgg() const { return int(penEggIds.size()) < maxEggsLimitInPen; }

private:
	Ref<ItemDatabase> MissingCrates() const; // for the eggs that lie here; none: there are some
};
