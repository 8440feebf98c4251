#pragma once
#include "game/player/items/PlacableItem.h"

struct ItemKey;

// A can of paint. A tap with the empty brush in the hand loads the brush and uses up the can.
class PaintBox : public PlacableItem {
public:
	MaterialName FIELD(paintMaterial);
	int FIELD(paintCount) = 30; // how many panels the can is enough for

	static MaterialName PaintOf(const ItemKey& can); // returns the can's paint; empty: the catalogue has no such paint

	void OnHoverItems() override;
	void OnInteract() override;
};
