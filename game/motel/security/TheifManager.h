#pragma once
#include "game/security/ThiefManager.h"

// Robberies at the beach. They begin at the level at which guards can be hired. The richer the player is, the more often thieves come.
class TheifManager : public ThiefManager {
public:
	int FIELD(driveOffXP) = 50;    // for a thief whom the player hit, and who runs off with nothing
	int FIELD(moneytoAddBack) = 50; // coins that a thief drops if the player stops him before he has stolen anything

	void OnCreated() override;
	bool CanStartRobbery() const override;
	float GetTheftPercentage() const override;
	float GetSpawnInterval() const override;
	void OnThiefArrived() override;
	void OnThiefEscaped(bool hasStolen, bool wasHitByPlayer) override;
	void OnThiefKilled(const ThiefController& thief, bool hadStolen, bool byGuard) override;
};
