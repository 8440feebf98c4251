/*
 * Runs a worker's job as a chain of steps: walk to a crate, pick it up, collect eggs until it is
 * full, and bring it to a rack. SearchForWork reserves the crate, the eggs and the rack together
 * before the job starts. Serve then checks the job and advances the present step, while GoOn
 * chooses between the next egg and the rack. The job ends in ReleaseAll, whether it succeeded or
 * not, which puts down a crate still in the hands and gives the reservations back.
 */
#include "game/farm/eggs/PoultryWorker.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/eggs/Egg.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/eggs/EggManager.h"
#include "game/farm/eggs/EggPen.h"
#include "game/farm/eggs/PoultryWorkerManager.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/pens/PensManager.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/shell/app/GameController.h"

#include <algorithm>

REGISTER(PoultryWorker)

static constexpr float reachOfCrate = 2, reachOfEgg = 1, longestReachOfEgg = 2.5f, reachOfRack = 1.5f;
static constexpr float lowestShelf = 0.6f; // metres; for a crate that lies lower, the worker bends down
static constexpr float pullSeconds = 0.25f; // in which the crate comes to the hands from its shelf
static constexpr float dropDistance = 0.5f, dropHeight = 0.1f;
enum { walking = 1, carrying, holding, lifting }; // animation states

Ref<EggPen> PoultryWorker::Pen() const { return PensManager::instance->GetEggPen(penId); }

void PoultryWorker::RegisterWithWorkManager() {
	PoultryWorkerManager::instance->AddEmployee(this, penId);
	// The pen may be missing, in which case there is no progress bar to update.
	IfThere(Pen())->UpdateGameProgressBar(true);
}

void PoultryWorker::UnRegisterWithWorkManager() {
	PoultryWorkerManager::instance->RemoveEmployee(this, penId);
}

// ---- looking for work

void PoultryWorker::SearchForWork() {
	const std::vector<Ref<Egg>> eggs = GetAvailablePenEggs();
	const Ref<EggCrate> crate = FindBestCrate(int(eggs.size()));
	const Ref<CustomerRack> rack = crate ? CustomerRack::FindAvailableRack(*this, crate->Object()) : none;
	// This is 0 for a full crate, so the worker takes it to the market without waiting for eggs.
	const int eggsNeeded = crate ? crate->GetMaxCapacity() - crate->GetEggCount() : 0;
	if (!crate)
		missing = "needs an egg crate";
	else if (int(eggs.size()) < eggsNeeded)
		missing = Format("begins when the eggs fill a crate ({0}/{1})", eggs.size(), eggsNeeded);
	else
		missing = CustomerRack::FindAvailableRack(*this, crate->Object(), false) ? "needs another egg rack at the market" : "needs room in the market's egg rack";
	// The order matters: the crate is reserved only if there is a rack, and eggs only once the
	// crate is taken. If a later part fails, the earlier ones are given back here. The reason
	// stored in missing then stays, while a job that starts clears it.
	if (!rack || !reserved.Take(crate) || !TakeEggsFor(crate, eggs)) {
		reserved.ReleaseAll();
		eggPicked.clear();
		return;
	}
	rack->OnStockerOccupyRack();
	// Pairs the occupied rack with the call that frees it, so that ReleaseAll gives back the rack
	// together with the crate and the eggs.
	reserved.Add({rack, &CustomerRack::OnStockerFreeRack});
	missing.clear();
	currentCrate = crate;
	targetCustomerRack = rack;
	employeestate = Employeestate::Serving;
	Go(PoultryEmployeeState::MovingToCrate);
}

std::vector<Ref<Egg>> PoultryWorker::GetAvailablePenEggs() const {
	std::vector<Ref<Egg>> eggs;
	const Ref<EggPen> pen = Pen();
	// Without a pen the list is empty, and the worker finds no eggs.
	for (const int id : pen ? pen->penEggIds : std::vector<int>()) {
		const Ref<SceneObject> object = EggManager::instance->GetEgg(id);
		const Ref<Egg> egg = object ? object->Find<Egg>() : none;
		// The egg's own record has to agree with the pen's list: same pen, and still on the
		// ground. The animal that laid it must also be of this worker's type.
		const bool isMine = egg && egg->eggSaveData && egg->eggSaveData->eggLocation.penId == penId && egg->eggSaveData->IsIn(EggState::OnGround) &&
			egg->sourceAnimalData && egg->sourceAnimalData->animalType == workerAnimalType;
		if (isMine && egg->IsFree() && !IsOutOfReach(object))
			eggs.push_back(egg);
	}
	return eggs;
}

