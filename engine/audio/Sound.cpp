/*
 * Connects game objects and free functions to the one Sounds object, which does the playing. Each
 * start fills in a PlayingSound and hands it to Sounds::Play(). Sounds of a SoundSource carry a
 * pointer to it, by which they are later found and stopped, while PlaySoundAt() gives a fixed
 * position instead.
 */
#include "engine/audio/Sound.h"

#include "engine/audio/Filters.h"
#include "engine/audio/Sounds.h"
#include "engine/core/Register.h"

REGISTER(SoundSource)

bool SoundName::Exists(const std::string& name) { return Sounds::All().Has(name); }

void SoundSource::Start(const std::string& name, bool isBeside, float itsVolume, float itsPitch) {
	// A source that is disabled or not active in the scene starts nothing, and the call is
	// dropped, not kept for later.
	if (!Object()->IsActiveInScene() || !IsEnabled())
		return;
	PlayingSound playing;
	playing.sound = name;
	playing.source = this;
	playing.isBeside = isBeside;
	playing.volume = itsVolume;
	playing.pitch = itsPitch;
	// Static, so all sources draw from one sequence, which begins with the same seed in each run.
	static synth::Dice dice(1); // not the game's random numbers, so that sounds don't change what happens in the game
	playing.pitch *= 1 + pitchRange * dice();
	Sounds::All().Play(playing);
}

void SoundSource::Play() {
	// Sounds from PlayOnce() are marked isBeside and go on.
	Sounds::All().StopWhere([this](const PlayingSound& playing) { return playing.source == this && !playing.isBeside; });
	Start(sound.name, false, 1, 1);
}

void SoundSource::Play(const std::string& newSound) {
	sound.name = newSound;
	Play();
}

void SoundSource::PlayOnce(const std::string& other, float itsVolume, float itsPitch) { Start(other, true, itsVolume, itsPitch); }

void SoundSource::Stop() {
	// Unlike Play(), this also ends the sounds of PlayOnce().
	Sounds::All().StopWhere([this](const PlayingSound& playing) { return playing.source == this; });
}

bool SoundSource::IsPlaying() const {
	for (const PlayingSound& playing : Sounds::All().playing)
		if (playing.source.Get() == this)
			return true;
	return false;
}

void SoundSource::OnEnabled() {
	if (playsAtStart)
		Play();
}
void SoundSource::OnDisabled() { Stop(); }

void PlaySoundAt(const std::string& sound, Vec3 position, float distance) {
	PlayingSound playing;
	playing.sound = sound;
	playing.position = position;
	playing.distance = distance;
	Sounds::All().Play(playing);
}

void SetMasterVolume(float volume) { Sounds::All().masterVolume = volume; }
void SwitchSounds(bool on) { Sounds::All().areSoundsOn = on; }
void SwitchMusic(bool on) { Sounds::All().isMusicOn = on; }
