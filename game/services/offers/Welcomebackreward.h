#pragma once
#include "engine/core/Behaviour.h"

class Label;

// Offers money for ads to a player who was away for a while, once after each start of the game.
class Welcomebackreward : public Behaviour {
public:
	enum class RewardType { None, WelcomeBack, Offline };
	static inline Ref<Welcomebackreward> instance;

	int FIELD(welcomeBackRewardMinLimit) = 0; // the amount is random, from a lower limit up to below the upper one
	int FIELD(welcomeBackRewardMaxLimit) = 0;
	int FIELD(offlineRewardMinLimit) = 0;
	int FIELD(offlineRewardMaxLimit) = 0;
	int FIELD(adtoWatchWelcomeBack) = 1;
	int FIELD(adtoWatchOffline) = 1;
	Ref<SceneObject> FIELD(welcomeBacPanel);
	Ref<Label> FIELD(welcomeBackPanelHeading);
	Ref<Label> FIELD(welcomeBackPanelRewardQuantity);
	Ref<Label> FIELD(adtoWatchQuantity);
	Ref<SceneObject> FIELD(closebutton);

	int offlineRewardQuantity = 0, welcomeBackRewardQuantity = 0;
	int totalAdWatched = 0;
	RewardType rewardType = RewardType::None;
	bool isOffered = false; // until the player closes the panel or has the reward

	void OnCreated() override;
	void OnFirstFrame() override;
	void OnEveryFrame() override;
	void OnPause(bool paused) override;
	void CheckForRewardPanel();
	void ShowWelcomeRewardPanel();
	void ShowOfflineRewardPanel();
	void OPERATION(OnWatchAdClick)();
	void OPERATION(HideWelcomeBackPanel)();
	void OPERATION(closeFirebaseWelcomebackPanel)();
	void OnWatchSuccessRV(std::string message);
	void OnWatchFailureRV(std::string message);

private:
	void ShowPanel(const std::string& heading);
	void ShowCloseButton();
	int Quantity() const;
	int AdsNeeded() const;
};
