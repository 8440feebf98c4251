#pragma once

// Something that only one worker at a time can use.
class Reservable {
public:
	int reservedBy = 0; // the worker's number; 0: nobody

	virtual ~Reservable() = default;
	virtual bool TryReserve(int worker) {
		if (!IsFree())
			return false;
		reservedBy = worker;
		return true;
	}
	virtual void ReleaseReservation() { reservedBy = 0; }
	bool IsReserved() const { return reservedBy != 0; }
	bool IsFree() const { return !IsReserved() && !IsInUse(); }
	bool IsReservedBy(int worker) const { return reservedBy == worker; }

protected:
	virtual bool IsInUse() const { return false; } // true: no worker can reserve it now, for example because the player carries it
};
