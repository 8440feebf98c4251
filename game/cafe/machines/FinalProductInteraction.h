#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class CafeMachine;

// The part of a machine on which its finished products lie. A tap there puts a burger or a tray of patties into the player's hand.
class FinalProductInteraction : public Behaviour, public InteractableObjects {
public:
	Ref<CafeMachine> FIELD(cafeMachine);

	void OnHoverItems() override;
	void OnInteract() override;
};
