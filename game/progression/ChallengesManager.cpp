/*
 * Keeps a count for each repeatable challenge; one that reaches its target pays out and starts
 * again at zero. InitializeChallenges() has to come first, since it loads the records into which
 * SaveData() writes the counts.
 */
#include "game/progression/ChallengesManager.h"

#include "engine/core/Register.h"
#include "game/progression/ChallengesUIManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/Saved.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(ChallengeData)
REGISTER(ChallengeSavableData)
REGISTER(ChallengesManager)

void ChallengesManager::OnCreated() {
	instance = this;
}

void ChallengesManager::InitializeChallenges() {
	savedChallenges = Saved<ChallengeSavableData>("_CTChallenges", this, {this, &ChallengesManager::SaveData});
	// A saved id that is no longer among the challenges is passed over, and its record stays.
	for (const Shared<ChallengeData>& saved : savedChallenges->challengesData)
		if (const auto challenge = std::ranges::find(challenges, saved->challengeId, &Challenge::challengeID); challenge != challenges.end())
			challenge->currentValue = saved->currentValue;
	IfThere(ChallengesUIManager::instance)->SetChallengesUI(challenges);
}

void ChallengesManager::SaveData() {
	std::vector<Shared<ChallengeData>>& records = savedChallenges->challengesData;
	for (const Challenge& challenge : challenges) {
		auto record = std::ranges::find_if(records, [&](const Shared<ChallengeData>& one) { return one->challengeId == challenge.challengeID; });
		if (record == records.end()) {
			// insert() may move the list's contents, so its returned iterator replaces the old
			// one.
			record = records.insert(record, New<ChallengeData>());
			(*record)->challengeId = challenge.challengeID;
		}
		(*record)->currentValue = challenge.currentValue;
	}
}

void ChallengesManager::OnUpdateChallengeProgress(const std::string& challengeId, int val) {
	const auto challenge = std::ranges::find(challenges, challengeId, &Challenge::challengeID);
	if (challenge == challenges.end())
		return;
	challenge->currentValue += val;
	if (challenge->currentValue >= challenge->targetValue) {
		// Whatever exceeds the target is dropped: with a target of 5, a count of 4 and a val of 3,
		// the reward comes once and the count is 0, not 2.
		challenge->currentValue = 0;
		Earn(challenge->rewardAmount);
		Say(Format("Contest Reward Collected: ${0}", challenge->rewardAmount));
		Report("TP_Obj_" + challengeId);
	}
	// Comes after the reset, so the panel shows the new round's count.
	IfThere(ChallengesUIManager::instance)->UpdateChallengeData(*challenge);
}
