/*
 * Offers money to a returning player, depending on how old the saved time stamp is, and pays it
 * after enough ads. CheckForRewardPanel picks the kind of reward; from then on rewardType selects
 * the amount, the number of ads and the reported events. While isOffered is set, the panel follows
 * the HUD. The last ad needed pays the money, hides the panel and saves the time again.
 */
#include "game/services/offers/Welcomebackreward.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

#include <chrono>

REGISTER(Welcomebackreward)

static constexpr double shortAbsence = 5, longAbsence = 6 * 60; // minutes
static constexpr float closeSeconds = 2;

void Welcomebackreward::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

void Welcomebackreward::OnFirstFrame() {
	// Both amounts are drawn once, so the sum on the panel is also the sum that is paid.
	offlineRewardQuantity = RandomInt(offlineRewardMinLimit, offlineRewardMaxLimit);
	welcomeBackRewardQuantity = RandomInt(welcomeBackRewardMinLimit, welcomeBackRewardMaxLimit);
}

// Shows the panel only while the HUD's controls are shown, so not at a counter. It can't be a child of them, or Escape would pause the game
// instead of closing the panel.
void Welcomebackreward::OnEveryFrame() {
	if (isOffered)
		welcomeBacPanel->Activate(UIController::instance->fpsModePanel->IsActive());
}

void Welcomebackreward::OnPause(bool paused) {
	// A game that comes back from the background may have been left for hours without a new start,
	// so the absence is checked here too, but not before play has begun.
	if (!paused && GameController::instance->gameStarted)
		CheckForRewardPanel();
}

// ---- how long the player was away

static double MinutesSince(const std::string& stamp) {
	const auto now = std::chrono::system_clock::now().time_since_epoch();
	// The stamp is text with milliseconds since the epoch: one that is 360000 ms old gives 360000
	// / 60000 = 6 minutes. A clock that was set back gives a negative result, which is below both
	// limits.
	return double(std::chrono::duration_cast<std::chrono::milliseconds>(now).count() - std::strtoll(stamp.c_str(), nullptr, 10)) / 60000;
}

// Shows the reward once a session, if the player was away long enough and isn't in the middle of a lesson.
void Welcomebackreward::CheckForRewardPanel() {
	const Ref<GameController> game = GameController::instance;
	if (GameManager::instance->welcomeBackRewardDisplayed || GameTutorialManager::instance->IsAnyActiveTutorial() == 2)
		return;
	if (const std::string& stamp = game->gameData->utcForLoyaltyReward; !stamp.empty()) {
		const double minutes = MinutesSince(stamp);
		LogInfo("Time diffrence in Hours:{0}Hours", minutes / 60);
		LogInfo("Time diffrence in Minutes:{0}Minutes", minutes);
		// The longer limit comes first, because a long absence passes both. 400 minutes give the
		// offline reward, 30 the welcome reward, and 3 leave the method without touching the
		// stamp.
		if (minutes >= longAbsence)
			ShowOfflineRewardPanel();
		else if (minutes >= shortAbsence)
			ShowWelcomeRewardPanel();
		else
			return;
	}
	// Reached when there was no stamp yet or when a reward has just been shown.
	game->SaveUTC();
}

// ---- the panel

void Welcomebackreward::ShowWelcomeRewardPanel() {
	rewardType = RewardType::WelcomeBack;
	Report("welcomerewardshow");
	ShowPanel("Welcome Back");
}

void Welcomebackreward::ShowOfflineRewardPanel() {
	rewardType = RewardType::Offline;
	Report("offlinerewardshow");
	ShowPanel("Offline Reward");
}

void Welcomebackreward::ShowPanel(const std::string& heading) {
	isOffered = true;
	welcomeBacPanel->Activate();
	ShowLocalized(welcomeBackPanelHeading, heading);
	ShowPlain(welcomeBackPanelRewardQuantity, Format("${0}", Quantity()));
	ShowPlain(adtoWatchQuantity, ToText(AdsNeeded()));
	CallAfter(closeSeconds, &Welcomebackreward::ShowCloseButton);
	// Set on showing and not on paying, so a player who closes the panel without an ad gets no
	// second offer in this session.
	GameManager::instance->welcomeBackRewardDisplayed = true;
}

void Welcomebackreward::ShowCloseButton() {
	closebutton->Activate();
}

int Welcomebackreward::Quantity() const {
	return rewardType == RewardType::Offline ? offlineRewardQuantity : welcomeBackRewardQuantity;
}

int Welcomebackreward::AdsNeeded() const {
	return rewardType == RewardType::Offline ? adtoWatchOffline : adtoWatchWelcomeBack;
}

void Welcomebackreward::HideWelcomeBackPanel() {
	// Has to be cleared along with the panel, or the next frame would show it again.
	isOffered = false;
	welcomeBacPanel->Deactivate();
	GameController::instance->SaveUTC();
}

void Welcomebackreward::closeFirebaseWelcomebackPanel() {
	Report(rewardType == RewardType::Offline ? "offlinerewardpanelclosed" : "welcomerewardpanelclosed");
}

// ---- its ads

void Welcomebackreward::OnWatchAdClick() {
	Report(rewardType == RewardType::Offline ? "watchadclickoffine" : "watchadclickwelcome");
	AdsMediationManager::instance->ShowRewardedVideo({this, &Welcomebackreward::OnWatchSuccessRV}, {this, &Welcomebackreward::OnWatchFailureRV});
}

void Welcomebackreward::OnWatchSuccessRV(std::string message) {
	totalAdWatched++;
	if (totalAdWatched < AdsNeeded()) {
		// Shows how many ads are left: with two needed, the first success leaves 2 - 1 = 1 and
		// returns, and the second one pays.
		ShowPlain(adtoWatchQuantity, ToText(AdsNeeded() - totalAdWatched));
		return;
	}
	Earn(Quantity());
	Say(message);
	HideWelcomeBackPanel();
	// Hiding the panel leaves rewardType as it is, so the event still names the right reward.
	Report(rewardType == RewardType::Offline ? "claimedofflinereward" : "claimedwelcomebackreward");
}

// A failed ad neither counts nor closes the panel. The player can try again and keeps the ads
// already watched.
void Welcomebackreward::OnWatchFailureRV(std::string message) {
	Report(rewardType == RewardType::Offline ? "failetowatchofflinereward" : "failetowatchwelcomebackreward");
	Say(message);
}
