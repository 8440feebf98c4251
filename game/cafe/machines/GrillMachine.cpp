/*
 * Turns a full grate of raw patties into cooked ones and hands those out in trays. Cook runs
 * across many frames: it darkens the raw pieces, starts TurnOver partway, and only at the end
 * swaps each raw piece for a cooked one in the other container. TakePatties later trades six
 * cooked pieces for one tray item. The two containers, looked up by ingredient, are the shared
 * state, and stock, start checks and picking are all worked out from them.
 */
#include "game/cafe/machines/GrillMachine.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/data/Numbers.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/business/furniture/Places.h"
#include "game/cafe/business/CafeMachineItemDeliveryRack.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/business/CafeSavableData.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/Hud.h"

REGISTER(GrillMachine)

static constexpr float turnedAfter = 0.5f; // share of the cooking time after which the patties are turned over
static constexpr float turnSeconds = 0.45f, betweenTurns = 0.22f, turnHeight = 0.16f;
static constexpr int pattiesOnTray = 6;

CafeMachineCategory GrillMachine::Category() const { return CafeMachineCategory::GrillMachine; }
bool GrillMachine::HasProducts() const { return ContainerOf(IngredientType::CookedPatty)->Count() > 0; }
bool GrillMachine::HasCookedPatties() const { return ContainerOf(IngredientType::CookedPatty)->Count() >= pattiesOnTray; }

int GrillMachine::Stock(IngredientType ingredient) const {
	const Ref<CafeMachineContainer> raw = ContainerOf(IngredientType::RawPatty);
	// Raw patties are added only while the grate is full, whether or not the grill is on; a partly
	// filled grate adds nothing, because it can't be started.
	return CafeMachine::Stock(ingredient) + (ingredient == IngredientType::CookedPatty && raw->IsFull() ? raw->Count() : 0);
}

std::string GrillMachine::WhyBusy() const {
	return IsReserved() ? "Machine Already Occupied by Employee" : controlSwitch->leverState ? "Grilling in Process!" : "";
}

// ---- the grill is on

std::string GrillMachine::CheckStart() const {
	const Ref<CafeMachineContainer> raw = ContainerOf(IngredientType::RawPatty);
	if (raw->Count() == 0)
		return "No Item Placed in Machine!";
	// Count includes a tray that is still on its way, while IsFull looks only at the places
	// themselves, so a grate that is being filled ends up here.
	return raw->IsFull() ? "" : "Placing Items in Machine!";
}

void GrillMachine::ShowWork(bool works) {
	Find<Animator>()->Set("AnimationState", works);
	for (const Ref<Particles>& smoke : smokeParticals)
		works ? smoke->Play() : smoke->Stop();
	works ? sizzle->Play() : sizzle->Stop();
	// When cooking starts, the countdown in Cook replaces this text in the same frame, so it is
	// seen only once the grill has stopped.
	ShowLocalized(machineDisplayText, "TAP TO COOK");
}

std::vector<Ref<Model>> GrillMachine::PattiesOnGrate() const {
	return ContainerOf(IngredientType::RawPatty)->Object()->FindAllBelow<Model>();
}

// Turns the patties over, one after the other: each jumps up, rolls over in the air and shows its brown side.
Routine GrillMachine::TurnOver() {
	const std::string brown = CafeManager::instance->Of(IngredientType::CookedPatty).piece->Find<Model>()->model.name;
	for (const Ref<Model>& patty : PattiesOnGrate()) {
		const Ref<SceneObject> object = patty->Object();
		Change(object, 0, 1, turnSeconds, {patty, [object](float t) {
			// The height is a parabola: 0 at both ends, 0.12 at t = 0.25 and the full 0.16 at t =
			// 0.5. The roll ends at 360 degrees, in the starting pose, so the brown look must come
			// from the change of model below.
			object->SetLocalPosition({0, turnHeight * 4 * t * (1 - t), 0});
			object->SetLocalRotation(Quat::FromAngles({360 * t, 0, 0}));
		}});
		// Shorter than a turn, so the next patty jumps while this one is still in the air. The
		// look changes after 0.22 of 0.45 seconds, close to the top of the jump.
		Await(Seconds(betweenTurns));
		if (!patty)
			continue;
		// Clears the materials, which Cook has tinted, before the cooked model is shown.
		patty->SetMaterials({});
		patty->Show(brown);
		PlaySoundAt(turnSound.name, Object()->Position());
	}
}

