#pragma once
#include "engine/core/Record.h"

// The player's profile, as the save file keeps it under "Player".
struct PlayerData : Record {
	int Money() const { return playerCoin; }
	int Vavod() const { return playerCash; }
	bool HasSpentMuch() const { return playerTotalSpending < 0; }

	std::string FIELD(playerName) = "Enter Name";
	int FIELD(playerCoin) = 160; // money, under the name that saves know it by; never below 0
	int FIELD(playerCash) = 5;   // Vavod; never below 0
	int FIELD(playerXP) = 0;
	int FIELD(playerLevel) = 1;
	int FIELD(selectedQualitySettings) = 2; // 0 low, 1 medium, 2 high
	int FIELD(selectedLanguage) = 0;
	int FIELD(playerTotalSpending) = 0; // -1 for good once it has passed the limit
	bool FIELD(qualityPnlDisplayed) = false;
	bool FIELD(isRemoveAdPurchase) = false;
	std::string FIELD(playerAccountId);
	bool FIELD(initialLocalizationSet) = false;
};
