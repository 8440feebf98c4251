/*
 * Probes the configured addresses in an endless loop that starts half a second after the first
 * frame. Each round stores the result, raises the event if it differs from the last one, and then
 * updates the no-internet screen, which appears only after a delay.
 */
#include "game/shell/InternetConnectivity.h"

#include "engine/core/Register.h"
#include "engine/data/Device.h"
#include "engine/net/Http.h"
#include "game/shell/Configuration.h"

REGISTER(InternetConnectivity)

static constexpr double answerTime = 15; // seconds

void InternetConnectivity::OnCreated() {
	if (!BecomeInstance(instance))
		return;
	Object()->SurviveSceneLoads();
	canCheckConnectivity = true;
}

void InternetConnectivity::OnFirstFrame() {
	InitialDelayThenCheck();
}

Routine InternetConnectivity::InitialDelayThenCheck() {
	Await(Seconds(0.5));
	CheckInternetLoop();
}

Routine InternetConnectivity::CheckInternetLoop() {
	while (true) {
		Await(CheckInternet());
		Await(RealSeconds(checkInterval));
	}
}

Routine InternetConnectivity::CheckInternet() {
	bool isReached = false;
	// Without a network interface the list is empty, so the round ends as offline without sending
	// a request.
	const std::vector<std::string> endpoints = HasNetworkInterface() ? GameConfiguration().probeAddresses : std::vector<std::string>();
	for (std::size_t i = 0; i < endpoints.size() && !isReached; i++) {
		const Shared<HttpRequest> request = HttpHead(endpoints[i], answerTime);
		Await(Until([request] { return request->isOver; }));
		// A redirect such as 302 counts as reached, but 404 doesn't, and the next address is
		// tried.
		isReached = request->hasAnswer && request->status < 400;
	}

	wasChecked = true;
	// The state starts as false, so a first round that fails raises no event.
	if (isReached != isInternetAvailable) {
		isInternetAvailable = isReached;
		OnInternetStatusChanged.Raise(isReached);
	}
	HandleConnectivityUI();
}

// ---- the no-internet screen

void InternetConnectivity::HandleConnectivityUI() {
	if (canCheckConnectivity && !isInternetAvailable) {
		// Further failed rounds must not restart a delay that is still running, or the screen
		// could be put off again and again.
		if (!noInternetRoutine.IsRunning())
			noInternetRoutine = ShowPanelAfterDelay();
		return;
	}
	if (canCheckConnectivity)
		noInternetRoutine.Stop();
	canvas->Deactivate();
}

Routine InternetConnectivity::ShowPanelAfterDelay() {
	Await(RealSeconds(noInternetDelay));
	// Asks again after the wait, because switching the check off doesn't stop this routine.
	if (!isInternetAvailable && canCheckConnectivity)
		canvas->Activate();
}

void InternetConnectivity::UpdateConnectivityCheckStatus(int val) {
	canCheckConnectivity = val == 1;
	// Until the first round is over, isInternetAvailable is false merely by default, so wasChecked
	// keeps the screen from showing too early.
	canvas->Activate(canCheckConnectivity && !isInternetAvailable && wasChecked);
}

void InternetConnectivity::SetConnectivityCheck(bool canCheck) {
	canCheckConnectivity = canCheck;
	if (!canCheck)
		canvas->Deactivate();
}
