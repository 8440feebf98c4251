#pragma once
#include "game/catalogue/CategoryName.h"

#include <optional>

// A page of the computer; in its store, also a category and its sub-category.
struct ComputerPage {
	int tab = 0; // a ComputerTab
	CategoryName category = CategoryName::Animal;
	int subCategory = 0;

	void Open() const;
};

// A place, such as a business or a pen, that tells which page of the computer the player needs next there.
class KnowsNextPage {
public:
	virtual ~KnowsNextPage() = default;
	virtual bool IsPlayerThere() const = 0;
	virtual std::optional<ComputerPage> PageForPlayer() const = 0; // none: the player needs none now
};
