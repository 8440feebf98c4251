#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/catalogue/CategoryName.h"
#include "game/player/tools/ToolsManager.h"
#include "game/ui/LessonTargets.h"

class Model;

// The paint that is left on the brush.
struct PaintBrushRecord : Record {
	int FIELD(paintCount) = 0;
	int FIELD(mainId) = 0;
	int FIELD(subCatIdOfPaint) = 0;
	int FIELD(ItemId) = 0;
};

// Paints walls, floors, ceilings and pool tiles with the paint that was loaded last. A tap starts or stops painting all that the player
// looks at; a long press paints until he lets go.
class PaintBrushTool : public Behaviour, public IToolAction, public LessonTargets {
public:
	Ref<Model> FIELD(brushMesh); // its material slots 1 and 2 show the paint, on the brush and in its can
	MaterialName FIELD(defaultMaterial);
	Ref<SceneObject> FIELD(pointer); // marks a panel that was forgotten; seen through walls

	MaterialName currentMaterial;
	int paintCount = 0; // how many panels the paint is still enough for
	CategoryName mainId = CategoryName::Animal;
	int subCatIdOfPaint = 0;
	int ItemId = 0;

	static Ref<PaintBrushTool> Held(); // returns the brush in the player's hand; none: he holds something else

	void Load(); // loads the paint that was saved
	void OnEnabled() override;
	void OnDisabled() override;
	void PerformAction() override;
	void AutoPerformAction() override;
	void OnPainted(); // call it for each painted panel; uses up paint
	void PointAt(Ref<SceneObject> panel); // shows the way to the panel; none: stops showing it
	void SetPaintProperties(MaterialName material, int count, CategoryName main, int subId, int itemId);
	void ResetPaintBrushMaterial();
	void Empty();
	void SetPaintBrushAnim();
	bool HasLessonItem(const ItemKey& item) const override;
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;

private:
	void SavePaint();
	void ShowPaint(const MaterialName& material);

	Shared<PaintBrushRecord> record;
};
