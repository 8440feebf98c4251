#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// A counter without a camera of its own: a tap walks the player up to it, and the screen offers to check out. It is on no map:
// the supermarket's tills are CashCounterManager.
class CounterInteractable : public Behaviour, public InteractableObjects {
public:
	void OnHoverItems() override;
	void OPERATION(OnInteract)() override;
};
