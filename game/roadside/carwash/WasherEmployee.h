#pragma once
#include "game/staff/Employee.h"

class CarWasherVehicle;
class CarWashShed;

// Washes the cars of one shed with its gun: once around the car, and the gun back on its stand.
class WasherEmployee : public Employee {
public:
	Ref<SceneObject> FIELD(gunPickPos); // the place of the gun in the worker's hand

	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;

protected:
	void LookForWork() override;
	Routine Job() override;
	void OnJobEnd() override;

private:
	Ref<CarWashShed> Shed() const;
	Routine ReachOutAtGun();

	Ref<CarWasherVehicle> servingVehicle;
};
