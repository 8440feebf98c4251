#pragma once
#include "engine/core/Behaviour.h"

// Finds out again and again whether the internet can be reached. Offers that need it ask
// isInternetAvailable first. Covers the screen when the player has been offline for a while.
class InternetConnectivity : public Behaviour {
public:
	static inline Ref<InternetConnectivity> instance;
	static inline Event<bool> OnInternetStatusChanged;

	Ref<SceneObject> FIELD(canvas); // the no-internet screen
	float FIELD(checkInterval) = 10;
	float FIELD(noInternetDelay) = 5;

	bool isInternetAvailable = false;
	bool canCheckConnectivity = false; // false: the no-internet screen stays hidden, but the checks go on
	bool wasChecked = false;
	Routine noInternetRoutine;

	void OnCreated() override;
	void OnFirstFrame() override;

	Routine InitialDelayThenCheck();
	Routine CheckInternetLoop();
	Routine CheckInternet();
	void HandleConnectivityUI();
	Routine ShowPanelAfterDelay();
	void UpdateConnectivityCheckStatus(int val); // from the remote configuration; 1: on
	void SetConnectivityCheck(bool canCheck);
	bool IsInternetAvailable() const { return isInternetAvailable; }
};
