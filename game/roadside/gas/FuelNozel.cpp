/*
 * Ties the nozzle to its pump and to the car it fills. Until the pump is bought, hovering and taps
 * go to the pump; afterwards HosedTool handles them, except that a running pump holds the nozzle
 * where it is. OnMoved() follows each change of place and tells the car when the nozzle has left
 * it.
 */
#include "game/roadside/gas/FuelNozel.h"

#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"
#include "game/roadside/gas/FuelMachine.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/roadside/gas/GasStationVehicle.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

REGISTER(FuelNozel)

static constexpr const char* runningText = "Stop Fueling From Fuel Machine First";

void FuelNozel::OnHoverItems() {
	if (!fuelMachine->sign->isUnlocked)
		fuelMachine->OnHoverItems();
	else if (fuelMachine->isFueling)
		Warn(runningText);
	else
		HosedTool::OnHoverItems();
}

// Returns whether the pump is still for sale: a tap on its nozzle buys it then.
bool FuelNozel::IsCostly() const { return fuelMachine->IsCostly(); }

void FuelNozel::OnInteract() {
	if (fuelMachine->sign->isUnlocked)
		HosedTool::OnInteract();
	else
		fuelMachine->OnInteract();
}

bool FuelNozel::CanBeTaken() {
	if (fuelMachine->isFueling)
		Say(runningText);
	// FuelMachine reads the nozzle's vehicle while isFueling is set, so the nozzle must not leave
	// the car before the pump stops.
	return !fuelMachine->isFueling;
}

void FuelNozel::InjectInto(Ref<GasStationVehicle> car) {
	// Set before the move, because OnMoved() reads the car's targetFuel.
	vehicle = car;
	PutInto(car->activeFuelPoint);
}

void FuelNozel::OnMoved() {
	restingHose->Activate(toolPlace == ToolPlace::Rest);
	const bool isPlayers = toolPlace == ToolPlace::Player;
	if (toolPlace == ToolPlace::Car) {
		Report("nozelAttached");
		fuelMachine->SetOrderedFuelText(vehicle->targetFuel);
	} else if (const Ref<GasStationVehicle> car = std::exchange(vehicle, none)) {
		Report(isPlayers ? "nozelDetached" : "");
		car->OnNozelDetached(isPlayers);
	}
	Report(isPlayers ? "nozelPicked" : "");
	IfThere(GasStationManager::instance)->CheckProgress(false);
}
