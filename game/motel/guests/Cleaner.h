#pragma once
#include "game/staff/Employee.h"

class Room;

// Cleans the motel's dirty rooms, one after the other, on both floors, and waits before the motel when there is none.
class Cleaner : public Employee {
public:
	void OnEveryFrame() override;
	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;

protected:
	void LookForWork() override;
	void Serve() override;
	Routine Job() override;
	void OnStuck() override;

private:
	void UpdateNotice();

	Ref<Room> dirtyRoom; // the room that this cleaner has reserved
	bool isInRoom = false, isWalledIn = false; // isWalledIn: furniture blocks the way to the next corner
};
