#pragma once
#include "engine/core/Behaviour.h"

#include <optional>

struct PlayerData;

// The whole save file: the table of all records as one JSON text.
struct ServicesData : Record {
	std::string FIELD(gameData);
};

// The device that a save belongs to, saved under "UserID".
struct UserDeviceID : Record {
	std::string FIELD(deviceID);
};

// The save store: one record for each save key, written together as the one save file. Managers put
// their records in when the game saves, and fetch them when they start.
class PlayServicesManager : public Behaviour {
public:
	static inline Ref<PlayServicesManager> instance;

	std::string FIELD(serviceFileName) = "AllGameData";

	RecordTable gameDataDict;
	std::string deviceID;
	Shared<UserDeviceID> userDeviceID;
	std::string localStringData;   // the save file's text
	std::string playServiceString; // a cloud copy's text
	std::string playerAccountId;
	bool isServicesAuthenticated = false;
	bool isAccountDifferent = false;
	bool isRescued = false; // the save file was damaged, and some records are missing
	Event<> OnAuthenticationComplete, OnDataLoadedComplete;
	Event<> onSaved; // after the save file was written

	void OnCreated() override;

	void AddFileInGameData(std::string key, Shared<Record> record);
	// Returns the record of a key, or none. Before the first save of a run it is a new copy; afterwards it is the owner's own record.
	template<class T> Shared<T> FetchData(std::string key) const {
		const Shared<T> record = gameDataDict.Get<T>(key);
		LogFetch(key, bool(record));
		return record;
	}
	template<class T> Shared<T> FetchOrNew(std::string key) const {
		const Shared<T> record = FetchData<T>(key);
		return record ? record : New<T>();
	}
	template<class T> static Shared<T> FetchDataInDictFromString(const RecordTable& dictionary, std::string key) {
		return dictionary.Get<T>(key);
	}
	void ClearDictionary();
	void AddUserDeviceID();

	void InitializeGameData(); // reads the save file
	RecordTable LoadDataToDictionary(std::string json) const;
	void SaveAllData(bool afterSaveNotice);
	void DeleteAllData(const RecordTable& kept); // deletes everything but these records, then tells GameManager whether it worked

	// A copy of the save in the cloud. There is no such service on a desktop, so nothing fills it.
	void OPERATION(PlayServicesSignBtnClicked)();
	void OnServicesDataFetchInString();
	void DecideGameData(); // loads the local or the cloud copy, whichever has more XP; a local one of another account doesn't count
	Shared<PlayerData> LoadPlayerDataForXPCheck(std::string json) const;
	bool IsServicesAuthenticated() const { return isServicesAuthenticated; }
	bool IsAccountDifferent() const { return isAccountDifferent; }
	void SetAccountDifferentValue(bool isDifferent) { isAccountDifferent = isDifferent; }
	std::string GetPlayerID() const { return playerAccountId; }

private:
	bool isUnreadable = false; // true: the save file can't be opened, and isn't overwritten
	std::optional<std::string> damagedSave; // its bytes, until a copy of it is written

	void RescueGameData();
	bool CopyDamagedSave();
	bool Write(const RecordTable& records);
	void LogFetch(const std::string& key, bool isFound) const;
};
