/*
 * Alternates an animal between standing and walking around its starting point. NewDecision() picks
 * the next phase, its clip and its length; SurroundingAnimalUpdate() runs the timer and drives the
 * CharacterMotor. The object itself turns at once and gives the walking direction, while its model
 * turns smoothly after it.
 */
#include "game/farm/scenery/WanderScript.h"

#include "engine/audio/Sound.h"
#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Physics.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"

REGISTER(WanderScript)

static constexpr float turningTime = 0.4f;
static constexpr float fadeTime = 0.25f;

static float RandomDirection() { return float(RandomInt(0, 360)); }

void WanderScript::OnCreated() {
	if (!animal)
		animal = Object()->Child(0);
	if (!wander)
		Disable(); // this behaviour isn't needed; the model's own ClipPlayer keeps playing
}

void WanderScript::OnFirstFrame() {
	controller = Find<CharacterMotor>();
	controller->speed = speed;
	// Measured from the centre, so the ray looks one radius beyond the body: with a radius of 0.3
	// it is 0.6 long.
	rayDist = 2 * controller->radius;
	startPos = Object()->Position();
	Face(RandomDirection());
	// NewDecision() reads idle as the phase just ended, so true makes the animal start by walking.
	idle = RandomInt(1, 3) == 2;
	NewDecision();
}

// ---- choosing what to do next

void WanderScript::NewDecision() {
	returningHome = false;
	timer = 0;
	if (!idle) {
		idle = true;
		controller->Walk({});
		waitTime = RandomFloat(minIdle, maxIdle);
		RandomIdle();
		return;
	}
	if (distanceBetween < maxDistance) {
		Face(RandomDirection());
	} else {
		Face(Quat::Facing(startPos - Object()->Position()).ToAngles().y);
		returningHome = true;
	}
	animal->Find<ClipPlayer>()->Play(AnyOf(moveAnimation), fadeTime);
	waitTime = RandomFloat(minWalk, maxWalk);
	idle = false;
}

// Needs idle to be true already: with no idle clips, NewDecision() then goes straight to walking
// instead of calling back here.
void WanderScript::RandomIdle() {
	if (idleAnimation.empty())
		NewDecision();
	else
		animal->Find<ClipPlayer>()->PlayOnce(AnyOf(idleAnimation), fadeTime);
}

// Turns the object at once, and its visible model smoothly after it.
void WanderScript::Face(float direction) {
	newDirection = direction;
	StopTweens(animal); // at an obstacle, the next turn begins before the last one has ended
	// Turning the object carries the model along, so the model's world rotation is put back, and
	// the tween then brings its local rotation to zero.
	const Quat before = animal->Rotation();
	Object()->SetRotation(Quat::FromAngles({0, direction, 0}));
	animal->SetRotation(before);
	TurnLocal(animal, {}, turningTime);
}

// ---- standing and walking

void WanderScript::SurroundingAnimalUpdate() {
	if (!controller) // the animal doesn't wander, or hasn't begun
		return;
	timer += FrameTime();
	distanceBetween = Distance(Object()->Position(), startPos);
	const bool isTimeUp = timer >= waitTime;
	if (idle) {
		// Standing ends only between clips, so it can outlast waitTime by the rest of a clip.
		if (!animal->Find<ClipPlayer>()->IsPlaying())
			isTimeUp ? NewDecision() : RandomIdle();
	} else if (isTimeUp) {
		NewDecision();
	} else if ((distanceBetween >= maxDistance && !returningHome) || IsWayBlocked()) {
		// Ends the walk early: the next frame counts as time up, and NewDecision() makes the
		// animal stand. returningHome exempts one already past maxDistance, which would otherwise
		// stop again on its first step home.
		timer = waitTime;
		controller->Walk({});
	} else {
		controller->Walk(Object()->Rotation().Forward());
	}
}

bool WanderScript::IsWayBlocked() const {
	Vec3 from = Object()->Position();
	from.y += controller->height / 2;
	// Its own layer is masked out so that the ray can't end at its own collider; others on that
	// layer don't block it either.
	return bool(CastRay(from, Object()->Rotation().Forward(), rayDist, allLayers & ~LayerBit(Object()->layer), Triggers::Ignore));
}

// ---- the animal's sounds

Ref<SceneObject> WanderScript::Listener() const {
	if (player)
		return player;
	const Ref<Camera> camera = Camera::Current();
	return camera ? camera->Object() : none;
}

bool WanderScript::CanHearPlayer() const {
	const Ref<SceneObject> listener = Listener();
	return listener && Distance(listener->Position(), Object()->Position()) <= audioHearingDistance;
}

void WanderScript::PlayRandomSound() {
	IfThere(animalAudioSource)->PlayOnce(soundClip.name);
}

void WanderScript::CheckAudioDistance() {
	if (!Listener() || !animalAudioSource)
		return;
	audioCheckTimer += FrameTime();
	if (audioCheckTimer < audioCheckInterval)
		return;
	audioCheckTimer = 0;
	const bool isNear = CanHearPlayer();
	if (isNear == isAudioPlaying)
		return;
	isAudioPlaying = isNear;
	isNear ? animalAudioSource->Play() : animalAudioSource->Stop();
}
