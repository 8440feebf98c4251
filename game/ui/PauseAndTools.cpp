/*
 * Handles the presses on the pause menu and the tool panel, along with the paint counter, the
 * leave button and the refund panel. Choosing a tool closes the panel, then either selects the
 * tool or refuses because the player holds an item. Several presses are also reported to
 * GameTutorialManager, whose lessons can wait for them, and some are refused until a lesson is
 * complete.
 */
#include "game/ui/UIController.h"

#include "engine/ui/Widgets.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/tools/PaintBrushTool.h"
#include "game/player/tools/ToolsManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"

// ---- pause

void UIController::OnPressPause() {
	PlayButtonSound();
	GameManager::instance->OpenPanelWithAnimation(pausePanel);
	SetTimeScale(0);
	GameManager::instance->CallFireBase("OnPausePrs");
}

void UIController::OnPressResume() {
	PlayButtonSound();
	pausePanel->Deactivate();
	SetTimeScale(1);
	IfThere(AdsMediationManager::instance)->OfferInterstitial();
	GameManager::instance->CallFireBase("OnResumePrs");
}

void UIController::OnPressSetting() {
	PlayButtonSound();
	GameManager::instance->ClosePanelWithAnimation(pausePanel);
	GameManager::instance->OnPressSettings();
}

void UIController::OnPressHome() {
	// Undoes the 0 that OnPressPause set, before the save and the change of scene.
	SetTimeScale(1);
	GameManager::instance->EnableLoadingScreen(true, "Saving Progress...");
	GameController::instance->SaveData(true);
	PlayButtonSound();
	GameManager::instance->CallFireBase("OnHomePrs");
	LoadHome();
}

Routine UIController::LoadHome() {
	Await(NextFrame());
	// Looks again every 0.1 s, and leaves the scene only once no save is running.
	while (GameController::instance->IsSavingInProgress())
		Await(Seconds(0.1));
	GoToScene(GameManager::instance->menuScene);
}

// ---- tools

void UIController::ToggleToolPanel() {
	PlayButtonSound();
	// The panel's own active state decides, so there is no flag to keep in step when other
	// functions close it.
	if (toolOpenPanel->IsActive())
		toolOpenPanel->Deactivate();
	else
		GameManager::instance->OpenPanelWithAnimation(toolOpenPanel);
}

void UIController::OnPressToolButton() {
	// Until this lesson is complete the press only shows a message; the tutorial's own button uses
	// OnPressToolButtonTutorial, which has no such test.
	if (!GameTutorialManager::instance->IsAreaTutorialComplete("Open_GunMarket")) {
		DisplayInstructions("Follow Tutorial Instructions!");
		return;
	}
	ToggleToolPanel();
	GameManager::instance->CallFireBase("OnToolPanelPrs");
}

void UIController::OnPressToolButtonTutorial() {
	ToggleToolPanel();
	GameTutorialManager::instance->OnActionBtnPressed("Tool_Btn");
	GameManager::instance->CallFireBase("OnToolPanelPrsTut");
}

void UIController::OnDisableToolPanel() {
	// Before this lesson is complete, the press is ignored without a sound or message, and the
	// panel stays open.
	if (!GameTutorialManager::instance->IsAreaTutorialComplete("Room_1"))
		return;
	PlayButtonSound();
	toolOpenPanel->Deactivate();
}

void UIController::OnClickToolsButton(std::string toolName) {
	PlayButtonSound();
	ToolsManager::instance->SetAutoUseButton(false);
	toolOpenPanel->Deactivate();
	// The name must match a child of toolParent exactly. With empty hands and an unknown name, the
	// panel closes and no tool is selected.
	const Ref<SceneObject> tool = GameController::instance->toolParent->Child(toolName);
	const Ref<SceneObject> held = GameController::instance->currentPicketItem;
	// A held item goes before the tool: the player is told its name and every tool is hidden. The
	// item must have an ItemPickandPlace, from which the name is read.
	if (held) {
		DisplayInstructions(held->Find<ItemPickandPlace>()->itemName + " alreay picked");
		DisableAllToolsInStart();
	} else if (tool) {
		ToolsManager::instance->SelectTool(tool);
		// An empty text hides the price label, so no price from before stays on the screen.
		UpdateSellingPrice("");
		// Just these two tools are reported, under names that differ from the tool's: "Paint
		// Brush" becomes "Paint_Brush".
		if (toolName == "Brush")
			GameTutorialManager::instance->OnActionBtnPressed("Brush_Tool");
		else if (toolName == "Paint Brush")
			GameTutorialManager::instance->OnActionBtnPressed("Paint_Brush");
	}
}

void UIController::OnPressDeactivateAllToolsButton() {
	ToolsManager::instance->SetAutoUseButton(false);
	ToolsManager::instance->DeactivateAllTools();
	GameTutorialManager::instance->OnActionBtnPressed("Empty_Tool");
	toolOpenPanel->Deactivate();
	UpdateSellingPrice("");
}

void UIController::EnablePlayerToolBtn() {}
void UIController::EnablePlayerToolTutorialBtn() {}

void UIController::SetPaintCountContainer(int countOfPaint) {
	// Needs a child called "count" that carries a Label.
	ShowPlain(paintCountContainer->Child("count")->Find<Label>(), ToText(countOfPaint));
}

void UIController::OnPressResetPaint() {
	if (const Ref<SceneObject> tool = GameController::instance->currentPickedTool)
		IfThere(tool->Find<PaintBrushTool>())->paintCount = 0;
	// The display goes to 0 even if no tool is held.
	SetPaintCountContainer(0);
}

// ---- at a counter

void UIController::OnLeaveCounter() {
	onLeaveCounter.Raise();
}

// ---- a refund for players of an earlier version; it only shows what was paid back

void UIController::EnableExistingUserUpdatePanel(int reward) {
	updatePrice = reward;
	existingUserUpdateRewardPanel->Activate();
	ShowLocalized(existinUserUpdateRewardText, Format("${0} REFUNDED", reward));
	GameManager::instance->CallFireBase("ExsRwdPnlDsply");
}

void UIController::CloseExistingUpdatePanel() {
	existingUserUpdateRewardPanel->Deactivate();
	UpdateCurrency(updatePrice);
	GameManager::instance->CallFireBase("ExsRwdPnlClsd");
}
