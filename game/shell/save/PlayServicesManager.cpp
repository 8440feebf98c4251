/*
 * Keeps the game's records in one table and moves that table to and from a single save file.
 * InitializeGameData fills it from the file, or from what RescueGameData gets out of a damaged
 * one. For a save, records are put in with AddFileInGameData, and SaveAllData writes the whole
 * table as JSON text inside a ServicesData record. SaveAllData and DeleteAllData both go through
 * Write, which refuses as long as the file on disk could be lost by it. DecideGameData can replace
 * the table with the local or the cloud text, depending on account and XP.
 */
#include "game/shell/save/PlayServicesManager.h"

#include "engine/core/Register.h"
#include "engine/data/Device.h"
#include "game/shell/PlayerData.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/save/DamagedSave.h"
#include "game/shell/save/SerializationManager.h"

REGISTER(ServicesData)
REGISTER(UserDeviceID)
REGISTER(PlayServicesManager)

void PlayServicesManager::OnCreated() {
	if (!BecomeInstance(instance))
		return;
	Object()->SurviveSceneLoads();
	deviceID = DeviceId();
	userDeviceID = New<UserDeviceID>();
	userDeviceID->deviceID = deviceID;
}

// ---- the table of records

void PlayServicesManager::AddFileInGameData(std::string key, Shared<Record> record) {
	gameDataDict.Put(key, record);
}

void PlayServicesManager::LogFetch(const std::string& key, bool isFound) const {
	if (gameDataDict.IsLive(key))
		LogInfo(isFound ? "{0} is not in the parsed form" : "{0} is not in the expected form", key);
}

void PlayServicesManager::ClearDictionary() {
	gameDataDict.Clear();
}

void PlayServicesManager::AddUserDeviceID() {
	AddFileInGameData("UserID", userDeviceID);
}

// A parse error ends here: it is logged, and the caller gets the table as Read left it. Callers
// therefore look at the table, not for an exception.
RecordTable PlayServicesManager::LoadDataToDictionary(std::string json) const {
	RecordTable dictionary;
	if (json.empty()) {
		LogWarning("Empty JSON string provided.");
		return dictionary;
	}
	try {
		dictionary.Read(json);
		LogInfo("Data successfully loaded into the dictionary.");
	} catch (const std::exception& failure) {
		LogError("Failed to parse JSON string: {0}", failure.what());
	}
	return dictionary;
}

// ---- the save file

void PlayServicesManager::InitializeGameData() {
	// Everything from an earlier load is cleared first. An old isUnreadable would go on blocking
	// Write, and old bytes in damagedSave would be copied as if they came from this file.
	localStringData = playServiceString = "";
	isUnreadable = isRescued = false;
	damagedSave.reset();
	ClearDictionary();
	SerializationManager::DeleteUnfinished();
	if (!SerializationManager::IsInFolder(serviceFileName)) {
		LogInfo("There is no saved data");
		return;
	}
	// A damaged file, or one of another class, gives none. The text then stays empty, and so does
	// the table, which leads to the rescue below.
	if (const Shared<ServicesData> saved = SerializationManager::LoadFile<ServicesData>(serviceFileName))
		localStringData = saved->gameData;
	gameDataDict = LoadDataToDictionary(localStringData);
	if (gameDataDict.IsEmpty())
		RescueGameData();
	if (gameDataDict.IsEmpty())
		return;
	IfThere(GameManager::instance)->CallFireBase("NoAuthLocalData");
	LogInfo("The saved data is loaded");
}

// Loads what is whole in a damaged save file, and copies the file, since the next save replaces it. A file that can't
// be opened may be undamaged, so it is never replaced.
void PlayServicesManager::RescueGameData() {
	// emplace() puts an empty string into damagedSave for LoadBytes to fill, so damagedSave has a
	// value even if the reading fails.
	isUnreadable = !SerializationManager::LoadBytes(serviceFileName, damagedSave.emplace());
	if (isUnreadable) {
		LogError("The saved game can't be read. It stays as it is, and this one isn't saved");
		return;
	}
	// Stays true even if RescueRecords finds nothing whole.
	isRescued = true;
	LogWarning("The saved game is damaged");
	localStringData = RescueRecords(*damagedSave);
	// The result can be ignored here: if the copy fails, damagedSave keeps the bytes, and Write
	// tries again before it replaces the file.
	CopyDamagedSave();
	if (!localStringData.empty())
		gameDataDict = LoadDataToDictionary(localStringData);
}

// Returns true if no damaged bytes wait for a copy, or if they have one now. On failure the bytes
// stay in memory for the next try.
bool PlayServicesManager::CopyDamagedSave() {
	if (!damagedSave)
		return true;
	const std::string copy = SerializationManager::CopyDamaged(serviceFileName, *damagedSave);
	if (copy.empty())
		return false;
	LogWarning("The damaged game is kept as {0}", copy);
	damagedSave.reset();
	return true;
}

// The order of the three conditions matters. An unreadable file stops everything first, since
// damagedSave then doesn't hold its real content and must not be copied. Save comes last, because
// it replaces the damaged file and may run only once a copy exists.
bool PlayServicesManager::Write(const RecordTable& records) {
	const Shared<ServicesData> data = New<ServicesData>();
	data->gameData = records.Write();
	return !isUnreadable && CopyDamagedSave() && SerializationManager::Save(data, serviceFileName);
}

