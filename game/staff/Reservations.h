#pragma once
#include "engine/core/Action.h"
#include "game/business/furniture/Reservable.h"

// The things that a worker has reserved for a piece of work, such as an egg, a crate, a rack or a place to stand, so that nobody else takes
// them. The worker releases all of them at once: when the work ends, when it leaves, and when it is destroyed.
class Reservations {
public:
	const int owner = ++lastOwner; // the number by which reserved things know their owner

	Reservations() = default;
	Reservations(const Reservations&) {} // a copy starts without reservations
	~Reservations() { ReleaseAll(); }

	// Reserves a thing that is Reservable. Returns false if somebody else has reserved it.
	template<class Thing>
	bool Take(Ref<Thing> thing) {
		if (!thing->TryReserve(owner))
			return false;
		Add({thing, &Thing::ReleaseReservation});
		return true;
	}
	// Adds a reservation of any other kind. `release` gives it back, such as {rack, &CustomerRack::OnStockerFreeRack}.
	void Add(Action<> release) { releases.push_back(release); }

	void ReleaseAll() {
		for (const Action<>& release : std::exchange(releases, {}))
			release();
	}
	bool IsEmpty() const { return releases.empty(); }

private:
	static inline int lastOwner = 0;
	std::vector<Action<>> releases;
};
