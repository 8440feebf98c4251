/*
 * Looks through a product's rewards for a kind, whatever the amount; no rewards give false.
 */
#include "game/services/shop/InAppProduct.h"

#include "engine/core/Register.h"

#include <algorithm>

REGISTER(InAppProduct)

bool InAppProduct::Gives(RewardType reward) const {
	return std::any_of(rewards.begin(), rewards.end(), [reward](const RewardItem& item) { return item.rewardType == reward; });
}
