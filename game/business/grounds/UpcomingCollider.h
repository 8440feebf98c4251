#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// Bars a part of the map that is still to come.
class UpcomingCollider : public Behaviour, public InteractableObjects {
public:
	int FIELD(requiredLevel) = 22; // from which it says so

	void OnHoverItems() override;
	void OnInteract() override;
};
