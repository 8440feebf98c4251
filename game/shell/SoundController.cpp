/*
 * Plays interface and in-game sounds through two sources and switches sounds and music by stored
 * preferences. Both sources share the memory of the last sound and its start, which serves to vary
 * repeats and to silence the plain click.
 */
#include "game/shell/SoundController.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/core/Time.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Widgets.h"

REGISTER(SoundController)

static constexpr double repeatSeconds = 1.5;
static constexpr float repeatPitchRange = 0.06f;

void SoundController::OnCreated() {
	if (!BecomeInstance(instance))
		return;
	Object()->SurviveSceneLoads();
	SetMasterVolume(masterVolume);
	// Placed after the instance check, so that a duplicate doesn't add a second sound to every
	// click.
	onClick.Subscribe({this, [this] { PlayButtonSound(); }});
}

void SoundController::PlayButtonSound() {
	// A click that has already started a sound of its own at this same time gets no button sound
	// on top.
	if (lastStart != RealTime())
		OnPlayInteractionSound(uiButtonSound);
}

// Only 1 means on; any other value is stored as it is and switches the sounds off.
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
		PlayVaried(interactionSoundPlayer, sound.name);
}

void SoundController::PlayInGameSound(SoundName sound) {
	if (isSoundOn && !sound.IsEmpty())
		PlayVaried(inGameSoundSource, sound.name);
}

// Plays a sound. If it repeats the last one within repeatSeconds, such as for several eggs, its pitch varies.
void SoundController::PlayVaried(Ref<SoundSource> source, const std::string& sound) {
	const double now = RealTime();
	// The same sound 1 second after its last start gets a pitch range of 0.06; after 2 seconds, or
	// after a different sound, it gets 0.
	source->pitchRange = sound == lastSound && now - lastStart < repeatSeconds ? repeatPitchRange : 0;
	source->PlayOnce(sound);
	lastSound = sound;
	lastStart = now;
}
