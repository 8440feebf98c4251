#pragma once
#include "Game.h"

#include "engine/core/Record.h"

#include <map>
#include <set>

struct GunShopitem;
struct ItemSavingProps;
struct OrderSaveableData;

// The same as Books for the toy shop: money only changes for toys, repairs and orders, and no toy is lost or doubled.
class ToyBooks {
public:
	explicit ToyBooks(std::string file) : file(std::move(file)) {}

	void Open();
	void Check();
	void Close();

private:
	struct Goods {
		int money = 0;
		int furniture = 0;
		int packed = 0; // toys in boxes and on carriers
		std::map<const GunShopitem*, float> shown;    // their prices
		std::set<const GunShopitem*> atTill;          // of them
		std::map<const ItemSavingProps*, int> ordered;
		std::map<const OrderSaveableData*, float> repairs; // what their owners will pay
		int partsOfSmith = 0;                               // what the gunsmith has put in, in money
		std::vector<AnyShared> kept;                        // so that nothing new gets the address of what is gone
	};
	static Goods Count();
	void KeepBills(Goods& now) const;
	static void Compare(const Goods& before, const Goods& now);
	static std::string Total();

	const std::string file;
	Goods last;
};
