#pragma once
#include "engine/core/Behaviour.h"

enum class BoosterType { XP, Speed };

// Runs the timers of boosts. Boosters stand in the world while no boost of their kind runs.
class GameBoostersManager : public Behaviour {
public:
	static inline Ref<GameBoostersManager> instance;

	float FIELD(speedBoostTimer) = 0; // seconds left
	float FIELD(trollySpeed) = 4.5f;  // speed after a boost that ends while riding
	float FIELD(hoverSpeed) = 6.75f;
	float FIELD(speedBoostSpeed) = 6.5f;
	std::vector<Ref<SceneObject>> FIELD(availableSpeedBoots);
	int FIELD(requiredLevelForSpeedBoots) = 0;
	float FIELD(xpBoostTimer) = 0;
	std::vector<Ref<SceneObject>> FIELD(availableXPBoots);

	bool isDataInitialized = false, isSpeedBoostActive = false, XpBoosterActivated = false;
	float baseSpeed = 0, xpBoostTimerInitial = 0;

	void OnCreated() override;
	void OnEveryFrame() override { TickBoosts(); }

	Routine InitializeGameBoosters();
	void TickBoosts();
	void OfferBoosters(); // shows the boosters if the player's level is high enough, except those whose boost is running
	void AddSpeedBoost(float seconds);
	void AddXPBooster(float seconds);
	void ExitSpeedBoost();
	void RemoveXPBooster();
	void EnableSpeedBootsInEnv(bool state);
	void EnableXPBootsInEnv(bool state);
};
