#pragma once
#include "engine/core/Behaviour.h"

class Animator;
class BoxCollider;
class Charactercontroller;
class CharacterMotor;
class Joystick;
class PlayervehicleInteraction;
class PlayerWeaponsInteraction;
class Touchpad;

// The hub of the player's controls: switches them on and off, sets the walking speed, moves the player elsewhere.
class Controlsmanager : public Behaviour {
public:
	static inline Ref<Controlsmanager> instance;

	Ref<CharacterMotor> FIELD(kinematicCharacterMotor);
	Ref<Touchpad> FIELD(touchpad);
	Ref<Charactercontroller> FIELD(charactercontroller);
	Ref<Joystick> FIELD(joystick);
	Ref<PlayervehicleInteraction> FIELD(playervehicleInteraction);
	Ref<PlayerWeaponsInteraction> FIELD(weaponsInteraction);
	float FIELD(characterStoppingSpeed) = 0;
	Ref<SceneObject> FIELD(crosshair);

	float characterMoveSpeed = 0;
	float boostedSpeed = 0; // metres a second in speed boots, also on a hoverboard; 0: the player wears none
	Ref<Animator> anim;
	bool isButtonDown = false;

	void OnCreated() override;
	void OnFirstFrame() override;

	void ActivateControls(bool state);
	void ChangePlayerPosition(Ref<SceneObject> newPosition);
	void UpdateCharacterSpeed(float speed);
	void ActivateTouchPad(bool state);
	void StopMovementAndRotation();
	void StopPlayer();
	void MovePlayer();
	void UpdateSensitivity(float value);
	void AddToIgnoreCollision(Ref<BoxCollider> collider);
	void RemoveItemToIgnoreCollision();

	void OPERATION(OnUpdateTool)(std::string toolName);
	void OPERATION(ApplyTool)();
	void OPERATION(PointerUp)();
	void OPERATION(WashTool)();
	void OPERATION(Dustbin)();

private:
	Routine ActivateControlsRoutine();
};
