#pragma once
#include "game/FutureManager.h"

// Still to come: the trucks' page on the computer.
class DeliveryTruckUIManager : public FutureManager<DeliveryTruckUIManager> {
public:
	void InitializeVehiclePanels() {}
	void OnDeliveryTabPressed() {}
	void UpdateAutoUnloading(bool) {}
	void UpdateSettingSave(bool) {}
};
