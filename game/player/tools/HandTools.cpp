/*
 * Runs the hand tools: a press plays the tool's sound and animation, and for the dust bin and the
 * sell machine it also starts a delayed step. The dust bin then leaves the hand, while the sell
 * machine hides its rays. A flag in each of these two keeps repeated presses from queuing that
 * step twice.
 */
#include "game/player/tools/HandTools.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/shell/Permissions.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"

#include <utility>

REGISTER(DustBinTool)
REGISTER(BrushTool)
REGISTER(HammerTool)
REGISTER(SellMachineTool)

static constexpr double binSeconds = 0.6, raysSeconds = 0.75;

static void PlayTool(const Behaviour& tool, const SoundName& sound, const char* trigger) {
	if (!sound.IsEmpty())
		IfThere(SoundController::instance)->OnPlayInteractionSound(sound);
	if (*trigger)
		IfThere(tool.Find<Animator>())->Trigger(trigger);
}

void DustBinTool::PerformAction() {
	PlayTool(*this, toolSound, "DustBinHit");
	// Presses at 0 and 0.4 seconds both play the animation, but the bin is put away once, 0.6
	// seconds after the first.
	if (!std::exchange(isPickingTrash, true))
		CallAfter(binSeconds, &DustBinTool::TrashPickComplete);
}

void DustBinTool::TrashPickComplete() {
	// Cleared even if the tool has changed, or no later press could put the bin away.
	isPickingTrash = false;
	if (GameController::instance->currentPickedTool != Object())
		return; // the player has taken another tool meanwhile
	ToolsManager::instance->OnDeactivateCurrentTool();
	// Set last, because OnDeactivateCurrentTool() clears lastTool, which lets IsAtHand() still
	// count the bin.
	ToolsManager::instance->lastTool = Object();
}

void DustBinTool::FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) {
	if (kind == "DustBin" && ToolsManager::instance->IsAtHand(Object()->name))
		target = Object();
}

void BrushTool::PerformAction() {
	PlayTool(*this, brushToolSound, "PlayBrush");
}

void HammerTool::PerformAction() {
	PlayTool(*this, toolSound, "PlayHammer");
}

// Puts itself away when a lesson forbids selling, or the player could sell what the lesson has just given him.
void SellMachineTool::OnEveryFrame() {
	if (!May(Permission::Sell))
		ToolsManager::instance->OnDeactivateCurrentTool();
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
