#include "game/player/tools/HandTools.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"

REGISTER(DustBinTool)
REGISTER(BrushTool)
REGISTER(HammerTool)
REGISTER(SellMachineTool)

static constexpr double binSeconds = 8, raysSeconds = 0.75;

static void PlayTool(const Behaviour& tool, const SoundName& sound, const char* trigger) {
	if (!sound.IsEmpty())
		IfThere(SoundController::instance)->OnPlayInteractionSound(sound);
	if (*trigger)
		IfThere(tool.Find<Animator>())->Trigger(trigger);
}

void DustBinTool::PerformAction() {
	PlayTool(*this, toolSound, "DustBinHit");
	CancelCalls(&DustBinTool::TrashPickComplete);
	CallAfter(binSeconds, &DustBinTool::TrashPickComplete);
}

void DustBinTool::TrashPickComplete() {
	if (GameController::instance->currentPickedTool == Object()) // else another one was taken meanwhile
		ToolsManager::instance->OnDeactivateCurrentTool();
}

void BrushTool::PerformAction() {
	PlayTool(*this, brushToolSound, "PlayBrush");
}

void HammerTool::PerformAction() {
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
