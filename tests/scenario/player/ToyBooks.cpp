/*
 * Keeps accounts of the toy shop while it is played. Count takes stock of money, toys, orders and
 * repairs; Check compares a new stock with the last one, and explains each change of money by what
 * has vanished or appeared in between. Open has to come first, since it takes the stock that the
 * first Check starts from. Open and Close also carry the totals over a restart in a file. A
 * difference is thrown as a Fault.
 */
#include "ToyBooks.h"

#include "engine/data/Files.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/counters/GunShopCounter.h"
#include "game/gunshop/counters/GunShopCounterManager.h"
#include "game/gunshop/counters/GunShopCustomer.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameManager.h"

#include <cmath>

static constexpr int furniturePage = 1;
static constexpr float ownersPay = 1.4f; // times the price of the parts
static constexpr float smithsStrength = 100; // parts of this strength were put in by the gunsmith

static int PriceOf(const ItemKey& key) { return GameManager::instance->GetItem(key)->buyPrice; }

ToyBooks::Goods ToyBooks::Count() {
	Goods goods;
	goods.money = PlayerDataManager::instance->playerData->playerCoin;
	for (const Shared<GunShopitem>& toy : GunShopManager::instance->gunShopSaveableData->placedItems) {
		goods.shown[&*toy] = toy->sellingPrice;
		goods.kept.push_back(toy);
	}
	for (const Shared<ItemSavingProps>& item : ItemsSavingManager::instance->saveData->savedItems) {
		(item->subCatId == furniturePage ? goods.furniture : goods.packed) += item->itemCount;
		if (item->isInBox) {
			// A box costs one price, however many items it holds: a box of 6 for 50 counts as 50
			// money and 6 toys.
			goods.ordered[&*item] = PriceOf(item->Key());
			goods.kept.push_back(item);
		}
	}
	for (const Shared<OrderSaveableData>& order : GunsManager::instance->customersOrderSaveableData->orderSaveableData) {
		float& pay = goods.repairs[&*order];
		for (const std::vector<Shared<GunPartSaveableData>>* parts : {&order->gunPartSaveableData, &order->gunPartSaveableDataRef})
			for (const Shared<GunPartSaveableData>& part : *parts) {
				// A broken part earns nothing; a whole one with a price of 100 earns 140.
				pay += part->IsBroken() ? 0 : float(PriceOf(part->Key())) * ownersPay;
				goods.partsOfSmith += part->strength == smithsStrength ? PriceOf(part->Key()) : 0;
			}
		goods.kept.push_back(order);
	}
	return goods;
}

void ToyBooks::Compare(const Goods& before, const Goods& now) {
	float sold = 0, repaired = 0;
	// The parts of an order leave the sum together with the order. If it falls from 300 to 120,
	// that is no money back, so it counts as 0.
	int bought = 0, toysSold = 0, toysBought = 0, smith = std::max(0, now.partsOfSmith - before.partsOfSmith);
	// What is gone has been sold, at the price of the last stock, since the new one no longer
	// lists it.
	for (const auto& [toy, price] : before.shown)
		if (!now.shown.contains(toy)) {
			sold += price;
			toysSold++;
		}
	for (const auto& [order, pay] : before.repairs)
		repaired += now.repairs.contains(order) ? 0 : pay;
	for (const auto& [item, price] : now.ordered)
		if (!before.ordered.contains(item)) {
			bought += price;
			toysBought += item->subCatId == furniturePage ? 0 : item->itemCount;
		}

	// Toys and repairs are rounded up separately: 12.4 for toys and 140 for repairs, less 50 for
	// an order, make 13 + 140 - 50 = 103.
	const int expected = int(std::ceil(sold)) + int(std::ceil(repaired)) - bought - smith, change = now.money - before.money;
	if (change != expected)
		throw Fault(Format("{0} for toys, {1} for repairs, {2} paid for orders and {3} for the gunsmith's parts", sold, repaired, bought, smith), Format("{0} more money", change));
	// Boxes and shelves are counted together, so a toy that is unpacked changes nothing here.
	const int toys = now.packed + int(now.shown.size()) - before.packed - int(before.shown.size());
	if (toys != toysBought - toysSold)
		throw Fault(Format("{0} toys bought and {1} sold", toysBought, toysSold), Format("{0} more toys", toys));
}

// Keeps the prices of toys at a till: a customer pays what they cost on arriving there.
void ToyBooks::KeepPricesAtTill(Goods& now) const {
	for (const Ref<GunShopCounter>& counter : GunShopCounterManager::instance->gunShopPosCounters)
		if (const Ref<GunShopCustomer> customer = counter->customer.As<GunShopCustomer>())
			for (const Shared<GunShopitem>& toy : customer->customerWishList) {
				now.atTill.insert(&*toy);
				// The first stock at the till still takes the current price; later ones copy it.
				// If it was 30 and the tag then goes to 50, it stays 30.
				if (last.atTill.contains(&*toy))
					now.shown[&*toy] = last.shown.at(&*toy);
			}
}

void ToyBooks::Check() {
	Goods now = Count();
	// Has to happen before Compare and before last is replaced, because it reads the prices from
	// there.
	KeepPricesAtTill(now);
	Compare(last, now);
	last = now;
}

// ---- over a restart

std::string ToyBooks::Total() {
	const Goods goods = Count();
	return Format("{0} {1} {2} {3} {4}", goods.money, goods.packed + int(goods.shown.size()), goods.furniture, goods.repairs.size(),
		GunsManager::instance->playerGunPartSaveableData->playerGunParts.size());
}

void ToyBooks::Open() {
	last = Count();
	std::string before;
	// Without a file there is nothing to compare, as in the first process.
	if (ReadFile(file, before) && before != Total())
		throw Fault("money, toys, furniture, repairs and parts as before the restart: " + before, Total());
}

void ToyBooks::Close() { WriteFile(file, Total()); }
