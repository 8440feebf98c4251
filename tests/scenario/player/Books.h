#pragma once
#include "Game.h"

#include "engine/core/Record.h"

#include <map>

struct CustomerItemData;
struct ItemSavingProps;

// Keeps books on the farm during a random game. Fails if money changes without a sale or purchase in the same moment (unless
// there are thieves), if a thing is in two places, or if the save doesn't match the scene.
class Books {
public:
	explicit Books(std::string file) : file(std::move(file)) {}

	void Open();  // fails if the totals differ from those at Close(), before a restart
	void Check(); // after each frame
	void Close();

private:
	struct Goods {
		int money = 0;
		std::map<int, float> eggsInMachines; // their prices
		std::map<const CustomerItemData*, float> inMarket;
		std::map<const ItemSavingProps*, int> ordered;
		std::vector<AnyShared> kept; // keeps the records alive, so that no new one gets the address of an old one
	};
	static Goods Count();
	static void CompareMoney(const Goods& before, const Goods& now);
	static void CheckEggs();
	static void CheckCrates();
	static std::string Total();

	const std::string file;
	Goods last;
	int frames = 0;
};
