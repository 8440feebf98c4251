#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// Bars a part of the map that isn't open yet.
class UpcomingCollider : public Behaviour, public InteractableObjects {
public:
	int FIELD(requiredLevel) = 22; // the player's level from which on a tap says that this part comes soon

	void OnHoverItems() override;
	void OnInteract() override;
};
