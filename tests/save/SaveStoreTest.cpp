#include "engine/core/Register.h"
#include "engine/data/Files.h"
#include "game/shell/PlayerData.h"
#include "game/shell/save/BinaryFormat.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/shell/save/SerializationManager.h"
#include "tests/WorldTest.h"

#include <chrono>
#include <csignal>
#include <filesystem>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

struct SavedBarn : Record {
	int FIELD(state) = 0;
	std::string FIELD(hay);
	std::vector<int> FIELD(stalls);
};
REGISTER(SavedBarn)

class SaveStoreTest : public WorldTest {
protected:
	const std::string folder = std::filesystem::temp_directory_path() / Format("save-store-{0}", getpid());
	const std::string file = folder + "/Harrowmere/AllGameData.meta";
	Ref<PlayServicesManager> store;

	SaveStoreTest() {
		SetDataFolder(folder);
		StartGame();
	}
	~SaveStoreTest() override { std::filesystem::remove_all(folder); }

	void StartGame() {
		if (store)
			Destroy(store->Object());
		RunFrames(1);
		store = NewObject("Store")->Add<PlayServicesManager>();
		store->InitializeGameData();
	}

	static Shared<SavedBarn> NewBarn(int state, std::size_t size = 10) {
		const Shared<SavedBarn> barn = New<SavedBarn>();
		barn->state = state;
		barn->hay = std::string(size, char('a' + state % 26));
		return barn;
	}

	std::string Bytes() const {
		std::string bytes;
		ReadFile(file, bytes);
		return bytes;
	}
};

TEST_F(SaveStoreTest, WritesRecordsInTheirOrder) {
	store->SaveAllData(true); // nothing to save
	EXPECT_FALSE(std::filesystem::exists(folder + "/Harrowmere"));

	store->AddFileInGameData("Player", New<PlayerData>());
	store->AddUserDeviceID();
	store->AddFileInGameData("_BarnData", NewBarn(1));
	store->AddFileInGameData("Player", New<PlayerData>()); // keeps its place
	store->SaveAllData(false);
	const std::string json = SerializationManager::LoadFile<ServicesData>("AllGameData")->gameData;
	EXPECT_EQ(json.find("{\"$type\":\"RecordTable\",\"Player\":{\"$type\":\"PlayerData\",\"playerName\":\"Enter Name\",\"playerCoin\":160,\"playerCash\":5,"), 0u) << json;
	EXPECT_NE(json.find("},\"UserID\":{\"$type\":\"UserDeviceID\",\"deviceID\":\"" + store->deviceID + "\"},\"_BarnData\":{"), json.npos) << json;
	EXPECT_EQ(json.find(' ', json.find("UserID")), json.npos);
}

TEST_F(SaveStoreTest, GivesCopiesUntilTheFirstSave) {
	store->AddFileInGameData("_BarnData", NewBarn(1));
	store->SaveAllData(true);
	StartGame();
	const Shared<SavedBarn> first = store->FetchData<SavedBarn>("_BarnData"), second = store->FetchData<SavedBarn>("_BarnData");
	EXPECT_EQ(first->state, 1);
	EXPECT_FALSE(first == second);

	store->AddFileInGameData("_BarnData", first);
	EXPECT_EQ(store->FetchData<SavedBarn>("_BarnData"), first);
	EXPECT_FALSE(store->FetchData<PlayerData>("_BarnData"));
	EXPECT_FALSE(store->FetchData<SavedBarn>("_Other"));
	first->state = 2; // the next save has it
	store->SaveAllData(true);
	StartGame();
	EXPECT_EQ(store->FetchData<SavedBarn>("_BarnData")->state, 2);
}

TEST_F(SaveStoreTest, OneBrokenLetterOrMissingRecordSpoilsNoSave) {
	const Shared<SavedBarn> barn = NewBarn(1);
	barn->hay = "Gr\xC3\xBCn \xC3";
	store->AddFileInGameData("_Nothing", none);
	store->AddFileInGameData("_BarnData", barn);
	store->SaveAllData(true);
	StartGame();
	EXPECT_EQ(store->FetchData<SavedBarn>("_BarnData")->hay, "Gr\xC3\xBCn \xEF\xBF\xBD");
	EXPECT_FALSE(store->FetchData<SavedBarn>("_Nothing"));
	EXPECT_TRUE(lines.empty()) << lines[0];
}

