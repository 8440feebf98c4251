#pragma once
#include "engine/core/Behaviour.h"
#include "game/progression/tutorial/Rewards.h"

// Goals bring workers who stay for good, by the number of their department.
class WorkerRewards : public Behaviour, public GivesRewards {
public:
	ObjectiveRewardType RewardType() const override { return ObjectiveRewardType::Employee; }
	std::string NameOf(const std::string& department) const override;
	bool Give(const std::string& department) override;
};
