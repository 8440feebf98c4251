/*
 * Takes crates of eggs into its places, shows their total number and price, and sells them all in
 * one go. OnInteract checks a held crate and PlaceCrateInMachine lets it glide into a place, while
 * saved crates come in through SpawnSavedCrateInSlot. OnSellBtnInteract starts the sale, which
 * books the money first and then plays the animation. The flag isProcessing is shared by placing
 * and selling and keeps them from overlapping. The totals are derived from the crates, so a change
 * to the places has to be followed by ShowTotals.
 */
#include "game/farm/eggs/SellMachine.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/business/furniture/Places.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/eggs/EggLessons.h"
#include "game/farm/eggs/SellMachineInteractBtn.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/hub/StoreRoomManager.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/progression/tutorial/PlacingLessons.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(SellMachine)

static constexpr float secondsForACrate = 0.4f, secondsOnBelt = 0.9f, secondsForATick = 0.06f, secondsForTheSum = 0.4f;

void SellMachine::OnCreated() { placementSlots = SlotsOnJoints<SellMachinePlacementSlot>(Object(), slotJoints); }
int SellMachine::GetOccupiedSlotsCount() const { return CountOccupied(placementSlots); }
SellMachinePlacementSlot* SellMachine::GetAvailableSlot() { return FirstFree(placementSlots); }

// An empty text means that the crate is welcome. A full machine is reported before an empty crate.
std::string SellMachine::RefusalReason(const EggCrate& crate) {
	return !GetAvailableSlot() ? "Machine Is Full, Sell Egg First" : crate.IsEmpty() ? "Cannot Place Empty Crate" : "";
}

// Also tells the player when the machine is busy, so use it only in answer to a tap. OnPickItem
// reads the flag directly and stays silent.
bool SellMachine::IsBusy() const {
	if (isProcessing)
		Say("Machine is processing...");
	return isProcessing;
}

// ---- hints and taps

void SellMachine::OnHoverItems() {
	const Ref<GameController> game = GameController::instance;
	const bool isPlaced = itemsSavingProps->isPlacedRight;
	if (game->currentPickedTool)
		return;
	if (!game->currentPicketItem) {
		Hint((isPlaced ? "Tap And Hold To Pick " : "Tap To Pick ") + itemName); // no outline around the machine, since it would hide that of the button
		OfferAction();
		return;
	}
	const Ref<EggCrate> crate = Held<EggCrate>();
	const std::string reason = !crate ? "" : isPlaced ? RefusalReason(*crate) : "First Place Sell Machine In The Barn";
	if (!crate) {
		Hint("This item cannot place here");
	} else if (!reason.empty()) {
		Warn(reason);
	} else {
		OfferTap(Object(), "Tap To Place Crate");
		OfferAction(InteractType::Place);
	}
}

void SellMachine::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	if (IsTappedAgain())
		return;
	const Ref<EggCrate> crate = Held<EggCrate>();
	if (!EggLessons::MayUseMachine() || IsBusy())
		return;
	if (game->currentPickedTool) {
		Say("Already Picked A Tool");
	} else if (!game->currentPicketItem) {
		// A tap takes up only a machine that isn't placed yet, and not while the player is on the
		// trolley.
		if (!itemsSavingProps->isPlacedRight && !game->IsMountedOnTrolley())
			OnPickItem();
	} else if (!crate) {
		return;
	} else if (!itemsSavingProps->isPlacedRight) {
		Say("First Place Machine In Barn Area");
	} else if (const std::string reason = RefusalReason(*crate); !reason.empty()) {
		Say(reason);
		PlaySoundOf(rejectSound);
	} else {
		PlaceCrateInMachine(crate);
	}
}

void SellMachine::OnPickItem() {
	if (EggLessons::MayUseMachine() && !isProcessing)
		TakeUp();
}

void SellMachine::TakeUp() {
	BusinessFurniture::TakeUp();
	PlacingLessons::OnTaken(itemsSavingProps->Key());
}

void SellMachine::EnableOutlineOfSellBtn() { Highlight(sellMachineInteractBtn->Object(), true); }

// ---- putting crates in and taking them out

