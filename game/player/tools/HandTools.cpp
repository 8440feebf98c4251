#include "game/player/tools/HandTools.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/render/Model.h"
#include "game/player/items/ItemPlace.h"
#include "game/player/tools/PaintBrushTool.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

REGISTER(DustBinTool)
REGISTER(BrushTool)
REGISTER(HammerTool)
REGISTER(SellMachineTool)
REGISTER(PaintBrushTool)

static constexpr double binSeconds = 0.6, raysSeconds = 0.75;
static constexpr int paintSlot = 1;

static void PlayTool(const Behaviour& tool, const SoundName& sound, const char* trigger) {
	if (!sound.IsEmpty())
		IfThere(SoundController::instance)->OnPlayInteractionSound(sound);
	if (*trigger)
		IfThere(tool.Find<Animator>())->Trigger(trigger);
}

void DustBinTool::PerformAction() {
	PlayTool(*this, toolSound, "DustBinHit");
	if (isPickingTrash)
		return;
	isPickingTrash = true;
	CallAfter(binSeconds, &DustBinTool::TrashPickComplete);
}

void DustBinTool::TrashPickComplete() {
	isPickingTrash = false;
	if (GameController::instance->currentPickedTool == Object()) // else another one was taken meanwhile
		ToolsManager::instance->OnDeactivateCurrentTool();
}

void BrushTool::PerformAction() {
	PlayTool(*this, brushToolSound, "PlayBrush");
}

void HammerTool::PerformAction() {
	IfThere(ItemPlaceOfPlayer())->CheckIfTrashIsCleaned();
	PlayTool(*this, toolSound, "PlayHammer");
}

void SellMachineTool::PerformAction() {
	PlayTool(*this, toolSound, "");
	if (raysAppearing)
		return;
	raysAppearing = true;
	IfThere(Find<Animator>())->Trigger("Pressed");
	machineRays->Activate();
	CallAfter(raysSeconds, &SellMachineTool::HideRays);
}

void SellMachineTool::HideRays() {
	machineRays->Deactivate();
	raysAppearing = false;
}

// ---- the paint brush

void PaintBrushTool::PerformAction() {
	if (paintCount >= 1)
		ToolsManager::instance->SetAutoUseButton(!ToolsManager::instance->isAutoUse);
	AutoPerformAction();
}

void PaintBrushTool::AutoPerformAction() {
	if (paintCount < 1) {
		ResetPaintBrushMaterial();
		UIController::instance->DisplayInstructions("Paint is empty, buy a new one");
		return;
	}
	const Ref<ItemPlace> room = ItemPlaceOfPlayer();
	if (!room)
		return;
	PlayTool(*this, toolSound, "");
	room->CheckRoomProgress(true);
	if (paintCount <= 1)
		ResetPaintBrushMaterial();
}

void PaintBrushTool::SetPaintProperties(MaterialName material, int count, CategoryName main, int subId, int itemId) {
	currentMaterial = material;
	paintCount = count;
	mainId = main;
	subCatIdOfPaint = subId;
	ItemId = itemId;
	brushMesh->SetMaterial(paintSlot, Material::Named(material.name));
}

void PaintBrushTool::ResetPaintBrushMaterial() {
	brushMesh->SetMaterial(paintSlot, Material::Named(defaultMaterial.name));
}

void PaintBrushTool::SetPaintBrushAnim() {
	IfThere(Find<Animator>())->SetFlag("PaintHit", ToolsManager::instance->isAutoUse);
}
