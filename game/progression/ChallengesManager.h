#pragma once
#include "engine/core/Behaviour.h"

// Something for which the guests of the contest count, again and again.
struct Challenge {
	std::string FIELD(challengeID);
	std::string FIELD(description);
	int FIELD(targetValue) = 1;
	int FIELD(rewardAmount) = 0; // cash, each time
	int currentValue = 0;
};

// ---- what is saved

struct ChallengeData : Record {
	std::string FIELD(challengeId);
	int FIELD(currentValue) = 0;
};

struct ChallengeSavableData : Record {
	std::vector<Shared<ChallengeData>> FIELD(challengesData);
};

// Counts what the player does for the guests of the contest, and pays him for it.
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
