#pragma once
#include "game/FutureManager.h"

// Still to come: what the guests of a contest count for.
class ChallengesManager : public FutureManager<ChallengesManager> {
public:
	void InitializeChallenges() {}
	void OnUpdateChallengeProgress(const std::string& /*challenge*/, int) {}
};
