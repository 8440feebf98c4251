#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// Boards and chains that only bar the way: they keep taps from things behind them, and have no hint.
class LockingSystem : public Behaviour, public InteractableObjects {
public:
	void OnHoverItems() override {}
	void OnInteract() override {}
};
