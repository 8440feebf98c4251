/*
 * Hands out the rewards of tasks and goals, and describes them for the panel and for texts.
 * GiveRewards tries each reward first as one that can be repeated, then as a permanent one, and
 * returns cells for those that were given. DoubleRewards goes through the same list after an ad
 * but repeats only the first kind. Permanent rewards other than the tool and lessons come from the
 * GivesRewards object in the scene that handles their type.
 */
#include "game/progression/tutorial/Rewards.h"

#include "game/catalogue/ItemDatabase.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

// This comes on top of the first payment: a reward of 50 cash pays 50 at once and 100 after the
// ad, 150 in all.
static constexpr int doubledShare = 2; // how many more times an ad gives each reward

// Returns the item of the catalogue that the reward names, or none.
static Ref<ItemDatabase> FindItem(const std::string& id) {
	const std::vector<std::string> words = WordsOf(id);
	ItemKey key;
	// An id needs at least three words, such as "Furniture_0_4"; a shorter one yields none without
	// being read as a key.
	return words.size() >= 3 && ReadItemKey(words, key, "Invalid Cat Id") ? GameManager::instance->GetItem(key) : none;
}

static Ref<GivesRewards> GiverOf(ObjectiveRewardType type) {
	for (const Ref<GivesRewards>& giver : Scene()->FindAllBelow<GivesRewards>())
		if (giver->RewardType() == type)
			return giver;
	return none;
}

// ---- rewards that can be given several times

static bool Give(const ObjectiveReward& reward, int times, RewardDisplay& cell) {
	const int amount = reward.rewardAmount * times;
	if (reward.rewardType == ObjectiveRewardType::Cash) {
		Earn(amount);
		cell.rewardDesc = Format("{0} Cash", amount);
		return true;
	}
	if (reward.rewardType == ObjectiveRewardType::Vavod) {
		EarnVavod(amount);
		cell.rewardDesc = Format("{0} Vavod", amount);
		return true;
	}
	const Ref<ItemDatabase> item = reward.rewardType == ObjectiveRewardType::GameItem ? FindItem(reward.rewardId) : none;
	// False sends the reward on to GiveForGood when it comes from GiveRewards.
	if (!item)
		return false;
	// The number of boxes is `times`, not rewardAmount: one at first, two more after an ad.
	GameTutorialManager::instance->onItemGiven.Raise(item, times);
	cell.rewardDesc = item->itemName;
	cell.rewardImg = item->itemSprite;
	return true;
}

// ---- rewards that stay for good

static bool GiveForGood(const ObjectiveReward& reward, RewardDisplay& cell) {
	if (reward.rewardType == ObjectiveRewardType::Tutorial) {
		GameTutorialManager::instance->SetAreaTutorialToShow(reward.rewardId);
		return false; // a new lesson gets no cell in the rewards panel
	}
	cell.displayPermanentTag = true;
	if (reward.rewardType == ObjectiveRewardType::Tool) {
		const Ref<GameController> game = GameController::instance;
		cell.rewardDesc = "Items Selling Machine";
		// A player who can't get the machine now gets no cell for it either.
		if (!game->CanPurchaseSellMachine())
			return false;
		game->OnPurchaseSellMachine();
		return true;
	}
	const Ref<GivesRewards> giver = GiverOf(reward.rewardType);
	if (!giver)
		return false;
	cell.rewardDesc = "Permanent " + giver->NameOf(reward.rewardId);
	return giver->Give(reward.rewardId);
}

std::vector<RewardDisplay> GiveRewards(const std::vector<ObjectiveReward>& rewards) {
	std::vector<RewardDisplay> cells;
	for (const ObjectiveReward& reward : rewards) {
		RewardDisplay cell{"", reward.rewardImg, false};
		// The order matters: GiveForGood runs only if Give returned false, so no reward is given
		// in both ways.
		if (Give(reward, 1, cell) || GiveForGood(reward, cell))
			cells.push_back(cell);
	}
	return cells;
}

void DoubleRewards(const std::vector<ObjectiveReward>& rewards) {
	// Closing the panel also drops its stored success action and runs its close action, before the
	// extra rewards are paid.
	UIController::instance->OnCloseInGameRewardPanel(true);
	Say("Reward Doubled Successfully");
	RewardDisplay unseen;
	// Permanent rewards make Give return false and are passed over here. The panel is closed, so
	// what is written to the cell isn't used.
	for (const ObjectiveReward& reward : rewards)
		Give(reward, doubledShare, unseen);
}

// ---- texts that announce rewards

static std::string TextOf(const ObjectiveReward& reward) {
	switch (reward.rewardType) {
	case ObjectiveRewardType::Cash: return Format("{0} Cash", reward.rewardAmount);
	case ObjectiveRewardType::Vavod: return Format("{0} Vavod", reward.rewardAmount);
	case ObjectiveRewardType::Tool: return "Sell Machine";
	case ObjectiveRewardType::GameItem: {
		const Ref<ItemDatabase> item = FindItem(reward.rewardId);
		return item ? Format("A {0} Item", GameManager::instance->PageOf(item->mainCatID, item->subCatId).subName) : "";
	}
	default: {
		const Ref<GivesRewards> giver = GiverOf(reward.rewardType);
		return giver ? "Permanent " + giver->NameOf(reward.rewardId) : "";
	}
	}
}

std::string RewardText(const std::vector<ObjectiveReward>& rewards) {
	std::vector<std::string> texts;
	// Rewards without a text, such as an unknown item, are dropped first, so the joining below
	// sees the true last entry.
	for (const ObjectiveReward& reward : rewards)
		if (const std::string text = TextOf(reward); !text.empty())
			texts.push_back(text);
	std::string all;
	// Three texts become "A, B and C", two become "A and B", and none gives an empty string.
	for (std::size_t i = 0; i < texts.size(); i++)
		all += (i == 0 ? "" : i + 1 == texts.size() ? " and " : ", ") + texts[i];
	return all;
}
