/*
 * Takes a car through the car wash by vehicleStatus: it drives up, may wait, is washed, pays,
 * backs out and drives off. The first place it gets in the queue sets its shed and route, and
 * OnStop tells a waiting car from one to wash. Washing ends in SetDirtMaskToBlack, called by Wash
 * itself or, while isOccupied is set, by whoever washes the car. Cars share the forecourt before
 * the sheds: one enters it to come in or back out, and leaves it on stopping or once it has backed
 * out.
 */
#include "game/roadside/carwash/CarWasherVehicle.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/render/DirtMask.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/business/cars/Forecourt.h"
#include "game/business/customers/Arrivals.h"
#include "game/roadside/carwash/CarWashShed.h"
#include "game/roadside/carwash/CarWasherManager.h"
#include "game/roadside/carwash/WaterGun.h"

#include <algorithm>

REGISTER(CarWasherVehicle)

static constexpr float wetGloss = 0.7f;
static constexpr float highlightFade = 0.25f, highlightSeconds = 3;
static constexpr float flashSeconds = 0.33f, sparkleSeconds = 2.5f;
static constexpr float beforeNextTry = 0.5f;
static constexpr float beforeMouth = 9; // metres before the forecourt, from which a car waits until it may enter

void CarWasherVehicle::OnFirstFrame() {
	dirt = Find<DirtMask>();
	dirt->Soil();
}

// ---- driving to the shed and away

void CarWasherVehicle::UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) {
	RoadVehicle::UpdateEnqueueCustomerTarget(place, point);
	// A waiting car that is given a place again is moving up to be washed.
	if (vehicleStatus == CarWasherVehicleStatus::InQueue)
		vehicleStatus = CarWasherVehicleStatus::MoveToWashPos;
	// The first route already runs through the waiting place to the washing place, so a later call
	// needs no new one.
	if (shed)
		return;
	shed = point->FindAbove<CarWashShed>();
	std::vector<Ref<SceneObject>> route = CarWasherManager::instance->carWasherPoints->Children();
	for (const Ref<SceneObject>& next : shed->WayIn())
		route.push_back(next);
	Drive(route);
}

static Forecourt& BeforeSheds() { return *CarWasherManager::instance->Find<Forecourt>(); }

bool CarWasherVehicle::MayDriveOn() {
	const Ref<SceneObject> mouth = CarWasherManager::instance->carWasherPoints->Children().back();
	// A car that is still farther than 9 metres from the mouth, or has already stopped at the
	// shed, need not ask for the forecourt here.
	const bool comesIn = vehicleStatus == CarWasherVehicleStatus::MoveToCarWasher && Distance(Object()->Position(), mouth->Position()) <= beforeMouth;
	return !comesIn || BeforeSheds().TryEnter(Object(), Forecourt::Way::In);
}

void CarWasherVehicle::OnStop() {
	BeforeSheds().Leave(Object());
	// The exchange returns the old value, so a car that stops first to wait and then to be washed
	// is counted once.
	if (!std::exchange(isWaiting, true))
		CarWasherManager::instance->arrivals->UpdateCustomersInWait(1);
	if (stopPointIndex == 0)
		OnReachAtWashPoint();
	else
		vehicleStatus = CarWasherVehicleStatus::InQueue;
}

// Parks the car exactly, and gives it its true shape, for the jets and for the player who walks around it.
void CarWasherVehicle::OnReachAtWashPoint() {
	ParkAt(vehicleStopPoint);
	vehicleStatus = CarWasherVehicleStatus::Washing;
	Find<BoxCollider>()->Disable();
	const Ref<MeshCollider> shape = Object()->Add<MeshCollider>();
	shape->model = Find<Model>()->model;
	washCompleteBarCanvas->Activate(!shed->IsAutomatic());
	washCompleteBarImg->fill = 0;
	shed->CheckProgress(false);
}

