#pragma once
#include "engine/core/Behaviour.h"
#include "engine/physics/Collider.h"

// Guards the pushed trolley: notes what it touches, so that the player can't leave it there, and tilts it on ramps and through narrow doors.
class TrolleyCollision : public Behaviour, public CollisionListener {
public:
	Vec3 FIELD(scaledDown){0.6f, 0.6f, 0.6f};
	float FIELD(tiltDuration) = 0.5f;

	std::vector<Ref<Collider>> invalidColliders; // things that are in the trolley's way now

	void OnFirstFrame() override;
	void OnEveryFrame() override;
	void OnCollisionBegin(Ref<Collider> other, Vec3 point, float speed) override;
	void OnCollisionEnd(Ref<Collider> other) override;

	bool CanBeLeft() const; // returns whether the player may leave the trolley where it is now

private:
	bool IsPushed() const;
	bool IsOnRamp() const;
	void CheckForRamp();
	void SmoothTilt(Vec3 position, Quat rotation);
	void SmoothScale(Vec3 target);

	Ref<SceneObject> trolley; // the holder to which every trolley is attached while it is pushed
	Pose initialPose;
	bool isOnRamp = false, isTilting = false, isResetting = false;
	float tiltProgress = 0, scaleProgress = 0, recheckTime = 0;
};
