/*
 * Decides when an ad may be shown and which of the two networks shows it. InitializeMediationAds
 * sets the preferred network and leads through CheckForConsent to InitializeAds, which starts both
 * in turn. Interstitials must get past a delay timer that runs down with each frame, and rewarded
 * videos past a cooldown. The networks report back through OnInterstitialClosed,
 * EndFirstInterstitial and OnRVWatchSuccess, whose counts set off the promotion and the cooldown.
 * OnCreated must have found both networks before ads are started or shown.
 */
#include "game/shell/ads/AdsMediationManager.h"

#include "engine/core/Register.h"
#include "engine/data/Numbers.h"
#include "game/shell/Permissions.h"
#include "game/shell/ads/AdMobController.h"
#include "game/shell/ads/MaxAdsManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"

REGISTER(AdsMediationManager)

static constexpr float cooldownSeconds = 720;
static constexpr int rewardsInGroup = 5, rewardsUntilCooldown = 25, closedUntilPromotion = 5;
static constexpr double pollSeconds = 0.1;

void AdsMediationManager::OnCreated() {
	if (!BecomeInstance(instance))
		return;
	Object()->SurviveSceneLoads();
	admobAds = Find<AdMobController>();
	maxAds = Find<MaxAdsManager>();
}

void AdsMediationManager::OnEveryFrame() {
	interAdDelayTimer -= FrameTime();
	if (rvCoolDownTimer > 0)
		rvCoolDownTimer = std::max(0.f, rvCoolDownTimer - FrameTime());
}

// ---- starting the networks

void AdsMediationManager::InitializeMediationAds(int mediationVal) {
	mediationToUse = mediationVal;
	// A later call only changes mediationToUse; the networks aren't started again unless the
	// consent has failed.
	if (consentStatus != ConsentFetchStatus::Waiting && consentStatus != ConsentFetchStatus::Failed)
		return;
	consentStatus = ConsentFetchStatus::Fetching;
	CheckForConsent();
}

// Starts the ads without asking the player for consent, since the cards in place of ads collect no data.
void AdsMediationManager::CheckForConsent() {
	consentStatus = ConsentFetchStatus::Fetched;
	InitializeAds();
}

void AdsMediationManager::CheckforTrackingTransparency() {
	CheckForConsent();
}

Routine AdsMediationManager::WaitForTransparencyResponse() {
	Await(NextFrame());
}

Routine AdsMediationManager::InitializeAds() {
	const bool isMaxFirst = mediationToUse == 0;
	// With mediationToUse 0 the turns are true, false: MaxAdsManager starts first, AdMobController
	// second. With 1 it is the other way round. The second network starts only when the first is
	// ready.
	for (const bool isMaxTurn : {isMaxFirst, !isMaxFirst}) {
		if (isMaxTurn)
			maxAds->InitializeAds(mediationToUse == 0);
		else
			admobAds->InitializeAds(mediationToUse == 1, displayAdmobBanner);
		while (!(isMaxTurn ? maxAds->isInitialized : admobAds->isInitialized))
			Await(Seconds(pollSeconds));
	}
}

bool AdsMediationManager::IsAdsInitialized() const {
	return maxAds->isInitialized && admobAds->isInitialized;
}

bool AdsMediationManager::GetInitializationResponse() const {
	return initializationStatus != PluginInitializationStatus::Loading;
}

// ---- interstitials, kept apart in time

void AdsMediationManager::UpdateDelayTimer() {
	interAdDelayTimer = GameManager::instance->interDalayTime;
}

bool AdsMediationManager::CanShowInterstitial() const {
	if (isAdsRemoved || interAdDelayTimer > 0)
		return false;
	return mediationToUse == 0 ? maxAds->IsInterstitialLoaded() : admobAds->IsInterstitialLoaded();
}

void AdsMediationManager::ShowInterstitial() {
	if (isAdsRemoved || interAdDelayTimer > 0)
		return;
	// The delay starts anew even if no ad turns out to be ready.
	UpdateDelayTimer();
	if (!May(Permission::SeeAds))
		return;
	if (mediationToUse == 0 && maxAds->IsInterstitialLoaded())
		maxAds->ShowInterstitial();
	else
		admobAds->ShowInterstitialAd();
}

