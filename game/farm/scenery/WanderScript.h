#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class CharacterMotor;
class SoundSource;

// An animal that lives around the farm. It stands, walks around its home and turns away from what
// is in front of it. SurroundingAnimalManager moves it.
class WanderScript : public Behaviour {
public:
	bool FIELD(wander) = true; // false: the animal stays where it is, and plays its usual clip
	float FIELD(speed) = 0.5f;
	Ref<SceneObject> FIELD(animal); // the visible model; none: the first child
	float FIELD(maxDistance) = 3;   // metres from where the animal began, at which it turns back
	float FIELD(minIdle) = 1;
	float FIELD(maxIdle) = 10;
	float FIELD(minWalk) = 2;
	float FIELD(maxWalk) = 5;
	std::vector<std::string> FIELD(moveAnimation); // clips for walking; one is chosen at random
	std::vector<std::string> FIELD(idleAnimation);
	Ref<SoundSource> FIELD(animalAudioSource);
	float FIELD(audioHearingDistance) = 12;
	float FIELD(audioCheckInterval) = 0.5f;
	SoundName FIELD(soundClip);
	Ref<SceneObject> FIELD(player); // the sounds play only near this object; none: near the camera

	void OnCreated() override;
	void OnFirstFrame() override;

	void SurroundingAnimalUpdate();
	void NewDecision();
	void RandomIdle();
	bool CanHearPlayer() const;
	void PlayRandomSound();
	void CheckAudioDistance(); // plays a looping sound while the player is near

	bool IsIdle() const { return idle; }

private:
	void Face(float direction);
	bool IsWayBlocked() const;
	Ref<SceneObject> Listener() const;

	Ref<CharacterMotor> controller;
	Vec3 startPos;
	float rayDist = 0, waitTime = 0, timer = 0, newDirection = 0, distanceBetween = 0, audioCheckTimer = 0;
	bool idle = false, returningHome = false, isAudioPlaying = false;
};
