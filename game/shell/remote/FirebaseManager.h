#pragma once
#include "game/shell/ads/AdsMediationManager.h"

// One value of an analytics event: a text or a number.
struct AnalyticsParameter {
	std::string name, text;
	double number = 0;
	bool isNumber = false;
};

// Notes what happens in the game, one event a line, in a log of the data folder. Nothing is sent.
class FirebaseManager : public Behaviour {
public:
	static inline Ref<FirebaseManager> instance;

	bool isInitialized = false;
	PluginInitializationStatus initializationStatus = PluginInitializationStatus::Loading;

	void OnCreated() override;

	void InitializeFirebase();
	void Initialize();
	void InitializeFirebaseComponents();
	void FailGracefully();
	bool GetFirebaseResponse() const;
	void CallFirebasEvent(const std::string& eventName);
	void CallAdImpressionEvent(const std::string& eventName, const std::vector<AnalyticsParameter>& parameters);
};
