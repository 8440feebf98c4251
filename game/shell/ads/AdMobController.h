#pragma once
#include "game/shell/ads/AdNetwork.h"
#include "game/shell/ads/AdsMediationManager.h"

// The second ad network, which also steps in when the first has no interstitial.
class AdMobController : public Behaviour, public AdNetworkListener {
public:
	bool isInitialized = false;
	bool rvRewardReceived = false, initiallyAdsLoaded = false, loadBannerMust = false;
	int interRetryAttempt = 0, rvRetryAttempt = 0; // failed loads since the start; they never return to 0
	float interstitialLoadTime = 0; // seconds until the loaded one is too old and is loaded anew
	RewardedVieoResponse rvSuccessEvent, rvFailEvent;

	void OnEveryFrame() override;

	void InitializeAds(bool loadAds, bool loadBanner);
	void RequestAndLoadInterstitialAd();
	void RequestAndLoadRewardedAd();
	void RequestBannerAd();
	void ShowInterstitialAd();
	bool IsInterstitialLoaded() const;
	void ShowRewardedAd(RewardedVieoResponse success, RewardedVieoResponse failure);
	bool CanShowRewaredVideo() const;
	void DestroyBannerAd();
	void RemoveBanner();
	void DisplayBanner();

	void OnNetworkReady() override;
	void OnAdLoaded(AdFormat format) override;
	void OnAdLoadFailed(AdFormat format) override;
	void OnAdFailedToShow(AdFormat format) override;
	void OnAdClosed(AdFormat format) override;
	void OnAdRewarded() override;
	void OnAdPaid(AdFormat format, const AdValue& value) override;

private:
	void CheckForRewardEarned();
	Ref<AdNetwork> network;
};
