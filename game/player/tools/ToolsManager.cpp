#include "game/player/tools/ToolsManager.h"

#include "engine/core/Register.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/StockerInterfaces.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/tools/PaintBrushTool.h"
#include "game/shell/Permissions.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/Report.h"
#include "game/ui/UIController.h"

REGISTER(ToolsManager)

static constexpr const char* toolTag = "Tool";

// Returns the held tool, if it is of this kind.
template<class T>
static Ref<T> Held() {
	const Ref<SceneObject> tool = GameController::instance->currentPickedTool;
	return tool && tool->tag == toolTag ? tool->Find<T>() : none;
}

void ToolsManager::OnCreated() {
	BecomeInstance(instance);
}

// Loads the brush's paint. The brush itself sleeps until the player takes it, but each save needs its paint.
void ToolsManager::OnFirstFrame() {
	IfThere(GameController::instance->toolParent->FindBelow<PaintBrushTool>())->Load();
}

// ---- taking tools and putting them away

void ToolsManager::SelectTool(Ref<SceneObject> tool) {
	if (!tool || tool->tag != toolTag) {
		LogWarning("Invalid tool selected.");
		return;
	}
	EmptyHand();
	GameController::instance->currentPickedTool = tool;
	tool->Activate();
	float reach = 0;
	for (auto entry = toolsDistance.rbegin(); entry != toolsDistance.rend(); ++entry)
		if (entry->toolName == tool->name)
			reach = entry->distanceVal;
	PlayerInteraction::instance->toolDistance = reach;
	DisableOtherTools(tool);
	if (tool->name == paintBrushTool) {
		UIController::instance->paintCountContainer->Activate();
		UIController::instance->EnableThrowBtn(true); // the throw button puts the brush away
	}
}

void ToolsManager::DisableOtherTools(Ref<SceneObject> activeTool) {
	for (const Ref<SceneObject>& tool : GameController::instance->toolParent->Children())
		if (tool != activeTool)
			tool->Deactivate();
}

void ToolsManager::DeactivateAllTools() {
	DisableOtherTools(none);
	EmptyHand();
}

void ToolsManager::OnDeactivateCurrentTool() {
	const Ref<SceneObject> tool = GameController::instance->currentPickedTool;
	if (!tool)
		return;
	SetAutoUseButton(false);
	tool->Deactivate();
	EmptyHand();
}

void ToolsManager::EmptyHand() {
	PlayerInteraction::instance->toolDistance = 0;
	GameController::instance->currentPickedTool = lastTool = none;
	IfThere(UIController::instance->paintCountContainer)->Deactivate();
	if (!GameController::instance->currentPicketItem)
		UIController::instance->EnableThrowBtn(false);
}

// ---- using the tool

bool ToolsManager::IsPaintBrushActive() const {
	return bool(Held<PaintBrushTool>());
}

bool ToolsManager::IsAtHand(const std::string& toolName) const {
	return IsToolHeld(toolName.c_str()) || (lastTool && lastTool->name == toolName);
}

void ToolsManager::SetAutoUseButton(bool enable) {
	const Ref<PaintBrushTool> brush = Held<PaintBrushTool>();
	if (!brush)
		return;
	isAutoUse = enable;
	brush->SetPaintBrushAnim();
	UIController::instance->SetPickBtnColor(enable ? Colour{0, 1, 0, 1} : Colour{});
}

void ToolsManager::OnPressActionButton() {
	IfThere(Held<IToolAction>())->PerformAction();
}

void ToolsManager::OnAutoActionPressed() {
	IfThere(Held<IToolAction>())->AutoPerformAction();
}

// ---- the HUD's sell button

void ToolsManager::OnSellItem() {
	PlayerInteraction::instance->LookAtPressed(); // the player may have walked on since the button was pressed
	chosen = SoldByButton();
	if (!May(Permission::Sell))
		Say(followTutorial);
	else if (GameController::instance->currentPickedTool)
		Say("Tool Already In Use");
	else if (!sellToolPurchased)
		IfThere(AdsMediationManager::instance)->ShowRewardedVideo({this, &ToolsManager::OnSuccessToolRV}, {this, &ToolsManager::OnFailedRV});
	else
		SellChosen();
}

Ref<ISellItem> ToolsManager::SoldByButton() const {
	const Ref<SceneObject> aimedAt = PlayerInteraction::instance->interactingObj;
	return aimedAt ? aimedAt->Find<ISellItem>() : none;
}

void ToolsManager::SellChosen() {
	if (!chosen)
		return;
	chosen->SellItem();
	OnDeactivateCurrentTool(); // puts the sell machine away after this one sale
}

void ToolsManager::OnSuccessToolRV(std::string) {
	UpdateSellMachineStatus(true);
	Say("Sell Machine Acquired!");
	Report("SellMchnUnlkd");
	SellChosen();
}

void ToolsManager::OnFailedRV(std::string message) {
	Say(message); // as a toast, since the hint line belongs to the thing under the crosshair
}

void ToolsManager::UpdateSellMachineStatus(bool isPurhased) {
	sellToolPurchased = isPurhased;
	if (isPurhased)
		UIController::instance->EnableSellMachineRVIcon(false);
}
