#pragma once
#include "engine/core/Behaviour.h"

struct LevelData {
	int FIELD(level) = 0;
	int FIELD(xpRequired) = 0; // total XP at which the next level begins
	int FIELD(blitzReward) = 0;
	int FIELD(cashReward) = 0;
};

// Turns the player's total XP into levels, with all that a new level brings.
class LevelManager : public Behaviour {
public:
	static inline Ref<LevelManager> instance;

	std::vector<LevelData> FIELD(levels);
	Event<> onLevelUp; // raised after each new level; businesses then open what it allows

	void OnCreated() override;

	void CheckForLevelUp(); // raises the player by one level at most
	void LevelUp();
	int GetRequiredXP() const;
	int GetRequiredXPForLevel(int level) const;
	int GetLeveRequiredXPs(int level) const { return GetRequiredXPForLevel(level); }
	LevelData GetRewardOfReaching(int level) const; // returns the rewards in the entry of the level before; the last entry's are never used
	std::string GetCurrentAndNextLevelRequiredXPS() const;
	float GetLevelBarFillValue() const;
	void AddXP();
	void AddXP(int amount);
	void PlayLevelUpSound();
};