void CarWasherVehicle::ReverseDelay() {
	if (!BeforeSheds().TryEnter(Object(), Forecourt::Way::Out)) {
		CallAfter(beforeNextTry, &CarWasherVehicle::ReverseDelay);
		return;
	}
	// Reached only once the forecourt is granted, so the tries every 0.5 seconds don't lower the
	// count.
	CarWasherManager::instance->arrivals->UpdateCustomersInWait(-1);
	Remove(Find<MeshCollider>());
	Find<BoxCollider>()->Enable();
	GoOn();
	Drive(shed->exitPoints->Children());
	isReversing = true;
}

void CarWasherVehicle::OnRouteEnd() {
	// The first route to end after washing is the way out of the shed. The next one ends with the
	// status Exiting, and the car is destroyed.
	if (vehicleStatus != CarWasherVehicleStatus::LeavingWasherShed) {
		Destroy(Object());
		return;
	}
	vehicleStatus = CarWasherVehicleStatus::Exiting;
	BeforeSheds().Leave(Object());
	// The place is freed only now that the car has backed out, so the next one doesn't move up
	// while it is still in the shed.
	shed->queue->OnRemoveCustomerFromQueue();
	Drive(CarWasherManager::instance->carExitPoint->Children());
}

// ---- washing

void CarWasherVehicle::OnInteract() {
	if (const Ref<WaterGun> gun = ItemPickandPlace::Held<WaterGun>())
		gun->Switch();
}

float CarWasherVehicle::Washed() const {
	// With 0.8, the goal is 0.64 of the mud: 0.32 cleaned gives 0.5, and from 0.64 on the result
	// stays 1.
	return std::min(1.f, dirt->Cleaned() / (requiredCleanPercentage * requiredCleanPercentage));
}

bool CarWasherVehicle::IsRequiredWashingDone() const {
	return vehicleStatus == CarWasherVehicleStatus::Washing && Washed() >= 1;
}

void CarWasherVehicle::Wash(Vec3 nozzle, Quat before, Quat now) {
	if (vehicleStatus != CarWasherVehicleStatus::Washing)
		return;
	dirt->Wash(nozzle, before, now);
	washCompleteBarImg->fill = Washed();
	Find<Model>()->OwnMaterial()->gloss = wetGloss * washCompleteBarImg->fill;
	if (!isOccupied && IsRequiredWashingDone())
		SetDirtMaskToBlack(true);
}

void CarWasherVehicle::SetDirtMaskToBlack(bool canGiveXps) {
	if (vehicleStatus != CarWasherVehicleStatus::Washing)
		return;
	// Set before the payment and CheckProgress: a second call then returns at the guard, and
	// CarAtWashPoint no longer finds this car.
	vehicleStatus = CarWasherVehicleStatus::LeavingWasherShed;
	dirt->Finish();
	washCompleteBarCanvas->Deactivate();
	Find<Model>()->OwnMaterial()->gloss = wetGloss;
	Change(Object(), 0, 1, flashSeconds, {this, &CarWasherVehicle::ShowFlash}).Loop(2, true);
	IfThere(sparkleEffect)->Play();
	CarWasherManager::instance->GiveCashAndXpsOnWashComplete(canGiveXps, shed);
	shed->CheckProgress(false);
	CallAfter(sparkleSeconds, &CarWasherVehicle::ReverseDelay);
}

void CarWasherVehicle::ShowInLook(const char* number, float value) {
	Find<Model>()->OwnMaterial()->numbers[number] = value;
}

void CarWasherVehicle::HighlightTheDustPart() {
	if (!isHighlighted)
		DustHighlight();
}

Routine CarWasherVehicle::DustHighlight() {
	isHighlighted = true;
	Change(Object(), 0, 1, highlightFade, {this, &CarWasherVehicle::ShowHighlight});
	// Covers the fade in and 3 seconds of full highlight; with the fade out, further taps are
	// ignored for 3.5 seconds in all.
	Await(Seconds(highlightFade + highlightSeconds));
	Change(Object(), 1, 0, highlightFade, {this, &CarWasherVehicle::ShowHighlight});
	Await(Seconds(highlightFade));
	isHighlighted = false;
}
