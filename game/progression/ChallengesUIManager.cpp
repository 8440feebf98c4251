/*
 * Builds one row for each challenge and keeps it in a map under the challenge's id. Descriptions
 * and rewards are written once, when the row is made; later updates look the row up by id and
 * rewrite only its counter.
 */
#include "game/progression/ChallengesUIManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/progression/ChallengesManager.h"
#include "game/shell/language/ShowLocalized.h"

REGISTER(ChallengeUIData)
REGISTER(ChallengesUIManager)

void ChallengeUIData::InitializeChallengeData(const Challenge& challenge) {
	FindWidgets(*this); // finds them here, since OnCreated() runs only when the panel opens for the first time
	ShowLocalized(descriptionText, challenge.description);
	ShowPlain(rewardText, ToText(challenge.rewardAmount));
	UpdateChallengeData(challenge.currentValue, challenge.targetValue);
}

void ChallengeUIData::UpdateChallengeData(int currentValue, int targetValue) {
	// A count of 3 with a target of 10 reads "(3 / 10)".
	ShowPlain(counterText, Format("({0} / {1})", currentValue, targetValue));
}

void ChallengesUIManager::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

void ChallengesUIManager::SetChallengesUI(const std::vector<Challenge>& challenges) {
	for (const Challenge& challenge : challenges) {
		const Ref<ChallengeUIData> row = Spawn(challengeUiTemplate, challengesContainer);
		row->InitializeChallengeData(challenge);
		challengesUIData[challenge.challengeID] = row;
	}
}

void ChallengesUIManager::UpdateChallengeData(const Challenge& challenge) {
	// A challenge without a row is ignored, which also covers updates that arrive before the rows
	// are built.
	if (const auto row = challengesUIData.find(challenge.challengeID); row != challengesUIData.end())
		row->second->UpdateChallengeData(challenge.currentValue, challenge.targetValue);
}
