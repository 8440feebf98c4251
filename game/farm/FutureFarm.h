/*
 * Gives callers of the farm's managers something to call that has no effect: routines finish at
 * once, searches find none and questions are answered with false. Each class hands itself to
 * FutureManager as the template argument. The searches are virtual, so a derived class can supply
 * real results; the other methods are not, and stay empty when called through these types.
 */
#pragma once
#include "game/FutureManager.h"

// The farm's managers, as other rooms call them.

class FarmManager : public FutureManager<FarmManager> {
public:
	// The co_return makes this a coroutine, so callers can treat it as a loading step although it
	// ends immediately.
	Routine InitializeFarmData() { co_return; }
	virtual Ref<SceneObject> GetFirstItemWithComponent(const std::string&, const std::string&) const { return none; }
	virtual Ref<SceneObject> GetFirstEggCrateWithEggs() const { return none; }
};
class AnimalManager : public FutureManager<AnimalManager> {
public:
	virtual Ref<SceneObject> GetFirstAnimal() const { return none; }
};
class PensManager : public FutureManager<PensManager> {
public:
	void CheckAllPenLocksStatus() {}
};
class EggManager : public FutureManager<EggManager> {
public:
	Routine InitializeEggsData() { co_return; }
	virtual Ref<SceneObject> GetFirstEgg() const { return none; }
};
class CraftedItemManager : public FutureManager<CraftedItemManager> {
public:
	Routine InitializeData() { co_return; }
};
class SellMachine : public FutureManager<SellMachine> {
public:
	void EnableOutlineOfSellBtn() {}
};

// The market and its safety
class FarmCustomerDataManager : public FutureManager<FarmCustomerDataManager> {
public:
	Routine InitializeData() { co_return; }
};
class FarmCounterManager : public FutureManager<FarmCounterManager> {
public:
	// Stays at -1 unless a caller writes to it, since LeaveCashCounter() ignores its argument.
	int playerAtFarmCounterId = -1;
	void LeaveCashCounter(int) {}
	void OnUpdateLevel() {}
};
class FarmGuardManager : public FutureManager<FarmGuardManager> {
public:
	void EnableAllSecurityUponLevelReached() {}
	void ThiefBusterRewardSuccess() {}
};
class ThiefManager : public FutureManager<ThiefManager> {
public:
	Routine InitializeThiefManager() { co_return; }
	bool HasRecoverableEscapedLoot() const { return false; }
	bool TheftMoneyRecoverSuccess() { return false; }
	void OPERATION(HideThiefInstructionPanel)() {}
};
