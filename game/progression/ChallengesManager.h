#pragma once
#include "engine/core/Behaviour.h"

// Something that the guests of the contest do, such as to pay. Each time enough of them have done it, the player gets a reward.
struct Challenge {
	std::string FIELD(challengeID);
	std::string FIELD(description);
	int FIELD(targetValue) = 1;
	int FIELD(rewardAmount) = 0; // coins, each time
	int currentValue = 0;
};

// ---- saved records

struct ChallengeData : Record {
	std::string FIELD(challengeId);
	int FIELD(currentValue) = 0;
};

struct ChallengeSavableData : Record {
	std::vector<Shared<ChallengeData>> FIELD(challengesData);
};

// Counts what the contest's guests do at the player's businesses, and pays him for it.
class ChallengesManager : public Behaviour {
public:
	static inline Ref<ChallengesManager> instance;

	std::vector<Challenge> FIELD(challenges);
	Shared<ChallengeSavableData> savedChallenges;

	void OnCreated() override;
	void InitializeChallenges();
	void OnUpdateChallengeProgress(const std::string& challengeId, int val);

private:
	void SaveData();
};
