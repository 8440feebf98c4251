/*
 * Judges workers by comparing what they do now with what was noted about them at the last call.
 * For each spawned worker, Look() works out whether he walks without moving, and whether he waits
 * while HasWork() finds a task for his trade and no colleague is busy. Each condition has a
 * counter that grows by one per call and falls to zero as soon as the condition ends, so calls
 * have to come once per second of the game. The public totals and the printed lines follow from
 * these counters.
 */
#include "tests/speed/Foreman.h"

#include "engine/core/Time.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "game/business/customers/Shopper.h"
#include "game/cafe/service/CafeCustomer.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/cafe/service/CafeTray.h"
#include "game/cafe/staff/CafeCashier.h"
#include "game/cafe/staff/CafeChef.h"
#include "game/cafe/staff/CafeWaiter.h"
#include "game/farm/animals/AnimalAI.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/eggs/PoultryWorker.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/milk/DairyCowEmployee.h"
#include "game/farm/milk/MilkPen.h"
#include "game/farm/milk/MilkingStationData.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/repair/Gunsmith.h"
#include "game/leisure/gym/GymCustomer.h"
#include "game/leisure/gym/GymReceptionist.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/leisure/laundry/LaundaryCustomer.h"
#include "game/leisure/laundry/LaundaryCustomerManager.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/leisure/laundry/LaundryReceptionist.h"
#include "game/leisure/laundry/Laundryman.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/logistics/boxes/Box.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/logistics/storage/StoreRestocker.h"
#include "game/motel/guests/Cleaner.h"
#include "game/motel/guests/CustomerManager.h"
#include "game/motel/guests/CustomerMovement.h"
#include "game/motel/guests/Receptionist.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/roadside/carwash/CarWashOperator.h"
#include "game/roadside/carwash/CarWashShed.h"
#include "game/roadside/carwash/CarWasherVehicle.h"
#include "game/roadside/carwash/WasherEmployee.h"
#include "game/roadside/gas/FuelAttendant.h"
#include "game/roadside/gas/FuelMachine.h"
#include "game/roadside/gas/GasStationVehicle.h"
#include "game/staff/EmployeeManager.h"
#include "game/staff/TillCashier.h"

#include <algorithm>
#include <cstdio>

// Only the seconds beyond it count as idle: a wait of 14 seconds adds 4.
static constexpr int patience = 10; // seconds; workers look for work only every few seconds
// Look() compares with == so that one long fault prints a single line, and a new line comes only
// after the counter has started again from zero.
static constexpr int longestPatience = 30, secondsInPlace = 5; // seconds after which a worker is printed

// ---- whether there is work for a waiting worker; doesn't use the worker's own search, which a forgotten reservation may mislead

static bool HasEggsToCrate(const Ref<PoultryWorker>& worker) {
	// Eggs are work only if they fill up the best crate and a rack can take it. With a capacity of
	// 12 and 5 eggs in the crate, 7 must be lying in the pen. No crate means no work.
	const int eggs = int(worker->GetAvailablePenEggs().size());
	const Ref<EggCrate> crate = worker->FindBestCrate(eggs);
	return crate && crate->GetMaxCapacity() - crate->GetEggCount() <= eggs && CustomerRack::FindAvailableRack(*worker, crate->Object());
}

// Only the worker's own station counts, and only while an animal is ready there and no employee is
// entered, which is what -1 stands for. A worker without a pen has no work.
static bool HasAnimalToMilk(const Ref<DairyCowEmployee>& worker) {
	return worker->assignedPen && std::ranges::any_of(worker->assignedPen->milkingStations, [&](const Ref<MilkingStationData>& station) {
		const Ref<SceneObject> animal = AnimalManager::instance->GetAnimal(station->currentAnimalId);
		const bool isMine = station->stationId == worker->savableData->workPointIndex;
		return isMine && animal && animal->Find<AnimalAI>()->currentState == AnimalState::BeingMilked && station->currentEmployeeId == -1;
	});
}

// WhyNotPut() returns a reason as text, so an empty text means that the basket can go there. One
// such place for one waiting basket is enough.
static bool HasBasketToCarry() {
	const std::vector<Ref<BasketPlaces>> places = LaundaryManager::instance->Furniture<BasketPlaces>();
	return std::ranges::any_of(LaundaryManager::instance->laundaryBuckets, [&](const Ref<LaundaryBucket>& basket) {
		return basket->IsToBeCarriedOn() && std::ranges::any_of(places, [&](const Ref<BasketPlaces>& place) { return place->WhyNotPut(*basket).empty(); });
	});
}

// A single rack must accept the kind and have room for the whole box. A box of 8 is no work if two
// racks have 4 free places each.
static bool HasBoxToUnpack() {
	return std::ranges::any_of(BoxManager::instance->spawnedBoxes, [&](const Ref<SceneObject>& object) {
		const Ref<Box> box = object->Find<Box>();
		return box->boxCurrentStatus == Box::BoxDeliveryStatus::Delivered && std::ranges::any_of(StoreRack::Awake(), [&](const Ref<StoreRack>& rack) {
			const ItemKey kind{box->GetObjectCategory(), box->GetObjectSubCategory(), box->GetObjectItemID()};
			return rack->CanStockerPlaceItem(kind.category, kind.subCategory) && rack->PlacesFor(kind) >= box->GetObjectsCount();
		});
	});
}

