/*
 * Runs the washing machine in step with its animation. A start turns on the animator, whose clip
 * switches the water on and off and reports its end; while water runs, OnEveryFrame washes the car
 * at short intervals. StartMachine needs a car at the wash point, so CheckStart has to return an
 * empty text first.
 */
#include "game/roadside/carwash/AutoCarWashMachine.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/data/Preferences.h"
#include "engine/render/Animator.h"
#include "game/roadside/carwash/CarWashShed.h"
#include "game/roadside/carwash/CarWasherVehicle.h"

REGISTER(AutoCarWashMachine)

static constexpr float washEvery = 0.1f; // seconds; in this time the machine moves less than the width of its water
static constexpr float waterSpread = 55; // degrees to each side, across the car

void AutoCarWashMachine::OnCreated() {
	shed = Object()->FindAbove<CarWashShed>();
	Find<Animator>()->Disable();
}

std::string AutoCarWashMachine::CheckStart() const {
	if (machineAnimOn)
		return busyText;
	return shed->CarAtWashPoint() ? "" : "No Car in Washing Area!";
}

// Starts the machine. Even a car that is clean early stays until the machine has driven back.
void AutoCarWashMachine::StartMachine() {
	SetPreference("IsSwitchUsed", 1);
	machineAnimOn = true;
	shed->CarAtWashPoint()->isOccupied = true;
	Find<Animator>()->Enable();
	Find<Animator>()->Play(stateName);
	machineSound->Play();
	shed->CheckProgress(false);
}

void AutoCarWashMachine::StartWaterSound() { SwitchWater(true); }
void AutoCarWashMachine::StopWaterSound() { SwitchWater(false); }

void AutoCarWashMachine::SwitchWater(bool on) {
	machineWaterOn = on;
	on ? waterSound->Play() : waterSound->Stop();
	for (const Ref<SceneObject>& nozzle : nozzles)
		nozzle->Activate(on);
}

void AutoCarWashMachine::OnEveryFrame() {
	// The time runs only with the water on. At 0.04 seconds a frame, 0.1 falls to 0.06, 0.02 and
	// -0.02, so the third frame washes.
	if (!machineWaterOn || (secondsToWash -= FrameTime()) > 0)
		return;
	secondsToWash = washEvery;
	Wash();
}

void AutoCarWashMachine::Wash() const {
	const Ref<CarWasherVehicle> car = shed->CarAtWashPoint();
	if (!car)
		return;
	for (const Ref<SceneObject>& nozzle : nozzles) {
		// The car's Wash clears what lies between two aims of a jet, so passing both edges of the
		// fan washes 110 degrees at once.
		const Quat aim = nozzle->Rotation();
		car->Wash(nozzle->Position(), aim * Quat::FromAngles({-waterSpread, 0, 0}), aim * Quat::FromAngles({waterSpread, 0, 0}));
	}
}

void AutoCarWashMachine::OnAnimationComplete() {
	SwitchWater(false);
	machineAnimOn = false;
	Find<Animator>()->Disable();
	machineSound->Stop();
	lever->SwitchOff();
	// The car pays here and then leaves; XP is given only if the shed has no worker.
	IfThere(shed->CarAtWashPoint())->SetDirtMaskToBlack(!shed->worker);
}
