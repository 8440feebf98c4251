#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class Animator;
class SoundSource;
class ThiefController;

enum class DogAnimationState { Idle, Bark, Walk, Run, Attack };

// A dog that barks at the nearest thief while there are any, and sends the guards after a thief who is close.
class GuardDog : public Behaviour, public InteractableObjects {
public:
	std::string FIELD(dogName) = "Guard Dog";
	float FIELD(barkInterval) = 2.5f;
	float FIELD(alertGuardsRadius) = 12; // metres; 0: at any distance
	std::vector<SoundName> FIELD(barkClips); // one of them is played at random
	std::string FIELD(animationStateParameter) = "AnimationState";
	Ref<Animator> FIELD(anim);
	Ref<SoundSource> FIELD(audioSource);

	DogAnimationState currentAnimState = DogAnimationState::Idle;
	bool isBarking = false;
	float barkTimer = 0;

	void OnEnabled() override;
	void OnDisabled() override;
	void OnEveryFrame() override;

	void OnHoverItems() override;
	void OnInteract() override {}

	void StartBarking();
	void StopBarking();
	void RefreshDogStateFromThieves();
	void AlertNearbyGuards();

private:
	void TrySubscribeToThiefManager();
	void UnsubscribeFromThiefManager();
	void PlayBarkSound();
	void SetDogAnimation(DogAnimationState state);
	void TurnToThief();

	bool subscribedToThiefManager = false;
};