void AdsMediationManager::OfferInterstitial(bool restartsCount) {
	// Asked before ShowInterstitial, which restarts the delay and so can turn the answer to false.
	if (restartsCount && CanShowInterstitial())
		IfThere(GameController::instance)->ResetAdsTimer();
	ShowInterstitial();
}

// Ignores the delay, the permission and isAdsRemoved.
void AdsMediationManager::ShowTestInterstitial() {
	if (mediationToUse == 0)
		maxAds->ShowInterstitial();
	else
		admobAds->ShowInterstitialAd();
}

void AdsMediationManager::EndFirstInterstitial() {
	if (std::exchange(sessionFirstInterstitial, false))
		Report("Usr_Af_FrstInter");
}

void AdsMediationManager::OnInterstitialClosed() {
	// Closes within a second of a counted one don't count.
	if (!GameController::instance || adCounterUpdating)
		return;
	adCounterUpdating = true;
	interstitialSuccessCounter--;
	CallAfter(1, &AdsMediationManager::ResetAdUpdating);
	// The counter starts at 1, so the first counted close raises the event; it is then set to 5,
	// and the sixth close raises it again.
	if (interstitialSuccessCounter < 1 && !isAdsRemoved) {
		onPromotionDue.Raise();
		interstitialSuccessCounter = closedUntilPromotion;
	}
}

void AdsMediationManager::ResetAdUpdating() {
	adCounterUpdating = false;
}

// ---- rewarded videos

void AdsMediationManager::ShowRewardedVideo(RewardedVieoResponse success, RewardedVieoResponse failure) {
	if (rvCoolDownTimer > 0) {
		failure("You Are On Cooldown Time! \n Rewarded Video Will Be Available In " + GetCoolDownTime());
	} else if (refusalAnswer || !(mediationToUse == 0 ? maxAds->CanShowRewardedVideo() : admobAds->CanShowRewaredVideo())) {
		// Also the answer while another video is running: refusalAnswer stays set until Reward or
		// Refuse clears it.
		failure("Ad Not Available!");
	} else {
		UpdateDelayTimer();
		// Stored before the network is asked, since it may answer inside the call.
		rewardAnswer = success;
		refusalAnswer = failure;
		const RewardedVieoResponse reward{this, &AdsMediationManager::Reward}, refuse{this, &AdsMediationManager::Refuse};
		mediationToUse == 0 ? maxAds->ShowRewardedAd(reward, refuse) : admobAds->ShowRewardedAd(reward, refuse);
	}
}

// Tells the caller that the reward is earned. Clears both answers first, since the caller may show the next ad at once.
void AdsMediationManager::Reward(std::string message) {
	refusalAnswer = none;
	std::exchange(rewardAnswer, none)(message);
}

void AdsMediationManager::Refuse(std::string message) {
	rewardAnswer = none;
	std::exchange(refusalAnswer, none)(message);
}

std::string AdsMediationManager::GetCoolDownTime() const {
	return ClockText(int(rvCoolDownTimer));
}

void AdsMediationManager::OnRVWatchSuccess() {
	rvWatchCount++;
	// The 5th video reports group 1, the 10th group 2; the 25th reports group 5 and also starts
	// 720 seconds of cooldown.
	if (rvWatchCount % rewardsInGroup == 0)
		Report(Format("RVWatch_Grp_{0}", rvWatchCount / rewardsInGroup));
	if (rvWatchCount % rewardsUntilCooldown == 0)
		rvCoolDownTimer = cooldownSeconds;
}

// ---- the banner

void AdsMediationManager::DisplayBanner() {
	if (isAdsRemoved)
		return;
	// MaxAdsManager reads this when a banner finishes loading or the game resumes, so it is kept
	// up to date even if no banner is up now.
	isBannerHidden = false;
	if (displayAdmobBanner)
		maxAds->DisplayBanner();
}

void AdsMediationManager::RemoveBannerAd() {
	isBannerHidden = true;
	if (displayAdmobBanner)
		HideBanners();
}

void AdsMediationManager::HideBanners() {
	maxAds->HideBanner();
	admobAds->RemoveBanner();
}

void AdsMediationManager::OnRemoveAds() {
	// ShowRewardedVideo doesn't look at this flag, so rewarded videos stay available.
	isAdsRemoved = true;
	HideBanners();
}
