/*
 * Runs a worker through two kinds of work, milking at a station and carrying bottles to the
 * market, each a chain of steps. AssignToMilkingStation or TryAssignBottleWork reserves what the
 * work needs and sets the first step, and Serve moves it on. Whether the work is completed or the
 * worker gets stuck, ReleaseAllOnFire puts back a carried bottle and frees all reservations.
 */
#include "game/farm/milk/DairyCowEmployee.h"

#include "engine/core/Register.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/animals/CowAI.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/milk/CowMilkBottle.h"
#include "game/farm/milk/CraftedItemManager.h"
#include "game/farm/milk/DairyCowEmployeeManager.h"
#include "game/farm/milk/MilkPen.h"
#include "game/farm/milk/MilkingStationData.h"

REGISTER(DairyCowEmployee)

enum { walking = 1, sittingDown, milking, standingUp, carrying, lifting, puttingDown }; // animation states

static constexpr float rackRange = 0.5f;

// ---- hiring and firing

void DairyCowEmployee::RegisterWithWorkManager() {
	DairyCowEmployeeManager::instance->AddEmployee(this);
	IfThere(assignedPen)->UpdateGameProgressBar(true);
}

void DairyCowEmployee::UnRegisterWithWorkManager() {
	DairyCowEmployeeManager::instance->RemoveEmployee(this);
	IfThere(assignedPen)->UpdateGameProgressBar(true);
}

void DairyCowEmployee::ReleaseAllOnFire() {
	// Has to come first, since it needs currentBottle and assignedStation, which are cleared
	// below. After a delivery it does nothing, because PlaceBottleInRack has already cleared
	// currentBottle.
	RestoreBottleToStation();
	reserved.ReleaseAll();
	currentBottle = none;
	targetRack = none;
	assignedStation = none;
	dairyState = DairyEmployeeState::Idle;
}

// ---- choosing and ending work

void DairyCowEmployee::LookForWork() {
	DairyCowEmployeeManager::instance->AssignWorkToEmployee(this);
}

void DairyCowEmployee::Begin(DairyEmployeeState step, int animationState) {
	ChangeEmployeeState(Employeestate::Serving);
	dairyState = step;
	// The timed steps share this timer; without the reset, time spent in one step would shorten
	// the next.
	workTimer = 0;
	Animate(animationState);
}

// Adds one frame's time at each call, so call it once per frame. With a limit of 2 seconds and
// frames of half a second, the fourth call returns true.
bool DairyCowEmployee::IsOver(float seconds) {
	workTimer += FrameTime();
	return workTimer >= seconds;
}

void DairyCowEmployee::Face(Ref<Behaviour> thing) {
	if (thing)
		TurnTowards(thing->Object()->Position());
}

void DairyCowEmployee::Serve() {
	switch (dairyState) {
	case DairyEmployeeState::MovingToStation:
		WalkTo(assignedStation->employeeWorkPoint);
		if (IsAt(assignedStation->employeeWorkPoint))
			SitDown();
		break;
	case DairyEmployeeState::StandToSit:
		if (IsOver(standToSitDuration))
			Begin(DairyEmployeeState::Milking, milking);
		break;
	case DairyEmployeeState::Milking:
		if (IsOver(milkingDuration))
			Milk();
		break;
	case DairyEmployeeState::SitToStand:
		if (IsOver(sitToStandDuration))
			LetAnimalGo();
		break;
	case DairyEmployeeState::MovingToBottle: FetchBottle(); break;
	case DairyEmployeeState::PickingBottle:
		Face(currentBottle);
		if (IsOver(bottlePickDuration))
			PickUpBottle();
		break;
	case DairyEmployeeState::MovingToRack: CarryToRack(); break;
	case DairyEmployeeState::PlacingInRack:
		Face(targetRack);
		if (IsOver(bottlePlaceDuration))
			PlaceBottleInRack();
		break;
	case DairyEmployeeState::Idle: CompleteWork(); break;
	}
}

// Ends this work and looks for the next, or goes back to the workplace.
void DairyCowEmployee::CompleteWork() {
	// Releases first, so that the worker's old reservations don't stand in the way of the search.
	// The walk back is set before the search, so that new work can replace it.
	ReleaseAllOnFire();
	GoToWork();
	LookForWork();
}

