/*
 * Keeps track of who holds which place in a line and moves customers forward when one leaves.
 * Occupy reserves a place and sends the customer there, so a place counts as taken before anyone
 * stands on it. While a MoveUp routine runs, GetEmptyCounterPoint reports no room, so that
 * newcomers can't take a place meant for those behind.
 */
#include "game/business/customers/CounterQueue.h"

#include "engine/core/Register.h"

#include <algorithm>

REGISTER(CounterQueue)

void CounterQueue::OnCreated() {
	for (const Ref<SceneObject>& point : Object()->Children())
		places.push_back({point, none});
}

int CounterQueue::GetEmptyCounterPoint() const {
	const bool isMoving = std::ranges::any_of(moves, &Routine::IsRunning);
	for (std::size_t i = 0; i < places.size() && !isMoving; i++)
		if (!places[i].queCustomerRef)
			return int(i);
	return -1;
}

void CounterQueue::Occupy(int place, Ref<SceneObject> customer) {
	CounterPoint& point = places.at(std::size_t(place));
	point.queCustomerRef = customer;
	IfThere(customer->Find<IQueuing>())->UpdateEnqueueCustomerTarget(place, point.queuePoint);
}

void CounterQueue::Release(Ref<SceneObject> customer) {
	for (CounterPoint& point : places)
		if (point.queCustomerRef == customer)
			point.queCustomerRef = none;
}

Ref<SceneObject> CounterQueue::First() const {
	return places.empty() ? none : places[0].queCustomerRef;
}

void CounterQueue::OnRemoveCustomerFromQueue(int place) {
	places.at(std::size_t(place)).queCustomerRef = none;
	std::erase_if(moves, [](const Routine& move) { return !move.IsRunning(); });
	moves.push_back(MoveUp(place)); // several may run: the next customer may leave before all have moved up
}

Routine CounterQueue::MoveUp(int vacancy) {
	for (int i = vacancy + 1; i < int(places.size()); i++) {
		if (secondsBetween > 0)
			Await(Seconds(secondsBetween));
		if (const Ref<SceneObject> customer = std::exchange(places[std::size_t(i)].queCustomerRef, none)) {
			Occupy(vacancy, customer);
			// With place 0 vacated, 1 empty and customers at 2 and 3, the first goes to 0. The
			// second goes to 1 if gaps close, else to 2.
			vacancy = closesGaps ? vacancy + 1 : i;
		}
	}
}
