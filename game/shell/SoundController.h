#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class SoundSource;

// Knows whether sound and music are on, and plays the sounds that belong to no object of their own.
// With sound off, every source but that of the music is mute.
class SoundController : public Behaviour {
public:
	static inline Ref<SoundController> instance;

	Ref<SoundSource> FIELD(bgMusicPlayer);
	Ref<SoundSource> FIELD(interactionSoundPlayer);
	Ref<SoundSource> FIELD(inGameSoundSource);
	SoundName FIELD(doorOpenSound); // for doors without a sound of their own
	SoundName FIELD(doorCloseSound);
	SoundName FIELD(itemPlaceSound);
	SoundName FIELD(uiButtonSound){"tap"};
	float FIELD(masterVolume) = 1;

	bool isSoundOn = false;
	bool isMusicOn = false;

	void OnCreated() override;

	void OnSoundChanged(int val); // 1: on
	void OnMusicChanged(int val);
	void OnPlayInteractionSound(SoundName sound);
	void PlayInGameSound(SoundName sound);
	void PlayButtonSound(); // call after a tap's action: it clicks, unless the action has just played a sound

private:
	void PlayVaried(Ref<SoundSource> source, const std::string& sound);

	std::string lastSound;
	double lastStart = 0;
};