// Cooks the patties on the grate. Until the end they are saved as raw ones.
Routine GrillMachine::Cook() {
	const Ref<CafeMachineContainer> raw = ContainerOf(IngredientType::RawPatty), done = ContainerOf(IngredientType::CookedPatty);
	const Ingredient& cooked = CafeManager::instance->Of(IngredientType::CookedPatty);
	ShowWork(true);
	PlaySoundAt(startSound.name, Object()->Position());
	const float turned = machineWorkingTime * turnedAfter;
	for (float time = 0; time < machineWorkingTime; time += FrameTime()) {
		ShowPlain(machineDisplayText, ClockText(int(machineWorkingTime - time)));
		// With 20 seconds of work the mark is at 10, and the tint is halfway at 5. The second test
		// compares the time of the previous frame, so it holds in one frame only: 9.99 then 10.01
		// starts TurnOver, 10.01 then 10.03 doesn't. TurnOver isn't awaited, so the countdown goes
		// on beside it.
		if (time < turned)
			for (const Ref<Model>& patty : PattiesOnGrate())
				patty->OwnMaterial()->colour = Lerp({}, seared, time / turned);
		else if (time - FrameTime() < turned)
			TurnOver();
		Await(NextFrame());
	}
	ShowWork(false);
	controlSwitch->SwitchOff();
	// UseUp takes the patty out of its place at once; if it stayed there until the end of the
	// frame, NextPiece would return the same one forever. The cooked piece is spawned first
	// because it needs the patty's position and rotation.
	while (const Ref<SceneObject> patty = raw->NextPiece()) {
		const Ref<SceneObject> piece = Spawn(cooked.piece, patty->Position(), patty->Rotation());
		raw->UseUp(patty);
		GlideInto(piece, done->TakePiece(piece), placingProductDuration);
	}
	PlaySoundAt(doneSound.name, Object()->Position());
	CafeManager::instance->CheckProgress(false);
	if (!IsReserved()) { // else a chef takes them
		Say("Patties Cooked, Now Place In Burger Machine");
		EarnXP(xpPerProduct, true);
	}
}

// ---- taking cooked patties

Ref<CafeMachineItemDeliveryRack> GrillMachine::TakePatties() {
	const Ref<CafeMachineContainer> done = ContainerOf(IngredientType::CookedPatty);
	const Ref<CafeMachineItemDeliveryRack> tray = Spawn(grilledPattyRack, done->Object()->Position());
	const Ref<ItemDatabase> entry = GameManager::instance->GetItem(tray->mainCat, tray->SubCatId, tray->itemId);
	const Shared<ItemSavingProps> record = NewItemRecord(*entry, false);
	record->itemCount = pattiesOnTray;
	record->isXpGiven = true;
	tray->BecomeItem(*entry);
	tray->UpdateItemSavingData(record);
	// Callers must check HasCookedPatties first: NextPiece returns none when the pieces run out,
	// and UseUp doesn't test for that.
	for (int i = 0; i < pattiesOnTray; i++)
		done->UseUp(done->NextPiece());
	return tray;
}

// ---- the player

void GrillMachine::OfferUse() { OfferTap(Object(), "Tap to Reposition Machine"); }

std::string GrillMachine::WhyNotPick() const { return IsReserved() ? "Machine Already Occupied by Chef" : ""; }

void GrillMachine::PickFinalProduct() {
	// HasProducts is already true with a single patty, so a tap gets this far with one to five of
	// them, too few for a tray.
	if (!HasCookedPatties()) {
		Say("Not Enough Patties Available");
		return;
	}
	const Ref<CafeMachineItemDeliveryRack> tray = TakePatties();
	tray->AddItemToSavingList();
	tray->OnNewSpawnItem();
}
