#include "tests/speed/Foreman.h"

#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "game/farm/animals/AnimalAI.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/checkout/FarmCashier.h"
#include "game/farm/checkout/FarmCounter.h"
#include "game/farm/checkout/FarmCounterManager.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/eggs/PoultryWorker.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/milk/DairyCowEmployee.h"
#include "game/farm/milk/MilkPen.h"
#include "game/farm/milk/MilkingStationData.h"
#include "game/staff/EmployeeManager.h"

#include <algorithm>

static constexpr int patience = 10; // seconds: they look around every few only

// Does a worker who waits find everything that he needs for his next piece of work?
static bool LacksNothing(Ref<SceneObject> worker) {
	if (const Ref<PoultryWorker> poultry = worker->Find<PoultryWorker>()) {
		const int eggs = int(poultry->GetAvailablePenEggs().size());
		const Ref<EggCrate> crate = poultry->FindBestCrate(eggs);
		return crate && crate->GetMaxCapacity() - crate->GetEggCount() <= eggs && poultry->FindAvailableRack(crate);
	}
	if (const Ref<FarmCashier> cashier = worker->Find<FarmCashier>())
		return bool(FarmCounterManager::instance->GetCounter(cashier->savableData->workPointIndex)->customer);
	const Ref<DairyCowEmployee> dairy = worker->Find<DairyCowEmployee>();
	return dairy && dairy->assignedPen && std::ranges::any_of(dairy->assignedPen->milkingStations, [&](const Ref<MilkingStationData>& station) {
		const Ref<SceneObject> animal = AnimalManager::instance->GetAnimal(station->currentAnimalId);
		const bool isMine = station->stationId == dairy->savableData->workPointIndex;
		return isMine && animal && animal->Find<AnimalAI>()->currentState == AnimalState::BeingMilked && station->currentEmployeeId == -1;
	});
}

void Foreman::Look() {
	for (const Ref<SceneObject>& worker : EmployeeManager::instance->spawnedEmployees) {
		Seen& last = seen[worker];
		const std::string pose = worker->Find<Animator>()->State();
		const bool walks = worker->Find<NavAgent>()->IsEnabled() && (pose == "walk" || pose == "carry");
		const bool waits = worker->Find<Employee>()->employeestate == Employeestate::Waiting && LacksNothing(worker);
		last.secondsWalking = walks && Distance(last.place, worker->Position()) < 0.05f ? last.secondsWalking + 1 : 0;
		last.secondsWaiting = waits ? last.secondsWaiting + 1 : 0;
		last.place = worker->Position();
		onTheSpot += last.secondsWalking > 1; // one may be about to set out
		idle += last.secondsWaiting > patience;
	}
}
