#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

// Plays sounds at its object, while it is enabled. They are recipes in content/sounds, made when content that names them is loaded.
class SoundSource : public Behaviour {
public:
	SoundName FIELD(sound);
	float FIELD(volume) = 1;
	float FIELD(pitch) = 1;
	float FIELD(pitchRange) = 0;  // plus or minus, drawn at each start
	bool FIELD(loops) = false;
	bool FIELD(playsAtStart) = false; // whenever it is enabled
	bool FIELD(isMuted) = false;
	bool FIELD(isMusic) = false;  // heard with the sounds off, and while the game stands still. Where it has a distance, other music gives way nearby
	float FIELD(distance) = 0;    // 0: heard everywhere alike; else how far it is heard
	float FIELD(nearDistance) = 1.5f; // full volume within

	void Play(); // the sound from its beginning
	void Play(const std::string& newSound);
	void PlayOnce(const std::string& other, float itsVolume = 1, float itsPitch = 1); // beside what plays; several overlap
	void Stop();
	bool IsPlaying() const; // anything

	void OnEnabled() override;
	void OnDisabled() override;

private:
	void Start(const std::string& name, bool isBeside, float itsVolume, float itsPitch);
};

void PlaySoundAt(const std::string& sound, Vec3 position, float distance = 30); // how far it is heard
void SetMasterVolume(float volume); // 0: silent
void SwitchSounds(bool on);         // all but music
void SwitchMusic(bool on);