void PlayServicesManager::SaveAllData(bool afterSaveNotice) {
	const Ref<GameController> game = GameController::instance;
	// With an empty table nothing is written, so a file on disk stays as it is. The game still
	// hears DataSavedOnPause if a notice was asked for, but no message appears.
	if (gameDataDict.IsEmpty()) {
		LogInfo("dictionary is empty");
		if (afterSaveNotice)
			IfThere(game)->DataSavedOnPause();
		return;
	}

	const bool isSaved = Write(gameDataDict);
	if (isSaved)
		onSaved.Raise();
	else
		LogError("The game can't be saved");
	if (!afterSaveNotice) {
		if (isSaved)
			IfThere(GameManager::instance)->CallFireBase("LocalDataSaved");
		return;
	}

	IfThere(game)->DataSavedOnPause();
	const auto type = isSaved ? GameController::SavingMsgType::Completed : GameController::SavingMsgType::NotSaved;
	const char* const notice = isSaved ? "Progress Saved!"
		: isUnreadable ? "Your saved game can't be read. Nothing new is saved." : "The game could not be saved. Is there room on your device?";
	IfThere(game)->OnAfterSaveCallback(notice, type).HostedBy(this);
}

// Replaces the save file in one step, and deletes the other files only if that worked.
void PlayServicesManager::DeleteAllData(const RecordTable& kept) {
	// Writes `kept` before anything else changes: if that fails, the table and the other files
	// stay as they were. On success DeleteOthers also removes copies such as
	// "AllGameData.damaged-1.meta", as only the save file itself is spared.
	const bool isDeleted = Write(kept);
	if (isDeleted) {
		gameDataDict = kept;
		SerializationManager::DeleteOthers(serviceFileName);
	}
	if (const Ref<GameManager> game = GameManager::instance)
		isDeleted ? game->OnDeleteDataSuccess() : game->OnDeleteDataFailure();
}

// ---- the cloud copy

void PlayServicesManager::PlayServicesSignBtnClicked() {
	LogInfo("Sign In Btn Clicked");
	GameManager::instance->OnSignInBtnClicked();
}

// Goes on to DecideGameData without a cloud text, too; the choice then depends on the local save
// alone.
void PlayServicesManager::OnServicesDataFetchInString() {
	if (playServiceString.empty()) {
		LogWarning("Loading data string is null");
	} else {
		LogInfo("Services data loaded in string");
		IfThere(GameManager::instance)->CallFireBase("ServerDataPresent");
	}
	DecideGameData();
}

// Reads only the "Player" record, into a table of its own, so that comparing two saves leaves
// gameDataDict alone. An empty or unparsable text gives none, which DecideGameData treats as no
// save.
Shared<PlayerData> PlayServicesManager::LoadPlayerDataForXPCheck(std::string json) const {
	if (json.empty()) {
		LogWarning("Empty or null JSON string for player data.");
		return none;
	}
	try {
		RecordTable dictionary;
		dictionary.Read(json);
		return dictionary.Get<PlayerData>("Player");
	} catch (const std::exception& failure) {
		LogWarning("Failed to load PlayerData: {0}", failure.what());
		return none;
	}
}

void PlayServicesManager::DecideGameData() {
	const Shared<PlayerData> local = LoadPlayerDataForXPCheck(localStringData);
	const Shared<PlayerData> cloud = LoadPlayerDataForXPCheck(playServiceString);
	// A missing local save, or one without an account id, counts as the same account. Only a
	// filled id that differs from playerAccountId makes a difference.
	const bool isSameAccount = !local || local->playerAccountId.empty() || local->playerAccountId == playerAccountId;
	if (!isSameAccount)
		isAccountDifferent = true;

	struct Decision {
		const std::string* chosen;
		const char* event;
		const char* reason;
	};
	// The first case that fits wins, and later ones rely on the earlier ones having failed. With
	// both saves of one account, local XP 500 against cloud XP 501 picks the cloud, and 500
	// against 500 the local save. If the accounts differ, the cloud wins even with 100 XP against
	// 900.
	const auto decide = [&]() -> Decision {
		if (local && cloud && !isSameAccount)
			return {&playServiceString, "BothPrsAccountDiff", "Player IDs do not match. Defaulting to Play Services data."};
		if (local && cloud && local->playerXP < cloud->playerXP)
			return {&playServiceString, "XpServerDataUse", "Play Services data has higher XP. Using Play Services data."};
		if (local && cloud)
			return {&localStringData, "XpLocalDataUse", "Local data has higher or equal XP. Using local data."};
		if (cloud)
			return {&playServiceString, "OnlyServerAvble", "2- Only Play Services data is available. Using Play Services data."};
		if (local && isSameAccount)
			return {&localStringData, "OnlyLocalAvble", "Only local data is available. Using local data."};
		if (local)
			return {nullptr, "onlyLocalAccountDiff", "Player IDs do not match. Not using local data"};
		return {nullptr, "NoDataAvble", "No valid data found. Initializing default game data."};
	};
	const Decision decision = decide();
	LogInfo(decision.reason);
	if (decision.chosen)
		gameDataDict = LoadDataToDictionary(*decision.chosen);
	IfThere(GameManager::instance)->CallFireBase(decision.event);
	LogInfo("Game data successfully decided and loaded.");
	// Raised in each case, also when no text was chosen.
	OnDataLoadedComplete.Raise();
}
