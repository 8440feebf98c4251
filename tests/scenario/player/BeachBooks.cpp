/*
 * Checks that money, laundry baskets and food change only in ways that served guests, sales,
 * challenges and signs explain. Count takes a snapshot of the game, and Compare works out from two
 * of them what should have changed and throws a Fault if the game differs. Open must run before
 * the first Check, because it takes the snapshot that Check compares with and then replaces. Close
 * writes the totals to a file, and Open compares them after a restart.
 */
#include "BeachBooks.h"

#include "engine/core/SceneObject.h"
#include "engine/data/Files.h"
#include "game/business/UnlockSign.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/machines/CafeMachine.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/cafe/service/CafeTray.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/leisure/gym/GymManager.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/progression/ChallengesManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameManager.h"

static constexpr int gymFee = 10;
static constexpr float soldFor = 0.15f; // selling returns this share of the price
static constexpr int foodPage = 4;      // the subcategory of furniture that holds food

static int LayersOf(int recipe) { return int(CafeManager::instance->RecipeOf(recipe).requiredIngredients.size()); }

BeachBooks::Goods BeachBooks::Count() {
	Goods goods;
	goods.money = PlayerDataManager::instance->playerData->playerCoin;
	goods.gymGuests = GymManager::instance->gymSaveableData->customerServedCount;
	goods.laundryGuests = LaundaryManager::instance->laundarySaveableData->customerServed;
	goods.baskets = int(LaundaryManager::instance->laundaryBuckets.size());
	for (const Ref<CafeMachine>& machine : Scene()->FindAllBelow<CafeMachine>())
		for (const Ref<CafeMachineContainer>& container : machine->machineContainers)
			goods.food += container->Count();
	for (const Ref<CafeTray>& tray : CafeManager::instance->trays) {
		goods.burgers[tray.Identity()] = tray->recipeId;
		// The layers count as food too, so pieces that move from a container into a burger leave
		// the sum unchanged.
		goods.food += LayersOf(tray->recipeId);
	}
	for (const Shared<ItemSavingProps>& item : ItemsSavingManager::instance->saveData->savedItems) {
		const bool isFood = CategoryName(item->mainCatId) == CategoryName::Furniture && item->subCatId == foodPage;
		goods.food += isFood ? item->itemCount : 0;
		// A thing priced at 25 goes in with 3, since 3.75 is cut to a whole number. Food goes in
		// with 0, so a crate that disappears isn't taken for a sale.
		goods.things[&*item] = isFood ? 0 : int(float(GameManager::instance->GetItem(item->Key())->buyPrice) * soldFor);
		goods.kept.push_back(item);
	}
	for (const Ref<UnlockSign>& sign : Scene()->FindAllBelow<UnlockSign>())
		if (sign->isUnlocked)
			goods.unlocked.insert(sign.Get());
	for (const Challenge& challenge : ChallengesManager::instance->challenges)
		goods.challenges.push_back(challenge.currentValue);
	return goods;
}

// Returns the money that was paid at the sign; 0 if it took Vavod or ads.
static int PaidAt(UnlockSign& sign) {
	return sign.costsVavod || sign.adsWatched >= sign.AdsNeeded() ? 0 : sign.Price();
}

void BeachBooks::Compare(const Goods& before, const Goods& now) {
	int eaten = 0, burgers = 0, sold = 0, rewards = 0, bought = 0;
	for (const auto& [tray, recipe] : before.burgers)
		if (!now.burgers.contains(tray)) {
			burgers += CafeManager::instance->RecipeOf(recipe).productSellingPrice;
			eaten += LayersOf(recipe);
		}
	for (const auto& [thing, price] : before.things)
		sold += now.things.contains(thing) ? 0 : price;
	// A challenge whose progress went down since the last count is taken as finished and paid. One
	// that went from 4 to 0 adds its reward, one from 4 to 5 adds nothing.
	for (std::size_t i = 0; i < now.challenges.size(); i++)
		rewards += now.challenges[i] < before.challenges[i] ? ChallengesManager::instance->challenges[i].rewardAmount : 0;
	for (UnlockSign* const sign : now.unlocked)
		bought += before.unlocked.contains(sign) ? 0 : PaidAt(*sign);
	const int gym = (now.gymGuests - before.gymGuests) * gymFee, served = now.laundryGuests - before.laundryGuests;
	const int laundry = served * LaundaryManager::instance->washingProcessCost, change = now.money - before.money;
	if (change != gym + laundry + burgers + sold + rewards - bought)
		throw Fault(Format("{0} from the gym, {1} from the laundry, {2} for burgers, {3} for things sold, {4} of challenges, and {5} paid at signs", gym, laundry, burgers, sold, rewards, bought),
			Format("{0} more money", change));
	// Each served guest may take one basket along: after 2 guests, 5 baskets may become 3 but not
	// 2. New baskets are fine.
	if (now.baskets < before.baskets - served)
		throw Fault(Format("{0} baskets less", served), Format("{0} instead of {1}", now.baskets, before.baskets));
	if (now.food != before.food - eaten)
		throw Fault(Format("{0} pieces of food eaten", eaten), Format("{0} instead of {1}", now.food, before.food));
}

void BeachBooks::Check() {
	// Counting searches the scene several times, so only calls 1, 11, 21 and so on do it.
	if (frames++ % 10 > 0)
		return;
	const Goods now = Count();
	Compare(last, now);
	last = now;
}

// ---- over a restart

std::string BeachBooks::Total() {
	const Goods goods = Count();
	return Format("{0} {1} {2} {3}", goods.money, goods.baskets, goods.food, goods.things.size());
}

void BeachBooks::Open() {
	last = Count();
	std::string before;
	// Without a readable file there is nothing to compare, as on a first start.
	if (ReadFile(file, before) && before != Total())
		throw Fault("money, baskets, food and things as before the restart: " + before, Total());
}

void BeachBooks::Close() { WriteFile(file, Total()); }
