#pragma once
#include "game/staff/Employee.h"

class Till;

// Serves a till while the player is away: scans one thing after another and takes the money. Steps aside when the player comes
// behind the counter, and returns when he leaves. The till is what his Workplace names.
class TillCashier : public Employee {
public:
	std::string FIELD(employeeName) = "Cashier";
	std::string FIELD(waitingText) = "The cashier starts working after tutorial";

	void OnSpawn(Shared<EmployeeSavableData> data, Shared<DepartmentsWorkPlace> workPlace, float servingTime, float managerCommunicationDelay) override;
	void OnHoverItems() override;

	void UponEmployeeRest() { GoToRest(); }
	void UponEmployeeLeave() { ChangeEmployeeState(Employeestate::Leaving); }
	void OnLeaveCounter() { GoToWork(); }
	void ResetCashierState();

protected:
	virtual bool MayServe() { return true; } // the customer who is there
	void LookForWork() override;
	void Serve() override;

private:
	void OnPlayerServes(bool serves);

	Ref<Till> till;
};
