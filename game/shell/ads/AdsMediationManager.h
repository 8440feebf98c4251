#pragma once
#include "engine/core/Behaviour.h"

class AdMobController;
class MaxAdsManager;

using RewardedVieoResponse = Action<std::string>; // the message for the player
enum class ConsentFetchStatus { Waiting, Fetching, Fetched, Failed };
enum class PluginInitializationStatus { Loading, Loaded, Failed };

// The one door to all advertising: asks for consent, starts both networks, keeps ads apart in time and
// hands rewards to whoever offered them.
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
	Event<> onPromotionDue; // who has closed so many ads may want to be rid of them

	void OnCreated() override;
	void OnEveryFrame() override;

	void InitializeMediationAds(int mediationVal);
	void CheckForConsent();
	Routine InitializeAds();
	bool IsAdsInitialized() const;
	bool GetInitializationResponse() const;

	void ShowInterstitial();
	void OfferInterstitial(bool restartsCount = true); // at a break: the next one by the clock comes a full time later
	bool CanShowInterstitial() const;
	void ShowTestInterstitial();
	void UpdateDelayTimer();

	// One of the two is run, exactly once and however the ad ends, with the message for the player.
	void ShowRewardedVideo(RewardedVieoResponse success, RewardedVieoResponse failure);
	std::string GetCoolDownTime() const;
	void OnRVWatchSuccess();
	void OnInterstitialClosed();
	void ResetAdUpdating();
	void EndFirstInterstitial(); // of this run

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

	RewardedVieoResponse rewardAnswer, refusalAnswer; // of whoever is showing an ad
};
