#pragma once
#include "game/security/ThiefManager.h"

// Robbers of the beach. They come the more often the richer the player is, once there can be a guard against them.
class TheifManager : public ThiefManager {
public:
	int FIELD(driveOffXP) = 50;    // for one who runs off with nothing
	int FIELD(moneytoAddBack) = 50; // has one on him whom the player stopped before he took something

	void OnCreated() override;
	bool CanStartRobbery() const override;
	float GetTheftPercentage() const override;
	float GetSpawnInterval() const override;
	void OnThiefArrived() override;
	void OnThiefEscaped(bool hasStolen, bool wasHitByPlayer) override;
	void OnThiefKilled(const ThiefController& thief, bool hadStolen, bool byGuard) override;
};
