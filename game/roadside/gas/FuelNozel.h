#pragma once
#include "game/roadside/HosedTool.h"

class FuelMachine;
class GasStationVehicle;

// The nozzle of a pump. When it is taken out of a car that got enough fuel, the car pays.
class FuelNozel : public HosedTool {
public:
	Ref<FuelMachine> FIELD(fuelMachine);
	Ref<SceneObject> FIELD(restingHose); // shown while the nozzle hangs at the pump

	Ref<GasStationVehicle> vehicle; // the car with the nozzle in its filler; none: the nozzle is elsewhere

	void OnHoverItems() override;
	bool IsCostly() const override;
	void OnInteract() override;
	void InjectInto(Ref<GasStationVehicle> car);

protected:
	bool CanBeTaken() override;
	void OnMoved() override;
};
