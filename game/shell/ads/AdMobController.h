#pragma once
#include "game/shell/ads/AdNetwork.h"
#include "game/shell/ads/AdsMediationManager.h"

// The second ad network, which also steps in when the first has no interstitial.
class AdMobController : public Behaviour, public AdNetworkListener {
public:
	bool isInitialized = false;
	bool rvRewardReceived = false, initiallyAdsLoaded = false, loadBannerMust = false;
	int interRetryAttempt = 0, rvRetryAttempt = 0; // never begin anew
	float interstitialLoadTime = 0; // until the loaded one is too old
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
