#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class UnlockSign;

// Where swimmers pay. It is bought at its sign, or by a tap anywhere on it.
class PoolCounter : public Behaviour, public InteractableObjects {
public:
	Ref<UnlockSign> FIELD(sign);

	void OnHoverItems() override;
	bool IsCostly() const override { return true; }
	void OnInteract() override;
};
