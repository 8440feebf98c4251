/*
 * Declares managers for the shop, the offers and the boosts whose methods do nothing, so that
 * callers can be built and run against them: routines end at once, and getters return fixed
 * values. The only state declared here is the public fields of the last two classes, which keep
 * what callers write to them.
 */
#pragma once
#include "game/FutureManager.h"

// The shop for real money, its offers in the world and the boosts, as other rooms call them.

enum class VehicleType;
// game/services/offers/GameBoostersManager.h defines this enum too, so one source file can't
// include both headers.
enum class BoosterType { XP, Speed };

class StoreManager : public FutureManager<StoreManager> {
public:
	void InitializeStore() {}
	Routine CheckForPendingPurchases() { co_return; }
	void OnRequestRestore() {}
	void OnUpdateRVCashPrice(int) {}
};
class IAPUiManager : public FutureManager<IAPUiManager> {
public:
	void InitializeIAPPanel() {}
	void EnablePromotionalPanel() {}
	void OnSubPanelBtnPressed(int) {}
	std::string GetEmployeeIAPPrice(int) const { return ""; }
	// Callers get the same pair for every vehicle, with -1 as the number.
	std::pair<int, std::string> GetVehicleIAPPrice(int, int) const { return {-1, "$4.99"}; }
	void OnVehicleRvPanelBuyPressed(int) {}
	void DisplayVehiclePromoPanel(VehicleType, bool) {}
};
class EnvRVRewardManager : public FutureManager<EnvRVRewardManager> {
public:
	Routine InitializeData() { co_return; }
};
class GameBoostersManager : public FutureManager<GameBoostersManager> {
public:
	bool XpBoosterActivated = false, isSpeedBoostActive = false;
	float speedBoostSpeed = 0;
};
class MonetizationManager : public FutureManager<MonetizationManager> {
public:
	int totalHoverBoardsAdsWatched = 0;
	float reSpawnTimerVehicle = 0, reSpawnTimerVehicleInitial = 0;
	bool startResponeVehicleTimer = false;
	void DisableAllHoverBoardsVehicle() {}
	void DisplayHoverBoardInstruction() {}
};
