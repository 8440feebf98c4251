#include "game/shell/SoundController.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/data/Preferences.h"

REGISTER(SoundController)

void SoundController::OnCreated() {
	if (BecomeInstance(instance))
		Object()->SurviveSceneLoads();
}

void SoundController::OnSoundChanged(int val) {
	SetPreference("Sound", val);
	isSoundOn = val == 1;
}

void SoundController::OnMusicChanged(int val) {
	SetPreference("Music", val);
	isMusicOn = val == 1;
	isMusicOn ? bgMusicPlayer->Play() : bgMusicPlayer->Stop();
}

void SoundController::OnPlayInteractionSound(SoundName sound) {
	if (isSoundOn)
		interactionSoundPlayer->PlayOnce(sound.name);
}

void SoundController::PlayInGameSound(SoundName sound) {
	if (isSoundOn && !sound.IsEmpty())
		inGameSoundSource->PlayOnce(sound.name);
}
