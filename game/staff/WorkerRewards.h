#pragma once
#include "engine/core/Behaviour.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/progression/tutorial/Rewards.h"

// Lets goals give the player a permanent worker of a department, and count hired workers: "Hr_3" counts those of department 3.
class WorkerRewards : public Behaviour, public GivesRewards, public KnowsGoals {
public:
	ObjectiveRewardType RewardType() const override { return ObjectiveRewardType::Employee; }
	std::string NameOf(const std::string& department) const override;
	bool Give(const std::string& department) override;
	int CountDone(const std::string& task) const override;
};
