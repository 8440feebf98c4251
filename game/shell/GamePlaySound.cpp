/*
 * Plays scene music through a single source, so a new sound replaces the source's previous one.
 */
#include "game/shell/GamePlaySound.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"

REGISTER(GamePlaySound)

void GamePlaySound::OnCreated() {
	instance = this;
}

void GamePlaySound::GameSound(SoundName sound) {
	gameSound->sound = sound;
	gameSound->Play();
}