// What the damage didn't touch is still there, and the damaged file is kept.
TEST_F(SaveStoreTest, DamagedFileIsSetAside) {
	for (const char* key : {"Player", "_First", "_Second", "_Third"})
		store->AddFileInGameData(key, NewBarn(4, 100));
	store->SaveAllData(true);
	const std::string whole = Bytes();
	const std::size_t first = whole.find("_First"), second = whole.find("_Second"), third = whole.find("_Third");
	const auto changed = [&](std::size_t at, std::string part) { return std::string(whole).replace(at, part.size(), part); };

	const struct {
		const char* damage;
		std::string bytes;
		std::vector<std::string> kept, lost;
	} cases[] = {
		{"half the file", whole.substr(0, third + 50), {"Player", "_First", "_Second"}, {"_Third"}},
		{"the beginning", changed(0, std::string(30, '\0')), {"Player", "_First", "_Second", "_Third"}, {}},
		{"a hole", changed(second + 30, std::string(90, '\0')), {"Player", "_First", "_Third"}, {"_Second"}},
		{"a lost quote", changed(first - 1, "x"), {"Player", "_Second", "_Third"}, {"_First"}},
		{"a lost bracket", changed(whole.find("}}", first) + 1, "x"), {"Player", "_Second", "_Third"}, {"_First"}},
		{"a letter", changed(whole.find("eeee", second), "\xC3"), {"Player", "_First", "_Second", "_Third"}, {}},
		{"everything", std::string(1000, '\xff'), {}, {"Player", "_First"}},
		{"an empty file", "", {}, {"Player"}},
		{"another record", WriteBinary(NewBarn(1)), {}, {"Player"}},
	};
	int number = 0;
	for (const auto& [damage, bytes, kept, lost] : cases) {
		WriteFile(file, bytes);
		StartGame();
		for (const std::string& key : kept)
			EXPECT_TRUE(store->FetchData<SavedBarn>(key) && store->FetchData<SavedBarn>(key)->state == 4) << damage << ": " << key;
		for (const std::string& key : lost)
			EXPECT_FALSE(store->FetchData<SavedBarn>(key)) << damage << ": " << key;
		std::string aside;
		ReadFile(Format("{0}/Harrowmere/AllGameData.damaged-{1}.meta", folder, ++number), aside);
		EXPECT_EQ(aside, bytes) << damage;

		StartGame(); // one copy is enough
		EXPECT_EQ(FilesIn(folder + "/Harrowmere").size(), std::size_t(number) + 1) << damage;
	}
}

TEST_F(SaveStoreTest, FailedSaveLeavesTheOldOne) {
	store->AddFileInGameData("_BarnData", NewBarn(1));
	store->SaveAllData(true);
	const std::string before = Bytes();
	SerializationManager::projectName = "/Harrowmere/AllGameData.meta"; // no folder can be made there
	store->AddFileInGameData("_BarnData", NewBarn(2));
	store->SaveAllData(true);
	SerializationManager::projectName = "/Harrowmere";
	EXPECT_TRUE(WasLogged("The game can't be saved"));
	EXPECT_EQ(Bytes(), before);
}

// It may be whole, on a disk that has a bad day.
TEST_F(SaveStoreTest, WhatCannotBeReadIsNotReplaced) {
	std::filesystem::create_directories(folder + "/Harrowmere");
	std::filesystem::create_symlink("/proc/self/mem", file); // every read of it fails
	StartGame();
	store->AddFileInGameData("Player", NewBarn(1));
	store->SaveAllData(false);
	EXPECT_TRUE(WasLogged("The game can't be saved"));
	EXPECT_TRUE(std::filesystem::is_symlink(file));
}

