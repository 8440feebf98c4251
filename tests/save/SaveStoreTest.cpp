/*
 * Tests the store that keeps the game's records in one file, using real files in a temporary
 * folder. StartGame stands for a restart: records go in by AddFileInGameData, reach the disk with
 * SaveAllData, and a new store must find them there. Some tests damage the file in between, others
 * make the disk refuse. For that the program defines write, fsync, mkostemp, rename and unlink
 * itself, and these ask Interruption before they call the real ones.
 */
#include "engine/core/Register.h"
#include "engine/data/Files.h"
#include "game/shell/PlayerData.h"
#include "game/shell/save/BinaryFormat.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/shell/save/SerializationManager.h"
#include "tests/WorldTest.h"

#include <cerrno>
#include <csignal>
#include <dlfcn.h>
#include <filesystem>
#include <functional>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

struct SavedBarn : Record {
	int FIELD(state) = 0;
	std::string FIELD(hay);
	std::vector<int> FIELD(stalls);
};
REGISTER(SavedBarn)

// Makes a file operation fail, or end the program.
struct Interruption {
	static inline int operationsLeft = 1 << 30;
	static inline bool isDeath = false;

	// Counts one operation. With operationsLeft at 3 the first two calls return false and the
	// third, which reaches 0, is the interruption; later calls go below 0 and fail too. The start
	// value is so high that ordinary tests don't get there.
	static bool Comes() {
		if (--operationsLeft > 0)
			return false;
		if (isDeath)
			std::raise(SIGKILL);
		errno = ENOSPC;
		return true;
	}
};

// Finds the next definition after this program's own, the C library's. A plain call would come
// back to the function below.
#define REAL(name) reinterpret_cast<decltype(&::name)>(dlsym(RTLD_NEXT, #name))
extern "C" {
ssize_t write(int file, const void* bytes, std::size_t count) {
	static const auto real = REAL(write);
	// The write that is about to fail still puts half of its bytes into the file. This has to come
	// before Comes(), which lowers the count. Files 0 to 2 are left out, or the test's own output
	// would use up operations.
	if (file > 2 && Interruption::operationsLeft == 1)
		real(file, bytes, count / 2);
	return file > 2 && Interruption::Comes() ? -1 : real(file, bytes, count);
}
int fsync(int file) { return Interruption::Comes() ? -1 : REAL(fsync)(file); }
int mkostemp(char* path, int flags) { return Interruption::Comes() ? -1 : REAL(mkostemp)(path, flags); }
int rename(const char* from, const char* to) noexcept { return Interruption::Comes() ? -1 : REAL(rename)(from, to); }
int unlink(const char* path) noexcept { return Interruption::Comes() ? -1 : REAL(unlink)(path); }
}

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

	// Throws the old store away and makes a new one that knows just what is on the disk.
	void StartGame() {
		if (store)
			Destroy(store->Object());
		RunFrames(1);
		store = NewObject("Store")->Add<PlayServicesManager>();
		store->InitializeGameData();
	}

	// The letter follows from the state, 4 gives e, so tests can find a barn's hay in the file and
	// tell a whole record from a mixed one.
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
	store->AddFileInGameData("Player", New<PlayerData>()); // a new record with this name keeps the old one's place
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
	// A record from the loaded save is made anew for each fetch. Once it was added to the store, a
	// fetch returns that very object.
	const Shared<SavedBarn> first = store->FetchData<SavedBarn>("_BarnData"), second = store->FetchData<SavedBarn>("_BarnData");
	EXPECT_EQ(first->state, 1);
	EXPECT_FALSE(first == second);

	store->AddFileInGameData("_BarnData", first);
	EXPECT_EQ(store->FetchData<SavedBarn>("_BarnData"), first);
	EXPECT_FALSE(store->FetchData<PlayerData>("_BarnData"));
	EXPECT_FALSE(store->FetchData<SavedBarn>("_Other"));
	first->state = 2; // changes the record that the next save writes
	store->SaveAllData(true);
	StartGame();
	EXPECT_EQ(store->FetchData<SavedBarn>("_BarnData")->state, 2);
}

