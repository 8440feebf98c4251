#pragma once
#include "engine/audio/Mixer.h"
#include "engine/audio/Sound.h"

#include <optional>

class World;

// One sound that plays. Its time goes on alike with and without a sound device.
struct PlayingSound {
	std::string sound;
	Ref<SoundSource> source; // none when it belongs to no object
	Vec3 position;           // then it stays here
	float distance = 0;      // and is heard as far
	bool isBeside = false;   // beside what the source plays
	float volume = 1, pitch = 1; // times those of the source

	double at = 0; // seconds of the recording
	bool isNew = true;
	int voice = 0; // of the mixer; 0: not yet

	bool IsCall() const { return !source || isBeside; } // heard once, and over
};

// Everything that plays at the moment, and the sound device.
class Sounds {
public:
	static Sounds& All();

	void Start(World& world, bool isSilent);
	void Pause(bool paused);
	void End();
	void StartRecording();              // without a device
	std::vector<float> EndRecording(); // what the player heard since then, left and right in turn

	bool Has(const std::string& sound);
	void Play(PlayingSound sound);
	Mixer::Tone ToneOf(const PlayingSound& sound) const; // as the player hears it now

	template<class Test>
	void StopWhere(Test test) {
		std::erase_if(playing, [&](const PlayingSound& sound) {
			const bool ends = test(sound);
			if (ends)
				mixer.Stop(sound.voice);
			return ends;
		});
	}

	std::vector<PlayingSound> playing;
	float masterVolume = 1;
	bool areSoundsOn = true, isMusicOn = true;

private:
	void Frame();
	bool Advance(PlayingSound& sound); // false when it is over
	bool IsHeard(const SoundSource* source) const;
	float HouseMusic() const;

	SoundLibrary library;
	Mixer mixer;
	unsigned device = 0; // 0: silent
	std::optional<std::vector<float>> tape;
};
