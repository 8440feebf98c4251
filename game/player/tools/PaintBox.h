#pragma once
#include "game/player/items/PlacableItem.h"
#include "game/player/tools/ToolsManager.h"

struct ItemKey;

// A can of paint. A tap with the empty brush in the hand loads the brush and uses up the can. A tap at nothing puts a carried can down.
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
