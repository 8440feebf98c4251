#pragma once
#include "engine/core/Action.h"
#include "game/business/furniture/Reservable.h"

// What somebody has taken for a piece of work, so that nobody else does: an egg, a crate, a rack, a place to stand.
// Whoever owns them lets go of all at once: when the work is done or can't be, when he leaves, and when he ends.
class Reservations {
public:
	const int owner = ++lastOwner; // things remember it

	Reservations() = default;
	Reservations(const Reservations&) {} // a copy has taken nothing
	~Reservations() { ReleaseAll(); }

	// Something Reservable. False: somebody else has it.
	template<class Thing>
	bool Take(Ref<Thing> thing) {
		if (!thing->TryReserve(owner))
			return false;
		Add({thing, &Thing::ReleaseReservation});
		return true;
	}
	// Anything else that was taken: {rack, &CustomerRack::OnStockerFreeRack} gives it back.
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
