#pragma once
#include "engine/core/Behaviour.h"

class AdMobController;
class MaxAdsManager;

using RewardedVieoResponse = Action<std::string>; // the message for the player
enum class ConsentFetchStatus { Waiting, Fetching, Fetched, Failed };
enum class PluginInitializationStatus { Loading, Loaded, Failed };

// Shows ads for all rooms of the game: starts both networks, keeps ads apart in time, and tells the caller whether
// a reward was earned.
class AdsMediationManager : public Behaviour {
public:
	static inline Ref<AdsMediationManager> instance;

	bool FIELD(displayAdmobBanner) = true;

	bool isAdsRemoved = false;
	Ref<AdMobController> admobAds;
	Ref<MaxAdsManager> maxAds;
	PluginInitializationStatus initializationStatus = PluginInitializationStatus::Loading;
	int mediationToUse = 0; // 0: MaxAdsManager, else AdMobController
	float interAdDelayTimer = 100;
	int interstitialSuccessCounter = 1;
	bool sessionFirstInterstitial = true;
	int rvWatchCount = 0;
	float rvCoolDownTimer = 0;
	ConsentFetchStatus consentStatus = ConsentFetchStatus::Waiting;
	bool isBannerHidden = false;
	bool adCounterUpdating = false;
	Event<> onPromotionDue; // after every few interstitials: offer the player to remove ads

	void OnCreated() override;
	void OnEveryFrame() override;

	void InitializeMediationAds(int mediationVal);
	void CheckForConsent();
	Routine InitializeAds();
	bool IsAdsInitialized() const;
	bool GetInitializationResponse() const;

	void ShowInterstitial();
	void OfferInterstitial(bool restartsCount = true); // call at a break in the game; true: the timer for the next one starts anew
	bool CanShowInterstitial() const;
	void ShowTestInterstitial();
	void UpdateDelayTimer();

	// Runs one of the two actions, exactly once and however the ad ends, with a message for the player.
	void ShowRewardedVideo(RewardedVieoResponse success, RewardedVieoResponse failure);
	std::string GetCoolDownTime() const;
	void OnRVWatchSuccess();
	void OnInterstitialClosed();
	void ResetAdUpdating();
	void EndFirstInterstitial(); // reports the first one since the program started

	void DisplayBanner();
	void RemoveBannerAd();
	bool IsBannerHidden() const { return isBannerHidden; }
	void OnRemoveAds();

	void CheckforTrackingTransparency();
	Routine WaitForTransparencyResponse();

private:
	void HideBanners();
	void Reward(std::string message);
	void Refuse(std::string message);

	RewardedVieoResponse rewardAnswer, refusalAnswer; // of the caller whose ad is being shown
};
