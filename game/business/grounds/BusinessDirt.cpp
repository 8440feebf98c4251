#include "game/business/grounds/BusinessDirt.h"

#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "game/business/Business.h"
#include "game/business/grounds/CleaningLesson.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/tools/ToolsManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(BusinessDirt)

static constexpr double lastWipeSeconds = 0.7; // from the last piece until the dust bin is forgotten; by then it has left the hand

// The hints while the player holds the right tool, none or another one; then the answers to a tap without a tool and with another one.
struct DirtTexts {
	const char *tap, *select, *selectInstead, *refusal, *refusalInstead;
};
static constexpr DirtTexts texts[][2] = { // by DirtKind; the second ones are for dirt of guests
	{{"Tap To Remove Trash!", "Select Dustbin To Remove Trash!", "Select Dust Bin to Remove Trash!", "Use Dustbin To Remove Trash Items!", "Use Dustbin To Remove Trash Items!"},
		{"Tap To Remove Trash!", "Select Dustbin To Remove Trash!", "Select Dust Bin to Remove Trash!", "Use Dustbin To Remove Items!", "Pick Dust Bin to remove trash"}},
	{{"Tap To Remove Dust!", "Select Mop To Remove Dust!", "Select Mop To Remove Dust!", "Pick Mop to remove Stains", "Pick Mop to Remove Stains"},
		{"Tap To Remove Dust!", "Select Mop To Remove Dust!", "Pick Mop To Remove Dust!", "Pick Mop to remove Dust", "Pick Mop to Remove Dust"}},
	{{"", "", "", "Pick hammer to remove wood", "Pick hammer to remove wood"}, {}},
};

const char* BusinessDirt::Tool() const {
	static constexpr const char* tools[] = {dustBinTool, brushTool, hammerTool};
	return tools[int(kind)];
}

int BusinessDirt::Left() const {
	return int(std::ranges::count_if(Object()->Parent()->Children(), [](const Ref<SceneObject>& piece) { return piece->IsActive(); }));
}

Ref<SceneObject> BusinessDirt::NearestLeft(const Ref<SceneObject>& container) {
	std::vector<Ref<SceneObject>> left = container->Children();
	std::erase_if(left, [](const Ref<SceneObject>& piece) { return !piece->IsActive(); });
	return NearestToPlayer(left);
}

// Returns whether a tap removes this piece. The dust bin leaves the hand after each piece, so a tap takes it again once the
// player has begun here.
bool BusinessDirt::HasTool() const {
	const bool hasBegun = kind == DirtKind::Trash && !GameController::instance->currentPickedTool && Left() < Object()->Parent()->ChildCount();
	return ToolsManager::instance->IsAtHand(Tool()) || hasBegun;
}

void BusinessDirt::OnHoverItems() {
	const Ref<CleaningLesson> lesson = Object()->FindAbove<CleaningLesson>();
	const DirtTexts& words = texts[int(kind)][isOfGuest];
	const bool hasTool = HasTool();
	if (kind == DirtKind::Wood) {
		Hint(itemName, HoverInstructionType::Unknown);
		OfferAction();
	} else if (GameController::instance->currentPicketItem || (lesson && hasTool && !lesson->MayBegin())) {
		return;
	} else if (hasTool) {
		Hint(words.tap);
		OfferAction();
	} else {
		const std::string instead = selectInstead.empty() ? words.selectInstead : selectInstead;
		Hint(GameController::instance->currentPickedTool ? instead : words.select, HoverInstructionType::Tools);
	}
	OfferOutline(Object());
	if (lesson && hasTool)
		lesson->OnLook();
}

void BusinessDirt::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	const Ref<CleaningLesson> lesson = Object()->FindAbove<CleaningLesson>();
	if (!HasTool() || game->currentPicketItem) {
		const DirtTexts& words = texts[int(kind)][isOfGuest];
		Say(game->currentPickedTool ? words.refusalInstead : words.refusal);
		return;
	}
	if (lesson && !lesson->MayBegin())
		return;
	if (!IsToolHeld(Tool()))
		ToolsManager::instance->SelectTool(game->toolParent->Child(Tool()));
	PlayerInteraction::instance->MoveDustParticle(Object());
	GameManager::instance->LightVibration();
	Object()->Deactivate();
	IfThere(Object()->FindAbove<Business>())->OnRemoveDirt(this);
	IfThere(lesson)->OnRemove(Object()->Order(), Left() == 0);
	if (Left() == 0)
		CallAfter(lastWipeSeconds, &BusinessDirt::ForgetDustBin);
}

// Forgets the dust bin once nothing is left here, so that it doesn't come back into the hand for other dirt.
void BusinessDirt::ForgetDustBin() { ToolsManager::instance->lastTool = none; }

// Shows the arrow over the last piece that is left.
void BusinessDirt::PointAtLast() const {
	const bool isLast = Left() == 1;
	for (const Ref<SceneObject>& piece : Object()->Parent()->Children())
		IfThere(piece->Find<BusinessDirt>()->pointer)->Activate(isLast);
}

// Hides the arrow while a lesson points at this dirt with its own.
void BusinessDirt::OnEveryFrame() {
	const Ref<SceneObject> target = GameTutorialManager::instance->pointerTarget;
	IfThere(pointer)->Find<Model>()->Enable(!target || !target->IsBelow(*Object()->Parent()));
}
