#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// Bars a part of the map that isn't open yet.
class UpcomingCollider : public Behaviour, public InteractableObjects {
public:
	int FIELD(requiredLevel) = 22; // from which on it says that it comes soon

	void OnHoverItems() override;
	void OnInteract() override;
};
