#pragma once
#include "engine/core/Behaviour.h"

enum class BoosterType { XP, Speed };

// Counts running boosts down, and shows the boosters of a kind while none of it runs.
class GameBoostersManager : public Behaviour {
public:
	static inline Ref<GameBoostersManager> instance;

	float FIELD(speedBoostTimer) = 0; // seconds left
	float FIELD(trollySpeed) = 4.5f;  // when a boost ends on the way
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
	void OfferBoosters(); // from their level on, while none of their kind runs
	void AddSpeedBoost(float seconds);
	void AddXPBooster(float seconds);
	void ExitSpeedBoost();
	void RemoveXPBooster();
	void EnableSpeedBootsInEnv(bool state);
	void EnableXPBootsInEnv(bool state);
};
