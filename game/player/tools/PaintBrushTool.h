#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/catalogue/CategoryName.h"
#include "game/player/tools/ToolsManager.h"

class Material;
class Model;

// Paints walls, floors, ceilings and pool tiles with the paint that was loaded last.
class PaintBrushTool : public Behaviour, public IToolAction {
public:
	Ref<Model> FIELD(brushMesh); // its slot 1 shows the paint
	MaterialName FIELD(defaultMaterial);
	SoundName FIELD(toolSound);

	MaterialName currentMaterial;
	int paintCount = 0; // uses left
	CategoryName mainId = CategoryName::Animal;
	int subCatIdOfPaint = 0;
	int ItemId = 0;

	void PerformAction() override;
	void AutoPerformAction() override;
	void SetPaintProperties(MaterialName material, int count, CategoryName main, int subId, int itemId);
	void ResetPaintBrushMaterial();
	void SetPaintBrushAnim();
};
