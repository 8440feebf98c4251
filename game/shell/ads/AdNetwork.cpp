/*
 * Offers cards, scripted results or nothing at all behind one ad interface. Connect picks the
 * network and gives it its listener; the owner then calls Start, Load, IsReady and Show, and hears
 * the results through the listener. A result can arrive inside the very call that causes it, so
 * the owner must have its own state ready before it calls.
 */
#include "game/shell/ads/AdNetwork.h"

#include "engine/core/Register.h"
#include "game/shell/Configuration.h"
#include "game/shell/ads/AdCard.h"

REGISTER(AdNetwork)
REGISTER(CardAdNetwork)
REGISTER(NoAdNetwork)
REGISTER(ScriptedAdNetwork)

Ref<AdNetwork> AdNetwork::Connect(Ref<SceneObject> object, Ref<AdNetworkListener> listener) {
	const std::string& kind = GameConfiguration().adNetwork;
	Ref<AdNetwork> network;
	// Any other value, even a misspelt one, gives the network without ads.
	if (kind == "card")
		network = object->Add<CardAdNetwork>();
	else if (kind == "scripted")
		network = object->Add<ScriptedAdNetwork>();
	else
		network = object->Add<NoAdNetwork>();
	network->listener = listener;
	return network;
}

// ---- a card for each ad

void CardAdNetwork::Start() {
	listener->OnNetworkReady();
}

void CardAdNetwork::Load(AdFormat format) {
	isLoaded[int(format)] = format == AdFormat::Rewarded || (format == AdFormat::Interstitial && GameConfiguration().interruptingAds);
	isLoaded[int(format)] ? listener->OnAdLoaded(format) : listener->OnAdLoadFailed(format);
}

bool CardAdNetwork::IsReady(AdFormat format) const {
	// Card networks share one card, so while it is up for one of them, the other isn't ready
	// either.
	return isLoaded[int(format)] && AdCard::instance && !AdCard::instance->IsShown();
}

void CardAdNetwork::Show(AdFormat format) {
	// One load is good for one showing.
	isLoaded[int(format)] = false;
	shown = format;
	AdCard::instance->Show(format == AdFormat::Rewarded, {this, &CardAdNetwork::CardClosed});
}

void CardAdNetwork::CardClosed(bool isWatched) {
	// The reward goes out before the close, since listeners look for it when the ad closes.
	if (isWatched && shown == AdFormat::Rewarded)
		listener->OnAdRewarded();
	listener->OnAdClosed(shown);
}

// ---- no ads

void NoAdNetwork::Start() {
	// Ready even without ads, since AdsMediationManager waits for one network before it starts the
	// next.
	listener->OnNetworkReady();
}

// ---- scripted ads, for tests

void ScriptedAdNetwork::Start() {
	listener->OnNetworkReady();
}

void ScriptedAdNetwork::Load(AdFormat format) {
	isLoaded[int(format)] = outcome != Outcome::NeverLoads;
	isLoaded[int(format)] ? listener->OnAdLoaded(format) : listener->OnAdLoadFailed(format);
}

bool ScriptedAdNetwork::IsReady(AdFormat format) const {
	return isLoaded[int(format)];
}

void ScriptedAdNetwork::Show(AdFormat format) {
	isLoaded[int(format)] = false;
	if (outcome == Outcome::FailsToShow) {
		listener->OnAdFailedToShow(format);
		return;
	}
	if (outcome == Outcome::Rewarded && format == AdFormat::Rewarded)
		listener->OnAdRewarded();
	listener->OnAdClosed(format);
}
