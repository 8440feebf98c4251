/*
 * Derives the machine's state in each frame from the basket at place 0. OnEveryFrame compares it
 * with the state last shown, lets ShowStatus switch display, animation and sound when it changes,
 * and calls Work while the machine runs. Work counts the time and finally changes the basket's
 * status, which is what ends the run.
 */
#include "game/leisure/laundry/LaundaryMachine.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/data/Numbers.h"
#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

REGISTER(LaundaryMachine)

MachineStatus LaundaryMachine::CurrentStatus() const {
	const Ref<LaundaryBucket> basket = At(0);
	if (!basket)
		return MachineStatus::Free;
	// A machine that requires Dirty works while its basket is Dirty. Once Work has made the basket
	// Wet, the same basket means TaskComplete.
	return basket->currentStatus == requiredBucketState ? MachineStatus::Working : MachineStatus::TaskComplete;
}

void LaundaryMachine::OnEveryFrame() {
	BasketPlaces::OnEveryFrame();
	// The exchange stores the new state and returns the old one, so ShowStatus runs once per
	// change and already finds the new state in shownStatus.
	if (const MachineStatus status = CurrentStatus(); std::exchange(shownStatus, status) != status)
		ShowStatus();
	if (shownStatus == MachineStatus::Working)
		Work();
}

void LaundaryMachine::ShowStatus() {
	enum { runs = 1, isEmptied, isDone }; // states in the machine's animator
	const Ref<SoundSource> sound = Find<SoundSource>();
	IfThere(bubblesVfx)->Activate(shownStatus == MachineStatus::Working);
	switch (shownStatus) {
	case MachineStatus::Free:
		machineTimer = 0;
		machineDisplayText->Show("");
		Find<Animator>()->Set("MachineState", isEmptied);
		break;
	case MachineStatus::Working:
		Find<Animator>()->Set("MachineState", runs);
		sound->Play();
		// The timer is set to 0 when the machine is emptied. If it is above 0 here, the run was
		// restored from a save, and its start isn't reported again.
		Report(machineTimer > 0 ? "" : startedEvent);
		break;
	case MachineStatus::TaskComplete:
		machineDisplayText->Show(doneText);
		Find<Animator>()->Set("MachineState", isDone);
		sound->Stop();
		break;
	}
}

void LaundaryMachine::Work() {
	machineTimer += FrameTime();
	if (machineTimer < machineWorkingTime) {
		// Whole seconds, rounded down: after 12.4 of 30 seconds, 17 are left on the display.
		machineDisplayText->Show(ClockText(int(machineWorkingTime - machineTimer)));
		return;
	}
	// finishedBucketState has to differ from requiredBucketState, or the machine would go on
	// working.
	At(0)->ChangeBucketCurrentStatus(finishedBucketState);
	PlaySoundAt("washer_done", Object()->Position()); // not on the machine's own source, which stops now
	LaundaryManager::instance->CheckProgress(false);
}

// ---- hints, taps and moving

// Reports a new machine to the goals, but not one that was only moved.
void LaundaryMachine::OnSetDown() {
	if (!itemsSavingProps->isXpGiven)
		IfThere(GameObjectiveManager::instance)->OnPerformTask(Format("PlaceAny_Machine_{0}", SubCatId));
}

std::string LaundaryMachine::WhyBusy() const {
	const std::string reason = BasketPlaces::WhyBusy();
	return reason.empty() && CurrentStatus() != MachineStatus::Free ? "Machine Is In Use!" : reason;
}

std::string LaundaryMachine::WhyNotPut(const LaundaryBucket& basket) const {
	if (const std::string reason = WhyBusy(); !reason.empty())
		return reason;
	return basket.currentStatus == requiredBucketState ? "" : wrongBasketText;
}

// Shows nothing for a running machine while the player's hands are free.
void LaundaryMachine::OnHoverItems() {
	if (!GameController::instance->AreHandsFree() || CurrentStatus() == MachineStatus::Free)
		BasketPlaces::OnHoverItems();
	else if (CurrentStatus() == MachineStatus::TaskComplete)
		OfferTap(Object(), "Tap to Interact");
}

void LaundaryMachine::OnInteract() {
	// A basket inside a machine can't be touched itself, so a tap on the finished machine is
	// passed on to it.
	if (!GameController::instance->AreHandsFree() || CurrentStatus() == MachineStatus::Free)
		BasketPlaces::OnInteract();
	else if (CurrentStatus() == MachineStatus::TaskComplete)
		At(0)->IsReserved() ? Say(reservedText) : At(0)->OnInteract();
}
