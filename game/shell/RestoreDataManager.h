#pragma once
#include "engine/core/Behaviour.h"

#include <map>

// Holds what was bought for good while all other progress is reset, and puts it into the fresh save.
class RestoreDataManager : public Behaviour {
public:
	static inline Ref<RestoreDataManager> instance;

	bool purchasedRemoveAds = false;
	std::map<std::string, Shared<Record>> purchasedData; // by save key
	bool restorePurchasedInApps = false; // something is held

	void OnCreated() override;

	void SaveDataForRestore();
	void CheckRemoveAds();
	void KeepGameDataForSellMachine();
	void KeepDataForVehicles();
	void KeepPermanentEmployeeData();
	void RecoverRestoredData();
	void RestoreRemoveAds(bool adsRemoved);
	void RemoveRestoredData();
};
