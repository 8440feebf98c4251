#pragma once
#include "engine/core/Asset.h"
#include "game/security/ThiefLootStrategy.h"

class SoundSource;

// How bold thieves are: the more money the player has, the more of them come, the faster they are and the more they take.
enum class TheftLevel { TheftLevel1, TheftLevel2, TheftLevel3 };

// The stolen money that the player can still get back: it lies on the ground, a thief carries it, or an ad offers it. A player who leaves
// the game has it back at the next start.
struct StolenMoneyData : Record {
	int FIELD(money) = 0;
};

// Sends thieves in waves, and knows what they have stolen. A wave doesn't go on after a restart.
class ThiefManager : public Behaviour {
public:
	static inline Ref<ThiefManager> instance;

	int FIELD(level2CashThreshold) = 3000;
	int FIELD(level3CashThreshold) = 10000;
	float FIELD(theftPercentBase) = 5; // percent of the player's money, times 1 to 3 by TheftLevel; a theft takes this, divided by the number of thieves
	int FIELD(minimumTheftAmount) = 25; // coins, for each theft
	std::vector<Ref<SceneObject>> FIELD(avlThieves); // the boldest come last
	std::vector<Ref<SceneObject>> FIELD(thiefSpawnPoints);
	std::vector<Ref<ThiefLootStrategy>> FIELD(lootStrategies); // empty: takes those on this object
	std::vector<Ref<SceneObject>> FIELD(exitPoints);
	std::vector<Ref<SceneObject>> FIELD(freeRoamPoints);
	int FIELD(mostThieves) = 3; // largest number of thieves in one wave
	float FIELD(spawnInterval) = 90;
	float FIELD(retryDelay) = 20; // seconds until the next try, when no robbery can start
	float FIELD(robberyDuration) = 120;
	float FIELD(shortestRobbery) = 5; // seconds; a robbery lasts so long even when all thieves are caught at once
	std::string FIELD(recoveredText) = "Recovered {0} coins!"; // shown when the player has got the money back for an ad
	Ref<SoundSource> FIELD(alarmSource);
	SoundName FIELD(alarmClip);

	Event<> OnRobberyStarted, OnRobberyEnded;
	Event<Ref<ThiefController>> OnThiefSpawned, OnThiefRemoved;

	TheftLevel theftLevel = TheftLevel::TheftLevel1;
	std::vector<Ref<ThiefController>> activeThieves; // in the order in which they came
	std::vector<Shared<TheftTicket>> recoverableEscapedLoot;
	float spawnTimer = 0, robberyTimeRemaining = 0;
	int thiefCountThisWave = 0;
	float theftPercentPerThief = 0;
	bool robberyActive = false, initialized = false, paused = false;

	void OnCreated() override { BecomeInstance(instance); }
	void OnEveryFrame() override;

	void ReturnStolenMoney(); // gives the player what was stolen when the last game ended
	void CountStolenMoney();
	void GiveBackStolenMoney(); // call it when the map is reset, which leaves the player's money as it is

	// ---- waves of thieves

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
	Ref<ThiefController> FindNearestThief(Vec3 place, bool mustBeFree = false) const; // skips dead thieves; mustBeFree: also those chased by a guard
	virtual void OnThiefArrived();
	virtual void OnThiefEscaped(bool hasStolen, bool wasHitByPlayer);
	virtual void OnThiefKilled(const ThiefController& thief, bool hadStolen, bool byGuard);
	Ref<SceneObject> GetRandomExitPoint() const; // this and the next one return none when the map has no such point
	Ref<SceneObject> GetRandomFreeRoamPoint() const;
	void AssignThievesToGuards();

	// ---- loot

	Shared<TheftTicket> RequestTheft(Ref<ThiefController> thief); // returns the planned theft; none: there is nothing to take
	void CommitTheft(Shared<TheftTicket> ticket);
	void ReleaseTheft(Shared<TheftTicket> ticket);
	void RecoverTheft(Shared<TheftTicket> ticket);
	void DropTheft(Shared<TheftTicket> ticket, Vec3 place);
	void RegisterEscapedLoot(const std::vector<Shared<TheftTicket>>& loot);
	bool HasRecoverableEscapedLoot() const { return !recoverableEscapedLoot.empty(); }
	void ShowRecoverMoneyBtn();
	void HideRecoverMoneyBtn();
	bool TheftMoneyRecoverSuccess();

	// ---- sounds and texts

	void PlayAlarm();
	void StopAlarm();
	void UpdateThiefCountUI();
	Routine CheckThiefInstructionPanel();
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
