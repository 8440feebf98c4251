#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Record.h"

enum class ObjectiveRewardType { Cash, Vavod, Employee, Vehicle, Tutorial, GameItem, Tool };

// A reward for a finished task or goal.
struct ObjectiveReward {
	ObjectiveRewardType FIELD(rewardType) = ObjectiveRewardType::Cash;
	std::string FIELD(rewardId); // an item such as "Machine_0_0", an area of the lessons, or the number of a VehicleType or a department
	int FIELD(rewardAmount) = 0;
	SpriteName FIELD(rewardImg);
};

// One cell of the reward panel.
struct RewardDisplay {
	std::string rewardDesc;
	SpriteName rewardImg;
	bool displayPermanentTag = false;
};
