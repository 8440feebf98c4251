#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

// Plays sounds at its object, while it is enabled. Sounds are recipes in content/sounds, computed when content that names them is loaded.
class SoundSource : public Behaviour {
public:
	SoundName FIELD(sound);
	float FIELD(volume) = 1;
	float FIELD(pitch) = 1;
	float FIELD(pitchRange) = 0;  // each start changes the pitch at random by up to this share
	bool FIELD(loops) = false;
	float FIELD(fadeSeconds) = 0; // a loop fades in this slowly, and each sound that is stopped fades out
	bool FIELD(playsAtStart) = false; // plays `sound` whenever the source is enabled
	bool FIELD(isMuted) = false;
	bool FIELD(isMusic) = false;  // also heard with the sounds off, and while the game's time stands still. If it has a distance, other music is softer near it
	float FIELD(distance) = 0;    // metres at which it becomes silent; 0: heard everywhere alike
	float FIELD(nearDistance) = 1.5f; // metres; full volume within

	void Play(); // plays `sound` from its beginning
	void Play(const std::string& newSound);
	void PlayOnce(const std::string& other, float itsVolume = 1, float itsPitch = 1); // doesn't stop what plays; several can overlap
	void Stop();
	bool IsPlaying() const; // true while any sound of this source plays

	void OnEnabled() override;
	void OnDisabled() override;

private:
	void Start(const std::string& name, bool isBeside, float itsVolume, float itsPitch);
};

void PlaySoundAt(const std::string& sound, Vec3 position, float distance = 30); // metres at which it becomes silent
void SetMasterVolume(float volume); // 0: silent
void SwitchSounds(bool on);         // all but music
void SwitchMusic(bool on);
