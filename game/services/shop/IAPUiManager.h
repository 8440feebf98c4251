#pragma once
#include "game/FutureManager.h"

enum class VehicleType;

// Still to come: the panels of the shop for real money.
class IAPUiManager : public FutureManager<IAPUiManager> {
public:
	void InitializeIAPPanel() {}
	void EnablePromotionalPanel() {}
	void OnSubPanelBtnPressed(int) {}
	std::string GetEmployeeIAPPrice(int) const { return ""; }
	std::pair<int, std::string> GetVehicleIAPPrice(int, int) const { return {-1, "$4.99"}; }
	void OnVehicleRvPanelBuyPressed(int) {}
	void DisplayVehiclePromoPanel(VehicleType, bool) {}
};