// Gives up on whatever the worker was walking to. This has to happen before the release, which
// clears the targets. Unlike CompleteWork, it doesn't look for new work at once.
void DairyCowEmployee::OnStuck() {
	if (dairyState == DairyEmployeeState::MovingToStation)
		GiveUpOn(assignedStation->Object());
	else if (dairyState == DairyEmployeeState::MovingToBottle)
		GiveUpOn(currentBottle->Object());
	else if (dairyState == DairyEmployeeState::MovingToRack)
		GiveUpOn(targetRack->Object());
	ReleaseAllOnFire();
	GoToWork();
}

// ---- milking

static Ref<SceneObject> AnimalAt(const MilkingStationData& station) {
	return AnimalManager::instance->GetAnimal(station.currentAnimalId);
}

bool DairyCowEmployee::AssignToMilkingStation(Ref<MilkingStationData> station) {
	const Ref<SceneObject> animal = AnimalAt(*station);
	const Ref<CowAI> cow = animal ? animal->Find<CowAI>() : none;
	// Nothing is reserved before this check, so a refusal leaves nothing to undo.
	if (!cow || cow->currentState != AnimalState::BeingMilked || cow->IsBeingMilked() || IsOutOfReach(station->Object()))
		return false;
	cow->SetCurrentMilkerId(savableData->workPointIndex);
	// Each claim is paired with the call that undoes it, so ReleaseAll frees the animal and the
	// station however the work ends.
	reserved.Add({cow, &CowAI::ReleaseCurrentMilkerId});
	station->currentEmployeeId = reserved.owner;
	reserved.Add({station, [station] { station->currentEmployeeId = -1; }});
	assignedStation = station;
	Begin(DairyEmployeeState::MovingToStation, walking);
	return true;
}

void DairyCowEmployee::SitDown() {
	Stop();
	SettleAt(assignedStation->employeeWorkPoint);
	Begin(DairyEmployeeState::StandToSit, sittingDown);
}

// Makes one bottle each time milkingDuration has passed. With room for two, the first call makes
// one and restarts the timer; the second makes the other, finds no more room and lets the worker
// stand up.
void DairyCowEmployee::Milk() {
	if (assignedStation->CanProduceMoreBottles())
		SpawnMilkBottle();
	if (assignedStation->CanProduceMoreBottles())
		workTimer = 0;
	else
		Begin(DairyEmployeeState::SitToStand, standingUp);
}

void DairyCowEmployee::SpawnMilkBottle() {
	const Ref<CraftedItemManager> products = CraftedItemManager::instance;
	const CustomerItemType type = AnimalAt(*assignedStation)->Find<AnimalBase>()->animalItemData->customerItemType;
	// The place is used directly as an index, so a free point is required. Milk asks
	// CanProduceMoreBottles before it calls this.
	const int place = assignedStation->GetFreeSpawnPoint();
	const Pose stand = assignedStation->bottleSpawnPoints[std::size_t(place)].spawnTransform->WorldPose();
	const Ref<CowMilkBottle> bottle = Spawn(products->GetPrefabByCustomerItemType(type), stand.position, stand.rotation)->Find<CowMilkBottle>();
	// The order matters: this creates the record that the next lines fill, and RegisterNewItem
	// then gives it the number under which the station knows the bottle.
	bottle->InitializeAsNew();
	const Shared<MilkBottleSaveData> record = bottle->craftedItemSaveData.As<MilkBottleSaveData>();
	record->penId = assignedStation->penId;
	record->stationId = assignedStation->stationId;
	record->spawnPointIndex = place;
	assignedStation->OnBottleSpawned(place, products->RegisterNewItem(bottle));
}

void DairyCowEmployee::LetAnimalGo() {
	// The animal is found through assignedStation, so it has to be let go before CompleteWork
	// clears that.
	if (const Ref<SceneObject> animal = AnimalAt(*assignedStation))
		animal->Find<CowAI>()->StopBeingMilked();
	CompleteWork();
}

// ---- carrying bottles to the market

bool DairyCowEmployee::TryAssignBottleWork() {
	if (!TryGetNextBottle())
		return false;
	Begin(DairyEmployeeState::MovingToBottle, walking);
	return true;
}

