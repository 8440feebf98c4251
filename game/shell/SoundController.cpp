#include "game/shell/SoundController.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/core/Time.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Widgets.h"

REGISTER(SoundController)

static constexpr double rowSeconds = 1.5;
static constexpr float rowPitch = 0.06f;

void SoundController::OnCreated() {
	if (!BecomeInstance(instance))
		return;
	Object()->SurviveSceneLoads();
	SetMasterVolume(masterVolume);
	onClick.Subscribe({this, [this] { PlayButtonSound(); }});
}

void SoundController::PlayButtonSound() {
	if (lastStart != RealTime())
		OnPlayInteractionSound(uiButtonSound);
}

void SoundController::OnSoundChanged(int val) {
	SetPreference("Sound", val);
	isSoundOn = val == 1;
	SwitchSounds(isSoundOn);
}

void SoundController::OnMusicChanged(int val) {
	SetPreference("Music", val);
	isMusicOn = val == 1;
	SwitchMusic(isMusicOn);
	isMusicOn ? bgMusicPlayer->Play() : bgMusicPlayer->Stop();
}

void SoundController::OnPlayInteractionSound(SoundName sound) {
	if (isSoundOn && !sound.IsEmpty())
		PlayInRow(interactionSoundPlayer, sound.name);
}

void SoundController::PlayInGameSound(SoundName sound) {
	if (isSoundOn && !sound.IsEmpty())
		PlayInRow(inGameSoundSource, sound.name);
}

// Notes, toys and eggs that follow each other never sound quite alike.
void SoundController::PlayInRow(Ref<SoundSource> source, const std::string& sound) {
	const double now = RealTime();
	source->pitchRange = sound == lastSound && now - lastStart < rowSeconds ? rowPitch : 0;
	source->PlayOnce(sound);
	lastSound = sound;
	lastStart = now;
}
