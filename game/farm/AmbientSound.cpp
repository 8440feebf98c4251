/*
 * Mutes or unmutes the object's sound source in each frame; without a SoundController it stays
 * audible.
 */
#include "game/farm/AmbientSound.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "game/shell/SoundController.h"

REGISTER(AmbientSound)

void AmbientSound::OnFirstFrame() {
	source = Find<SoundSource>();
}

void AmbientSound::OnEveryFrame() {
	source->isMuted = SoundController::instance && !SoundController::instance->isSoundOn;
}
