/*
 * Shows the broom for one swing: MakeBroomHit activates it with its animation and sound, and half
 * a second later DisableHit stops the animation and hides it until the next swing.
 */
#include "game/player/world/PlayerWeaponsInteraction.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/render/Animator.h"

REGISTER(PlayerWeaponsInteraction)

static constexpr double swingSeconds = 0.5;

void PlayerWeaponsInteraction::MakeBroomHit() {
	Broom->Activate();
	if (const Ref<Animator> swing = Broom->Find<Animator>()) {
		swing->Enable();
		swing->SetFlag("hit", true);
	}
	IfThere(Broom->Find<SoundSource>())->Play();
	CallAfter(swingSeconds, &PlayerWeaponsInteraction::DisableHit);
}

void PlayerWeaponsInteraction::DisableHit() {
	if (const Ref<Animator> swing = Broom->Find<Animator>()) {
		swing->SetFlag("hit", false);
		swing->Disable();
	}
	Broom->Deactivate();
}
