/*
 * Counts down to the next customer and, when the time is up, looks for an active queue with room.
 * If there is one, a copy of the next template appears at a spawn point, gets its place in the
 * queue and begins its visit; otherwise another try follows after retryDelay. Customers report
 * back through UpdateCustomersInWait when they begin and cease to wait.
 */
#include "game/business/customers/Arrivals.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/business/EarningBoost.h"
#include "game/business/customers/CounterQueue.h"
#include "game/business/customers/Customers.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(Arrivals)

void Arrivals::Open(bool open, float firstAfter) {
	startSpawning = open;
	spawningTimer = firstAfter;
}

void Arrivals::OnEveryFrame() {
	if (!startSpawning || !GameController::instance->gameStarted)
		return;
	spawningTimer -= FrameTime();
	if (spawningTimer < 0)
		spawningTimer = TrySpawnCustomer() ? SecondsUntilNext() : retryDelay;
}

float Arrivals::SecondsUntilNext() const {
	const auto open = std::ranges::count_if(queues, [](const Ref<CounterQueue>& queue) { return queue->Object()->IsActiveInScene(); });
	// With a delay of 10 and a spread of 2, the wait is 8 to 12 seconds, or 4 to 6 with two open
	// queues. TrySpawnCustomer has just found an active queue, so the divisor isn't 0.
	return std::max(0.f, (appproxCustomerSpawnDelay + RandomFloat(-spread, spread)) / float(oneForEachQueue ? open : 1));
}

bool Arrivals::TrySpawnCustomer() {
	const Ref<CounterQueue> queue = FindQueue(queues);
	return queue && SpawnCustomer(queue);
}

Ref<CounterQueue> Arrivals::FindQueue(const std::vector<Ref<CounterQueue>>& queues) {
	// Earlier queues in the list fill up first.
	for (const Ref<CounterQueue>& queue : queues)
		if (queue->Object()->IsActiveInScene() && queue->GetEmptyCounterPoint() >= 0)
			return queue;
	return none;
}

Ref<SceneObject> Arrivals::SpawnCustomer(Ref<CounterQueue> queue, int look) {
	const int points = int(customerSpawnPoints.size());
	const Ref<SceneObject> original = availableCustomers.at(std::size_t(look < 0 ? spawnedCustomerIndex : look));
	const Ref<SceneObject> point = customerSpawnPoints.at(std::size_t(comeFromAnywhere ? RandomInt(0, points) : spawnPointIndex));
	// A look chosen by the caller doesn't use up a turn.
	if (look < 0)
		spawnedCustomerIndex = (spawnedCustomerIndex + 1) % int(availableCustomers.size());
	spawnPointIndex = (spawnPointIndex + 1) % points;

	const Ref<SceneObject> object = Spawn(original, point->Position(), point->Rotation());
	object->Activate();
	std::erase(activeCustomers, Ref<SceneObject>()); // customers who are gone
	activeCustomers.push_back(object);
	const Ref<Customers> customer = object->Find<Customers>();
	if (customer) {
		customer->arrivals = this;
		customer->spawnPoint = point;
		customer->queue = queue;
	}
	if (queue) {
		// Occupy comes before BeginVisit because it tells the customer the point to walk to. The
		// queue must have a free place: -1 would make Occupy throw.
		queue->Occupy(queue->GetEmptyCounterPoint(), object);
		IfThere(customer)->BeginVisit();
	}
	return object;
}

Ref<SceneObject> Arrivals::ExitPoint() const {
	return AnyOf(customerExitPoints);
}

void Arrivals::UpdateCustomersInWait(int change) {
	customersInWaiting = std::max(0, customersInWaiting + change);
	int everywhere = 0; // the screen shows one number for all businesses
	for (const Ref<Arrivals>& business : Scene()->FindAllBelow<Arrivals>())
		everywhere += business->customersInWaiting;
	UIController::instance->UpdateBusinessAlertText(everywhere, BusinessCustomerType::Farm);
}