void SellMachine::PlaceCrateInMachine(Ref<EggCrate> crate) {
	// Stays set until OnCratePlaced, so no sale and no second crate can begin while this one is
	// gliding.
	isProcessing = true;
	// Relies on the caller: OnInteract has already found through RefusalReason that there is a
	// free place.
	SellMachinePlacementSlot& slot = *GetAvailableSlot();
	slot.placedCrate = crate;
	RackItemSaveData& record = *crate->rackItemSaveData;
	// The record now names the machine and the place, the same index that SpawnSavedCrateInSlot
	// takes to put a saved crate back.
	record.itemLocationType = int(ItemLocationType::InSellMachine);
	record.containerId = itemsSavingProps->itemUniqueId;
	record.containerShelfIndexPosId = slot.slotIndex;
	crate->eggCrateCollider->Disable();
	crate->GlideTo(slot.slotTransform, placementDuration).Then({this, &SellMachine::OnCratePlaced});
	EggLessons::OnCrateInMachine();
}

void SellMachine::OnCratePlaced() {
	isProcessing = false;
	PlaySoundOf(cratePlaceSound);
	ShowTotals();
}

// Doesn't glide or touch the record, and leaves the totals alone. They are shown when
// OnPlaceSavedEggInCrate is called.
bool SellMachine::SpawnSavedCrateInSlot(Ref<EggCrate> crate, int slotIndex) {
	if (slotIndex < 0 || slotIndex >= int(placementSlots.size()) || placementSlots[std::size_t(slotIndex)].IsOccupied()) {
		LogError("Invalid slot index {0} for sell machine", slotIndex);
		return false;
	}
	SellMachinePlacementSlot& slot = placementSlots[std::size_t(slotIndex)];
	slot.placedCrate = crate;
	crate->StandIn(slot.slotTransform);
	crate->eggCrateCollider->Disable();
	return true;
}

void SellMachine::OnPlaceSavedEggInCrate() { ShowTotals(); }

void SellMachine::OnPickupCrateFromSlot(SellMachinePlacementSlot& slot) {
	if (slot.placedCrate)
		slot.placedCrate->OnPickItem(); // this also takes the crate out of the machine
}

// Empties the place that held the crate, then counts again, which also hides the display if it was
// the last one.
void SellMachine::OnCrateLeft(Ref<EggCrate> crate) {
	for (SellMachinePlacementSlot& slot : placementSlots)
		if (slot.placedCrate == crate)
			slot.placedCrate = none;
	ShowTotals();
}

// ---- the display

void SellMachine::RecalculateAllCrates() {
	// Counts from zero instead of adding and subtracting, so the totals can't drift away from what
	// the crates hold.
	totalEggs = 0;
	totalPrice = 0;
	for (const SellMachinePlacementSlot& slot : placementSlots)
		if (slot.placedCrate) {
			totalEggs += slot.placedCrate->GetEggCount();
			totalPrice += slot.placedCrate->GetSellingPrice();
		}
}

void SellMachine::UpdateUI() {
	if (totalEggsInMachineTxt)
		ShowLocalized(totalEggsInMachineTxt, Format("Total Eggs: {0}", totalEggs));
	if (totalPriceOfSellEggsTxt)
		ShowLocalized(totalPriceOfSellEggsTxt, "Price: " + FormatNumber("0.00", totalPrice));
}

// Changes only the text: 12.50 is shown as 25.00 while totalPrice stays 12.50. The next UpdateUI
// shows the single price again. The money itself is multiplied in SellAllEggsRoutine.
void SellMachine::UpdateSellPrice() {
	if (totalPriceOfSellEggsTxt)
		ShowLocalized(totalPriceOfSellEggsTxt, "Price: " + FormatNumber("0.00", totalPrice * 2));
}

void SellMachine::ShowTotals() {
	RecalculateAllCrates();
	UpdateUI();
	// The display and the crates part are visible only while at least one place is occupied.
	for (const Ref<SceneObject>& part : {sellMachineCanvasRef, crates})
		part->Activate(IsOccupied());
}

// ---- selling the eggs

void SellMachine::OnSellBtnInteract(int rewardMuliplyValue) {
	if (!IsOccupied())
		Say("No Crates In Machine");
	else if (!IsBusy())
		SellAllEggsRoutine(rewardMuliplyValue);
}

