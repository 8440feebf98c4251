/*
 * Gathers the switches for the player's input, speed and tool animations, and passes most calls on
 * to the parts that do the work. Speed has one place, MaxStableMoveSpeed, which several methods
 * overwrite, so the last call counts. The controls come on by themselves shortly after the first
 * frame.
 */
#include "game/player/controls/Controlsmanager.h"

#include "engine/core/Register.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Collider.h"
#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Charactercontroller.h"
#include "game/player/interaction/EnvInteract.h"
#include "game/player/world/PlayerWeaponsInteraction.h"
#include "game/player/world/PlayervehicleInteraction.h"

REGISTER(Controlsmanager)

void Controlsmanager::OnCreated() {
	instance = this;
	// Keeps the normal speed before anything overwrites it; ActivateControls() and MovePlayer()
	// restore it from here.
	characterMoveSpeed = charactercontroller->MaxStableMoveSpeed;
	anim = Find<Animator>();
}

void Controlsmanager::OnFirstFrame() {
	ActivateControlsRoutine();
}

Routine Controlsmanager::ActivateControlsRoutine() {
	Await(Seconds(0.2));
	ActivateControls(true);
}

void Controlsmanager::ActivateControls(bool state) {
	crosshair->Activate(state);
	ActivateTouchPad(state);
	joystick->Object()->Activate(state);
	// Drops the current push, so that the player doesn't walk on with a hidden joystick.
	joystick->Release();
	if (playervehicleInteraction && playervehicleInteraction->acquireTime > 0)
		return; // a timed ride keeps its own speed
	// A boost comes first, whatever the state; without one, the speed is the normal one or 0.
	UpdateCharacterSpeed(boostedSpeed > 0 ? boostedSpeed : state ? characterMoveSpeed : 0);
}

void Controlsmanager::ChangePlayerPosition(Ref<SceneObject> newPosition) {
	kinematicCharacterMotor->Teleport(newPosition->Position());
	// Goes through LookAlong(), so that yaw and pitch are stored, too. If only the body were
	// turned, the next Look() would turn it back.
	charactercontroller->LookAlong(newPosition->Rotation());
}

// ---- speed

void Controlsmanager::UpdateCharacterSpeed(float speed) {
	charactercontroller->MaxStableMoveSpeed = speed;
}

void Controlsmanager::StopPlayer() {
	UpdateCharacterSpeed(characterStoppingSpeed);
}

void Controlsmanager::MovePlayer() {
	UpdateCharacterSpeed(characterMoveSpeed);
}

// ---- joystick and touchpad

void Controlsmanager::ActivateTouchPad(bool state) {
	touchpad->Enable(state);
}

void Controlsmanager::StopMovementAndRotation() {
	// The joystick is let go in any case, even if the touch on the view is kept below.
	joystick->Release();
	const Ref<EnvInteract> view = EnvInteract::instance;
	if (view && view->IsFingerResting())
		return; // keeps the touch, so that a tap that has begun still counts
	touchpad->Release();
	IfThere(view)->EndTouch();
}

void Controlsmanager::UpdateSensitivity(float value) {
	touchpad->sensitivity = value;
}

// ---- colliders through which the player walks

void Controlsmanager::AddToIgnoreCollision(Ref<BoxCollider> collider) {
	charactercontroller->IgnoreCollider(collider);
}

void Controlsmanager::RemoveItemToIgnoreCollision() {
	// Takes no collider, since it ends the ignoring of the one added last; calls must therefore be
	// nested like brackets.
	charactercontroller->StopIgnoringLast();
}

// ---- the hand with a tool

void Controlsmanager::OnUpdateTool(std::string toolName) {
	LogInfo("Tool name is   {0}", toolName);
	IfThere(anim)->Play(toolName);
}

void Controlsmanager::ApplyTool() {
	IfThere(anim)->SetFlag("Apply", isButtonDown);
}

void Controlsmanager::PointerUp() {
	isButtonDown = false;
	IfThere(anim)->Trigger("stopApply");
}

void Controlsmanager::WashTool() {
	IfThere(anim)->Trigger("wash");
}

void Controlsmanager::Dustbin() {
	IfThere(anim)->Trigger("apply");
}
