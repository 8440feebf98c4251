#pragma once
#include "engine/core/Behaviour.h"

// Values that a server can change after the game's release. Those that it doesn't send keep their defaults.
struct RemoteValues {
	int FIELD(mediation) = 0;
	long long FIELD(adsTimer) = 180;
	long long FIELD(interstitialDelay) = 100;
	int FIELD(connectivity) = 0; // 1: a screen covers the game while it is offline
	std::string FIELD(requiredVersion) = "nan";
	std::string FIELD(latestVersion) = "nan";
	std::string FIELD(updateMsg) = "nan";
	int FIELD(rvAmount) = 300;
	int FIELD(theifPercentage) = 5;
	int FIELD(theifMinAmount) = 50;
	int FIELD(rTDBRecordLimit) = 30;
	std::string FIELD(tournament_end_date) = "nan";
	bool FIELD(tournamentEnabled) = false;
	bool FIELD(rewardDelivered) = false;
	int FIELD(showLarkfieldPromo) = -1;
	int FIELD(showQuillmartPromo) = -1;
	std::string FIELD(customNotificationMsg);
};

// Fetches the RemoteValues from an address or from a file of the data folder, and gives them to the managers that use them.
class Remoteconfig : public Behaviour {
public:
	static inline Ref<Remoteconfig> instance;

	void OnCreated() override { instance = this; }

	void InitializeRemoteConfig();
	Routine InitializeWithTimeout(float timeoutDuration);
	void OnDataFetched();
	void OnInitializationFailed();
	void ApplyDefaultValues();
	bool TimeExpired(float startTime, float timeoutDuration) const;

private:
	bool Read(const std::string& json);
	void Apply() const;
	RemoteValues values;
};
