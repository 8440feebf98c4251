#pragma once
#include "game/staff/Employee.h"

class CarWashShed;

// Pulls the lever of the washing machine for each car.
class CarWashOperator : public Employee {
public:
	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;

protected:
	void LookForWork() override;
	Routine Job() override;

private:
	Ref<CarWashShed> Shed() const;
};
