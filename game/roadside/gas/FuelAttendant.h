#pragma once
#include "game/staff/Employee.h"

class FuelMachine;

// Fills up the cars of one pump: nozzle into the car, pump on and off, nozzle back.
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
	Routine ReachOutAt(Ref<SceneObject> stand);
};
