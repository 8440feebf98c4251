/*
 * Takes a worker through one car wash. LookForWork() claims the shed's gun and the car at the wash
 * point and starts Job(), which fetches the gun, sprays from one point after another until the car
 * has the washing it needs, and walks back to the stand. OnJobEnd() then hangs up the gun and
 * frees the car.
 */
#include "game/roadside/carwash/WasherEmployee.h"

#include "engine/core/Register.h"
#include "game/roadside/carwash/CarWashShed.h"
#include "game/roadside/carwash/CarWasherVehicle.h"
#include "game/roadside/carwash/WaterGun.h"

REGISTER(WasherEmployee)

static constexpr float washingShare = 0.125f; // share of the serving time that the worker spends at each point
static constexpr float reachingSeconds = 0.5f;
static constexpr int washing = 3;             // state in the worker's animator

Ref<CarWashShed> WasherEmployee::Shed() const { return deptWorkPlaceRefs->place->Find<CarWashShed>(); }

void WasherEmployee::RegisterWithWorkManager() { Shed()->SetWorker(this); }
void WasherEmployee::UnRegisterWithWorkManager() { Shed()->SetWorker(none); }

void WasherEmployee::LookForWork() {
	servingVehicle = Shed()->CarAtWashPoint();
	if (!servingVehicle || !reserved.Take(Shed()->gun))
		return;
	servingVehicle->isOccupied = true;
	BeginJob();
}

Routine WasherEmployee::Job() {
	const Ref<WaterGun> gun = Shed()->gun;
	Await(ReachOutAtGun());
	gun->TakeByWorker(gunPickPos);
	for (const Ref<SceneObject>& point : Shed()->washerPetrolPoints->Children()) {
		SetWorkerToWalking();
		Await(GoTo(point));
		Animate(washing);
		gun->HandleGunState(true);
		// With a servingTime of 8 seconds, the water runs for 8 * 0.125 = 1 second at each point.
		Await(Seconds(servingTime * washingShare));
		gun->HandleGunState(false);
		if (servingVehicle->IsRequiredWashingDone())
			break;
	}
	servingVehicle->SetDirtMaskToBlack(false);
	Await(ReachOutAtGun());
}

Routine WasherEmployee::ReachOutAtGun() {
	SetWorkerToWalking();
	Await(GoTo(Shed()->waterGunPickPoint));
	SetWorkerToWorking();
	Await(Seconds(reachingSeconds));
}

void WasherEmployee::OnJobEnd() {
	// Job() only walks back to the stand; the gun leaves the worker's hand here.
	if (Shed()->gun->toolPlace == ToolPlace::Worker)
		Shed()->gun->HangBack();
	IfThere(std::exchange(servingVehicle, none))->isOccupied = false;
}
