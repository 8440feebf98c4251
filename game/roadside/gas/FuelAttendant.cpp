#include "game/roadside/gas/FuelAttendant.h"

#include "engine/core/Register.h"
#include "game/roadside/gas/FuelMachine.h"
#include "game/roadside/gas/FuelNozel.h"
#include "game/roadside/gas/GasStationVehicle.h"

REGISTER(FuelAttendant)

static constexpr float reachingSeconds = 0.5f; // how long the hand takes to reach the pump or the car
static constexpr float lastStepSeconds = 0.3f;

Ref<FuelMachine> FuelAttendant::OwnMachine() const { return deptWorkPlaceRefs->place->FindBelow<FuelMachine>(); }

void FuelAttendant::RegisterWithWorkManager() { OwnMachine()->SetAttendant(this); }
void FuelAttendant::UnRegisterWithWorkManager() { OwnMachine()->SetAttendant(none); }

void FuelAttendant::LookForWork() {
	if (NextStand())
		BeginJob();
}

Ref<SceneObject> FuelAttendant::NextStand() const {
	const Ref<FuelMachine> machine = OwnMachine();
	const bool hasCar = bool(machine->VehicleAtStation());
	switch (machine->fuelNozel->toolPlace) {
	case ToolPlace::Rest: return hasCar ? machine->fuelMachinePoint : none;
	case ToolPlace::Worker: return hasCar ? machine->fuelFillingPoint : machine->fuelMachinePoint;
	case ToolPlace::Car: return machine->isFueling || !machine->fuelNozel->vehicle->IsRequiredFuelDelivered() ? machine->fuelMachinePoint : machine->fuelFillingPoint;
	case ToolPlace::Player: break;
	}
	return none;
}

Routine FuelAttendant::Job() {
	const Ref<FuelMachine> machine = OwnMachine();
	const Ref<FuelNozel> nozel = machine->fuelNozel;
	while (const Ref<SceneObject> stand = NextStand()) {
		Await(ReachOutAt(stand));
		if (stand != NextStand())
			continue; // meanwhile the player has done this step, or the car has left
		const bool isAtPump = stand == machine->fuelMachinePoint;
		if (nozel->toolPlace == ToolPlace::Worker) {
			isAtPump ? nozel->HangBack() : nozel->InjectInto(machine->VehicleAtStation());
			reserved.ReleaseAll();
		} else if (isAtPump && nozel->vehicle) {
			Await(RunPump());
		} else if (reserved.Take(nozel)) {
			nozel->TakeByWorker(fuelNozelPoint); // taking the nozzle out of a car makes the car pay
		}
	}
}

// Runs the pump until the car has enough, the player stops it, or there is no fuel to start with.
Routine FuelAttendant::RunPump() {
	const Ref<FuelMachine> machine = OwnMachine();
	SetWorkerToIdle();
	if (!machine->isFueling)
		machine->StartFueling();
	isWatchingPump = true;
	while (machine->isFueling && !machine->fuelNozel->vehicle->IsRequiredFuelDelivered())
		Await(NextFrame());
	StopWatchedPump();
}

void FuelAttendant::StopWatchedPump() {
	if (std::exchange(isWatchingPump, false))
		OwnMachine()->StopFueling();
}

Routine FuelAttendant::ReachOutAt(Ref<SceneObject> stand) {
	SetWorkerToWalking();
	Await(Until([this, stand] { return WalkAsNearAsPossible(stand->Position(), 0.4f); }));
	BringTo(Object(), stand->WorldPose(), lastStepSeconds); // exactly to the mark, since the animation reaches a fixed distance
	Await(Seconds(lastStepSeconds));
	SetWorkerToIdle();
	Await(Seconds(servingTime));
	SetWorkerToWorking();
	Await(Seconds(reachingSeconds));
}

void FuelAttendant::OnJobEnd() {
	StopWatchedPump();
	if (OwnMachine()->fuelNozel->toolPlace == ToolPlace::Worker)
		OwnMachine()->fuelNozel->HangBack();
}
