/*
 * Collision callbacks collect the foreign colliders that the pushed trolley touches, and that
 * list, together with the ramp and reset flags, decides whether the trolley may be left. Each
 * frame looks for a ramp and moves the holder towards the tilted or the upright pose.
 * CheckForRamp() only starts such a change; SmoothTilt() and SmoothScale() carry it out over the
 * following frames, using the progress values that it has set to zero.
 */
#include "game/player/world/TrolleyCollision.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/physics/Physics.h"
#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/WorldOffer.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/shell/SceneMarks.h"

#include <algorithm>
#include <utility>

REGISTER(TrolleyCollision)

static constexpr float tiltedHeight = 1.1f, tiltedAngle = -45, pushingSpeed = 4.5f, recheckSeconds = 1.5f;

void TrolleyCollision::OnFirstFrame() {
	// The upright pose has to be read before the first tilt, as both the way back and the ramp
	// test start from it.
	trolley = Controlsmanager::instance->playervehicleInteraction->trollyParent;
	initialPose = {trolley->LocalPosition(), trolley->LocalRotation(), trolley->LocalScale()};
}

// ---- things that the trolley touches

static bool IsHarmless(const Ref<Collider>& other) {
	const Ref<SceneObject> object = other->Object();
	return object->tag == "trolly" || IsPlayer(object) || object->Find<ItemPickandPlace>() || object->Find<WorldOffer>();
}

bool TrolleyCollision::IsPushed() const {
	return Controlsmanager::instance->playervehicleInteraction->ridingVehicle == Object()->Parent();
}

void TrolleyCollision::OnCollisionBegin(Ref<Collider> other, Vec3, float) {
	// Touches count only while the trolley is pushed, but OnCollisionEnd() removes them in either
	// case, so letting go leaves no stale entry.
	if (IsPushed() && !IsHarmless(other) && !Contains(invalidColliders, other))
		invalidColliders.push_back(other);
}

void TrolleyCollision::OnCollisionEnd(Ref<Collider> other) {
	if (!IsHarmless(other))
		std::erase(invalidColliders, other);
}

// Returns whether the player may leave the trolley here: not on a ramp, where it would fall over, and not halfway in a wall.
bool TrolleyCollision::CanBeLeft() const {
	return invalidColliders.empty() && !isOnRamp && !isResetting;
}

// ---- pushing the trolley

// Returns whether the trolley would touch a ramp if it stood upright. A test with the tilted trolley, which is shorter, would make it stand up
// and tilt again and again at the edge of a ramp.
bool TrolleyCollision::IsOnRamp() const {
	const Ref<BoxCollider> guard = Find<BoxCollider>();
	const Ref<SceneObject> player = trolley->Parent();
	// The upright box is built from the player's position and the initial pose, so the present
	// tilt and scale don't affect the result.
	const Vec3 middle = player->Position() + player->Rotation() * (initialPose.position + guard->centre);
	return std::ranges::any_of(FindCollidersInBox(middle, guard->size, player->Rotation(), LayerBit(areaLayer)),
		[](const Ref<Collider>& area) { return IsRamp(area->Object()); });
}

void TrolleyCollision::CheckForRamp() {
	// Letting go of the trolley counts as leaving the ramp, so it stands up again.
	const bool isThere = IsPushed() && IsOnRamp();
	// Stores the new state and goes on only if it differs from the old one, so a change starts
	// once and not every frame.
	if (std::exchange(isOnRamp, isThere) == isThere)
		return;
	LogInfo(isThere ? "Tilting trolley." : "Resetting trolley.");
	tiltProgress = scaleProgress = 0;
	isTilting = isThere;
	isResetting = !isThere;
}

void TrolleyCollision::OnEveryFrame() {
	recheckTime += FrameTime();
	if (recheckTime > recheckSeconds) {
		// A collider that is destroyed or inactive can't be in the way, but left in the list it
		// would keep CanBeLeft() false.
		std::erase_if(invalidColliders, [](const Ref<Collider>& other) { return !other || !other->Object()->IsActiveInScene(); });
		recheckTime = 0;
	}
	CheckForRamp();
	if (isTilting) {
		SmoothTilt({initialPose.position.x, tiltedHeight, initialPose.position.z}, Quat::FromAngles({tiltedAngle, 0, 0}));
		SmoothScale(scaledDown);
	} else if (isResetting) {
		SmoothTilt(initialPose.position, initialPose.rotation);
		SmoothScale(initialPose.scale);
	}

	const Ref<Controlsmanager> controls = Controlsmanager::instance;
	IfThere(Object()->Parent()->Find<ClipPlayer>())->speed = IsPushed() ? controls->joystick->Direction().Length() : 0; // turns the wheels
	if (IsPushed())
		controls->UpdateCharacterSpeed(pushingSpeed);
}

void TrolleyCollision::SmoothTilt(Vec3 position, Quat rotation) {
	tiltProgress += FrameTime() / tiltDuration;
	// Moves from the present pose, not the first one, so a change that is reversed halfway doesn't
	// jump. With 0.5 s and frames of 0.1 s the progress is 0.2, 0.4, 0.6, 0.8 and 1, which leaves
	// 80%, 48%, 19%, 4% and 0% of the way.
	trolley->SetLocalPosition(Lerp(trolley->LocalPosition(), position, tiltProgress));
	trolley->SetLocalRotation(Slerp(trolley->LocalRotation(), rotation, tiltProgress));
	// SmoothScale() still runs in this frame, and its equal steps bring it to 1 as well.
	if (tiltProgress >= 1)
		(isTilting ? isTilting : isResetting) = false;
}

void TrolleyCollision::SmoothScale(Vec3 target) {
	scaleProgress = std::min(1.f, scaleProgress + FrameTime() / tiltDuration);
	trolley->SetLocalScale(Lerp(trolley->LocalScale(), target, scaleProgress));
}
