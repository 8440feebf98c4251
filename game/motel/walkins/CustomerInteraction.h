#pragma once
#include "game/player/items/PlacableItem.h"

// A figure of a customer that the player can take up and put elsewhere.
class CustomerInteraction : public PlacableItem {
public:
	void OnHoverItems() override;
	void OnInteract() override;
};
