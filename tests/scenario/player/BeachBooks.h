#pragma once
#include "Game.h"

#include "engine/core/Record.h"

#include <map>
#include <set>

class UnlockSign;
struct ItemSavingProps;

// Keeps books like Books, for gym, laundry and cafe. Money comes only from served guests, sold things and finished challenges,
// and is spent only at signs. No basket is lost, and all food is eaten or still there.
class BeachBooks {
public:
	explicit BeachBooks(std::string file) : file(std::move(file)) {}

	void Open();
	void Check();
	void Close();

private:
	struct Goods {
		int money = 0, gymGuests = 0, laundryGuests = 0;
		int baskets = 0; // of customers who haven't got them back yet
		int food = 0;    // pieces in machines, crates and burgers
		std::map<std::uint64_t, int> burgers;         // the recipe of each tray, by its identity: a new tray may get the address of an eaten one
		std::map<const ItemSavingProps*, int> things; // with the money that selling them returns
		std::vector<int> challenges;                  // progress of each
		std::set<UnlockSign*> unlocked;
		std::vector<AnyShared> kept;                  // keeps the records alive, so that no new one gets the address of an old one
	};
	static Goods Count();
	static void Compare(const Goods& before, const Goods& now);
	static std::string Total();

	const std::string file;
	Goods last;
	int frames = 0;
};
