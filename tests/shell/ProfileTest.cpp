/*
 * Checks the player's profile: its balances, how it is loaded and saved, which items count as
 * bought, and what outlasts a reset. The fixture creates the store before the manager, which loads
 * its profile through it. The store hands out records by key, and the manager works on that same
 * record, so a change made by one is seen by the other. Each test has its files in a temporary
 * folder that is removed at the end.
 */
#include "engine/core/Register.h"
#include "engine/data/Files.h"
#include "game/catalogue/ItemData.h"
#include "game/player/world/VehicleSaveableData.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/staff/EmployeeSavableData.h"
#include "game/start/RestoreDataManager.h"
#include "tests/WorldTest.h"

#include <filesystem>
#include <limits>
#include <unistd.h>

class ProfileTest : public WorldTest {
protected:
	const std::string folder = std::filesystem::temp_directory_path() / Format("profile-{0}", getpid());
	Ref<PlayServicesManager> store;
	Ref<PlayerDataManager> manager;

	ProfileTest() {
		SetDataFolder(folder);
		store = NewObject("Store")->Add<PlayServicesManager>();
		manager = NewObject("Profile")->Add<PlayerDataManager>();
		manager->LoadPlayerData();
	}
	~ProfileTest() override { std::filesystem::remove_all(folder); }
	PlayerData& Player() { return *manager->playerData; }
};

// UpdateCash changes playerCoin, while UpdateBlitz changes playerCash. A new profile starts with
// 160 coins, so taking 10 leaves 150, and taking more than there is leaves 0.
TEST_F(ProfileTest, BalancesStayInTheirBounds) {
	constexpr int most = std::numeric_limits<int>::max();
	manager->UpdateCash(-10);
	EXPECT_EQ(Player().playerCoin, 150);
	manager->UpdateCash(-200);
	EXPECT_EQ(Player().playerCoin, 0);
	manager->UpdateCash(most);
	manager->UpdateCash(most);
	EXPECT_EQ(Player().playerCoin, most); // stays at the largest number, without an overflow
	manager->UpdateBlitz(-10);
	EXPECT_EQ(Player().playerCash, 0);
	manager->UpdateXP(25, true); // there is no booster in this test
	manager->UpdatePlayerXP(5);
	EXPECT_EQ(Player().playerXP, 30);
	// 300 + 199 = 499 is still kept, but with 1 more the total turns to -1, and the next 1 no
	// longer changes it.
	for (const auto& [val, total] : {std::pair(300, 300), {199, 499}, {1, -1}, {1, -1}}) {
		manager->UpdatePlayerSpending(val);
		EXPECT_EQ(Player().playerTotalSpending, total);
	}
}

TEST_F(ProfileTest, LoadsWhatWasSaved) {
	const Shared<PlayerData> saved = New<PlayerData>();
	saved->playerXP = -5;
	saved->playerCoin = 900;
	store->AddFileInGameData("Player", saved);
	store->playerAccountId = "me";
	// Loading adjusts the record in place: XP below zero becomes 0, and the account known to the
	// store is written into it.
	manager->LoadPlayerData();
	EXPECT_EQ(manager->playerData, saved);
	EXPECT_EQ(saved->playerXP, 0);
	EXPECT_EQ(saved->playerAccountId, "me");

	store->ClearDictionary();
	world.Pause(true); // outside the gameplay scene, the profile is only written with the next save
	EXPECT_EQ(store->FetchData<PlayerData>("Player"), saved);

	store->ClearDictionary();
	// A profile that isn't marked as loaded must not be written, or it could replace the saved
	// one.
	manager->isDataInitialized = false;
	manager->SavePlayerData(true);
	EXPECT_FALSE(store->FetchData<PlayerData>("Player"));
}

TEST_F(ProfileTest, KnowsPurchasedItems) {
	manager->purchasedCategories.purchasedCategories[1].purcahsedSubCategories[2].itemIds = {3};
	const Ref<ItemData> item = NewObject("Item")->Add<ItemData>();
	// Only item 3 in subcategory 2 of category 1 is bought. Each of the other cases differs from
	// it in one number, so all three have to match.
	for (const auto& [category, subCategory, id, isPurchased] : {std::tuple(1, 2, 3, true), {1, 2, 4, false}, {1, 1, 3, false}, {0, 2, 3, false}}) {
		item->mainCatID = CategoryName(category);
		item->subCatID = subCategory;
		item->itemID = id;
		EXPECT_EQ(manager->IsItemPurchased(item), isPurchased);
	}
}

// A reset keeps what was bought for real money, and deletes everything else.
TEST_F(ProfileTest, PurchasesSurviveAReset) {
	const Ref<RestoreDataManager> keeper = NewObject("Keeper")->Add<RestoreDataManager>();
	manager->OnPurchaseRemoveAds();
	manager->UpdateCash(1000);
	const Shared<GameData> game = New<GameData>();
	game->sellmachinePurchased = true;
	game->currentDay = 9;
	const Shared<VehiclesSaveableData> vehicles = New<VehiclesSaveableData>();
	vehicles->savedVehicles = {New<VehicleSaveableData>()};
	const Shared<EmplayeesSaveData> staff = New<EmplayeesSaveData>();
	for (int id = 0; id < 3; id++) {
		staff->savedEmployees.push_back(New<EmployeeSavableData>());
		staff->savedEmployees.back()->employeeId = id;
		staff->savedEmployees.back()->isPermanent = id == 1;
	}
	store->AddFileInGameData("_gameData", game);
	store->AddFileInGameData("VehiclesData", vehicles);
	store->AddFileInGameData("EmployeesData", staff);
	store->AddFileInGameData("_BarnData", New<PlayerData>());

	// The order matters: the keeper has to collect the purchases before the store is cleared. It
	// then adds them to the new save, which DeleteAllData leaves in place of the old data.
	keeper->SaveDataForRestore();
	RecordTable save;
	save.Put("Player", New<PlayerData>());
	keeper->RecoverRestoredData(save);
	store->DeleteAllData(save);
	store->InitializeGameData(); // reads the files as the next start does
	EXPECT_FALSE(store->FetchData<PlayerData>("_BarnData"));
	manager->LoadPlayerData();
	EXPECT_TRUE(manager->IsRemoveAdsPurchased());
	// The 1000 coins added above are gone, and this is the balance of a new profile.
	EXPECT_EQ(Player().playerCoin, 160);
	EXPECT_TRUE(store->FetchData<GameData>("_gameData")->sellmachinePurchased);
	EXPECT_EQ(store->FetchData<GameData>("_gameData")->currentDay, 1);
	EXPECT_EQ(store->FetchData<VehiclesSaveableData>("VehiclesData")->savedVehicles.size(), 1u);
	const Shared<EmplayeesSaveData> kept = store->FetchData<EmplayeesSaveData>("EmployeesData");
	ASSERT_EQ(kept->savedEmployees.size(), 1u);
	EXPECT_EQ(kept->savedEmployees[0]->employeeId, 1);
}
