#pragma once
#include "engine/core/Behaviour.h"

// The player's body. Things are thrown in the direction it faces, and it moves up to a counter by itself.
class PlayerController : public Behaviour {
public:
	static inline Ref<PlayerController> instance;

	Ref<SceneObject> FIELD(CameraLockAtCounter);
	float FIELD(moveSpeed) = 5;
	bool shouldMove = false;
	Vec3 startPosition;

	void OnFirstFrame() override;
	void OnEveryFrame() override;
	void LockAtCounter();
};
