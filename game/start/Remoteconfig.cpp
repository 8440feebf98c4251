/*
 * Loads a JSON object of tunable values and hands them to the running managers.
 * InitializeWithTimeout picks the source, waits for the text and gives it to Read, which fills
 * `values`; success leads to OnDataFetched and failure to OnInitializationFailed. Both paths end
 * in Apply, so the managers get a complete set of values either way. A manager that doesn't exist
 * at that moment is passed over, and nothing here tells it later.
 */
#include "game/start/Remoteconfig.h"

#include "engine/core/Json.h"
#include "engine/core/Register.h"
#include "engine/data/Files.h"
#include "engine/net/Http.h"
#include "game/services/shop/StoreManager.h"
#include "game/shell/Checkforupdate.h"
#include "game/shell/Configuration.h"
#include "game/shell/InternetConnectivity.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameManager.h"

#include <algorithm>

REGISTER(Remoteconfig)

static constexpr float mostSeconds = 10;
static constexpr int mostTheftPercent = 20; // the highest theft level triples it

void Remoteconfig::InitializeRemoteConfig() {
	LogInfo("RemoteConfig: begins");
	InitializeWithTimeout(mostSeconds);
}

Routine Remoteconfig::InitializeWithTimeout(float timeoutDuration) {
	const std::string source = GameConfiguration().remoteConfiguration;
	// An empty object still counts as a successful read, so this case ends in OnDataFetched and
	// not in the fallback.
	std::string json = "{}"; // without a source, all values keep their defaults
	// The prefix alone decides, so a file in the data folder can't have a name that begins with
	// "http".
	if (source.starts_with("http")) {
		const Shared<HttpRequest> request = HttpGet(source, timeoutDuration);
		Await(Until([request] { return request->isOver; }));
		// An empty text isn't a JSON object, so a missing answer or any status but 200 makes Read
		// return false.
		json = request->hasAnswer && request->status == 200 ? request->body : "";
	} else if (!source.empty()) {
		ReadFile(DataFolder() + "/" + source, json);
	}
	if (Read(json)) {
		OnDataFetched();
	} else {
		LogError("RemoteConfig: Fetch failed or timed out. Using default values.");
		OnInitializationFailed();
	}
}

namespace {

// Reads the values that fit and skips the others, since the source may send anything.
class RemoteReader : public JsonReader {
	void OnFault(const std::string& path, const std::string& fault) override { LogWarning("RemoteConfig: {0}: {1}", path, fault); }
	void OnUnknown(const std::string&) override {}
	void OnReference(const std::string&, const std::string&, void*, const Type&) override {}
};

}

bool Remoteconfig::Read(const std::string& json) {
	try {
		const Json read = ParseJson(json);
		// Valid JSON can also be a list or a number. Those are refused before the present values
		// are lost.
		if (!read.is_object())
			return false;
		// Starts from the defaults, so a field missing from this answer doesn't keep what an
		// earlier read gave it.
		values = {};
		RemoteReader().ReadFields(read, &values, FieldsOf<RemoteValues>(), "");
		return true;
	} catch (const std::exception& failure) {
		LogWarning("RemoteConfig: {0}", failure.what());
		return false;
	}
}

void Remoteconfig::OnDataFetched() {
	LogInfo("RemoteConfig: Data successfully activated!");
	// A sent 35 becomes 20 and a sent -3 becomes 0. The two theft numbers are set here and not in
	// Apply, so after a failed fetch the game manager keeps those it already has.
	IfThere(GameManager::instance)->theftPercent = std::clamp(values.theifPercentage, 0, mostTheftPercent);
	IfThere(GameManager::instance)->minimumTheftAmount = std::max(0, values.theifMinAmount);
	Apply();
}

// Uses the defaults. Leaves the loading screen alone, since it doesn't wait for these values.
void Remoteconfig::OnInitializationFailed() {
	LogWarning("RemoteConfig: Initialization failed. Falling back to defaults.");
	ApplyDefaultValues();
}

void Remoteconfig::ApplyDefaultValues() {
	// Read can fail halfway through the fields, so whatever it has stored by then is dropped
	// first.
	values = {};
	values.connectivity = 0;
	// The struct's own default is "nan", which can't be read as a time; the fallback gives one
	// that can.
	values.tournament_end_date = "2025-03-19T00:00:00Z";
	Apply();
}

void Remoteconfig::Apply() const {
	IfThere(AdsMediationManager::instance)->InitializeMediationAds(values.mediation);
	if (const Ref<GameManager> game = GameManager::instance) {
		game->UpdateInGameAdsTimer(values.adsTimer);
		game->UpdateInterstitialDelayTimer(values.interstitialDelay);
		game->requiredVersion = values.requiredVersion;
		game->latestVersion = values.latestVersion;
		game->UpdateCustomNotification(values.customNotificationMsg);
		game->tournament_end_date = values.tournament_end_date;
		game->tournamentEnabled = values.tournamentEnabled;
		game->rewardDelivered = values.rewardDelivered;
		game->showLarkfieldPromo = values.showLarkfieldPromo;
		game->showQuillmartPromo = values.showQuillmartPromo;
	}
	IfThere(Checkforupdate::instance)->updatePanelTextString = values.updateMsg;
	IfThere(InternetConnectivity::instance)->UpdateConnectivityCheckStatus(values.connectivity);
	IfThere(StoreManager::instance)->OnUpdateRVCashPrice(values.rvAmount);
}

bool Remoteconfig::TimeExpired(float startTime, float timeoutDuration) const {
	// `startTime` must come from RealTime() too. The limit itself isn't expired yet: with a start
	// of 5 and a limit of 10, 15 gives false.
	return RealTime() - startTime > timeoutDuration;
}
