#pragma once
#include "engine/core/Behaviour.h"

#include <map>

class Label;
struct Challenge;

// One row of the contest's panel.
class ChallengeUIData : public Behaviour {
public:
	Ref<Label> FIELD(descriptionText);
	Ref<Label> FIELD(counterText);
	Ref<Label> FIELD(rewardText);

	void InitializeChallengeData(const Challenge& challenge);
	void UpdateChallengeData(int currentValue, int targetValue);
};

// The contest's panel: a row for each challenge, with its count and its reward.
class ChallengesUIManager : public Behaviour {
public:
	static inline Ref<ChallengesUIManager> instance;

	Ref<SceneObject> FIELD(challengesPanel);
	Ref<SceneObject> FIELD(challengesContainer);
	Ref<ChallengeUIData> FIELD(challengeUiTemplate);

	void OnCreated() override;
	void OPERATION(Open)() { challengesPanel->Activate(); }
	void SetChallengesUI(const std::vector<Challenge>& challenges);
	void UpdateChallengeData(const Challenge& challenge);

private:
	std::map<std::string, Ref<ChallengeUIData>> challengesUIData;
};
