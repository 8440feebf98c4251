/*
 * Feeds joystick and touchpad to the body in each frame, and times sounds in the fixed steps.
 * While the player rides, the vehicle's sound takes the place of footsteps. Both paths read the
 * controls through Controlsmanager::instance, which must be set by then.
 */
#include "game/player/controls/Controllerinputmanager.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Charactercontroller.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/world/PlayervehicleInteraction.h"

REGISTER(Controllerinputmanager)

static constexpr const char* woodTag = "Wood";
static constexpr float groundBelow = 0.6f;

void Controllerinputmanager::OnEveryFrame() {
	const Ref<Controlsmanager> controls = Controlsmanager::instance;
	Character->Move(controls->joystick->Direction());
	Character->Look(controls->touchpad->Movement(), controls->touchpad->sensitivity);
}

void Controllerinputmanager::OnFixedStep() {
	const Ref<PlayervehicleInteraction> rider = Controlsmanager::instance->playervehicleInteraction;
	const bool isRiding = rider && rider->ridingVehicle;
	isWalking = Controlsmanager::instance->joystick->Direction().Length() > 0;
	if (isWalking) {
		// The timer keeps its value while he stands, so short walks add up to a step.
		footstepTimer += fixedStepTime;
		if (footstepTimer >= footstepInterval) {
			footstepTimer = 0;
			PlayStep();
		}
	} else {
		audioSource->Stop();
	}
	// Clearing the flag lets the vehicle's sound start again when he next moves on a ride.
	if (!isWalking || !isRiding) {
		vehicleSoundPlayed = false;
		if (rider)
			IfThere(rider->audioSource)->Stop();
	}
}

void Controllerinputmanager::PlayStep() {
	const Ref<PlayervehicleInteraction> rider = Controlsmanager::instance->playervehicleInteraction;
	if (rider && rider->ridingVehicle) {
		// PlayStep() comes again after each interval, so the flag keeps the sound from starting
		// anew each time.
		if (!vehicleSoundPlayed)
			IfThere(rider->audioSource)->Play();
		vehicleSoundPlayed = true;
		return;
	}
	isFootstep1 = !isFootstep1;
	audioSource->Play((isFootstep1 ? footstep1 : footstep2).at(std::size_t(GroundKind())).name);
}

int Controllerinputmanager::GroundKind() const {
	// The ray runs from 0.3 m above the object's position to 0.3 m below it, and skips the
	// object's own layer so as not to hit the player himself.
	const RayHit ground = CastRay(Object()->Position() + Vec3{0, groundBelow / 2, 0}, {0, -1, 0}, groundBelow, allLayers & ~LayerBit(Object()->layer), Triggers::Ignore);
	return ground && ground.object->tag == woodTag ? 1 : 0;
}

void Controllerinputmanager::MakePlayerJump() {
	Character->RequestJump(true);
}

void Controllerinputmanager::StopJump() {
	Character->RequestJump(false);
}
