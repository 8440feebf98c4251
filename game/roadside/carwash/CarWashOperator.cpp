/*
 * Works the shed's machine: the worker signs on with the shed, looks for a car that can be washed,
 * walks to the lever and pulls it.
 */
#include "game/roadside/carwash/CarWashOperator.h"

#include "engine/core/Register.h"
#include "game/roadside/carwash/AutoCarWashMachine.h"
#include "game/roadside/carwash/CarWashShed.h"

REGISTER(CarWashOperator)

static constexpr float pullingSeconds = 0.95f;

Ref<CarWashShed> CarWashOperator::Shed() const { return deptWorkPlaceRefs->place->Find<CarWashShed>(); }

void CarWashOperator::RegisterWithWorkManager() { Shed()->SetWorker(this); }
void CarWashOperator::UnRegisterWithWorkManager() { Shed()->SetWorker(none); }

void CarWashOperator::LookForWork() {
	// CheckStart comes first, so the lever isn't reserved while no dirty car is there or the
	// machine runs.
	if (Shed()->autoMachine->CheckStart().empty() && reserved.Take(Shed()->autoMachine->lever))
		BeginJob();
}

Routine CarWashOperator::Job() {
	SetWorkerToWalking();
	Await(GoTo(Shed()->autoMachineOperatePoint));
	SetWorkerToWorking();
	Shed()->autoMachine->lever->Pull();
	Await(Seconds(pullingSeconds));
}