TEST_F(SaveStoreTest, ABrokenLetterOrAMissingRecordDoesntSpoilTheSave) {
	const Shared<SavedBarn> barn = NewBarn(1);
	// C3 BC is a whole letter in UTF-8, while the last C3 lacks its second byte. The lone byte
	// becomes EF BF BD, the replacement character, and the rest stays.
	barn->hay = "Gr\xC3\xBCn \xC3";
	store->AddFileInGameData("_Nothing", none);
	store->AddFileInGameData("_BarnData", barn);
	store->SaveAllData(true);
	StartGame();
	EXPECT_EQ(store->FetchData<SavedBarn>("_BarnData")->hay, "Gr\xC3\xBCn \xEF\xBF\xBD");
	EXPECT_FALSE(store->FetchData<SavedBarn>("_Nothing"));
	EXPECT_TRUE(lines.empty()) << lines[0];
}

// Records without damage are still there, and the game keeps a copy of the damaged file.
TEST_F(SaveStoreTest, DamagedFileIsSetAside) {
	for (const char* key : {"Player", "_First", "_Second", "_Third"})
		store->AddFileInGameData(key, NewBarn(4, 100));
	store->SaveAllData(true);
	const std::string whole = Bytes();
	const std::size_t first = whole.find("_First"), second = whole.find("_Second"), third = whole.find("_Third");
	// Overwrites without moving anything: the file keeps its size and the text its stored length,
	// so just the chosen bytes are wrong.
	const auto changed = [&](std::size_t at, std::string part) { return std::string(whole).replace(at, part.size(), part); };

	// What is kept depends on where the damage falls. The first 30 bytes lie ahead of the records,
	// so all survive; 50 bytes past its name is still inside _Third, so only that one is cut.
	// Files with nothing to rescue are copied aside as well.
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

		StartGame(); // makes no second copy
		// The folder is not emptied between cases: after the third there are three copies and the
		// save itself, four files.
		EXPECT_EQ(FilesIn(folder + "/Harrowmere").size(), std::size_t(number) + 1) << damage;
	}
}

