#pragma once
#include "engine/core/Asset.h"
#include "game/security/ThiefLootStrategy.h"

class SoundSource;

// How bold thieves are: the more money the player has, the more of them come, the faster they are and the more they take.
enum class TheftLevel { TheftLevel1, TheftLevel2, TheftLevel3 };

// What was stolen and can still be had back: on the ground, on a thief's back, or offered for an ad. Whoever leaves the game has it
// when he returns.
struct StolenMoneyData : Record {
	int FIELD(money) = 0;
};

// Sends thieves in waves, and keeps the books about what they took. No wave goes on after a restart.
class ThiefManager : public Behaviour {
public:
	static inline Ref<ThiefManager> instance;

	int FIELD(level2CashThreshold) = 3000;
	int FIELD(level3CashThreshold) = 10000;
	float FIELD(theftPercentBase) = 5; // of the player's money, for each step of the level
	int FIELD(minimumTheftAmount) = 25; // of each theft
	std::vector<Ref<SceneObject>> FIELD(avlThieves); // the boldest come last
	std::vector<Ref<SceneObject>> FIELD(thiefSpawnPoints);
	std::vector<Ref<ThiefLootStrategy>> FIELD(lootStrategies); // none: those on this object
	std::vector<Ref<SceneObject>> FIELD(exitPoints);
	std::vector<Ref<SceneObject>> FIELD(freeRoamPoints);
	int FIELD(mostThieves) = 3; // at once
	float FIELD(spawnInterval) = 90;
	float FIELD(retryDelay) = 20; // when there is nothing to steal
	float FIELD(robberyDuration) = 120;
	float FIELD(shortestRobbery) = 5; // also when all are caught at once
	std::string FIELD(recoveredText) = "Recovered {0} coins!"; // when an ad brings back what was taken
	Ref<SoundSource> FIELD(alarmSource);
	SoundName FIELD(alarmClip);

	Event<> OnRobberyStarted, OnRobberyEnded;
	Event<Ref<ThiefController>> OnThiefSpawned, OnThiefRemoved;

	TheftLevel theftLevel = TheftLevel::TheftLevel1;
	std::vector<Ref<ThiefController>> activeThieves; // as they came
	std::vector<Shared<TheftTicket>> recoverableEscapedLoot;
	float spawnTimer = 0, robberyTimeRemaining = 0;
	int thiefCountThisWave = 0;
	float theftPercentPerThief = 0;
	bool robberyActive = false, initialized = false, paused = false;

	void OnCreated() override { BecomeInstance(instance); }
	void OnEveryFrame() override;

	void ReturnStolenMoney(); // of the last game
	void CountStolenMoney();
	void GiveBackStolenMoney(); // the farm begins anew, but the player's money stays

	// ---- waves

	Routine InitializeThiefManager();
	virtual bool CanStartRobbery() const;
	Routine StartRobbery();
	void OPERATION(RobberyBtnPressed)();
	void EndRobbery();
	void UpdateTheftLevel();
	virtual float GetTheftPercentage() const;
	virtual float GetSpawnInterval() const { return spawnInterval; }
	float ApplyThiefSpeedForLevel(float speed) const;
	int CalculateTheftAmount() const;
	Ref<SceneObject> PickThiefPrefab() const;

	// ---- thieves

	void RegisterThief(Ref<ThiefController> thief);
	void UnregisterThief(Ref<ThiefController> thief);
	const std::vector<Ref<ThiefController>>& GetActiveThieves() const { return activeThieves; }
	int ActiveThiefCount() const { return int(activeThieves.size()); }
	static bool AllThievesGone() { return !instance || instance->activeThieves.empty(); }
	Ref<ThiefController> FindNearestThief(Vec3 place, bool mustBeFree = false) const; // who is still up; free: no guard is after him
	virtual void OnThiefArrived();
	virtual void OnThiefEscaped(bool hasStolen, bool wasHitByPlayer);
	virtual void OnThiefKilled(const ThiefController& thief, bool hadStolen, bool byGuard);
	Ref<SceneObject> GetRandomExitPoint() const; // none: there is none, as for the next one
	Ref<SceneObject> GetRandomFreeRoamPoint() const;
	void AssignThievesToGuards();

	// ---- loot

	Shared<TheftTicket> RequestTheft(Ref<ThiefController> thief); // none: there is nothing to take
	void CommitTheft(Shared<TheftTicket> ticket);
	void ReleaseTheft(Shared<TheftTicket> ticket);
	void RecoverTheft(Shared<TheftTicket> ticket);
	void DropTheft(Shared<TheftTicket> ticket, Vec3 place);
	void RegisterEscapedLoot(const std::vector<Shared<TheftTicket>>& loot);
	bool HasRecoverableEscapedLoot() const { return !recoverableEscapedLoot.empty(); }
	void ShowRecoverMoneyBtn();
	void HideRecoverMoneyBtn();
	bool TheftMoneyRecoverSuccess();

	// ---- what the player hears and reads

	void PlayAlarm();
	void StopAlarm();
	void UpdateThiefCountUI();
	Routine CheckThiefInstructionPanel();
	void TellOfGuards();
	void OPERATION(HideThiefInstructionPanel)();
	bool IsPaused() const { return paused; }
	void SetPaused(bool pause) { paused = pause; }
	float RobberyTimeRemaining() const { return robberyTimeRemaining; }

private:
	void ShowTimeLeft();
	void TickBuyBack();
	std::vector<Shared<TheftTicket>> OpenTickets() const;

	Shared<StolenMoneyData> stolenMoney;
	float buyBackTimeLeft = 0;
};
