/*
 * Compares three views of the farm: the player's money, the save records and the objects in the
 * scene. Open() takes the first count and, if an earlier run left a file, compares the totals with
 * it. Each Check() then compares the money with the count from the call before, so Open() has to
 * come first; otherwise the first comparison would start from zero money. The walks over all eggs
 * and crates are done only in some of the calls. A mismatch is thrown as a Fault, which ends
 * random play.
 */
#include "Books.h"

#include "engine/data/Files.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/animals/Coop.h"
#include "game/farm/eggs/Egg.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/eggs/EggManager.h"
#include "game/farm/eggs/EggPen.h"
#include "game/farm/eggs/Incubator.h"
#include "game/farm/eggs/SellMachine.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/pens/PensManager.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/security/ThiefManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameManager.h"

#include <cmath>
#include <sstream>

static void Expect(bool isTrue, const std::string& expected, const std::string& found) {
	if (!isTrue)
		throw Fault(expected, found);
}

// ---- money

Books::Goods Books::Count() {
	Goods goods;
	goods.money = PlayerDataManager::instance->playerData->playerCoin;
	// An egg counts only while EggManager still knows its id. Once it doesn't, the egg is missing
	// from the next count and so is taken as sold, even if its crate still lists it.
	for (const Ref<SceneObject>& object : FarmManager::instance->GetContainersOfType(FarmContainerType::SellMachine))
		for (const SellMachinePlacementSlot& slot : object->Find<SellMachine>()->GetAllSlots())
			for (const Ref<Egg>& egg : slot.placedCrate ? slot.placedCrate->GetStoredEggs() : std::vector<Ref<Egg>>())
				if (EggManager::instance->GetEgg(egg->eggSaveData->eggUniqueId))
					goods.eggsInMachines[egg->eggSaveData->eggUniqueId] = egg->GetEggData()->sellPrice;
	for (const Shared<CustomerItemData>& item : FarmCustomerDataManager::instance->customersRelatedSaveData->placedItems) {
		goods.inMarket[&*item] = item->sellingPrice;
		goods.kept.push_back(item);
	}
	// Only things that are still in their box count as ordered. Unpacking one removes its entry,
	// which does no harm, because CompareMoney() looks for new entries here and not for missing
	// ones.
	for (const Shared<ItemSavingProps>& item : ItemsSavingManager::instance->saveData->savedItems)
		if (item->isInBox) {
			goods.ordered[&*item] = GameManager::instance->GetItem(item->Key())->buyPrice;
			goods.kept.push_back(item);
		}
	return goods;
}

// Sums the prices of those entries of the first map whose key the second one lacks. With the older
// count first, this gives what has left; with the newer count first, what has come.
template<class Key, class Price>
static float PriceOfMissing(const std::map<Key, Price>& goods, const std::map<Key, Price>& in) {
	float sum = 0;
	for (const auto& [key, price] : goods)
		sum += in.contains(key) ? 0 : float(price);
	return sum;
}

void Books::CompareMoney(const Goods& before, const Goods& now) {
	// If eggs worth 12.5 and market goods worth 3.2 are gone and a box for 5 is new, others is 4 -
	// 5 = -1. The money must then change by 12 - 1 = 11, or by 25 - 1 = 24 if the eggs brought
	// double.
	const float eggs = PriceOfMissing(before.eggsInMachines, now.eggsInMachines), sold = PriceOfMissing(before.inMarket, now.inMarket);
	const int bought = int(PriceOfMissing(now.ordered, before.ordered)), others = int(std::ceil(sold)) - bought, change = now.money - before.money;
	// While thieves are about, goods may vanish unpaid, so too little money proves nothing. Too
	// much money is still checked.
	if (change < int(eggs) + others && !ThiefManager::AllThievesGone())
		return;
	Expect(change == int(eggs) + others || change == int(eggs * 2) + others, Format("{0} for eggs, {1} for other goods, and {2} paid", eggs, sold, bought), Format("{0} more money", change));
}

// ---- things

