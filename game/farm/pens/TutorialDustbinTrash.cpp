/*
 * Lets the player tap a piece of trash into the dust bin. The tap reports the piece to
 * PensManager, detaches it and shrinks it; when the tween ends, OnAnimateComplete() restores its
 * parent and pose and deactivates it, so the same object can be shown again. Hovering and tapping
 * test the same held item and tool, but only tapping says why it refuses.
 */
#include "game/farm/pens/TutorialDustbinTrash.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/physics/Collider.h"
#include "game/farm/pens/PenZone.h"
#include "game/farm/pens/PensManager.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/tools/HeldTool.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

REGISTER(TutorialDustbinTrash)

static const Lesson lesson{"Pen1_Cleaning", "P1_TrashPick"};
static constexpr float shrinkSeconds = 0.5f, shrunkScale = 0.1f;

// Returns whether the player holds a tool other than the dust bin.
static bool IsOtherToolHeld() {
	return GameController::instance->currentPickedTool && !IsToolHeld(dustBinTool);
}

int TutorialDustbinTrash::PenId() const {
	return Object()->FindAbove<PenZone>()->penID;
}

void TutorialDustbinTrash::OnHoverItems() {
	if (GameController::instance->currentPicketItem)
		return;
	OfferOutline(Object());
	if (IsOtherToolHeld())
		return;
	Hint("Tap To Remove Trash!");
	OfferAction(InteractType::Trash);

	// Only trash in the first pen halts the player, and only until this step is done; otherwise
	// each hover would stop him.
	if (IsInFirstPen() && !lesson.IsDone("P1_Trash_S2")) {
		Controlsmanager::instance->StopMovementAndRotation();
		lesson.Teach("P1_Trash_S2");
	}
}

void TutorialDustbinTrash::OnInteract() {
	if (GameController::instance->currentPicketItem) {
		Say("Already Picked An Item!");
		return;
	}
	if (IsOtherToolHeld()) {
		Say("Tool In Hand Already!");
		return;
	}
	UIController::instance->OnClickToolsButton(dustBinTool);
	PlayerInteraction::instance->MoveDustParticle(Object());
	// The lesson's count and PenId() find the pen by searching above this object, so both must run
	// before PutUnder(none) detaches it.
	if (IsInFirstPen())
		lesson.Teach(Format("P1_Trash_S_{0}", Object()->FindAbove<PenZone>()->GetInActiveCountOfTrash()));
	PensManager::instance->OnTrashRemove(PenId());
	GameManager::instance->LightVibration();

	// Keeps the piece from being hit by another tap during the half second of shrinking.
	IfThere(Find<Collider>())->Disable();
	initialParent = Object()->Parent();
	initialPose = {Object()->LocalPosition(), Object()->LocalRotation(), Object()->LocalScale()};
	Object()->PutUnder(none);
	ScaleTo(Object(), Vec3::All(shrunkScale), shrinkSeconds).With(Ease::InBack).Then({this, &TutorialDustbinTrash::OnAnimateComplete});
}

// Hides the piece, and puts it back to its old place and size.
void TutorialDustbinTrash::OnAnimateComplete() {
	PlayerInteraction::instance->MoveDustParticle(Object());
	// The saved pose is relative to the old parent, so the parent comes first.
	Object()->PutUnder(initialParent, KeepPose::UnderParent);
	Object()->SetLocalPosition(initialPose.position);
	Object()->SetLocalRotation(initialPose.rotation);
	Object()->SetLocalScale(initialPose.scale);
	Object()->Deactivate();
	IfThere(Find<Collider>())->Enable();
}
