#pragma once
#include "game/progression/tutorial/ObjectiveReward.h"

// What lessons and goals bring.
std::vector<RewardDisplay> GiveRewards(const std::vector<ObjectiveReward>& rewards); // cells for the panel, of those that could be given
void DoubleRewards(const std::vector<ObjectiveReward>& rewards);                     // for an ad; closes the panel
std::string RewardText(const std::vector<ObjectiveReward>& rewards);                 // "500 Cash, 2 Vavod and Sell Machine"

// A behaviour with rewards that stay for good, such as workers.
class GivesRewards {
public:
	virtual ~GivesRewards() = default;
	virtual ObjectiveRewardType RewardType() const = 0;
	virtual std::string NameOf(const std::string& rewardId) const = 0;
	virtual bool Give(const std::string& rewardId) = 0; // false: the player has all that there are
};