void Books::CheckEggs() {
	const Ref<EggManager> eggs = EggManager::instance;
	std::map<int, int> inPens;
	for (const Shared<EggSaveData>& record : eggs->eggsSaveableData->eggsSaveData) {
		const std::string name = Format("egg {0}", record->eggUniqueId);
		const Ref<SceneObject> object = eggs->GetEgg(record->eggUniqueId);
		// This has to be the first check, because the ones below use the object without asking
		// again whether it exists.
		Expect(object && object->Find<Egg>()->eggSaveData == record, name, "only its record");
		const EggLocationData& location = record->eggLocation;
		// Counts the record for its pen whatever its state, to compare with the pens' own lists
		// below.
		inPens[location.penId]++;
		if (record->IsIn(EggState::InCrate))
			Expect(object->FindAbove<EggCrate>() && object->FindAbove<EggCrate>()->rackItemSaveData->uniqueId == location.onPlaceItemUniqueId, name + " in its crate", "it elsewhere");
		else if (record->IsIn(EggState::InNest))
			Expect(bool(object->FindAbove<Coop>()), name + " in a coop", "it elsewhere");
		else if (record->IsIn(EggState::Incubating))
			Expect(bool(object->FindAbove<Incubator>()), name + " in an incubator", "it elsewhere");
		else
			Expect(!object->FindAbove<EggCrate>() && !object->FindAbove<Coop>() && !object->FindAbove<Incubator>(), name + " free", "it in " + (object->Parent() ? object->Parent()->name : ""));
	}
	// For a pen without any record, inPens gives 0, so an empty list passes and one with leftover
	// ids fails.
	for (const Ref<PenZone>& zone : PensManager::instance->allPens)
		if (const Ref<EggPen> pen = zone.As<EggPen>())
			Expect(int(pen->penEggIds.size()) == inPens[pen->penID], Format("{0} eggs in pen {1}", inPens[pen->penID], pen->penID), Format("{0} listed there", pen->penEggIds.size()));
	// The loops above start from records and can't notice an egg in the scene that has none, but
	// this count does. Eggs marked as destroyed, or lying in a crate so marked, can still be found
	// in the scene and are left out.
	int there = 0;
	for (const Ref<Egg>& egg : Scene()->FindAllBelow<Egg>()) {
		const Ref<EggCrate> crate = egg->Object()->FindAbove<EggCrate>();
		there += !egg->objectDestroyed && !(crate && crate->objectDestroyed);
	}
	Expect(there == int(eggs->eggsSaveableData->eggsSaveData.size()), Format("{0} eggs as in the books", eggs->eggsSaveableData->eggsSaveData.size()), ToText(there));
}

void Books::CheckCrates() {
	const Ref<FarmManager> farm = FarmManager::instance;
	int booked = 0, there = 0;
	for (const Shared<RackItemSaveData>& record : farm->rackItemsSaveableData->items) {
		// The same list also holds records of other categories, which have no EggCrate to compare
		// with.
		if (CategoryName(record->catId) != CategoryName::Packaging)
			continue;
		booked++;
		const std::string name = Format("crate {0}", record->uniqueId);
		const Ref<SceneObject> object = farm->GetCrate(record->uniqueId);
		Expect(object && object->Find<EggCrate>()->rackItemSaveData == record, name, "only its record");
		Expect(record->fillSize == object->Find<EggCrate>()->GetEggCount(), Format("{0} with {1} eggs", name, record->fillSize), ToText(object->Find<EggCrate>()->GetEggCount()));
		if (record->itemLocationType == int(ItemLocationType::InRack))
			Expect(farm->GetRack(record->containerId)->Find<StoreRack>()->GetItemInShelf(record->containerShelfId, record->containerShelfIndexPosId) == object, name + " on its shelf", "it elsewhere");
		else
			Expect(!object->FindAbove<StoreRack>(), name + " outside of racks", "it on one");
		if (record->itemLocationType == int(ItemLocationType::InSellMachine))
			Expect(bool(object->FindAbove<SellMachine>()), name + " in a machine", "it elsewhere");
	}
	// Each market item for which IsBoughtItem() holds stands for one more crate in the scene.
	// Without these, the booked number would be too small.
	for (const Shared<CustomerItemData>& item : FarmCustomerDataManager::instance->customersRelatedSaveData->placedItems)
		booked += item->IsBoughtItem();
	for (const Ref<EggCrate>& crate : Scene()->FindAllBelow<EggCrate>())
		there += !crate->objectDestroyed;
	Expect(there == booked, Format("{0} crates as in the books", booked), ToText(there));
}

void Books::Check() {
	const Goods now = Count();
	// The new count replaces the old one only if the comparison passes, as a Fault leaves before
	// that line.
	CompareMoney(last, now);
	last = now;
	// Counts up after the test, so the walks over the scene run in calls 1, 51, 101 and so on.
	if (frames++ % 50 == 0) {
		CheckEggs();
		CheckCrates();
	}
}

// ---- over a restart

std::string Books::Total() {
	// Eggs and animals share one number, so an egg that becomes an animal doesn't change it. It
	// must stay last in the text, because Open() cuts it off there to allow it some growth.
	const std::size_t life = EggManager::instance->eggsSaveableData->eggsSaveData.size() + AnimalManager::instance->animalsSaveableData->animalsSaveData.size();
	return Format("{0} {1} {2} {3} {4}", Count().money, ItemsSavingManager::instance->saveData->savedItems.size(), FarmManager::instance->rackItemsSaveableData->items.size(),
		FarmCustomerDataManager::instance->customersRelatedSaveData->placedItems.size(), life);
}

void Books::Open() {
	last = Count();
	std::string before;
	// Without a file there was no earlier run to compare with, and the count just taken is enough.
	if (!ReadFile(file, before))
		return;
	// Cuts at the last space: "500 12 3 4 20" becomes "500 12 3 4", which must match exactly, and
	// the number 20. std::stoi skips the space in front of it.
	const auto split = [](const std::string& text) { return std::pair(text.substr(0, text.rfind(' ')), std::stoi(text.substr(text.rfind(' ')))); };
	const auto [goodsBefore, lifeBefore] = split(before);
	const auto [goods, life] = split(Total());
	Expect(goods == goodsBefore && life >= lifeBefore && life <= lifeBefore + 3, "money, things, crates and bottles, market goods, eggs and animals as before the restart: " + before, Total()); // hens may lay up to three eggs meanwhile
}

void Books::Close() { WriteFile(file, Total()); }
