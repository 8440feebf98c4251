#pragma once
#include "game/player/items/PlacableItem.h"

// A figure of a guest that the player can take up and put elsewhere. It is on no map.
class CustomerInteraction : public PlacableItem {
public:
	void OnHoverItems() override;
	void OnInteract() override;
};
