#pragma once
#include "game/staff/Employee.h"

class Desk;

// Takes the guests' orders while the player is away.
class CafeCashier : public Employee {
public:
	std::string FIELD(employeeName) = "Cafe Cashier";

	void OnSpawn(Shared<EmployeeSavableData> data, Shared<DepartmentsWorkPlace> workPlace, float servingTime, float managerCommunicationDelay) override;
	void OnHoverItems() override { ShowName(employeeName, ""); }

protected:
	void LookForWork() override;
	void Serve() override;

private:
	void OnPlayerServes(bool serves);
	Ref<Desk> desk;
};
