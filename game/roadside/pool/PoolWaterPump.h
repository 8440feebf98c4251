#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// One of the pool's two pumps. A tap turns its wheel, which fills or empties the pool.
class PoolWaterPump : public Behaviour, public InteractableObjects {
public:
	bool FIELD(isThisWaterFillPump) = false;
	Ref<SceneObject> FIELD(pointerArrow);

	void OnHoverItems() override;
	void OnInteract() override;

	void PlayTriggerAnim(bool isNext); // marks the pump with an arrow and an outline while it is needed
	void Turn();
};
