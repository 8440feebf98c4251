#pragma once
#include "engine/audio/Mixer.h"
#include "engine/audio/Sound.h"

#include <optional>

class World;

// A sound that is playing. Its time goes on without a sound device, too.
struct PlayingSound {
	std::string sound;
	Ref<SoundSource> source; // none: it plays at `position`
	Vec3 position;
	float distance = 0;      // without a source: metres at which it becomes silent
	bool isBeside = false;   // started by PlayOnce(), beside what the source plays
	float volume = 1, pitch = 1; // factors of the source's own

	double at = 0; // seconds of the recording that have been played
	bool isNew = true;
	int voice = 0; // its number in the mixer; 0: it has none yet

	bool IsPlayedOnce() const { return !source || isBeside; }
};

// All sounds that are playing, and the sound device.
class Sounds {
public:
	static Sounds& All();

	void Start(World& world, bool isSilent);
	void Pause(bool paused);
	void End();
	void StartRecording();              // for tests, without a sound device
	std::vector<float> EndRecording(); // returns what the player heard since then, in pairs of left and right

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
	float NearbyMusic() const;

	SoundLibrary library;
	Mixer mixer;
	unsigned device = 0; // 0: there is no sound device
	std::optional<std::vector<float>> tape;
};