// Sells all eggs. Money, lesson and XP are booked at once, in case the game ends now. After that, the machine only
// shows the sale.
Routine SellMachine::SellAllEggsRoutine(int rewardMuliplyValue) {
	RecalculateAllCrates();
	if (totalEggs == 0) {
		Say("No Eggs To Sell");
		co_return;
	}
	isProcessing = true;
	// The product is cut to whole money after multiplying: 12.75 times 2 is 25.5 and pays 25. Both
	// numbers are kept in locals, because recalculating overwrites the totals while the sale still
	// needs them.
	const int eggsSold = totalEggs, earnings = int(totalPrice * float(rewardMuliplyValue));
	PlayerDataManager::instance->UpdateCash(earnings);
	for (const SellMachinePlacementSlot& slot : placementSlots)
		IfThere(slot.placedCrate)->OnSellItemAtCounter();
	if (earnings > 0) {
		GameManager::instance->CallFireBase("EggsSold", "Count", eggsSold);
		GameManager::instance->CallFireBase("EggsSold", "Earnings", earnings);
	}
	EarnXP(EggLessons::OnEggsSold() ? lessonXP : saleXP);
	Highlight(sellMachineInteractBtn->Object(), false); // removes the lesson's outline, whichever of the two buttons was pressed

	// The rest waits until the crates are gone. By then the places are empty, so ShowTotals below
	// sets the totals to 0 and hides the display.
	Await(SwallowCrates(earnings));
	if (earnings > 0) {
		UIController::instance->UpdateCurrency(earnings);
		PlaySoundOf(sellSound);
		coins->Restart();
	}
	isProcessing = false;
	ShowTotals();
	sellMachineInteractBtn->OnSellComplete();
	sellMachineRVDoubleInteractBtn->OnSellComplete();
}

// Moves the crates into the machine, the nearest first, while the display counts the money.
Routine SellMachine::SwallowCrates(int earnings) {
	const Ref<ClipPlayer> belt = Find<ClipPlayer>();
	belt->Play("run");
	int left = GetOccupiedSlotsCount();
	// Crates start 0.4 seconds apart, and the last one needs 0.9 to travel. Three crates take 2 *
	// 0.4 + 0.9 = 1.7 seconds. There is at least one crate here, since the sale stops early
	// without eggs.
	const float seconds = float(left - 1) * secondsForACrate + secondsOnBelt;
	float nextCrate = 0;
	for (float elapsed = 0; elapsed < seconds; elapsed += secondsForATick) {
		if (left > 0 && elapsed >= nextCrate) {
			// Moves on by a fixed step and not from the present time, so late ticks don't add up.
			// With ticks of 0.06, crates due at 0, 0.4 and 0.8 start at about 0, 0.42 and 0.84.
			nextCrate += secondsForACrate;
			SwallowCrate();
			left--;
		}
		// Shows the share of the time that has passed: for earnings of 100, it shows 49 at 0.84 of
		// 1.7 seconds.
		ShowPlain(totalPriceOfSellEggsTxt, Format("${0}", int(float(earnings) * elapsed / seconds)));
		PlaySoundOf(countSound);
		Await(Seconds(secondsForATick));
	}
	// The loop ends without having shown the full sum, so it is written here.
	ShowPlain(totalPriceOfSellEggsTxt, Format("${0}", earnings));
	belt->Stop();
	Await(Seconds(secondsForTheSum));
}

// Needs an occupied place, which the count in SwallowCrates ensures. The search runs backwards, so
// the place with the highest index goes first.
void SellMachine::SwallowCrate() {
	const auto nearest = std::find_if(placementSlots.rbegin(), placementSlots.rend(), [](const SellMachinePlacementSlot& slot) { return slot.IsOccupied(); });
	// The place is emptied at once, so the next call finds the next crate while this one is still
	// moving.
	const Ref<EggCrate> crate = std::exchange(nearest->placedCrate, none);
	crate->GlideTo(mouth, secondsOnBelt);
	// The delay equals the time of the glide, so the crate disappears as it arrives.
	Destroy(crate->Object(), secondsOnBelt);
}

// ---- joining and leaving the farm's registry

void SellMachine::OnJoin() {
	FarmManager::instance->Enrol(FarmContainerType::SellMachine, *this);
	// The machine can join when there is no store room manager, and then the progress bar is left
	// out.
	IfThere(StoreRoomManager::instance)->UpdateGameProgressBar(true);
}

void SellMachine::OnLeave() { FarmManager::instance->RemoveContainer(FarmContainerType::SellMachine, itemsSavingProps->itemUniqueId); }

void SellMachine::OnSetDown() {
	RewardXps(0);
	PlacingLessons::OnPlaced(itemsSavingProps->Key());
}
