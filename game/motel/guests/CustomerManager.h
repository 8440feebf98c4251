#pragma once
#include "game/business/customers/Arrivals.h"

class CustomerMovement;
class VisitorCar;

// Brings guests to the motel while it is open. Each comes by car, and sets out only when a parking bay and a place in the queue
// are free. If the queue is full on arrival, the guest waits in the car.
class CustomerManager : public Arrivals {
public:
	static inline Ref<CustomerManager> instance;

	std::vector<Ref<SceneObject>> FIELD(availableCars);
	Ref<CounterQueue> FIELD(parkingPoints);
	Ref<SceneObject> FIELD(vehicleRoutePoints); // each child is a way to the bays
	Ref<SceneObject> FIELD(exitRoutePoints);    // each child is a way from the bays

	int totalAllotedCustomers = 0, totalDeclinedCustomers = 0; // since the map was opened

	void OnCreated() override { instance = this; }

	void RestoreGuests(); // after a restart, puts guests back into the rooms in which they stayed
	Ref<CustomerMovement> GetCustomerAtCounter() const;
	void OnAllotRoom();
	void OnDeclineRoom(); // call when the player has sent a guest away
	static bool IsCustomerServed(); // true once any guest has got a room

protected:
	bool TrySpawnCustomer() override;

private:
	Ref<VisitorCar> SpawnCar(int look);
	Ref<CustomerMovement> SpawnGuest(Ref<VisitorCar> car, int guest, int look, Ref<CounterQueue> queue);
	Routine LetOut(Ref<VisitorCar> car, int guest, int look);

	int nextGuest = 0, nextCar = 0;
};
