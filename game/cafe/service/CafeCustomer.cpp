/*
 * Takes one guest through a visit, from the order to the way out. Order looks for a seat, and
 * whether there is one decides between eating here and taking away. Once accepted, BeServed claims
 * a tray on the delivery counter, walks there, lets TakeTray exchange it for the payment, and runs
 * Eat only for a guest with a seat. Other classes read orderState to know which orders still
 * count. The seat is held from the order on, so both a rejection and the end of the meal must pass
 * through FreeSeat.
 */
#include "game/cafe/service/CafeCustomer.h"

#include "engine/audio/Sound.h"
#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/cafe/business/CafeFurniture.h"
#include "game/cafe/business/CafePanels.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/cafe/service/CafeDeliveryCounter.h"
#include "game/cafe/service/CafeTray.h"

REGISTER(CafeCustomer)

static constexpr float trayInHands = 0.3f, trayTaken = 0.5f; // seconds after the start of the clip

enum Move { Stands, Walks, TakesTray, WalksWithTray, SitsDown, Eats, StandsUp }; // values for the animator

void CafeCustomer::Order(int recipe) {
	recipeID = recipe;
	orderState = OrderState::Wanted;
	seat = CafeManager::instance->FindFreeSpaceAvailableAtTable(this);
	cafeCustomerCategory = seat.table ? CafeCustomerOrderCategory::DineIn : CafeCustomerOrderCategory::TakeAway;
	recipeImage->Show(CafeManager::instance->RecipeOf(recipe).finalProductSprite);
}

void CafeCustomer::OnAtCounter() {
	CafePanels::instance->SetDataInCashCounterPanel(this);
}

void CafeCustomer::OnRejectCustomerAtQueue() {
	// Takes the order off the manager's lists at once, even though the guest still has to walk
	// out.
	orderState = OrderState::None;
	FreeSeat();
	LeaveQueue();
	Leave();
}

void CafeCustomer::FreeSeat() {
	// The exchange clears the table while reading it, so a second call, or one for a guest without
	// a seat, does nothing.
	if (const Ref<CafeFurniture> table = std::exchange(seat.table, none))
		table->ResetTablePoint(seat.place);
}

// ---- the order is accepted

Routine CafeCustomer::BeServed() {
	const Ref<CafeDeliveryCounter> counter = CafeManager::instance->cafeDeliveryCounter;
	const Ref<CounterQueue> places = CafeCustomerManager::instance->cafeWaitingPoint;
	orderState = OrderState::Accepted;
	LeaveQueue();
	canvasRef->Activate();
	// Finds a tray and claims it in one step, so from here on no other guest can get the tray in
	// this slot.
	int slot = counter->IsMatchRecipe(recipeID, this);
	if (slot < 0) {
		// Counts on WhyNotAccept having been asked before: without a matching tray, a waiting
		// place must be free, as a negative place can't be used as an index.
		const int place = places->GetEmptyCounterPoint();
		places->Occupy(place, Object());
		WalkTo(places->places.at(std::size_t(place)).queuePoint);
		// Asks again in each frame. If two guests wait for the same recipe, the one whose check
		// runs first gets the tray and the other keeps waiting.
		while ((slot = counter->IsMatchRecipe(recipeID, this)) < 0)
			Await(NextFrame());
		places->Release(Object());
	}
	const Ref<SceneObject> point = counter->delieveryCounterIndexData.at(std::size_t(slot)).customerPoint;
	Await(GoTo(point));
	anim->Set(walking, seat.table ? TakesTray : Stands);
	// The tray changes hands 0.3 seconds into the clip, and the second wait of 0.2 fills it up to
	// 0.5 before the guest moves on.
	Await(Seconds(trayInHands));
	TakeTray(slot);
	Await(Seconds(trayTaken - trayInHands));
	if (seat.table)
		Await(Eat());
	Leave();
}

// Turns to the counter, both to wait for the burger and to fetch it.
void CafeCustomer::OnArrived() {
	// TakeTray sets Delivered, so later arrivals, such as at the exit, no longer turn the guest to
	// the counter.
	if (orderState == OrderState::Accepted)
		SettleAt(targetPoint);
}

