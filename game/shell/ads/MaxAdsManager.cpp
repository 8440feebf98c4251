/*
 * Keeps a network's ads loaded and carries its events to the caller, the ad manager and the
 * revenue reports. InitializeAds connects the network, and SetUpFormats makes the first loads once
 * the network is ready and loading has been asked for. An interstitial or rewarded ad that closes
 * or fails to show leads to a new load, and a failed load is tried again later. The banner follows
 * bannerAdState and the manager's isBannerHidden. The result of a rewarded ad passes from
 * OnAdRewarded through rvRewardReceived to CheckRVRewardReceive.
 */
#include "game/shell/ads/MaxAdsManager.h"

#include "engine/core/Json.h"
#include "engine/core/Register.h"
#include "game/shell/ads/AdRetry.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/shell/remote/FirebaseManager.h"
#include "game/shell/remote/TenjinManager.h"

REGISTER(MaxAdsManager)

static constexpr double rewardCheckDelay = 0.1;

// ---- starting and loading

void MaxAdsManager::InitializeAds(bool loadAds) {
	if (isInitialized) {
		if (loadAds)
			SetUpFormats();
		return;
	}
	// A wish to load that comes before the network is ready is kept, and a later call with false
	// doesn't take it back.
	loadsWhenReady = loadsWhenReady || loadAds;
	if (network)
		return;
	// Stored before Start, because OnNetworkReady may come inside Start and loads through it.
	network = AdNetwork::Connect(Object(), this);
	network->Start();
}

void MaxAdsManager::OnNetworkReady() {
	IfThere(TenjinManager::instance)->SubscibeApplovinImpressions();
	// Must come before SetUpFormats, since LoadBanner asks the network only when this is set.
	isInitialized = true;
	if (loadsWhenReady)
		SetUpFormats();
}

void MaxAdsManager::SetUpFormats() {
	if (std::exchange(initiallyAdsLoaded, true))
		return;
	if (!AdsMediationManager::instance->isAdsRemoved) {
		// Without a GameController no banner is loaded yet; Failed lets DisplayBanner load it
		// later.
		bannerAdState = AdState::Failed;
		if (GameController::instance)
			LoadBanner();
		LoadInterstitial();
	}
	// Outside the check: rewarded ads are loaded even when ads are removed.
	LoadRewardedAd();
}

void MaxAdsManager::LoadInterstitial() { network->Load(AdFormat::Interstitial); }
void MaxAdsManager::LoadRewardedAd() { network->Load(AdFormat::Rewarded); }

void MaxAdsManager::OnAdLoaded(AdFormat format) {
	if (format == AdFormat::Interstitial) {
		// After a success the next failure waits 2 seconds again, however long the waits had
		// grown.
		interstitialRetryAttempt = 0;
	} else if (format == AdFormat::Rewarded) {
		rewardedRetryAttempt = 0;
	} else {
		bannerAdState = AdState::Loaded;
		// The banner may have been hidden while it was loading.
		AdsMediationManager::instance->isBannerHidden ? HideBanner() : network->Show(AdFormat::Banner);
	}
}

// Only interstitials and rewarded ads are retried by timer. A failed banner waits for
// DisplayBanner, which loads it anew in that state.
void MaxAdsManager::OnAdLoadFailed(AdFormat format) {
	if (format == AdFormat::Interstitial)
		CallAfter(NextRetryDelay(interstitialRetryAttempt), &MaxAdsManager::LoadInterstitial);
	else if (format == AdFormat::Rewarded)
		CallAfter(NextRetryDelay(rewardedRetryAttempt), &MaxAdsManager::LoadRewardedAd);
	else
		bannerAdState = AdState::Failed;
}

// ---- interstitials

bool MaxAdsManager::IsInterstitialLoaded() const {
	return isInitialized && network->IsReady(AdFormat::Interstitial);
}

void MaxAdsManager::ShowInterstitial() {
	if (!IsInterstitialLoaded())
		return;
	if (AdsMediationManager::instance->sessionFirstInterstitial)
		Report("Usr_BF_FrstInter");
	network->Show(AdFormat::Interstitial);
}

// ---- rewarded ads

bool MaxAdsManager::CanShowRewardedVideo() const {
	return isInitialized && network->IsReady(AdFormat::Rewarded);
}

