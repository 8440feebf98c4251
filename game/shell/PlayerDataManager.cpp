/*
 * Changes the profile in memory and hands it to the save service under "Player". LoadPlayerData()
 * must run first: it fetches the profile, brings it into range and opens the way for saving. Sums
 * saturate instead of overflowing, except for the level.
 */
#include "game/shell/PlayerDataManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/data/Numbers.h"
#include "game/catalogue/ItemData.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/save/PlayServicesManager.h"

#include <algorithm>

REGISTER(PlayerDataManager)

static constexpr int spendingLimit = 499;
static constexpr int highestLevel = 4000; // the XP for much higher levels don't fit into an int

void PlayerDataManager::OnCreated() {
	if (BecomeInstance(instance))
		Object()->SurviveSceneLoads();
}

// Adds the profile to the records to save when the program pauses or ends in the menu. During play, GameController does that.
void PlayerDataManager::OnPause(bool paused) {
	if (paused && !GameController::instance)
		SavePlayerData(true);
}

void PlayerDataManager::UpdateCash(int val) {
	// Paying 200 out of 160 leaves 0 and reports nothing, so callers have to check beforehand that
	// the player can afford it.
	playerData->playerCoin = std::max(0, SaturatedSum(playerData->playerCoin, val));
}

void PlayerDataManager::UpdateBlitz(int val) {
	playerData->playerCash = std::max(0, SaturatedSum(playerData->playerCash, val));
}

// Without a running game, as in the menu, the value comes back unchanged.
int PlayerDataManager::BoostedXP(int val, bool useXpBooster) {
	const Ref<GameController> game = GameController::instance;
	return useXpBooster && game && game->isXPBoosted ? SaturatedProduct(val, 2) : val;
}

void PlayerDataManager::UpdateXP(int val, bool useXpBooster) { UpdatePlayerXP(BoostedXP(val, useXpBooster)); }

void PlayerDataManager::UpdatePlayerXP(int val) {
	playerData->playerXP = SaturatedSum(playerData->playerXP, val);
}

// Has no upper limit here; the level is only brought into its range when the profile is loaded.
void PlayerDataManager::UpdateLevel(int val) {
	playerData->playerLevel += val;
}

// Adds up until the limit is passed: 480 and 19 make 499, which is still counted, but one more
// turns the total into -1. From then on the function returns early, so onProgress is raised for
// this only once.
void PlayerDataManager::UpdatePlayerSpending(int val) {
	int& spending = playerData->playerTotalSpending;
	if (playerData->HasSpentMuch())
		return;
	spending = SaturatedSum(spending, val);
	if (spending <= spendingLimit)
		return;
	spending = -1;
	IfThere(GameController::instance)->onProgress.Raise();
}

void PlayerDataManager::OnPurchaseRemoveAds() {
	playerData->isRemoveAdPurchase = true;
}

bool PlayerDataManager::IsRemoveAdsPurchased() const {
	return playerData->isRemoveAdPurchase;
}

// Descends from main category to sub-category to item id. A level that is absent means that
// nothing in it was bought.
bool PlayerDataManager::IsItemPurchased(Ref<ItemData> item) const {
	const auto category = purchasedCategories.purchasedCategories.find(int(item->mainCatID));
	if (category == purchasedCategories.purchasedCategories.end())
		return false;
	const auto subCategory = category->second.purcahsedSubCategories.find(item->subCatID);
	if (subCategory == category->second.purcahsedSubCategories.end())
		return false;
	const std::vector<int>& ids = subCategory->second.itemIds;
	return Contains(ids, item->itemID);
}

void PlayerDataManager::LoadPlayerData() {
	const Ref<PlayServicesManager> store = PlayServicesManager::instance;
	// Replaces the whole object, so a pointer to playerData taken before loading shouldn't be used
	// afterwards.
	playerData = store->FetchOrNew<PlayerData>("Player");

	playerData->playerXP = std::max(0, playerData->playerXP);
	playerData->playerLevel = std::clamp(playerData->playerLevel, 1, highestLevel);
	if (playerData->isRemoveAdPurchase)
		IfThere(AdsMediationManager::instance)->OnRemoveAds();
	// The save service's account id wins over the one in the profile, unless it is empty.
	if (!store->playerAccountId.empty())
		playerData->playerAccountId = store->playerAccountId;
	// Comes last, since SavePlayerData() does nothing until this is set; otherwise the default
	// profile could take the place of the saved one.
	isDataInitialized = true;
}

void PlayerDataManager::SavePlayerData(bool) {
	if (isDataInitialized)
		PlayServicesManager::instance->AddFileInGameData("Player", playerData);
}