// Takes the tray from the counter and pays in the same frame, so that a save has either both or neither.
void CafeCustomer::TakeTray(int slot) {
	const Ref<CafeManager> cafe = CafeManager::instance;
	DelieveryCounterIndexData& place = cafe->cafeDeliveryCounter->delieveryCounterIndexData.at(std::size_t(slot));
	const Ref<SceneObject> served = place.Tray()->Object();
	std::erase(cafe->trays, place.Tray());
	if (seat.table) {
		tray->Show(served->Find<Model>()->model.name);
		tray->Object()->Activate();
	} else {
		bag->Activate();
	}
	// The slot finds its tray by looking under placerPoint, so the tray must leave it now for the
	// slot to count as empty in this frame.
	served->PutUnder(none);
	Destroy(served);
	// A guest left here would make FindTray skip the next tray that is put on this slot.
	place.guest = none;
	orderState = OrderState::Delivered;
	canvasRef->Deactivate();
	hearts->Play();
	PlaySoundAt(AnyOf(thanksSounds).name, Object()->Position());
	PlaySoundAt(payingSound.name, Object()->Position());
	Pay(float(cafe->RecipeOf(recipeID).productSellingPrice), "${0} is Added!");
	cafe->OnCompleteServing(recipeID);
}

// ---- at the table

Routine CafeCustomer::Eat() {
	const CafeFurnitureProperty& chair = seat.table->cafeFurnitureProperties.at(std::size_t(seat.place));
	const Ref<SceneObject> sittingPoint = chair.sittingPoint, trayPoint = chair.trayPoint;
	WalkTo(sittingPoint);
	anim->Set(walking, WalksWithTray);
	// Ends when the guest is within reach of the chair or has stopped walking. The distance counts
	// only once the agent has a destination.
	while (isWalking && !(agent->HasDestination() && agent->RemainingDistance() < reach))
		Await(NextFrame());
	// Remembers the spot on the floor from which the guest steps to the chair, to step back to it
	// after the meal.
	const Vec3 beside = Object()->Position();
	StandStill();
	anim->Set(walking, WalksWithTray);
	Await(StepTo(sittingPoint->Position()));
	SettleAt(sittingPoint);
	tray->Object()->Deactivate();
	const Ref<SceneObject> onTable = NewObject("tray", trayPoint);
	const Ref<Model> dishes = onTable->Add<Model>();
	dishes->Show(tray->model.name);
	anim->Set(walking, SitsDown);
	// The sitting clip sets isSeated through OnSitAnimationComplete, and the standing clip clears
	// it again; without those calls the routine would wait here or below for good.
	Await(Until([this] { return isSeated; }));
	dishes->Show("cafeTray");
	burger->Show(CafeManager::instance->RecipeOf(recipeID).burger.name);
	burger->Object()->Activate();
	anim->Set(walking, Eats);
	PlaySoundAt(eatSound.name, Object()->Position());
	Await(Seconds(eatingSeconds));
	burger->Object()->Deactivate();
	Destroy(onTable);
	anim->Set(walking, StandsUp);
	Await(Until([this] { return !isSeated; }));
	anim->Set(walking, Walks);
	Await(StepTo(beside));
	// Comes after the step back, so that the place isn't given to somebody else while this guest
	// is still on the chair.
	FreeSeat();
}

// Moves the guest between chair and floor, where no path leads.
Routine CafeCustomer::StepTo(Vec3 place) {
	agent->Disable();
	const Vec3 way = place - Object()->Position();
	const float seconds = way.Length() / customerSpeed;
	// Leaves out the height, so that the guest stays upright when the seat is higher than the
	// floor. The turn takes half the time of the move: 1 metre at a speed of 2 takes 0.5 seconds,
	// the turn 0.25.
	TurnTo(Object(), Quat::Facing({way.x, 0, way.z}), seconds / 2);
	MoveTo(Object(), place, seconds);
	Await(Seconds(seconds));
}
