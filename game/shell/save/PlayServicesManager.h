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
	Event<> OnAuthenticationComplete, OnDataLoadedComplete;
	Event<> onSaved; // the game is in its file

	void OnCreated() override;

	void AddFileInGameData(std::string key, Shared<Record> record);
	// A record of its own until the first save of a run; from then on the one that its owner put.
	template<class T> Shared<T> FetchData(std::string key) const {
		const Shared<T> record = gameDataDict.Get<T>(key);
		NoteFetch(key, bool(record));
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
	void DeleteAllData(const RecordTable& kept); // all but that, and tells the application object how it went

	// A save kept in the cloud. There is no such service here: nothing fills the cloud copy.
	void OPERATION(PlayServicesSignBtnClicked)();
	void OnServicesDataFetchInString();
	void DecideGameData(); // between the local and the cloud copy: the higher XP wins
	Shared<PlayerData> LoadPlayerDataForXPCheck(std::string json) const;
	bool IsServicesAuthenticated() const { return isServicesAuthenticated; }
	bool IsAccountDifferent() const { return isAccountDifferent; }
	void SetAccountDifferentValue(bool isDifferent) { isAccountDifferent = isDifferent; }
	std::string GetPlayerID() const { return playerAccountId; }

private:
	bool isUnreadable = false; // the save file; then nothing may take its place
	std::optional<std::string> damagedSave; // until there is a copy of it

	void RescueGameData();
	bool KeepDamagedSave();
	bool Write(const RecordTable& records);
	void NoteFetch(const std::string& key, bool isFound) const;
};
