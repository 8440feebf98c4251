#pragma once
#include "engine/core/Behaviour.h"

// The player's broom, swung at thieves.
class PlayerWeaponsInteraction : public Behaviour {
public:
	Ref<SceneObject> FIELD(Broom);
	void MakeBroomHit();
	void DisableHit();
};
