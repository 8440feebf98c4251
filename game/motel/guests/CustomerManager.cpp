/*
 * Brings guests to the motel by car and puts them in a queue. TrySpawnCustomer reserves the trip:
 * it needs a free bay and a queue, then sends a car whose parking starts LetOut, which hands over
 * to SpawnGuest. RestoreGuests takes a shorter path for guests who already have a room: their cars
 * stand parked at once and no queue is involved. Guests and cars are known by their indices in
 * availableCustomers and availableCars, which is what a room's record holds.
 */
#include "game/motel/guests/CustomerManager.h"

#include "engine/core/Register.h"
#include "engine/data/Preferences.h"
#include "game/business/cars/VisitorCar.h"
#include "game/motel/guests/CustomerMovement.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/motel/rooms/RoomSaveable.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"

REGISTER(CustomerManager)

static constexpr float secondsInCar = 1, secondsUntilNextTry = 0.5f;
static constexpr const char* servedKey = "CustomerServed";

// Each child of ways is one route, and that child's children are its points. There must be at
// least one route.
static std::vector<Ref<SceneObject>> RandomWay(const Ref<SceneObject>& ways) {
	return ways->Child(RandomInt(0, ways->ChildCount()))->Children();
}

// Returns the index if the list has it, else the last one: an old save may name an entry that no longer exists.
template<class T>
static int IndexOrLast(int index, const std::vector<T>& list) {
	// With five entries, both 7 and -1 give 4. An empty list gives -1, which callers can't use as
	// an index.
	return index >= 0 && index < int(list.size()) ? index : int(list.size()) - 1;
}

// ---- guests arrive

Ref<VisitorCar> CustomerManager::SpawnCar(int look) {
	const Ref<SceneObject> car = Spawn(availableCars.at(std::size_t(look)));
	car->Activate();
	// The way out is chosen here, so new and restored cars alike have one.
	car->Find<VisitorCar>()->wayOut = RandomWay(exitRoutePoints);
	return car->Find<VisitorCar>();
}

// Sends a guest by car. The very first car starts near the motel, since the player waits for its guest.
bool CustomerManager::TrySpawnCustomer() {
	// Nothing is spawned unless a bay is free and a queue can be found now; the caller gets false
	// and may try again.
	const int bay = parkingPoints->GetEmptyCounterPoint();
	if (bay < 0 || !FindQueue(queues))
		return false;
	std::vector<Ref<SceneObject>> way = RandomWay(vehicleRoutePoints);
	// Both totals are still zero while the first guest awaits an answer, so the bay is checked
	// too, or cars sent meanwhile to other bays would also start close by. The way is a copy, so
	// erasing its first point leaves the route as it was.
	if (bay == 0 && totalAllotedCustomers + totalDeclinedCustomers == 0)
		way.erase(way.begin());
	const Ref<VisitorCar> car = SpawnCar(nextCar);
	// Subscribes before the car sets off. The guest and the look are copied, because nextGuest and
	// nextCar move on below, long before the car has parked.
	car->onParked.Subscribe({this, [this, car, guest = nextGuest, look = nextCar] { LetOut(car, guest, look); }});
	car->Visit(parkingPoints, bay, way);
	// Guests and cars take turns separately: with three guests and two cars, the same pair comes
	// back after six visits.
	nextGuest = (nextGuest + 1) % int(availableCustomers.size());
	nextCar = (nextCar + 1) % int(availableCars.size());
	return true;
}

Routine CustomerManager::LetOut(Ref<VisitorCar> car, int guest, int look) {
	Await(Seconds(secondsInCar));
	// A queue was found when the car set off, but it may have filled up during the drive, so the
	// guest stays in the car until there is one again.
	while (!FindQueue(queues))
		Await(Seconds(secondsUntilNextTry));
	SpawnGuest(car, guest, look, FindQueue(queues));
}

Ref<CustomerMovement> CustomerManager::SpawnGuest(Ref<VisitorCar> car, int guest, int look, Ref<CounterQueue> queue) {
	// Set before SpawnCustomer, so that the car's own point is the only place to appear.
	customerSpawnPoints = {car->customerSpawnPoint};
	const Ref<CustomerMovement> customer = SpawnCustomer(queue, guest)->Find<CustomerMovement>();
	customer->customerIndex = guest;
	customer->vehicleIndex = look;
	customer->customerVehicle = car;
	car->LetOut(customer);
	return customer;
}

void CustomerManager::RestoreGuests() {
	for (const Ref<Room>& room : RoomManager::instance->rooms) {
		if (room->Status() != RoomStatus::Occopied)
			continue;
		const RoomSaveable& record = *room->roomSaveable;
		int bay = IndexOrLast(record.parkingIndex, parkingPoints->places);
		// The saved bay may already hold a car, for instance when two records end up at the same
		// last bay; then any free one will do.
		if (parkingPoints->places[std::size_t(bay)].queCustomerRef)
			bay = parkingPoints->GetEmptyCounterPoint();
		if (bay < 0)
			continue; // no free bay for the car; the room ends the stay without the guest
		const int look = IndexOrLast(record.vehicleIndex, availableCars);
		const Ref<VisitorCar> car = SpawnCar(look);
		// The car doesn't drive in, so onParked isn't used, and the guest is spawned directly
		// below with no queue.
		car->StandParked(parkingPoints, bay, RandomWay(vehicleRoutePoints));
		SpawnGuest(car, IndexOrLast(record.customerIndex, availableCustomers), look, none)->SpawnSavedCustomer(room);
	}
}

// ---- at the reception

Ref<CustomerMovement> CustomerManager::GetCustomerAtCounter() const {
	return CustomerAtCounter<CustomerMovement>(*queues.at(0));
}

void CustomerManager::OnAllotRoom() {
	ReportEveryTenth("CusServe_{0}", totalAllotedCustomers, "served");
	// Only an allotted room sets this; declining a guest leaves it alone. IsCustomerServed reads
	// it, and takes a missing entry as not served.
	SetPreference(servedKey, 1);
}

bool CustomerManager::IsCustomerServed() { return GetPreference(servedKey, 0) == 1; }

void CustomerManager::OnDeclineRoom() {
	ReportEveryTenth("CusDcline_{0}", totalDeclinedCustomers, "declined");
}
