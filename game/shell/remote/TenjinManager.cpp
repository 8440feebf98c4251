/*
 * Counts connections, impressions and purchases in memory. The first frame sets the device's id,
 * which IsTestDevice looks up in the list that UpdateTestDevices fills; until then no device
 * counts as a test device.
 */
#include "game/shell/remote/TenjinManager.h"

#include "engine/core/Json.h"
#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/data/Device.h"

REGISTER(TenjinManager)

void TenjinManager::OnFirstFrame() {
	if (!BecomeInstance(instance))
		return;
	Object()->SurviveSceneLoads();
	deviceId = DeviceId();
	TenjinConnect();
}

void TenjinManager::OnPause(bool paused) {
	if (!paused && instance)
		TenjinConnect();
}

void TenjinManager::TenjinConnect() {
	connections++;
}

void TenjinManager::UpdateTestDevices(const std::string& json) {
	if (json.empty())
		return;
	try {
		const Json read = ParseJson(json);
		// Each call adds to the list. If an id can't be read, those before it stay.
		for (const Json& id : read.at("deviceIds"))
			testDeviceIds.push_back(id.get<std::string>());
	} catch (const std::exception& failure) {
		LogWarning("The list of test devices can't be read: {0}", failure.what());
	}
}

bool TenjinManager::IsTestDevice() const {
	return !deviceId.empty() && Contains(testDeviceIds, deviceId);
}

void TenjinManager::SubscibeApplovinImpressions() {
	if (!IsTestDevice())
		TenjinConnect();
}

void TenjinManager::ApplovinImpressionJson(const std::string& json) {
	TenjinConnect();
	reportedImpressions++;
	lastImpression = json;
}

void TenjinManager::AdmobImpressionJson(const std::string& json) {
	// Only this way in leaves out test devices; a direct call of ApplovinImpressionJson counts
	// them too.
	if (!IsTestDevice())
		ApplovinImpressionJson(json);
}

void TenjinManager::CallSessionEvent() {
	// The exchange returns the old flag, so only the first call connects.
	if (!std::exchange(isSessionEventFired, true))
		TenjinConnect();
}

void TenjinManager::OnAndroidPurcahaseTransaction(const std::string&, const std::string&, int, double, const std::string&, const std::string&) {
	reportedPurchases++;
}
