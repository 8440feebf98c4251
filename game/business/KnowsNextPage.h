#pragma once
#include "game/catalogue/CategoryName.h"

#include <optional>

// A page of the computer, and in the store what is sold there.
struct ComputerPage {
	int tab = 0; // a ComputerTab
	CategoryName category = CategoryName::Animal;
	int subCategory = 0;

	void Open() const;
};

// A place where the player may need the computer for what comes next: a business, a pen.
class KnowsNextPage {
public:
	virtual ~KnowsNextPage() = default;
	virtual bool IsPlayerThere() const = 0;
	virtual std::optional<ComputerPage> PageForPlayer() const = 0; // none: he needs none now
};
