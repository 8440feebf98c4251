#pragma once
#include "Game.h"

#include "engine/core/Record.h"

#include <map>
#include <set>

class UnlockSign;
struct ItemSavingProps;

// The same as Books for gym, laundry and cafe: money only comes from guests who were served, things that were sold and challenges
// that were met, and goes for what is bought at a sign; no basket is lost, and all food is eaten or still there.
class BeachBooks {
public:
	explicit BeachBooks(std::string file) : file(std::move(file)) {}

	void Open();
	void Check();
	void Close();

private:
	struct Goods {
		int money = 0, gymGuests = 0, laundryGuests = 0;
		int baskets = 0; // brought, and not yet handed over
		int food = 0;    // pieces in machines, crates and burgers
		std::map<const void*, int> burgers;           // their recipes
		std::map<const ItemSavingProps*, int> things; // what they are sold for
		std::vector<int> challenges;                  // how far they are
		std::set<UnlockSign*> unlocked;
		std::vector<AnyShared> kept;                  // so that nothing new gets the address of what is gone
	};
	static Goods Count();
	static void Compare(const Goods& before, const Goods& now);
	static std::string Total();

	const std::string file;
	Goods last;
	int frames = 0;
};
