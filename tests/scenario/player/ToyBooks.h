#pragma once
#include "Game.h"

#include "engine/core/Record.h"

#include <map>
#include <set>

struct GunShopitem;
struct ItemSavingProps;
struct OrderSaveableData;

// Keeps books like Books, for the toy shop: money only changes for toys, repairs and orders, and no toy is lost or doubled.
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
		std::map<const GunShopitem*, float> shown;    // toys on the shelves, with their prices
		std::set<const GunShopitem*> atTill;          // those of `shown` that a customer at a till is buying
		std::map<const ItemSavingProps*, int> ordered;
		std::map<const OrderSaveableData*, float> repairs; // with the money that their owners will pay
		int partsOfSmith = 0;                               // price of all parts that the gunsmith has put in
		std::vector<AnyShared> kept;                        // keeps the records alive, so that no new one gets the address of an old one
	};
	static Goods Count();
	void KeepPricesAtTill(Goods& now) const;
	static void Compare(const Goods& before, const Goods& now);
	static std::string Total();

	const std::string file;
	Goods last;
};
