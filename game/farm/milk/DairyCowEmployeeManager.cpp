/*
 * Pairs dairy workers with milking stations and decides who works where. Hiring lists a worker,
 * ties him to the pen for his animal type and marks the station of his saved workplace as his;
 * removal undoes the listing and the mark. Work is then given out from two sides: for a given
 * worker, by trying jobs in order of priority, or for a given station, by looking for a free
 * worker.
 */
#include "game/farm/milk/DairyCowEmployeeManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/farm/milk/DairyCowEmployee.h"
#include "game/farm/milk/MilkPen.h"
#include "game/farm/milk/MilkingStationData.h"
#include "game/farm/pens/PensManager.h"

#include <algorithm>

REGISTER(DairyCowEmployeeManager)

// ---- workers and their stations

void DairyCowEmployeeManager::AddEmployee(Ref<DairyCowEmployee> worker) {
	if (!Contains(employees, worker))
		employees.push_back(worker);
	// The pen must be set first, because the station is looked up through it; without a pen no
	// station gets marked.
	worker->assignedPen = GetPenFor(worker->acceptedAnimalType);
	if (const Ref<MilkingStationData> station = GetStationByIndex(worker->savableData->workPointIndex, worker))
		station->cowEmployee = worker->Object();
}

void DairyCowEmployeeManager::RemoveEmployee(Ref<DairyCowEmployee> worker) {
	std::erase(employees, worker);
	// The mark is cleared only if it still names this worker, so a station that now belongs to
	// someone else keeps its worker.
	if (const Ref<MilkingStationData> station = GetStationByIndex(worker->savableData->workPointIndex, worker); station && station->cowEmployee == worker->Object())
		station->cowEmployee = none;
}

// Zones that aren't milk pens are skipped, and the first pen that allows the type wins.
Ref<MilkPen> DairyCowEmployeeManager::GetPenFor(AnimalType type) const {
	for (const Ref<PenZone>& zone : PensManager::instance->allPens)
		if (const Ref<MilkPen> pen = zone.As<MilkPen>(); pen && pen->IsAnimalRelevantToPen(type))
			return pen;
	return none;
}

Ref<MilkingStationData> DairyCowEmployeeManager::GetStationByIndex(int index, Ref<DairyCowEmployee> worker) const {
	return worker->assignedPen ? worker->assignedPen->GetStationById(index) : none;
}

EmployeeType DairyCowEmployeeManager::GetEmployeeTypeForAnimal(AnimalType type) const {
	if (type == AnimalType::Goat)
		return EmployeeType::DairyGoatCaretaker;
	// A type other than cow or goat is logged and then handled like a cow.
	if (type != AnimalType::Cow)
		LogWarning("No EmployeeType mapping for AnimalType.{0}", ToText(type));
	return EmployeeType::DairyCowCaretaker;
}

// ---- giving out work

// Gives the worker the next job: the animal at his own station, a bottle, or an animal at a station that has no worker.
void DairyCowEmployeeManager::AssignWorkToEmployee(Ref<DairyCowEmployee> worker) {
	const Ref<MilkingStationData> own = GetStationByIndex(worker->savableData->workPointIndex, worker);
	if ((own && worker->AssignToMilkingStation(own)) || worker->TryAssignBottleWork() || !worker->assignedPen)
		return;
	// Stations with a worker of their own are left to him; this worker takes the first of the
	// others that accepts him.
	for (const Ref<MilkingStationData>& station : worker->assignedPen->milkingStations)
		if (!station->cowEmployee && worker->AssignToMilkingStation(station))
			return;
}

Ref<DairyCowEmployee> DairyCowEmployeeManager::GetFreeEmployee(AnimalType type) const {
	// The list is in hiring order, so the free worker who was hired first is chosen.
	const auto free = std::find_if(employees.begin(), employees.end(),
		[=](const Ref<DairyCowEmployee>& worker) { return worker && worker->acceptedAnimalType == type && worker->IsFree(); });
	return free == employees.end() ? none : *free;
}

void DairyCowEmployeeManager::RequestEmployeeForStation(Ref<MilkingStationData> station) {
	IfThere(GetFreeEmployee(station->acceptedAnimalType))->AssignToMilkingStation(station);
}
