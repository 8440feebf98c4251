/*
 * Opens and closes the tool panel and turns its buttons into calls to ToolsManager. The normal
 * tool button needs a permission, while the tutorial's button skips that check and reports the
 * press to the tutorial. Choosing a tool closes the panel first, and the tool is taken only if the
 * player carries no item. The paint counter and its reset button are kept in step with the brush
 * here too.
 */
#include "game/ui/UIController.h"

#include "engine/ui/Widgets.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/tools/PaintBrushTool.h"
#include "game/player/tools/ToolsManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/Permissions.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"

#include <algorithm>

// Makes the panel as high as its rows of tools.
static void FitToRows(const Ref<SceneObject>& panel) {
	constexpr float frame = 82;
	constexpr int inRow = 3;
	const Ref<SceneObject> tools = panel->Child("grid");
	const auto count = std::ranges::count_if(tools->Children(), [](const Ref<SceneObject>& tool) { return tool->IsActive(); });
	const Ref<Grid> grid = tools->Find<Grid>();
	// Rounds up to whole rows of three: 4 active tools give (4 + 2) / 3 = 2 rows, and 3 give 1.
	panel->Find<Rect>()->size.y = frame + float((count + inRow - 1) / inRow) * (grid->cell.y + grid->spacing.y);
}

void UIController::ToggleToolPanel() {
	// Hides the sell tool until lessons allow it, or the player could sell what they need.
	toolOpenPanel->Child("grid/" + std::string(sellTool))->Activate(May(Permission::Sell));
	// Comes after the sell tool is shown or hidden, because only active tools count towards the
	// height.
	FitToRows(toolOpenPanel);
	if (toolOpenPanel->IsActive())
		toolOpenPanel->Deactivate();
	else
		GameManager::instance->OpenPanelWithAnimation(toolOpenPanel);
}

void UIController::OnPressToolButton() {
	if (!May(Permission::UseTools)) {
		DisplayInstructions(followTutorial);
		return;
	}
	ToggleToolPanel();
	Report("OnToolPanelPrs");
}

void UIController::OnPressToolButtonTutorial() {
	ToggleToolPanel();
	GameTutorialManager::instance->OnActionBtnPressed("Tool_Btn");
	Report("OnToolPanelPrsTut");
}

void UIController::OnDisableToolPanel() {
	// Without this permission the panel stays open here, but choosing a tool or emptying the hand
	// still closes it.
	if (!May(Permission::CloseTools))
		return;
	toolOpenPanel->Deactivate();
}

void UIController::OnClickToolsButton(std::string toolName) {
	// Must come before the tool changes: SetAutoUseButton() does nothing unless the brush is held,
	// so isAutoUse would stay on after a switch to another tool.
	ToolsManager::instance->SetAutoUseButton(false);
	toolOpenPanel->Deactivate();
	const Ref<SceneObject> tool = GameController::instance->toolParent->Child(toolName);
	const Ref<SceneObject> held = GameController::instance->currentPicketItem;
	if (held) {
		DisplayInstructions(held->Find<ItemPickandPlace>()->itemName + " already picked");
		DisableAllToolsInStart();
	} else if (tool) {
		// A name that matches no child of toolParent gets no further than closing the panel.
		ToolsManager::instance->SelectTool(tool);
		if (toolName == brushTool)
			GameTutorialManager::instance->OnActionBtnPressed("Brush_Tool");
		else if (toolName == paintBrushTool)
			GameTutorialManager::instance->OnActionBtnPressed("Paint_Brush");
	}
}

void UIController::OnPressDeactivateAllToolsButton() {
	// Stops automatic painting while the brush is still in the hand, for the same reason as in
	// OnClickToolsButton().
	ToolsManager::instance->SetAutoUseButton(false);
	ToolsManager::instance->DeactivateAllTools();
	GameTutorialManager::instance->OnActionBtnPressed("Empty_Tool");
	toolOpenPanel->Deactivate();
}

void UIController::SetPaintCountContainer(int countOfPaint) {
	ShowPlain(paintCountContainer->Child("count")->Find<Label>(), ToText(countOfPaint));
	paintCountContainer->Child("reset")->Find<Button>()->isUsable = countOfPaint > 0; // unusable when empty, so that taps reach a can behind it
}

void UIController::OnPressResetPaint() {
	// Does nothing unless the brush is held. Empty() comes back to SetPaintCountContainer() with
	// 0, which makes the reset button unusable.
	IfThere(PaintBrushTool::Held())->Empty();
}
