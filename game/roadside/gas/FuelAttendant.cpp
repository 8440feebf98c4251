#include "game/roadside/gas/FuelAttendant.h"

#include "engine/core/Register.h"
#include "game/roadside/gas/FuelMachine.h"
#include "game/roadside/gas/FuelNozel.h"
#include "game/roadside/gas/GasStationVehicle.h"

REGISTER(FuelAttendant)

static constexpr float reachingSeconds = 0.5f; // until his hand is there

Ref<FuelMachine> FuelAttendant::OwnMachine() const { return deptWorkPlaceRefs->place->FindBelow<FuelMachine>(); }

void FuelAttendant::RegisterWithWorkManager() { OwnMachine()->fuelStationEmployee = this; }
void FuelAttendant::UnRegisterWithWorkManager() { OwnMachine()->fuelStationEmployee = none; }

// He also goes on with what the player has begun and left.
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
			co_return; // out of patience
		nozel->InjectInto(vehicle);
	}

	Await(ReachOutAt(machine->fuelMachinePoint));
	SetWorkerToIdle();
	while (!vehicle->IsRequiredFuelDelivered()) {
		if (!machine->isFueling)
			machine->StartFueling(); // once there is fuel
		Await(NextFrame());
	}
	machine->StopFueling();
	Await(ReachOutAt(machine->fuelFillingPoint));
	nozel->TakeByWorker(fuelNozelPoint); // the car pays
	Await(ReachOutAt(machine->fuelMachinePoint));
}

Routine FuelAttendant::ReachOutAt(Ref<SceneObject> stand) {
	SetWorkerToWalking();
	Await(GoTo(stand, 0.4f));
	Object()->SetPosition(stand->Position()); // his arm is as long as it is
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
