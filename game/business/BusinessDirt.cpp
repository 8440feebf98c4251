/*
 * Lets the player clean up one piece of dirt with the tool that its kind calls for. Looking at a
 * piece shows a hint. A tap takes out the tool if need be, hides the piece and tells the business
 * and the cleaning lesson around it. Pieces of one container count each other through their common
 * parent, so no separate counter is kept here.
 */
#include "game/business/BusinessDirt.h"

#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "game/business/Business.h"
#include "game/business/CleaningLesson.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/tools/ToolsManager.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(BusinessDirt)

static constexpr double lastWipeSeconds = 0.7;

// The wood row has no select or tap text because OnHoverItems() shows the piece's own name for
// wood.
static const struct {
	const char *tool, *select, *tap, *refusal;
} texts[] = { // by DirtKind
	{dustBinTool, "Select Dustbin To Remove Trash!", "Tap To Remove Trash!", "Use Dustbin To Remove Trash Items!"},
	{brushTool, "Select Mop To Remove Dust!", "Tap To Remove Dust!", "Pick Mop to remove Stains"},
	{hammerTool, "", "", "Pick hammer to remove wood"},
};

// Counts this piece too while it is active. Removed pieces are only deactivated, so they remain
// children and ChildCount() still gives the full number.
int BusinessDirt::Left() const {
	return int(std::ranges::count_if(Object()->Parent()->Children(), [](const Ref<SceneObject>& piece) { return piece->IsActive(); }));
}

// Whoever has begun to clean here needn't look for the tool again: a tap takes it out.
bool BusinessDirt::HasTool() const {
	// With five pieces and one removed, 4 < 5 holds, so an empty hand is enough. With all five
	// left, the tool must be in the hand.
	return IsToolHeld(texts[int(kind)].tool) || (!GameController::instance->currentPickedTool && Left() < Object()->Parent()->ChildCount());
}

void BusinessDirt::OnHoverItems() {
	const Ref<UIController> screen = UIController::instance;
	const Ref<CleaningLesson> lesson = Object()->FindAbove<CleaningLesson>();
	const bool isToolHeld = IsToolHeld(texts[int(kind)].tool);
	if (kind == DirtKind::Wood) {
		screen->DisplayHoverObjectName(itemName, true, HoverInstructionType::Unknown);
		screen->OnChangeInteraction(InteractType::Pick, true);
	} else if (GameController::instance->currentPicketItem || (lesson && isToolHeld && !lesson->MayBegin())) {
		// Leaves before the highlight and before the lesson hears of the look, as a tap would do
		// no cleaning now.
		return;
	} else if (HasTool()) {
		screen->DisplayHoverObjectName(texts[int(kind)].tap, true, HoverInstructionType::General);
		screen->OnChangeInteraction(InteractType::Pick, true);
	} else {
		screen->DisplayHoverObjectName(texts[int(kind)].select, true, HoverInstructionType::Tools);
	}
	Highlight(Object(), true);
	if (lesson && isToolHeld)
		lesson->OnLook();
}

void BusinessDirt::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	const Ref<CleaningLesson> lesson = Object()->FindAbove<CleaningLesson>();
	if (!HasTool() || game->currentPicketItem) {
		UIController::instance->DisplayInstructions(texts[int(kind)].refusal);
		return;
	}
	if (lesson && !lesson->MayBegin())
		return;
	// HasTool() also holds for an empty hand once cleaning has begun, so the tool may still have
	// to be taken out.
	if (!IsToolHeld(texts[int(kind)].tool))
		ToolsManager::instance->SelectTool(game->toolParent->Child(texts[int(kind)].tool));
	PlayerInteraction::instance->MoveDustParticle(Object());
	GameManager::instance->LightVibration();
	// Must come before the calls below: Left() counts active pieces, and the lesson is told
	// whether this was the last one.
	Object()->Deactivate();
	IfThere(Object()->FindAbove<Business>())->OnRemoveDirt(this);
	IfThere(lesson)->OnRemove(Object()->Order(), Left() == 0);
	if (Left() == 0)
		CallAfter(lastWipeSeconds, &BusinessDirt::PutToolAway);
}

// Nothing is left for it, and the hand is needed for other things.
void BusinessDirt::PutToolAway() {
	// Asked again because the player may have changed tools during the delay.
	if (IsToolHeld(texts[int(kind)].tool))
		ToolsManager::instance->OnDeactivateCurrentTool();
}

void BusinessDirt::TurnOffOutline() {
	Highlight(Object(), false);
}
