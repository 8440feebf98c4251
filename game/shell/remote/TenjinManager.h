#pragma once
#include "engine/core/Behaviour.h"

// Install attribution: tells a service which advert brought the player, and what adverts earn. A desktop
// has no such service, so this only counts the reports, and keeps the last impression.
class TenjinManager : public Behaviour {
public:
	static inline Ref<TenjinManager> instance;

	bool isSessionEventFired = false;
	std::vector<std::string> testDeviceIds;
	std::string deviceId;
	int connections = 0, reportedImpressions = 0, reportedPurchases = 0;
	std::string lastImpression;

	void OnFirstFrame() override;
	void OnPause(bool paused) override;

	void TenjinConnect();
	void UpdateTestDevices(const std::string& json);
	std::string GetDeviceId() const { return deviceId; }
	bool IsTestDevice() const;
	void SubscibeApplovinImpressions();
	void ApplovinImpressionJson(const std::string& json);
	void AdmobImpressionJson(const std::string& json);
	void CallSessionEvent();
	void OnAndroidPurcahaseTransaction(const std::string& productId, const std::string& currencyCode, int quantity, double unitPrice, const std::string& receipt, const std::string& signature);
};
