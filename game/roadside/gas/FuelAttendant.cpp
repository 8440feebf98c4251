#include "game/roadside/gas/FuelAttendant.h"

#include "engine/core/Register.h"
#include "game/roadside/gas/FuelMachine.h"
#include "game/roadside/gas/FuelNozel.h"
#include "game/roadside/gas/GasStationVehicle.h"

REGISTER(FuelAttendant)

static constexpr float reachingSeconds = 0.5f; // how long the hand takes to reach the pump or the car

Ref<FuelMachine> FuelAttendant::OwnMachine() const { return deptWorkPlaceRefs->place->FindBelow<FuelMachine>(); }

void FuelAttendant::RegisterWithWorkManager() { OwnMachine()->fuelStationEmployee = this; }
void FuelAttendant::UnRegisterWithWorkManager() { OwnMachine()->fuelStationEmployee = none; }

// Begins with the car at the pump, also when the player has left the nozzle in it.
void FuelAttendant::LookForWork() {
	const Ref<FuelMachine> machine = OwnMachine();
	if (machine->VehicleAtStation() && reserved.Take(machine->fuelNozel))
		BeginJob();
}

Routine FuelAttendant::Job() {
	const Ref<FuelMachine> machine = OwnMachine();
	const Ref<FuelNozel> nozel = machine->fuelNozel;
	const Ref<GasStationVehicle> vehicle = machine->VehicleAtStation();
	if (!nozel->vehicle) {
		Await(ReachOutAt(machine->fuelMachinePoint));
		nozel->TakeByWorker(fuelNozelPoint);
		Await(ReachOutAt(machine->fuelFillingPoint));
		if (machine->VehicleAtStation() != vehicle)
			co_return; // the car has waited too long and left
		nozel->InjectInto(vehicle);
	}

	Await(ReachOutAt(machine->fuelMachinePoint));
	SetWorkerToIdle();
	while (!vehicle->IsRequiredFuelDelivered()) {
		if (!machine->isFueling)
			machine->StartFueling(); // does nothing until there is fuel
		Await(NextFrame());
	}
	machine->StopFueling();
	Await(ReachOutAt(machine->fuelFillingPoint));
	nozel->TakeByWorker(fuelNozelPoint); // taking the nozzle out makes the car pay
	Await(ReachOutAt(machine->fuelMachinePoint));
}

Routine FuelAttendant::ReachOutAt(Ref<SceneObject> stand) {
	SetWorkerToWalking();
	Await(GoTo(stand, 0.4f));
	Object()->SetPosition(stand->Position()); // exactly at the mark, since the animation reaches a fixed distance
	SetWorkerToIdle();
	Await(Seconds(servingTime));
	SetWorkerToWorking();
	Await(Seconds(reachingSeconds));
}

void FuelAttendant::OnJobEnd() {
	OwnMachine()->StopFueling();
	if (OwnMachine()->fuelNozel->toolPlace == ToolPlace::Worker)
		OwnMachine()->fuelNozel->HangBack();
}