// Takes the first suitable bottle, station by station, and reserves it together with a place to
// bring it, so that no bottle is lifted without a rack to go to.
bool DairyCowEmployee::TryGetNextBottle() {
	missing.clear();
	if (!assignedPen)
		return false;
	for (const Ref<MilkingStationData>& station : assignedPen->milkingStations)
		for (const int id : station->GetSpawnedBottleIds()) {
			const Ref<SceneObject> thing = CraftedItemManager::instance->GetItem(id);
			const Ref<CraftedItem> bottle = thing ? thing->Find<CraftedItem>() : none;
			if (!bottle || bottle->itemType != producedBottleType || !bottle->CanEmployeePick() || bottle->IsReserved() || IsOutOfReach(thing))
				continue;
			const Ref<CustomerRack> rack = CustomerRack::FindAvailableRack(*this, thing);
			// A missing rack ends the whole search, not just this turn of the loop, and leaves the
			// reason in missing. Nothing is reserved yet at this point.
			if (!rack) {
				missing = CustomerRack::FindAvailableRack(*this, thing, false) ? "needs another milk rack" : "needs room in a milk rack";
				return false;
			}
			reserved.Take(bottle);
			rack->OnStockerOccupyRack();
			reserved.Add({rack, &CustomerRack::OnStockerFreeRack});
			targetRack = rack;
			currentBottle = bottle;
			// Carrying needs the station too: it gives the pick point, and the place to which an
			// undelivered bottle returns.
			assignedStation = station;
			return true;
		}
	return false;
}

// Walks to the free side of the table with the bottles, since another worker may sit behind it.
void DairyCowEmployee::FetchBottle() {
	if (!currentBottle) {
		CompleteWork();
		return;
	}
	const Ref<SceneObject> stand = assignedStation->bottlePickPoint;
	WalkTo(stand);
	// Either is enough. A bottle that lies further than pickRange from the stand can still be
	// lifted once the worker has reached the stand.
	if (!IsNear(currentBottle->Object()->Position(), pickRange) && !IsAt(stand))
		return;
	Stop();
	Begin(DairyEmployeeState::PickingBottle, lifting);
}

void DairyCowEmployee::PickUpBottle() {
	if (!currentBottle) {
		CompleteWork();
		return;
	}
	// From here on CanEmployeePick is false, which tells RestoreBottleToStation that the bottle
	// has left its place and must be put back.
	currentBottle->OnPickedByEmployee();
	const Ref<SceneObject> bottle = currentBottle->Object();
	bottle->PutUnder(bottleHoldPoint, KeepPose::UnderParent);
	bottle->SetLocalPosition({});
	bottle->SetLocalRotation({});
	Begin(DairyEmployeeState::MovingToRack, carrying);
}

void DairyCowEmployee::CarryToRack() {
	// If only the rack is gone, CompleteWork also returns the bottle to its station.
	if (!currentBottle || !targetRack)
		CompleteWork();
	else if (WalkAsNearAsPossible(targetRack->GetRackStandingPoint()->Position(), rackRange))
		Begin(DairyEmployeeState::PlacingInRack, puttingDown);
}

// Puts the bottle on the rack. From then on, the market saves it.
void DairyCowEmployee::PlaceBottleInRack() {
	// Asks the rack again, since things may have changed during the walk. If it refuses,
	// currentBottle stays set and CompleteWork brings the bottle back to its station.
	if (currentBottle && targetRack && targetRack->CanPlaceItemByEmployee(currentBottle->Object())) {
		// The station is told only on delivery, not on lifting, so that it can still name the
		// bottle's point if the bottle has to return.
		assignedStation->OnBottlePickedUp(currentBottle->GetItemUniqueId());
		targetRack->PlaceItemByEmployee(currentBottle->Object());
		currentBottle->OnPlacedInRackByEmployee();
		CraftedItemManager::instance->RemoveItem(currentBottle);
		// Without this, CompleteWork would take the bottle off the rack again: its state is now
		// InCustomerRack, so RestoreBottleToStation would think it was still being carried.
		currentBottle = none;
	}
	CompleteWork();
}

// Puts a carried bottle back at its station when the worker can't bring it to the market.
void DairyCowEmployee::RestoreBottleToStation() {
	if (!currentBottle || currentBottle->CanEmployeePick())
		return; // the worker has no bottle, or hasn't lifted it yet
	// Finds the point by the bottle's number, so the bottle returns to the point that the station
	// holds for it and not to just any free one.
	const int place = assignedStation->GetSpawnIndexByBottleId(currentBottle->GetItemUniqueId());
	const Ref<SceneObject> bottle = currentBottle->Object();
	const Pose stand = assignedStation->bottleSpawnPoints.at(std::size_t(place)).spawnTransform->WorldPose();
	bottle->SetPosition(stand.position);
	bottle->SetRotation(stand.rotation);
	currentBottle->OnDroppedByEmployee();
}
