#pragma once
#include "game/business/KnowsNextPage.h"

#include <string>

// A part of the farm, such as a pen: a line above the game tells the player in it what it needs, and the computer opens where that is sold.
class FarmPlace : public KnowsNextPage {
public:
	std::optional<ComputerPage> PageForPlayer() const override { return page; }

protected:
	void ShowNeed(const std::string& line, std::optional<ComputerPage> where = {}); // "": it needs nothing

private:
	std::optional<ComputerPage> page;
};
