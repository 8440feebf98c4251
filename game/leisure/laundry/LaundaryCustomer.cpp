/*
 * Takes a customer through two visits. BringClothes walks him to the counter, puts his basket
 * there and sends him to the waiting point, where OnArrived hides him. The clean basket later runs
 * CallCustomerToPickOrder, which wakes him and gives him a place in the queue. OnAtCounter then
 * shows his number, and OnOrderCollected takes the payment, hands him the basket and lets him
 * leave.
 */
#include "game/leisure/laundry/LaundaryCustomer.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"
#include "game/leisure/laundry/DirtyClothCounter.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/leisure/laundry/LaundaryCustomerManager.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/progression/ChallengesManager.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

REGISTER(LaundaryCustomer)

static constexpr float handSeconds = 0.3f, puttingDownSeconds = 0.8f;

void LaundaryCustomer::Carry(Ref<LaundaryBucket> basket, float seconds) {
	basket->StandOn(hands, seconds);
	anim->SetFlag("hasBasket", true);
}

// ---- bringing clothes

Routine LaundaryCustomer::BringClothes(Ref<LaundaryBucket> basket, Ref<DirtyClothCounter> counter, int place) {
	Carry(basket);
	const Ref<SceneObject> stand = counter->StandBefore(place);
	Await(GoTo(stand));
	// The counter may have gone during the walk. The basket joins the manager's list only after it
	// has been put down, so leaving here takes no order out of the save.
	if (!counter) {
		Leave();
		co_return;
	}
	SettleAt(stand);
	anim->SetFlag("hasBasket", false);
	anim->Trigger("putDown");
	counter->Put(basket, place, handSeconds);
	LaundaryManager::instance->AddNewBucket(basket);
	BeginToWait();
	Await(Seconds(puttingDownSeconds));
	WalkTo(LaundaryCustomerManager::instance->LaundaryCustomerWaitingPoint);
}

void LaundaryCustomer::OnArrived() {
	if (targetPoint == LaundaryCustomerManager::instance->LaundaryCustomerWaitingPoint)
		Object()->Deactivate();
}

void LaundaryCustomer::WaitOutside() {
	BeginToWait();
	Object()->SetPosition(LaundaryCustomerManager::instance->LaundaryCustomerWaitingPoint->Position());
	Object()->Deactivate();
}

// ---- fetching the clean clothes

bool LaundaryCustomer::CallCustomerToPickOrder() {
	// Looks for a place before changing anything: with a full queue he stays as he is, and the
	// basket calls again after some seconds.
	const int place = queue->GetEmptyCounterPoint();
	if (place < 0)
		return false;
	Object()->Activate();
	queue->Occupy(place, Object());
	JoinQueue();
	return true;
}

void LaundaryCustomer::OnAtCounter() {
	OrderCanvas->Activate();
	orderNumberText->Show(std::to_string(customerOrderNumber));
	LaundaryCustomerManager::instance->ShowNumberAtCounter(orderNumberText->text);
	LaundaryManager::instance->CheckProgress(false);
}

void LaundaryCustomer::OnOrderCollected(Ref<LaundaryBucket> basket, bool byPlayer) {
	// With order 7 at the counter, basket 8 ends here: nothing is paid, and the basket isn't
	// moved.
	if (basket->orderNumber != customerOrderNumber) {
		Say("Picked Wrong Bucket");
		return;
	}
	Pay(float(LaundaryManager::instance->washingProcessCost));
	if (byPlayer)
		EarnXP(handOverXP, true);
	Report("laundrypickedbycustomer");
	if (isContestCustomer)
		IfThere(ChallengesManager::instance)->OnUpdateChallengeProgress("CT_7", 1);
	PlaySoundAt("laundry_served", Object()->Position());
	// The basket leaves the manager's list before it goes to his hands, so a later save doesn't
	// bring the order back.
	LaundaryManager::instance->RemoveBucket(basket);
	OrderCanvas->Deactivate();
	LaundaryCustomerManager::instance->ShowNumberAtCounter("");
	Carry(basket, handSeconds);
	LeaveQueue();
	Leave();
}

// ---- hints and taps

void LaundaryCustomer::OnHoverItems() {
	if (visit == Visit::AtCounter)
		OfferTap(Object(), customerName, HoverInstructionType::Unknown);
	else
		Hint(customerName, HoverInstructionType::Unknown);
	OfferOutline(Object());
}

void LaundaryCustomer::OnInteract() {
	const Ref<LaundaryBucket> basket = ItemPickandPlace::Held<LaundaryBucket>();
	if (basket && visit == Visit::AtCounter)
		OnOrderCollected(basket, true);
}
