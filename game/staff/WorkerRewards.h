#pragma once
#include "engine/core/Behaviour.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/progression/tutorial/Rewards.h"

// Goals bring workers who stay for good, by the number of their department, and may ask for some: "Hr_3".
class WorkerRewards : public Behaviour, public GivesRewards, public KnowsGoals {
public:
	ObjectiveRewardType RewardType() const override { return ObjectiveRewardType::Employee; }
	std::string NameOf(const std::string& department) const override;
	bool Give(const std::string& department) override;
	int CountDone(const std::string& task) const override;
};
