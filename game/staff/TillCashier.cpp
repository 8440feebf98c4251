#include "game/staff/TillCashier.h"

#include "engine/core/Register.h"
#include "game/business/Till.h"

REGISTER(TillCashier)

void TillCashier::OnSpawn(Shared<EmployeeSavableData> data, Shared<DepartmentsWorkPlace> workPlace, float servingTime, float managerCommunicationDelay) {
	Employee::OnSpawn(data, workPlace, servingTime, managerCommunicationDelay);
	if (till) // it was moved from there
		till->counterCamScript->onPlayerServes.Unsubscribe(this);
	till = workPlace->place->Find<Till>();
	till->counterCamScript->onPlayerServes.Subscribe({this, &TillCashier::OnPlayerServes});
}

void TillCashier::OnPlayerServes(bool serves) {
	if (!IsOnDuty())
		return;
	if (serves)
		GoToRest();
	else
		GoToWork();
}

void TillCashier::ResetCashierState() {
	employeestate = Employeestate::Waiting;
	SetWorkerToIdle();
}

// ---- serving

void TillCashier::LookForWork() {
	if (till->counterCamScript->IsServing())
		GoToRest(); // the player was there first
	if (!till->customer || employeestate != Employeestate::Waiting)
		return;
	employeestate = Employeestate::Serving;
	servingTimer = servingTime;
	SetWorkerToWorking();
}

// One thing after another, and then the money.
void TillCashier::Serve() {
	servingTimer -= FrameTime();
	if (servingTimer > 0)
		return;
	servingTimer = servingTime;
	if (!MayServe() || !till->OnCashierInteract() || !till->customer)
		ResetCashierState();
}

// ---- looked at

void TillCashier::OnHoverItems() { ShowName(employeeName, waitingText); }
