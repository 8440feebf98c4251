#pragma once
#include "game/player/items/PlacableItem.h"
#include "game/player/tools/ToolsManager.h"

struct ItemKey;

// A can of paint. A tap with the empty brush in the hand loads it, and the can is used up. Who carries the can has no hand for the brush: a tap puts it down.
class PaintBox : public PlacableItem, public IToolAction {
public:
	MaterialName FIELD(paintMaterial);
	int FIELD(paintCount) = 30; // panels

	static MaterialName PaintOf(const ItemKey& can); // empty: the catalogue has no such paint

	void OnHoverItems() override;
	void OnInteract() override;
	void PerformAction() override; // while it is carried
	void AutoPerformAction() override {}
};
