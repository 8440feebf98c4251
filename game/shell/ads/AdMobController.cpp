/*
 * Drives one AdNetwork for AdsMediationManager: loads its ads, shows them on request and turns its
 * events into answers for the caller. InitializeAds connects the network, and OnNetworkReady
 * starts the first loads. From then on a closed or failed ad, or an interstitial that has grown
 * too old, leads to the next load. A rewarded ad carries two actions and a flag from
 * ShowRewardedAd through OnAdRewarded and OnAdClosed to CheckForRewardEarned, which runs one of
 * the two.
 */
#include "game/shell/ads/AdMobController.h"

#include "engine/core/Json.h"
#include "engine/core/Register.h"
#include "game/shell/ads/AdRetry.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/shell/remote/TenjinManager.h"

REGISTER(AdMobController)

static constexpr double rewardCheckDelay = 0.1;
static constexpr float freshSeconds = 180;

void AdMobController::InitializeAds(bool loadAds, bool loadBanner) {
	if (!isInitialized) {
		// Only the wish for a banner is kept; OnNetworkReady requests the other two formats
		// whatever loadAds says.
		loadBannerMust = loadBanner;
		if (!network) {
			// Stored before Start, because a network may report ready inside Start, and
			// OnNetworkReady loads through this pointer.
			network = AdNetwork::Connect(Object(), this);
			network->Start();
		}
		return;
	}
	if (loadAds && !std::exchange(initiallyAdsLoaded, true)) {
		RequestAndLoadRewardedAd();
		RequestAndLoadInterstitialAd();
	}
	if (loadBanner && GameController::instance)
		RequestBannerAd();
}

void AdMobController::OnNetworkReady() {
	// Both flags are set together, so that a later InitializeAds doesn't load the same ads a
	// second time.
	isInitialized = initiallyAdsLoaded = true;
	if (loadBannerMust && GameController::instance)
		RequestBannerAd();
	RequestAndLoadRewardedAd();
	RequestAndLoadInterstitialAd();
}

// ---- loading

void AdMobController::RequestAndLoadInterstitialAd() {
	if (!AdsMediationManager::instance->isAdsRemoved)
		network->Load(AdFormat::Interstitial);
}

void AdMobController::RequestAndLoadRewardedAd() {
	network->Load(AdFormat::Rewarded);
}

void AdMobController::OnAdLoaded(AdFormat format) {
	if (format == AdFormat::Interstitial)
		interstitialLoadTime = freshSeconds;
}

// NextRetryDelay raises the counter that it gets, so each failure of a format waits longer: 2
// seconds, then 4, up to 128 from the seventh on. A failed banner waits for the next
// RequestBannerAd.
void AdMobController::OnAdLoadFailed(AdFormat format) {
	if (format == AdFormat::Interstitial)
		CallAfter(NextRetryDelay(interRetryAttempt), &AdMobController::RequestAndLoadInterstitialAd);
	else if (format == AdFormat::Rewarded)
		CallAfter(NextRetryDelay(rvRetryAttempt), &AdMobController::RequestAndLoadRewardedAd);
}

void AdMobController::OnEveryFrame() {
	if (!isInitialized || interstitialLoadTime <= 0)
		return;
	interstitialLoadTime -= FrameTime();
	// Requests once for each expiry: at 0 or below the method returns early, until OnAdLoaded sets
	// 180 seconds again.
	if (interstitialLoadTime <= 0)
		RequestAndLoadInterstitialAd();
}

// ---- showing

bool AdMobController::IsInterstitialLoaded() const {
	return isInitialized && network->IsReady(AdFormat::Interstitial);
}

void AdMobController::ShowInterstitialAd() {
	if (!IsInterstitialLoaded())
		return;
	if (AdsMediationManager::instance->sessionFirstInterstitial)
		Report("Usr_BF_FrstInter");
	network->Show(AdFormat::Interstitial);
}

bool AdMobController::CanShowRewaredVideo() const {
	return isInitialized && network->IsReady(AdFormat::Rewarded);
}

void AdMobController::ShowRewardedAd(RewardedVieoResponse success, RewardedVieoResponse failure) {
	rvSuccessEvent = success;
	rvFailEvent = failure;
	rvRewardReceived = false;
	if (CanShowRewaredVideo())
		network->Show(AdFormat::Rewarded);
	else
		failure("Failed To Load Ad!");
}

void AdMobController::OnAdRewarded() {
	rvRewardReceived = true;
}

void AdMobController::OnAdClosed(AdFormat format) {
	if (format == AdFormat::Interstitial) {
		RequestAndLoadInterstitialAd();
		AdsMediationManager::instance->OnInterstitialClosed();
		AdsMediationManager::instance->EndFirstInterstitial();
	} else if (format == AdFormat::Rewarded && rvRewardReceived) {
		CheckForRewardEarned(); // at once, before a tap can close the panel that the reward belongs to
	} else if (format == AdFormat::Rewarded) {
		// A reward that is reported within this delay after the close still counts.
		CallAfter(rewardCheckDelay, &AdMobController::CheckForRewardEarned);
	}
}

void AdMobController::CheckForRewardEarned() {
	// Both are taken out first, so that neither can run a second time and the one that runs may
	// store new ones by asking for the next ad.
	const RewardedVieoResponse success = std::exchange(rvSuccessEvent, none), failure = std::exchange(rvFailEvent, none);
	if (std::exchange(rvRewardReceived, false)) {
		success("Reward Earned!");
		IfThere(GameController::instance)->ResetAdsTimer();
		AdsMediationManager::instance->OnRVWatchSuccess();
	} else {
		failure("Reward Failed!");
	}
	RequestAndLoadRewardedAd();
}

void AdMobController::OnAdFailedToShow(AdFormat format) {
	if (format == AdFormat::Interstitial) {
		RequestAndLoadInterstitialAd();
	} else if (format == AdFormat::Rewarded) {
		rvFailEvent("Failed To Show Ad!");
		RequestAndLoadRewardedAd();
	}
}

// ---- the banner

void AdMobController::RequestBannerAd() {
	if (AdsMediationManager::instance->isAdsRemoved)
		return;
	DestroyBannerAd();
	network->Load(AdFormat::Banner);
}

void AdMobController::DestroyBannerAd() {
	network->Hide();
}

void AdMobController::RemoveBanner() {
	if (isInitialized)
		DestroyBannerAd();
}

void AdMobController::DisplayBanner() {
	if (isInitialized && loadBannerMust)
		RequestBannerAd();
}

void AdMobController::OnAdPaid(AdFormat, const AdValue& value) {
	// Millionths of the currency unit: a revenue of 0.25 gives 250000.
	const double micros = value.revenue * 1e6;
	IfThere(TenjinManager::instance)->AdmobImpressionJson(Json{
		{"ad_unit_id", value.unitId}, {"currency_code", value.currency}, {"response_id", value.responseId},
		{"mediation_adapter_class_name", value.networkName}, {"precision_type", value.precision}, {"publisher_revenue_micro", micros},
		{"publisher_revenue_decimal", value.revenue}, {"value_micros", micros}}.dump());
}
