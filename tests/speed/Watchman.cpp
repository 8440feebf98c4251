/*
 * Goes over the customers, vehicles and hired workers of the scene and prints whoever has stayed
 * in one place beyond a limit. Each look clears the marks of the known entries, sets them again
 * for whoever is found, and moves the unmarked ones into the tally that Tell empties. The time of
 * standing is kept between looks in one entry per object, so a standstill is noticed only at the
 * next look.
 */
#include "tests/speed/Watchman.h"

#include "engine/core/Time.h"
#include "game/business/cars/RoadVehicle.h"
#include "game/business/cars/VisitorCar.h"
#include "game/business/customers/Customers.h"
#include "game/staff/DeskWorker.h"
#include "game/staff/EmployeeManager.h"

#include <cstdio>

static constexpr double longestRest = 300, longestAtCounter = 120; // seconds
static constexpr double longestStay = 900;                         // in a room of the motel, and parked before it

void Watchman::Look() {
	for (auto& [thing, known] : seen)
		known.isHere = false;
	for (const Ref<Customers>& person : Scene()->FindAllBelow<Customers>()) {
		const bool isAtCounter = person->visit == Customers::Visit::AtCounter, isResident = person->visit == Customers::Visit::Errand;
		const double patience = !person->Object()->IsActiveInScene() ? 0 : isAtCounter ? longestAtCounter : isResident ? longestStay : longestRest; // inactive people may wait for long
		Look(*person, Format("visit {0}", int(person->visit)), patience);
	}
	for (const Ref<RoadVehicle>& car : Scene()->FindAllBelow<RoadVehicle>())
		Look(*car, car->isDriving ? "driving" : "standing", car->isDriving || !car.As<VisitorCar>() ? longestRest : longestStay);
	for (const Ref<SceneObject>& object : EmployeeManager::instance->spawnedEmployees) {
		const Ref<Employee> worker = object->Find<Employee>();
		const bool mayStand = worker->employeestate == Employeestate::Waiting || worker.As<DeskWorker>();
		Look(*worker, Format("state {0}", int(worker->employeestate)), mayStand ? 0 : longestRest);
	}
	std::erase_if(seen, [this](const auto& entry) {
		if (!entry.second.isHere)
			gone[entry.second.kind]++;
		return !entry.second.isHere;
	});
}

std::string Watchman::Tell() {
	std::string line;
	for (const auto& [kind, count] : std::exchange(gone, {}))
		line += Format(" {0} {1}", count, kind);
	return line;
}

void Watchman::Look(Behaviour& who, const std::string& state, double patience) {
	const Vec3 place = who.Object()->Position();
	Seen& last = seen.try_emplace(who.Object(), Seen{ReadableName(typeid(who)), place, GameTime()}).first->second;
	last.isHere = true;
	// The distance is taken from the stored place, not from the last look, so slow creeping adds
	// up until it passes 0.3 and restarts the time. The new entry has isReported false again, so
	// whoever gets stuck a second time is counted a second time.
	if (patience == 0 || Distance(place, last.place) > 0.3f)
		last = {last.kind, place, GameTime()};
	// The time counts from the last move, not from a change of state: a visitor who has rested for
	// 200 seconds and is then at the counter on the same spot is over the limit of 120 at once.
	if (GameTime() - last.time <= patience || last.isReported)
		return;
	last.isReported = true;
	stuck++;
	std::printf("  %s, %s, has stood at %.1f %.1f %.1f since %.0f\n", who.Title().c_str(), state.c_str(), place.x, place.y, place.z, last.time);
}
