#pragma once
#include "game/progression/tutorial/ObjectiveReward.h"

// Rewards of lessons and goals.
std::vector<RewardDisplay> GiveRewards(const std::vector<ObjectiveReward>& rewards); // returns cells for the panel, one for each reward that could be given
void DoubleRewards(const std::vector<ObjectiveReward>& rewards);                     // gives cash, Vavod and items twice more after an ad, and closes the panel
std::string RewardText(const std::vector<ObjectiveReward>& rewards);                 // returns "500 Cash, 2 Vavod and Sell Machine"

// A behaviour with rewards that stay for good, such as workers.
class GivesRewards {
public:
	virtual ~GivesRewards() = default;
	virtual ObjectiveRewardType RewardType() const = 0;
	virtual std::string NameOf(const std::string& rewardId) const = 0;
	virtual bool Give(const std::string& rewardId) = 0; // returns whether it was given; false: the player has all that there are
};
