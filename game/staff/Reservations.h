#pragma once
#include "engine/core/Action.h"

// Something that one worker at a time takes for his work.
class Reservable {
public:
	int reservedBy = 0; // a worker's number; 0: nobody's

	virtual ~Reservable() = default;
	virtual bool TryReserve(int worker) {
		if (IsReserved() || IsInUse())
			return false;
		reservedBy = worker;
		return true;
	}
	virtual void ReleaseReservation() { reservedBy = 0; }
	bool IsReserved() const { return reservedBy != 0; }
	bool IsReservedBy(int worker) const { return reservedBy == worker; }

protected:
	virtual bool IsInUse() const { return false; } // by the player, or on its way
};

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
