#pragma once
#include "game/staff/Employee.h"

class CounterCamera;
class Desk;

// Serves at a desk or a till while the player is away. Steps aside when the player comes behind it, and returns when he leaves.
// Its Workplace names the desk, which has a CounterCamera. A trade says who is there, and what it does with him.
class DeskWorker : public Employee {
public:
	void OnHoverItems() override;
	void OnInteract() override;
	void OnSpawn(Shared<EmployeeSavableData> data, Shared<DepartmentsWorkPlace> workPlace, float servingTime, float managerCommunicationDelay) override;

	void UponEmployeeRest() { GoToRest(); }
	void UponEmployeeLeave() { ChangeEmployeeState(Employeestate::Leaving); }
	void OnLeaveCounter() { GoToWork(); }

protected:
	virtual bool IsSomebodyThere() = 0;
	virtual bool ServeNext() = 0; // each servingTime; true: he isn't done with him
	void BackToWaiting();
	void LookForWork() override;
	void Serve() override;

private:
	void OnPlayerServes(bool serves);
	Ref<Desk> DeskBeforeHim() const; // none: he isn't at it

	Ref<CounterCamera> camera; // none: the player can't serve here
};
