#pragma once
#include "game/shell/ads/AdNetwork.h"
#include "game/shell/ads/AdsMediationManager.h"

// The first ad network: keeps one ad of each format loaded, and tells the caller whether a reward was earned.
class MaxAdsManager : public Behaviour, public AdNetworkListener {
public:
	enum class AdState { Idle, Loading, Loaded, Failed };

	int interstitialRetryAttempt = 0, rewardedRetryAttempt = 0; // failed loads in a row
	bool rvRewardReceived = false;
	bool isInitialized = false, initiallyAdsLoaded = false;
	RewardedVieoResponse rvSuccessResponse, rvFailureResponse;
	AdState bannerAdState = AdState::Idle;

	void OnPause(bool paused) override;

	void InitializeAds(bool loadAds);
	void LoadInterstitial();
	void LoadRewardedAd();
	void LoadBanner();
	bool IsInterstitialLoaded() const;
	void ShowInterstitial();
	bool CanShowRewardedVideo() const;
	void ShowRewardedAd(RewardedVieoResponse success, RewardedVieoResponse failure);
	void DisplayBanner();
	void HideBanner();

	void OnNetworkReady() override;
	void OnAdLoaded(AdFormat format) override;
	void OnAdLoadFailed(AdFormat format) override;
	void OnAdFailedToShow(AdFormat format) override;
	void OnAdClosed(AdFormat format) override;
	void OnAdRewarded() override;
	void OnAdPaid(AdFormat format, const AdValue& value) override;

private:
	void SetUpFormats();
	void CheckRVRewardReceive();

	Ref<AdNetwork> network;
	bool loadsWhenReady = false;
};