// Returns a full crate, or else one that the available eggs can fill, or else the largest one.
Ref<EggCrate> PoultryWorker::FindBestCrate(int availableEggCount) const {
	// Added to the capacity as a bonus, so that a crate that can be filled now beats a larger one
	// that can't. With 12 eggs, a crate of 30 that lacks 10 scores 530, and an empty crate of 60
	// scores 60. This holds as long as capacities differ by less than the bonus.
	static constexpr int canBeFilled = 500;
	Ref<EggCrate> best;
	int bestScore = 0;
	for (const Ref<SceneObject>& object : FarmManager::instance->GetContainersOfType(FarmContainerType::EggCrate)) {
		const Ref<EggCrate> crate = object ? object->Find<EggCrate>() : none;
		if (!crate || !crate->IsCratePickableByEmployee(workerAnimalType) || IsOutOfReach(object))
			continue;
		if (crate->IsFull())
			return crate;
		if (!crate->CanAcceptEgg())
			continue;
		const int missing = crate->GetMaxCapacity() - crate->GetEggCount();
		const int score = crate->GetMaxCapacity() + (missing <= availableEggCount ? canBeFilled : 0);
		// With equal scores the crate found first wins.
		if (score > bestScore) {
			best = crate;
			bestScore = score;
		}
	}
	return best;
}

// Succeeds only if the eggs fill the crate exactly. For a full crate nothing is missing, so it
// succeeds with an empty list. On failure the eggs taken so far stay reserved, and the caller has
// to release them.
bool PoultryWorker::TakeEggsFor(Ref<EggCrate> crate, const std::vector<Ref<Egg>>& eggs) {
	const int missing = crate->GetMaxCapacity() - crate->GetEggCount();
	eggPicked.clear();
	for (std::size_t i = 0; i < eggs.size() && int(eggPicked.size()) < missing; i++)
		if (crate->IsEggCompatible(eggs[i]) && reserved.Take(eggs[i]))
			eggPicked.push_back(eggs[i]);
	return int(eggPicked.size()) == missing;
}

// ---- the steps of the work

bool PoultryWorker::IsCurrentTaskValid() const {
	return currentCrate && targetCustomerRack && currentCrate->IsReservedBy(reserved.owner) && !GameController::instance->IsCarried(*currentCrate->Object());
}

void PoultryWorker::Go(PoultryEmployeeState step) {
	poultryEmployeeState = step;
	Animate(isCratePicked ? carrying : walking);
}

void PoultryWorker::Begin(PoultryEmployeeState step, float duration) {
	Stop();
	poultryEmployeeState = step;
	timer = duration;
	// Compares the crate's height with the worker's. For a worker at height 0, a crate at 0.3 is
	// below 0.6 and makes him bend, while one on a shelf at 1.2 doesn't. Once the crate is in his
	// hands, the test is skipped.
	const bool stoops = !isCratePicked && currentCrate->Object()->Position().y < Object()->Position().y + lowestShelf;
	Animate(stoops ? lifting : holding);
}

void PoultryWorker::Serve() {
	if (!IsCurrentTaskValid()) {
		ReleaseAll();
		return;
	}
	const auto isGone = [](const Ref<Egg>& egg) { return !egg || !egg->eggSaveData->IsIn(EggState::OnGround); };
	// The egg that comes next may be the one that is gone, so GoOn has to choose again before the
	// switch reads the end of the list. This also breaks off a pick in progress. Before the crate
	// is picked up, shortening the list is enough, because PickCrate calls GoOn itself.
	if (std::erase_if(eggPicked, isGone) > 0 && isCratePicked) // the player has collected some of the eggs
		GoOn();
	switch (poultryEmployeeState) {
	case PoultryEmployeeState::MovingToCrate:
		WalkTo(GetCrateTargetPosition());
		// The distance is measured to the crate itself, though the worker may be walking to the
		// front of its rack.
		if (IsNear(currentCrate->Object()->Position(), reachOfCrate))
			Begin(PoultryEmployeeState::PickingCrate, pickDuration);
		break;
	case PoultryEmployeeState::PickingCrate:
		if (IsStepOver(currentCrate->Object()))
			PickCrate();
		break;
	case PoultryEmployeeState::MoveToEgg:
		// The list isn't empty in this step, since GoOn enters it only with eggs left.
		if (WalkUpTo(eggPicked.back()->Object()->Position(), reachOfEgg))
			Begin(PoultryEmployeeState::PickEgg, pickDuration);
		break;
	case PoultryEmployeeState::PickEgg:
		if (IsStepOver(eggPicked.back()->Object()))
			PickEgg();
		break;
	case PoultryEmployeeState::MovingToRack:
		if (WalkUpTo(targetCustomerRack->rackCustomerPoint->Position(), reachOfRack))
			Begin(PoultryEmployeeState::PlacingCrate, placeDuration);
		break;
	case PoultryEmployeeState::PlacingCrate:
		if (IsStepOver(targetCustomerRack->Object()))
			PlaceCrateInRack();
		break;
	default: ReleaseAll();
	}
}

// Uses up one frame's time per call, so call it once a frame.
bool PoultryWorker::IsStepOver(Ref<SceneObject> thing) {
	TurnTowards(thing->Position());
	timer -= FrameTime();
	return timer <= 0;
}

