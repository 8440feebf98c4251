/*
 * Moves a hosed tool between its stand, the player, a worker and a car. TakeByPlayer,
 * TakeByWorker, PutInto and HangBack end in MoveTo, which sets toolPlace and brings model,
 * fittings and hose into line with it. TakeByPlayer alone checks whether the tool is free; the
 * others leave this to their callers. The stand goes by toolPlace and by what the player holds to
 * decide whether a tap takes the tool, hangs it back or just gets an answer.
 */
#include "game/roadside/HosedTool.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/render/Hose.h"
#include "engine/render/Model.h"
#include "game/player/controls/PlayerHands.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(HosedTool)
REGISTER(HosedToolRest)

static constexpr float hangingSeconds = 0.3f;

void HosedTool::OnCreated() {
	// Remembered now, since the tool is put under other objects later and its parent is then no
	// longer the stand.
	rest = Object()->Parent();
}

void HosedTool::OnEveryFrame() {
	ItemPickandPlace::OnEveryFrame();
	if (toolPlace != ToolPlace::Player || Distance(Object()->Position(), rest->Position()) < ropeLength)
		return;
	// HangBack sets toolPlace to Rest at once, so this is said once and not on each frame of the
	// glide.
	Say(tooFarText);
	HangBack();
}

// ---- hints and taps

void HosedTool::OnHoverItems() {
	if (!IsReserved() && !Held())
		OfferTap(Object(), takeText);
}

void HosedTool::OnInteract() { TakeByPlayer(); }

// ---- taking, passing and hanging back

// Sets the new place and shows the tool there. In the player's hands its model is hidden, since the model of the hands shows the tool.
void HosedTool::MoveTo(ToolPlace newPlace) {
	toolPlace = newPlace;
	const bool isInHands = newPlace == ToolPlace::Player;
	Find<Model>()->Enable(!isInHands);
	if (fittings) {
		// If no PlayerHands is found, the fittings go under the tool's own object.
		const Ref<PlayerHands> hands = isInHands ? GameController::instance->parentOFPickedObj->FindAbove<PlayerHands>() : none;
		fittings->PutUnder(hands ? hands->carrying->Object() : Object());
		for (const Ref<Model>& model : fittings->FindAllBelow<Model>())
			model->isInHands = isInHands;
	}
	if (hose)
		hose->to = newPlace == ToolPlace::Rest ? none : hoseEnd;
	OnMoved();
}

bool HosedTool::TakeByPlayer() {
	const Ref<GameController> game = GameController::instance;
	if (!IsFree() || !CanBeTaken())
		return false;
	if (!game->AreHandsFree()) {
		Say(game->IsMountedOnTrolley() ? "Cannot Pick Item While On Trolley!" : game->currentPickedTool ? "Already picked a tool" : "Item is already picked");
		return false;
	}
	SetObjectToCam();
	game->currentPicketItem = Object();
	MoveTo(ToolPlace::Player);
	return true;
}

void HosedTool::TakeByWorker(Ref<SceneObject> hand) {
	PlaySoundAt(itemPickSound.name, Object()->Position());
	// The colliders stay off in the worker's hand; PutInto and HangBack turn them on again.
	EnableOwnColliders(false);
	Object()->PutUnder(hand, KeepPose::UnderParent);
	Object()->SetLocalPosition({});
	Object()->SetLocalRotation({});
	MoveTo(ToolPlace::Worker);
}

void HosedTool::PutInto(Ref<SceneObject> car) {
	PlaySoundAt(itemThrowSound.name, Object()->Position());
	EnableOwnColliders(true);
	GlideTo(car, hangingSeconds);
	MoveTo(ToolPlace::Car);
}

void HosedTool::HangBack() {
	if (toolPlace == ToolPlace::Rest)
		return;
	PlaySoundAt(itemThrowSound.name, Object()->Position());
	EnableOwnColliders(true);
	// MoveTo sets Rest while the tool still glides, which is why IsInUse also asks IsGliding.
	GlideTo(rest, hangingSeconds);
	MoveTo(ToolPlace::Rest);
}

// ---- the stand on which the tool hangs

void HosedToolRest::OnHoverItems() {
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	if (held == tool)
		OfferTap(Object(), placeText, HoverInstructionType::Warning);
	else if (held)
		Hint(otherText);
	else if (tool->toolPlace == ToolPlace::Rest)
		tool->OnHoverItems();
	else if (!emptyText.empty())
		Hint(emptyText, HoverInstructionType::Unknown);
}

void HosedToolRest::OnInteract() {
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	// The tool in hand has to be tested first, since the later test of held would answer it with
	// otherToolText.
	if (held == tool)
		tool->HangBack();
	else if (!held && tool->IsReserved())
		Say(workerText);
	else if (held || tool->toolPlace != ToolPlace::Rest)
		Say(otherToolText);
	else
		tool->OnInteract();
}