void MaxAdsManager::ShowRewardedAd(RewardedVieoResponse success, RewardedVieoResponse failure) {
	rvSuccessResponse = success;
	rvFailureResponse = failure;
	rvRewardReceived = false; // a late reward belongs to the ad before
	if (CanShowRewardedVideo())
		network->Show(AdFormat::Rewarded);
	else
		failure("Rewarded Ad Not Loaded!");
}

void MaxAdsManager::OnAdRewarded() {
	rvRewardReceived = true;
}

void MaxAdsManager::OnAdClosed(AdFormat format) {
	if (format == AdFormat::Interstitial) {
		AdsMediationManager::instance->OnInterstitialClosed();
		LoadInterstitial();
		AdsMediationManager::instance->EndFirstInterstitial();
	} else if (format == AdFormat::Rewarded) {
		// Requested before the answer runs, so that the caller may find the next ad ready already.
		LoadRewardedAd();
		if (rvRewardReceived)
			CheckRVRewardReceive(); // at once, before a tap can close the panel that the reward belongs to
		else
			CallAfter(rewardCheckDelay, &MaxAdsManager::CheckRVRewardReceive);
	}
}

void MaxAdsManager::CheckRVRewardReceive() {
	// Clearing the flag here keeps one reward from paying twice.
	if (!std::exchange(rvRewardReceived, false)) {
		rvFailureResponse("Reward Failed!"); // closed early
		return;
	}
	IfThere(GameController::instance)->ResetAdsTimer();
	rvSuccessResponse("Reward Received!");
	AdsMediationManager::instance->OnRVWatchSuccess();
}

void MaxAdsManager::OnAdFailedToShow(AdFormat format) {
	if (format == AdFormat::Interstitial) {
		LoadInterstitial();
	} else if (format == AdFormat::Rewarded) {
		rvFailureResponse("Failed To display Rewarded Ad!");
		LoadRewardedAd();
	}
}

// ---- the banner

void MaxAdsManager::LoadBanner() {
	if (AdsMediationManager::instance->isAdsRemoved)
		return;
	// While this is Loading, DisplayBanner does nothing, which prevents a second load; OnAdLoaded
	// shows the banner when it arrives.
	bannerAdState = AdState::Loading;
	if (isInitialized)
		network->Load(AdFormat::Banner);
}

void MaxAdsManager::DisplayBanner() {
	if (!isInitialized)
		return;
	if (bannerAdState == AdState::Failed)
		LoadBanner();
	else if (bannerAdState == AdState::Loaded)
		network->Show(AdFormat::Banner);
}

void MaxAdsManager::HideBanner() {
	if (isInitialized)
		network->Hide();
}

void MaxAdsManager::OnPause(bool paused) {
	if (paused || !isInitialized || bannerAdState != AdState::Loaded)
		return;
	if (!AdsMediationManager::instance->isBannerHidden)
		network->Show(AdFormat::Banner);
}

// ---- what the ads earn

static std::string ImpressionJson(AdFormat format, const AdValue& value) {
	// The revenue goes out both in whole units and in millionths: 0.25 gives 250000 as
	// publisher_revenue_micro.
	return Json{
		{"creative_id", value.creativeId}, {"placement", value.placement}, {"format", ToText(format)}, {"country", value.country},
		{"ad_revenue_currency", value.currency}, {"network_placement", value.networkPlacement}, {"publisher_revenue_decimal", value.revenue},
		{"revenue_precision", value.precision}, {"ad_unit_id", value.unitId}, {"publisher_revenue_micro", value.revenue * 1e6},
		{"revenue", value.revenue}, {"network_name", value.networkName}}.dump();
}

void MaxAdsManager::OnAdPaid(AdFormat format, const AdValue& value) {
	const Ref<TenjinManager> attribution = TenjinManager::instance;
	// Test devices are left out for banners only; their other formats are still reported. Without
	// a TenjinManager nothing is skipped.
	if (format == AdFormat::Banner && attribution && attribution->IsTestDevice()) {
		LogInfo("Test Device Skipped!");
		return;
	}
	IfThere(FirebaseManager::instance)->CallAdImpressionEvent("ad_impression", {
		{"ad_platform", "AppLovin"}, {"ad_source", value.networkName}, {"ad_unit_name", value.unitId}, {"ad_format", ToText(format)},
		{"value", "", value.revenue, true}, {"currency", value.currency}});
	IfThere(attribution)->ApplovinImpressionJson(ImpressionJson(format, value));
}