// Returns where to go for the crate: for one in the barn, to the front of its rack.
Vec3 PoultryWorker::GetCrateTargetPosition() const {
	const RackItemSaveData& record = *currentCrate->rackItemSaveData;
	const Ref<SceneObject> rack = record.itemLocationType == int(ItemLocationType::InRack) ? FarmManager::instance->GetRack(record.containerId) : none;
	return rack ? rack->Find<StoreRack>()->rackCustomerPoint->Position() : currentCrate->Object()->Position();
}

void PoultryWorker::PickCrate() {
	currentCrate->OnPickCrateByEmployee();
	currentCrate->Object()->PutUnder(holdPoint);
	MoveLocal(currentCrate->Object(), {}, pullSeconds);
	TurnLocal(currentCrate->Object(), {}, pullSeconds);
	// Has to be set before GoOn, because Go chooses the carrying animation by it.
	isCratePicked = true;
	GoOn();
}

void PoultryWorker::PickEgg() {
	currentCrate->OnPlaceEggInCrateByEmployee(eggPicked.back());
	eggPicked.pop_back();
	GoOn();
}

// Sends the worker to the nearest egg, or to the market when the crate is full. Ends the job if the crate can't be filled.
void PoultryWorker::GoOn() {
	// Looks for replacements only when the list has run out. If a crate still lacks 2 eggs because
	// the player took them, two other free eggs of the pen must be found, or the job ends.
	if (eggPicked.empty() && !currentCrate->IsFull() && !TakeEggsFor(currentCrate, GetAvailablePenEggs())) {
		ReleaseAll();
		return;
	}
	const Vec3 here = Object()->Position();
	// Sorts the farthest first, so the nearest egg is at the end, where it is read and popped.
	// Eggs at distances 5, 2 and 9 become 9, 5, 2, and the one at 2 comes next. The order is made
	// anew after each egg, from where the worker stands then.
	std::sort(eggPicked.begin(), eggPicked.end(), [&](const Ref<Egg>& a, const Ref<Egg>& b) {
		return Distance(a->Object()->Position(), here) > Distance(b->Object()->Position(), here);
	});
	Go(eggPicked.empty() ? PoultryEmployeeState::MovingToRack : PoultryEmployeeState::MoveToEgg);
}

void PoultryWorker::PlaceCrateInRack() {
	// Once the rack has accepted the crate, the flag is cleared and ReleaseAll leaves it there. If
	// the rack refuses, the flag stays set and the crate is put on the ground.
	if (targetCustomerRack->CanPlaceItemByEmployee(currentCrate->Object()))
		isCratePicked = !targetCustomerRack->PlaceItemByEmployee(currentCrate->Object());
	ReleaseAll();
}

// ---- releasing what is reserved

void PoultryWorker::ReleaseAll() {
	// Must come first, since it needs currentCrate, which is cleared below.
	DropCrateIfHolding();
	reserved.ReleaseAll();
	eggPicked.clear();
	currentCrate = none;
	targetCustomerRack = none;
	poultryEmployeeState = PoultryEmployeeState::Idle;
	if (employeestate == Employeestate::Serving)
		GoToWork();
}

void PoultryWorker::DropCrateIfHolding() {
	// The flag is cleared as it is read, so a second call does nothing.
	if (!std::exchange(isCratePicked, false) || !currentCrate)
		return;
	Vec3 place = Object()->Position() + Object()->Rotation().Forward() * dropDistance;
	// A fixed height in the world, whatever the height of the worker.
	place.y = dropHeight;
	// The pull towards the hands may still be running. It moves the crate relative to its parent,
	// so it has to end before the crate is detached and placed.
	StopTweens(currentCrate->Object());
	currentCrate->Object()->PutUnder(none);
	currentCrate->Object()->SetPosition(place);
	currentCrate->OnDropCrateByEmployee();
}

void PoultryWorker::OnStuck() {
	if (poultryEmployeeState == PoultryEmployeeState::MoveToEgg) {
		StretchForEgg();
		return;
	}
	// The target must be marked before ReleaseAll clears the references to it.
	GiveUpOn(poultryEmployeeState == PoultryEmployeeState::MovingToCrate ? currentCrate->Object() : targetCustomerRack->Object());
	ReleaseAll();
}

// Picks an egg that lies behind a coop or a tank from farther away than usual. If it is still too far, the worker leaves it.
void PoultryWorker::StretchForEgg() {
	const Ref<SceneObject> egg = eggPicked.back()->Object();
	// An egg 1.8 away is beyond the usual reach of 1 but within 2.5, so it is picked from here.
	if (IsNear(egg->Position(), longestReachOfEgg)) {
		Begin(PoultryEmployeeState::PickEgg, pickDuration);
		return;
	}
	GiveUpOn(egg);
	eggPicked.pop_back();
	// If that was the last egg of the list, GoOn looks for another to replace it.
	GoOn();
}
