#pragma once
#include "game/business/KnowsNextPage.h"

#include <string>

// A part of the farm, such as a pen. While the player is in it, a line tells what it needs, and the computer opens on the page that sells it.
class FarmPlace : public KnowsNextPage {
public:
	std::optional<ComputerPage> PageForPlayer() const override { return page; }

protected:
	void ShowNeed(const std::string& line, std::optional<ComputerPage> where = {}); // "": hides the line

private:
	std::optional<ComputerPage> page;
};
