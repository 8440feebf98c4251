#pragma once
#include "game/roadside/HosedTool.h"

class FuelMachine;
class GasStationVehicle;

// The nozzle of a pump. It goes into the car that stands there; taken out again, the car pays for what it got.
class FuelNozel : public HosedTool {
public:
	Ref<FuelMachine> FIELD(fuelMachine);
	Ref<SceneObject> FIELD(restingHose); // seen while it hangs there

	Ref<GasStationVehicle> vehicle; // in whose filler it is

	void OnHoverItems() override;
	void OnInteract() override;
	void InjectInto(Ref<GasStationVehicle> car);

protected:
	bool MayTake() override;
	void OnMoved() override;
};
