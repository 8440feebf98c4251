#pragma once
#include "game/business/customers/Arrivals.h"

class CustomerMovement;
class VisitorCar;

// Brings guests to the motel while it is open. Each comes by car from one side of the road; he sets out only when a bay and a
// place in the queue are free, and waits in his car when the queue is full by then.
class CustomerManager : public Arrivals {
public:
	static inline Ref<CustomerManager> instance;

	std::vector<Ref<SceneObject>> FIELD(availableCars);
	Ref<CounterQueue> FIELD(parkingPoints);
	Ref<SceneObject> FIELD(vehicleRoutePoints); // each child is a way to the bays
	Ref<SceneObject> FIELD(exitRoutePoints);    // and each of these one from there

	int totalAllotedCustomers = 0, totalDeclinedCustomers = 0; // since the map was opened

	void OnCreated() override { instance = this; }

	void RestoreGuests(); // who stayed in a room when the game ended
	Ref<CustomerMovement> GetCustomerAtCounter() const;
	void OnAllotRoom();
	void OnDeclineRoom(); // by the player
	static bool IsCustomerServed(); // ever

protected:
	bool TrySpawnCustomer() override;

private:
	Ref<VisitorCar> SpawnCar(int look);
	Ref<CustomerMovement> SpawnGuest(Ref<VisitorCar> car, int guest, int look, Ref<CounterQueue> queue);
	Routine LetOut(Ref<VisitorCar> car, int guest, int look);

	int nextGuest = 0, nextCar = 0;
};
