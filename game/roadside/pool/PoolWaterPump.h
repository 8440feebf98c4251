#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// One of the pool's two pumps: a tap turns its wheel, and the water comes or goes.
class PoolWaterPump : public Behaviour, public InteractableObjects {
public:
	bool FIELD(isThisWaterFillPump) = false;
	Ref<SceneObject> FIELD(pointerArrow);

	void OnHoverItems() override;
	void OnInteract() override;

	void PlayTriggerAnim(bool isNext); // points the pump out while the pool needs it
	void Turn();
};
