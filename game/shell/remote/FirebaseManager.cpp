/*
 * Appends events to a log file once a trial write has shown that this works. The outcome is kept
 * in `initializationStatus`, while `isInitialized` becomes true only on success and lets events
 * through. Events that come before that are dropped, not kept for later.
 */
#include "game/shell/remote/FirebaseManager.h"

#include "engine/core/Register.h"
#include "engine/data/Files.h"
#include "game/shell/app/GameManager.h"

REGISTER(FirebaseManager)

void FirebaseManager::OnCreated() {
	if (BecomeInstance(instance))
		Object()->SurviveSceneLoads();
}

void FirebaseManager::InitializeFirebase() {
	// After a failure the flag is still false, so another call tries again.
	if (!isInitialized)
		Initialize();
}

// Makes the analytics ready if the log can be written.
void FirebaseManager::Initialize() {
	AppendToFile(DataFolder() + "/analytics.log", "") ? InitializeFirebaseComponents() : FailGracefully();
}

void FirebaseManager::InitializeFirebaseComponents() {
	initializationStatus = PluginInitializationStatus::Loaded;
	isInitialized = true;
}

void FirebaseManager::FailGracefully() {
	LogWarning("Events can't be noted");
	initializationStatus = PluginInitializationStatus::Failed;
	GameManager::instance->EnableLoadingScreen(false, "");
}

bool FirebaseManager::GetFirebaseResponse() const {
	// Also true after a failure, so it tells that the attempt is over, not that it worked.
	return initializationStatus != PluginInitializationStatus::Loading;
}

void FirebaseManager::CallFirebasEvent(const std::string& eventName) {
	// The event "start" gets one parameter, "start_prm", with the number 1.
	CallAdImpressionEvent(eventName, {{eventName + "_prm", "", 1, true}});
}

// Writes the event as one line of the log: its name, then each parameter.
void FirebaseManager::CallAdImpressionEvent(const std::string& eventName, const std::vector<AnalyticsParameter>& parameters) {
	if (!isInitialized)
		return;
	std::string line = eventName;
	for (const AnalyticsParameter& parameter : parameters)
		line += " " + parameter.name + "=" + (parameter.isNumber ? ToText(parameter.number) : parameter.text);
	AppendToFile(DataFolder() + "/analytics.log", line + "\n");
}
