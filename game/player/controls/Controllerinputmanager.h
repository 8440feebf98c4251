#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class Charactercontroller;
class SoundSource;

// Passes the input of joystick and touchpad to the player's body, and plays the sound of its steps.
class Controllerinputmanager : public Behaviour {
public:
	Ref<Charactercontroller> FIELD(Character);
	Ref<SoundSource> FIELD(audioSource);
	std::vector<SoundName> FIELD(footstep1); // sounds of steps on the ground, then on wood
	std::vector<SoundName> FIELD(footstep2);
	float FIELD(footstepInterval) = 0.42f;

	bool isWalking = false, isFootstep1 = false, vehicleSoundPlayed = false;
	float footstepTimer = 0;

	void OnEveryFrame() override;
	void OnFixedStep() override;
	void MakePlayerJump();
	void StopJump();

private:
	void PlayStep();
	int GroundKind() const;
};