// A game that is killed while it saves leaves the old or the new state.
TEST_F(SaveStoreTest, KilledSaveLeavesAWholeFile) {
	constexpr std::size_t size = 300000;
	store->AddFileInGameData("_BarnData", NewBarn(0, size));
	const auto begin = std::chrono::steady_clock::now();
	store->SaveAllData(false);
	const auto oneSave = std::chrono::steady_clock::now() - begin;
	int last = 0, changes = 0;
	for (int round = 0; round < 40 || changes < 3; round++) { // some saves must have ended
		const pid_t child = fork();
		if (child == 0) {
			for (int state = last + 1;; state++) {
				store->AddFileInGameData("_BarnData", NewBarn(state, size));
				store->SaveAllData(false);
			}
		}
		std::this_thread::sleep_for(oneSave * round / 15);
		kill(child, SIGKILL);
		waitpid(child, nullptr, 0);

		const Shared<ServicesData> saved = SerializationManager::LoadFile<ServicesData>("AllGameData");
		ASSERT_TRUE(saved);
		const Shared<SavedBarn> barn = PlayServicesManager::FetchDataInDictFromString<SavedBarn>(store->LoadDataToDictionary(saved->gameData), "_BarnData");
		ASSERT_GE(barn->state, last);
		ASSERT_EQ(barn->hay, NewBarn(barn->state, size)->hay);
		changes += barn->state > last;
		last = barn->state;
	}
	StartGame();
	EXPECT_EQ(FilesIn(folder + "/Harrowmere").size(), 1u); // nothing is left of the others
}

TEST_F(SaveStoreTest, ResetDeletesEverything) {
	store->AddFileInGameData("_BarnData", NewBarn(1));
	store->SaveAllData(true);
	store->DeleteAllData();
	EXPECT_FALSE(std::filesystem::exists(file));
	EXPECT_FALSE(store->FetchData<SavedBarn>("_BarnData"));
	EXPECT_TRUE(SerializationManager::DeleteDataFolder()); // nothing left is as good
}

TEST_F(SaveStoreTest, OlderFilesLieBesideTheFolder) {
	SerializationManager::Save(NewBarn(1), "EmployeesData");
	EXPECT_EQ(SerializationManager::LoadFile<SavedBarn>("EmployeesData")->state, 1);
	EXPECT_FALSE(SerializationManager::Load<SavedBarn>("EmployeesData"));
	EXPECT_FALSE(SerializationManager::IsFileSaved("EmployeesData"));
	const std::string beside = folder + "EmployeesData.meta";
	std::filesystem::copy_file(folder + "/Harrowmere/EmployeesData.meta", beside);
	EXPECT_EQ(SerializationManager::Load<SavedBarn>("EmployeesData")->state, 1);
	SerializationManager::DeleteFile("EmployeesData");
	EXPECT_FALSE(std::filesystem::exists(beside));
}

// The account and the XP decide between the local and the cloud copy.
TEST_F(SaveStoreTest, ChoosesTheCopyOfTheSave) {
	const auto save = [](int xp, const char* account) {
		const Shared<PlayerData> player = New<PlayerData>();
		player->playerXP = xp;
		player->playerAccountId = account;
		RecordTable table;
		table.Put("Player", player);
		return table.Write();
	};
	const struct {
		std::string local, cloud;
		int xp; // -1: none was chosen
		bool isDifferent;
	} cases[] = {
		{save(10, ""), save(20, "me"), 20, false},
		{save(20, "me"), save(20, "you"), 20, false},
		{save(30, "me"), save(20, "me"), 30, false},
		{save(30, "you"), save(20, "me"), 20, true},
		{"", save(20, "me"), 20, false},
		{save(10, "me"), "", 10, false},
		{save(10, "you"), "{", -1, true},
		{"", "", -1, false},
	};
	store->playerAccountId = "me";
	for (const auto& [local, cloud, xp, isDifferent] : cases) {
		store->ClearDictionary();
		store->SetAccountDifferentValue(false);
		store->localStringData = local;
		store->playServiceString = cloud;
		store->OnServicesDataFetchInString();
		const Shared<PlayerData> player = store->FetchData<PlayerData>("Player");
		EXPECT_EQ(player ? player->playerXP : -1, xp) << local << cloud;
		EXPECT_EQ(store->IsAccountDifferent(), isDifferent) << local << cloud;
	}
}
