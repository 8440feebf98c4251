#pragma once
#include "engine/core/Behaviour.h"

class Label;

// The celebration of a new level: its rewards, which an ad can double.
class LevelUpUiManager : public Behaviour {
public:
	static inline Ref<LevelUpUiManager> instance;

	Ref<SceneObject> FIELD(levelUpPanel);
	Ref<SceneObject> FIELD(noThankxButton);
	Ref<SceneObject> FIELD(doubleRewardButton);
	Ref<SceneObject> FIELD(levelUpVFX);
	Ref<Label> FIELD(currentLevelupText);
	Ref<Label> FIELD(cashRewardText); // shows Vavod, not cash
	Ref<Label> FIELD(coinRewardText); // shows cash

	int coinEarned = 0, cashEarned = 0;

	void OnCreated() override;

	void ShowLevelUpPanel();
	void SetDataOnLevelUp();
	void DisplayConfetti();
	void OPERATION(HideLevelUpPanel)();
	void OPERATION(OnDoubleLevelUpReward)();
	void OnAdSuccess(std::string message);
	void OnAdFailed(std::string message);
	void ShowNoThankx();

private:
	void GiveReward();
};