// Picks the question by the worker's class, since As() gives null for another class. The workplace
// is read first, so each worker needs one, even where the answer comes from a manager.
static bool HasWork(const Ref<Employee>& worker) {
	const Ref<SceneObject> place = worker->deptWorkPlaceRefs->place;
	if (const Ref<PoultryWorker> poultry = worker.As<PoultryWorker>())
		return HasEggsToCrate(poultry);
	if (const Ref<DairyCowEmployee> dairy = worker.As<DairyCowEmployee>())
		return HasAnimalToMilk(dairy);
	if (worker.As<TillCashier>())
		return bool(place->Find<Till>()->customer);
	if (worker.As<Receptionist>())
		return bool(CustomerManager::instance->GetCustomerAtCounter());
	if (worker.As<Cleaner>())
		return std::ranges::count(RoomManager::instance->rooms, RoomStatus::Dirty, &Room::Status) > 0;
	if (worker.As<StoreRestocker>())
		return HasBoxToUnpack();
	// Relies on a fuel machine below the workplace. The result of FindBelow() isn't checked, and
	// the same goes for the shed and the till at their workplaces.
	if (worker.As<FuelAttendant>())
		return bool(place->FindBelow<FuelMachine>()->VehicleAtStation());
	if (worker.As<WasherEmployee>() || worker.As<CarWashOperator>())
		return bool(place->Find<CarWashShed>()->CarAtWashPoint());
	if (worker.As<GymReceptionist>())
		return bool(GymManager::instance->GetCustomerAtCounter());
	if (worker.As<LaundryReceptionist>())
		return bool(LaundaryCustomerManager::instance->GetCustomerAtCounter());
	if (worker.As<Laundryman>())
		return HasBasketToCarry();
	if (worker.As<CafeCashier>())
		return bool(CafeCustomerManager::instance->GetCustomerAtCounter());
	// A negative number means that there is no recipe to cook.
	if (worker.As<CafeChef>())
		return CafeCustomerManager::instance->FindCurrentRecipe() >= 0;
	if (worker.As<CafeWaiter>())
		return bool(CafeCustomerManager::instance->FindTrayToServe());
	// A kind of worker that isn't listed above ends here with false, and so never counts as idle.
	// A new trade needs its own line.
	return worker.As<Gunsmith>() && GunsManager::instance->CanAssignTaskToEmployee(*worker);
}

// Returns whether another worker of the same kind is busy, who may be on the way to the only task.
static bool IsAnybodyBusy(const Ref<Employee>& trade) {
	// Covers the whole department. The worker in question doesn't count himself, since Look() asks
	// only about somebody who is waiting.
	return std::ranges::any_of(EmployeeManager::instance->Workers(trade->departmentId), [](const Ref<Employee>& other) { return other->employeestate == Employeestate::Serving; });
}

void Foreman::Look() {
	for (const Ref<SceneObject>& worker : EmployeeManager::instance->spawnedEmployees) {
		// Creates an entry with both counters at zero when a worker is seen for the first time.
		Seen& last = seen[worker];
		const std::string pose = worker->Find<Animator>()->State();
		const bool walks = worker->Find<NavAgent>()->IsEnabled() && (pose == "walk" || pose == "carry");
		const Ref<Employee> employee = worker->Find<Employee>();
		// The cheap check of the state comes first, so the searches run only for workers who are
		// waiting.
		const bool waits = employee->employeestate == Employeestate::Waiting && HasWork(employee) && !IsAnybodyBusy(employee);
		// Has to come before last.place is overwritten below. Someone who walks on the spot for
		// four calls gets 1, 2, 3 and 4 here, which adds 3 to onTheSpot.
		last.secondsWalking = walks && Distance(last.place, worker->Position()) < 0.05f ? last.secondsWalking + 1 : 0;
		last.secondsWaiting = waits ? last.secondsWaiting + 1 : 0;
		last.place = worker->Position();
		onTheSpot += last.secondsWalking > 1; // a single second doesn't count, since the worker may just be setting out
		idle += last.secondsWaiting > patience;
		if (last.secondsWalking == secondsInPlace)
			std::printf("  %s gets nowhere since %.0f, at %.1f %.1f\n", employee->Title().c_str(), GameTime() - secondsInPlace, last.place.x, last.place.z);
		// By now 20 of the 30 seconds have been added to idle. The printed time is when the
		// waiting began, not the present.
		if (last.secondsWaiting == longestPatience)
			std::printf("  %s leaves his work undone since %.0f, at %.1f %.1f\n", employee->Title().c_str(), GameTime() - longestPatience, last.place.x, last.place.z);
	}
}
