#pragma once
#include "game/player/items/PlacableItem.h"
#include "game/player/tools/ToolsManager.h"

struct ItemKey;

// A can of paint. A tap with the empty brush in the hand loads the brush and uses up the can. A tap at nothing puts a carried can down.
class PaintBox : public PlacableItem, public IToolAction {
public:
	MaterialName FIELD(paintMaterial);
	int FIELD(paintCount) = 30; // how many panels the can is enough for

	static MaterialName PaintOf(const ItemKey& can); // returns the can's paint; empty: the catalogue has no such paint

	void OnHoverItems() override;
	void OnInteract() override;
	void PerformAction() override; // called for a tap while the player carries the can
	void AutoPerformAction() override {}
};