// The disk has room for a small save, but not for a copy of the large damaged file.
TEST_F(SaveStoreTest, DamagedFileWithoutCopyStays) {
	const std::string damaged(50000, '\xff');
	WriteFile(file, damaged);
	rlimit usual;
	getrlimit(RLIMIT_FSIZE, &usual);
	// Writing past the limit sends SIGXFSZ, which would end the program; ignored, it leaves just a
	// failed write.
	signal(SIGXFSZ, SIG_IGN);
	// Only the soft limit drops, because a lowered hard limit couldn't be raised again without
	// privileges.
	const rlimit small{20000, usual.rlim_max};
	setrlimit(RLIMIT_FSIZE, &small);
	StartGame();
	store->AddFileInGameData("_BarnData", NewBarn(1));
	// The small save would fit, but it must not replace the only copy of the damaged file.
	store->SaveAllData(false);
	setrlimit(RLIMIT_FSIZE, &usual);
	EXPECT_EQ(Bytes(), damaged);
	EXPECT_TRUE(WasLogged("The game can't be saved"));

	store->SaveAllData(false); // the disk has room again
	EXPECT_NE(Bytes(), damaged);
	std::string aside;
	ReadFile(folder + "/Harrowmere/AllGameData.damaged-1.meta", aside);
	EXPECT_EQ(aside, damaged);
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

// Kills the game at each of its file operations, or lets the disk fail from there on. The next start finds the old state or the new one.
TEST_F(SaveStoreTest, AnInterruptionNeverLosesTheSave) {
	const auto save = [&](int state) {
		store->AddFileInGameData("Player", NewBarn(state, 10000));
		store->SaveAllData(false);
	};
	save(1);
	const std::string whole = Bytes();
	// The file holds state 1 before each work and state 2 after it. The 30 zero bytes of the
	// rescue make the start set the file aside first.
	const struct {
		const char* what;
		std::string before;
		std::function<void()> work;
	} cases[] = {
		{"a save", whole, [&] { save(2); }},
		{"a rescue", std::string(whole).replace(0, 30, 30, '\0'), [&] { StartGame(); save(2); }},
		{"a reset", whole, [&] {
			SerializationManager::Save(NewBarn(3), "OlderFile");
			RecordTable kept;
			kept.Put("Player", NewBarn(2, 10000));
			store->DeleteAllData(kept);
		}},
	};
	for (const auto& [what, before, work] : cases)
		for (const bool isKilled : {true, false}) {
			int at = 0;
			// Each round lets one more operation through. The loop ends with the first child that
			// finishes its work uninterrupted.
			for (int isInterrupted = 1; isInterrupted;) {
				SCOPED_TRACE(Format("{0}, {1} at its operation {2}", what, isKilled ? "killed" : "out of room", ++at));
				WriteFile(file, before);
				const pid_t child = fork();
				if (child == 0) {
					Interruption::isDeath = isKilled;
					Interruption::operationsLeft = at;
					work();
					// The child's count is its own, so the parent's operations still work. _exit
					// skips the destructors, which would delete the folder that the parent needs.
					_exit(Interruption::operationsLeft <= 0);
				}
				// The status is 0 only if the work ran through: exit code 1 gives 256 and death by
				// SIGKILL gives 9.
				waitpid(child, &isInterrupted, 0);

				StartGame();
				const Shared<SavedBarn> barn = store->FetchData<SavedBarn>("Player");
				ASSERT_TRUE(barn);
				// An uninterrupted run must have saved state 2. After an interruption state 1 is
				// fine too, but the hay must be whole.
				ASSERT_TRUE(barn->state == 2 || (isInterrupted && barn->state == 1)) << barn->state;
				ASSERT_EQ(barn->hay, NewBarn(barn->state, 10000)->hay);
				for (const std::string& left : FilesIn(folder + "/Harrowmere"))
					ASSERT_TRUE(left.ends_with(".meta")) << left;
			}
			EXPECT_GT(at, 5) << what; // at least: create, write, flush and rename a file, and flush the folder
		}
}

// The file may be undamaged, and only the disk fails.
TEST_F(SaveStoreTest, AFileThatCannotBeReadIsNotReplaced) {
	std::filesystem::create_directories(folder + "/Harrowmere");
	std::filesystem::create_symlink("/proc/self/mem", file); // every read of it fails
	StartGame();
	store->AddFileInGameData("Player", NewBarn(1));
	store->SaveAllData(false);
	EXPECT_TRUE(WasLogged("The game can't be saved"));
	EXPECT_TRUE(std::filesystem::is_symlink(file));
}

TEST_F(SaveStoreTest, OlderFilesLieBesideTheFolder) {
	SerializationManager::Save(NewBarn(1), "EmployeesData");
	EXPECT_EQ(SerializationManager::LoadFile<SavedBarn>("EmployeesData")->state, 1);
	EXPECT_FALSE(SerializationManager::Load<SavedBarn>("EmployeesData"));
	EXPECT_FALSE(SerializationManager::IsFileSaved("EmployeesData"));
	// No slash: the file stands next to the folder, with the folder's name as the start of its
	// own. remove_all in the destructor doesn't reach it, but DeleteFile does.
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
	// The player is me. A local copy of another account loses to the cloud even with more XP: 30
	// against 20 gives 20 and sets the flag. Within one account 30 beats 20.
	const struct {
		std::string local, cloud;
		int xp; // of the chosen copy; -1: none was chosen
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
		// One store serves all cases, so the record and the flag of the last one have to go first.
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
