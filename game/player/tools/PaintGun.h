#pragma once
#include "game/player/items/PlacableItem.h"

// A toy to carry about. It paints nothing: the brush does.
class PaintGun : public PlacableItem {
public:
	void OnHoverItems() override;
	void OnInteract() override;
};
