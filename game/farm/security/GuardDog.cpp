/*
 * Makes a dog bark while there are thieves. Events from ThiefManager switch isBarking, and
 * OnEveryFrame() turns that into the animation, the turn towards the nearest thief and, once per
 * barkInterval, a sound and a call to the guards. Subscribing is tried each frame, because the
 * manager may appear after the dog.
 */
#include "game/farm/security/GuardDog.h"

#include "engine/audio/Sound.h"
#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/security/SecurityGuardManager.h"
#include "game/security/ThiefController.h"
#include "game/security/ThiefManager.h"
#include "game/ui/Hud.h"

REGISTER(GuardDog)

static constexpr float turningSpeed = 6; // the dog's speed of turning to the thief, as a multiple of the remaining angle per second

void GuardDog::OnEnabled() {
	TrySubscribeToThiefManager();
	// A robbery may have begun before the subscription, and its event won't come again.
	RefreshDogStateFromThieves();
}

void GuardDog::OnDisabled() { UnsubscribeFromThiefManager(); }

// ---- news of thieves

void GuardDog::TrySubscribeToThiefManager() {
	const Ref<ThiefManager> thieves = ThiefManager::instance;
	if (subscribedToThiefManager || !thieves)
		return;
	thieves->OnRobberyStarted.Subscribe({this, &GuardDog::StartBarking});
	thieves->OnRobberyEnded.Subscribe({this, &GuardDog::StopBarking});
	// One thief gone needn't mean that all are: barking stops only if none remain.
	thieves->OnThiefRemoved.Subscribe({this, &GuardDog::RefreshDogStateFromThieves});
	subscribedToThiefManager = true;
}

void GuardDog::UnsubscribeFromThiefManager() {
	if (const Ref<ThiefManager> thieves = ThiefManager::instance; thieves && subscribedToThiefManager) {
		thieves->OnRobberyStarted.Unsubscribe(this);
		thieves->OnRobberyEnded.Unsubscribe(this);
		thieves->OnThiefRemoved.Unsubscribe(this);
	}
	subscribedToThiefManager = false;
}

void GuardDog::RefreshDogStateFromThieves() {
	if (ThiefManager::AllThievesGone())
		StopBarking();
	else
		StartBarking();
}

// ---- barking

void GuardDog::StartBarking() {
	// While the dog barks already, the timer is left alone; otherwise each removed thief could
	// bring an extra bark.
	if (std::exchange(isBarking, true))
		return;
	// Zero makes the first bark come on the next update.
	barkTimer = 0;
}

void GuardDog::StopBarking() { isBarking = false; }

void GuardDog::OnEveryFrame() {
	TrySubscribeToThiefManager();
	SetDogAnimation(isBarking ? DogAnimationState::Bark : DogAnimationState::Idle);
	if (!isBarking)
		return;
	TurnToThief();
	barkTimer -= FrameTime();
	if (barkTimer > 0)
		return;
	barkTimer = barkInterval;
	PlayBarkSound();
	AlertNearbyGuards();
}

void GuardDog::TurnToThief() {
	const Ref<ThiefController> thief = ThiefManager::instance->FindNearestThief(Object()->Position());
	if (!thief)
		return;
	Vec3 way = thief->Object()->Position() - Object()->Position();
	way.y = 0;
	// Turns by a share of the remaining angle: at 60 frames a second, 6 / 60 is a tenth. The cap
	// of 1 keeps a long frame from turning past the thief.
	Object()->SetRotation(Slerp(Object()->Rotation(), Quat::Facing(way), std::min(1.f, turningSpeed * FrameTime())));
}

void GuardDog::PlayBarkSound() {
	if (audioSource && !barkClips.empty())
		audioSource->PlayOnce(AnyOf(barkClips).name);
}

void GuardDog::AlertNearbyGuards() {
	const Ref<SecurityGuardManager> guards = SecurityGuardManager::instance;
	const Ref<ThiefManager> thieves = ThiefManager::instance;
	if (!guards || !thieves)
		return;
	const Ref<ThiefController> thief = thieves->FindNearestThief(Object()->Position());
	if (alertGuardsRadius <= 0 || (thief && Distance(thief->Object()->Position(), Object()->Position()) <= alertGuardsRadius))
		guards->AssignNearestThiefToGuard();
}

void GuardDog::SetDogAnimation(DogAnimationState state) {
	// The animator hears only of changes, and gets the enumerator's number, such as 1 for Bark;
	// reordering DogAnimationState would change what it is sent.
	if (std::exchange(currentAnimState, state) != state)
		IfThere(anim)->Set(animationStateParameter, float(int(state)));
}

void GuardDog::OnHoverItems() {
	Hint(dogName);
}
