#pragma once
#include "engine/core/Behaviour.h"

#include <map>

// Holds what was bought for good while all other progress is reset, and puts it into the new save.
class RestoreDataManager : public Behaviour {
public:
	static inline Ref<RestoreDataManager> instance;

	Event<> onMapReset; // right before: the player keeps his money, so what is his comes back now
	bool purchasedRemoveAds = false;
	std::map<std::string, Shared<Record>> purchasedData; // by save key

	void OnCreated() override;

	void SaveDataForRestore();
	void CheckRemoveAds();
	void KeepGameDataForSellMachine();
	void KeepDataForVehicles();
	void KeepPermanentEmployeeData();
	void RecoverRestoredData(RecordTable& save); // which has a profile
};
