#pragma once
#include "game/staff/Employee.h"

class CounterCamera;
class Desk;

// Serves at a desk or a till while the player is away. Steps aside when the player comes behind it, and returns when the player leaves.
// The worker's Workplace names the desk, which has a CounterCamera. Derived classes override HasCustomerToServe and ServeNext.
class DeskWorker : public Employee {
public:
	void OnHoverItems() override;
	void OnInteract() override;
	void OnSpawn(Shared<EmployeeSavableData> data, Shared<DepartmentsWorkPlace> workPlace, float servingTime, float managerCommunicationDelay) override;
	void OnDutyEnded() override { LeaveDesk(); }

	void UponEmployeeRest() { GoToRest(); }
	void UponEmployeeLeave() { ChangeEmployeeState(Employeestate::Leaving); }
	void OnLeaveCounter() { GoToWork(); }

protected:
	virtual bool HasCustomerToServe() = 0;
	virtual bool ServeNext() = 0; // called every servingTime seconds; true: the same customer needs more
	void BackToWaiting();
	void LookForWork() override;
	void Serve() override;

private:
	void OnPlayerServes(bool serves);
	void LeaveDesk();
	Ref<Desk> ServedDesk() const; // none: the worker isn't at work, or the player can't serve there

	Ref<CounterCamera> camera; // none: the player can't serve here
};
