#pragma once
#include "engine/core/Behaviour.h"
#include "game/shell/PlayerData.h"

#include <map>

class ItemData;

// The next three hold the ids of the items that the player has bought, by main category and sub-category.
struct PurchasedItems {
	std::vector<int> itemIds;
};
struct PurchasedSubCategory {
	std::map<int, PurchasedItems> purcahsedSubCategories;
};
struct PurchasedCategory {
	std::map<int, PurchasedSubCategory> purchasedCategories;
};

// Keeps the player's profile: every feature that pays, earns, grants XP or asks for the level comes
// here. Showing a change is the caller's job.
class PlayerDataManager : public Behaviour {
public:
	static inline Ref<PlayerDataManager> instance;

	Shared<PlayerData> playerData = New<PlayerData>();
	bool isDataInitialized = false;
	PurchasedCategory purchasedCategories;

	void OnCreated() override;
	void OnPause(bool paused) override;

	void UpdateCash(int val);  // money; paying is a negative val
	void UpdateBlitz(int val); // Vavod
	static int BoostedXP(int val, bool useXpBooster); // the XP that is granted: twice `val` while a booster runs
	void UpdateXP(int val, bool useXpBooster);
	void UpdatePlayerXP(int val); // never boosted
	void UpdateLevel(int val);
	void UpdatePlayerSpending(int val);
	void OnPurchaseRemoveAds();
	bool IsRemoveAdsPurchased() const;
	bool IsItemPurchased(Ref<ItemData> item) const;

	void LoadPlayerData();
	void SavePlayerData(bool saveOnLeaving);
};
