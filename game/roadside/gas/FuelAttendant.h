#pragma once
#include "game/staff/Employee.h"

class FuelMachine;

// Fills up the cars of one pump: nozzle into the car, pump on and off, nozzle back. The player may do any of these steps instead, so the
// attendant chooses the next one anew each time, and reserves the nozzle only while holding it.
class FuelAttendant : public Employee {
public:
	Ref<SceneObject> FIELD(fuelNozelPoint); // the place of the nozzle in the attendant's hand

	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;

protected:
	void LookForWork() override;
	Routine Job() override;
	void OnJobEnd() override;

private:
	Ref<FuelMachine> OwnMachine() const;
	Ref<SceneObject> NextStand() const; // returns where the next step is to be done; none: no car waits, or the player has the nozzle
	Routine ReachOutAt(Ref<SceneObject> stand);
	Routine RunPump();
	void StopWatchedPump();

	bool isWatchingPump = false; // the attendant stands at the running pump, and stops it at the end of duty, also if the player has started it
};
