#include "game/player/tools/PaintBrushTool.h"

#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "engine/render/Animator.h"
#include "engine/render/Model.h"
#include "game/catalogue/ItemKey.h"
#include "game/player/interaction/GuideLine.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/tools/PaintBox.h"
#include "game/shell/app/GameController.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"

REGISTER(PaintBrushRecord)
REGISTER(PaintBrushTool)

static constexpr int paintSlot = 1, canSlot = 2;

Ref<PaintBrushTool> PaintBrushTool::Held() {
	const Ref<SceneObject> tool = GameController::instance->currentPickedTool;
	return tool ? tool->Find<PaintBrushTool>() : none;
}

// ---- loading and saving

void PaintBrushTool::Load() {
	record = Saved<PaintBrushRecord>("_PaintBrush", this, {this, &PaintBrushTool::SavePaint});
	paintCount = record->paintCount;
	mainId = CategoryName(record->mainId);
	subCatIdOfPaint = record->subCatIdOfPaint;
	ItemId = record->ItemId;
}

void PaintBrushTool::SavePaint() {
	record->paintCount = paintCount;
	record->mainId = int(mainId);
	record->subCatIdOfPaint = subCatIdOfPaint;
	record->ItemId = ItemId;
}

// ---- using the brush

void PaintBrushTool::OnEnabled() {
	if (paintCount > 0) {
		SetPaintProperties(PaintBox::PaintOf({mainId, subCatIdOfPaint, ItemId}), paintCount, mainId, subCatIdOfPaint, ItemId);
	} else {
		ResetPaintBrushMaterial();
		UIController::instance->SetPaintCountContainer(0);
	}
}

// Hides the pointer to an unpainted panel when the brush is put away.
void PaintBrushTool::OnDisabled() {
	if (pointer && pointer->IsActive())
		PointAt(none);
}

void PaintBrushTool::PerformAction() {
	if (PlayerInteraction::instance->HasUsedUp())
		return;
	if (paintCount >= 1)
		ToolsManager::instance->SetAutoUseButton(!ToolsManager::instance->isAutoUse);
	else if (!PlayerInteraction::instance->isAlreadyIntreact()) // says nothing about the empty brush if the tap used something else
		AutoPerformAction();
}

void PaintBrushTool::AutoPerformAction() {
	if (paintCount >= 1)
		return;
	ResetPaintBrushMaterial();
	Say("Paint is empty, buy a new one");
}

void PaintBrushTool::OnPainted() {
	if (--paintCount < 1) {
		ToolsManager::instance->SetAutoUseButton(false);
		AutoPerformAction(); // tells the player that the paint is empty
	}
	UIController::instance->SetPaintCountContainer(paintCount);
}

// Hangs the pointer in front of the panel's painted side, and draws a line on the ground to it.
void PaintBrushTool::PointAt(Ref<SceneObject> panel) {
	constexpr float lift = 0.2f, before = 0.4f;
	pointer->Activate(bool(panel));
	IfThere(GuideLine::instance)->LeadTo(panel ? pointer : none);
	if (!panel || pointer->Parent() == panel)
		return;
	pointer->PutUnder(panel);
	pointer->SetPosition(panel->Find<Collider>()->WorldBounds().Centre() + panel->Rotation().Forward() * before + Vec3{0, lift, 0});
	pointer->SetRotation({});
}

void PaintBrushTool::ShowPaint(const MaterialName& material) {
	for (const int slot : {paintSlot, canSlot})
		brushMesh->SetMaterial(slot, Material::Named(material.name));
}

void PaintBrushTool::SetPaintProperties(MaterialName material, int count, CategoryName main, int subId, int itemId) {
	currentMaterial = material;
	paintCount = count;
	mainId = main;
	subCatIdOfPaint = subId;
	ItemId = itemId;
	ShowPaint(material);
	UIController::instance->SetPaintCountContainer(paintCount);
}

void PaintBrushTool::ResetPaintBrushMaterial() {
	ShowPaint(defaultMaterial);
}

bool PaintBrushTool::HasLessonItem(const ItemKey& item) const {
	return paintCount > 0 && item == ItemKey{mainId, subCatIdOfPaint, ItemId};
}

// Finds the brush or a can of paint for lessons:
// "Can_Furniture_0_4": an unpacked can of this paint, unless the brush has such paint already
// "Brush_Furniture_0_4": the brush, if it has this paint
// "Paint_Furniture_0_4": the brush if it has this paint, else a can that the player doesn't carry
// "EmptyBrush": the brush, if it has no paint
void PaintBrushTool::FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) {
	if (kind == "EmptyBrush" && paintCount < 1)
		target = Object();
	ItemKey paint;
	if ((kind != "Paint" && kind != "Can" && kind != "Brush") || !ReadItemKey(ids, paint))
		return;
	if (HasLessonItem(paint)) {
		if (kind != "Can")
			target = Object();
	} else if (kind != "Brush") {
		std::vector<Ref<SceneObject>> cans;
		for (const Ref<PaintBox>& can : Scene()->FindAllBelow<PaintBox>())
			if (can->itemsSavingProps && can->itemsSavingProps->Key() == paint && (kind == "Can" || can != ItemPickandPlace::Held()))
				cans.push_back(can->Object());
		if (!cans.empty())
			target = NearestToPlayer(cans);
	}
}

void PaintBrushTool::Empty() {
	paintCount = 0;
	ToolsManager::instance->SetAutoUseButton(false);
	ResetPaintBrushMaterial();
	UIController::instance->SetPaintCountContainer(0);
}

void PaintBrushTool::SetPaintBrushAnim() {
	IfThere(Find<Animator>())->SetFlag("PaintHit", ToolsManager::instance->isAutoUse);
}
