#pragma once
#include "engine/core/Behaviour.h"

#include <map>

// Keeps permanent purchases while all other progress is reset, and puts them into the new save.
class RestoreDataManager : public Behaviour {
public:
	static inline Ref<RestoreDataManager> instance;

	Event<> onMapReset; // raised before a map is reset: managers return what thieves took, since the player keeps his money
	bool purchasedRemoveAds = false;
	std::map<std::string, Shared<Record>> purchasedData; // by save key

	void OnCreated() override;

	void SaveDataForRestore();
	void CheckRemoveAds();
	void KeepGameDataForSellMachine();
	void KeepDataForVehicles();
	void KeepPermanentEmployeeData();
	void RecoverRestoredData(RecordTable& save); // `save` must contain a profile
};
