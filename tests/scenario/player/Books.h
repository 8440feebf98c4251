#pragma once
#include "Game.h"

#include "engine/core/Record.h"

#include <map>

struct CustomerItemData;
struct ItemSavingProps;

// Keeps books on the farm while somebody plays: money only changes for goods that change hands in the same moment, unless
// thieves are about, each thing is in one place, and what is saved is what there is.
class Books {
public:
	explicit Books(std::string file) : file(std::move(file)) {}

	void Open();  // what was there when the game was quit is there again
	void Check(); // after each frame
	void Close();

private:
	struct Goods {
		int money = 0;
		std::map<int, float> eggsInMachines; // their prices
		std::map<const CustomerItemData*, float> inMarket;
		std::map<const ItemSavingProps*, int> ordered;
		std::vector<AnyShared> kept; // so that nothing new gets the address of what is gone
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
