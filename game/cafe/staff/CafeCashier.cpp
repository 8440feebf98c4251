#include "game/cafe/staff/CafeCashier.h"

#include "engine/core/Register.h"
#include "game/business/Desk.h"
#include "game/cafe/service/CafeCustomer.h"
#include "game/cafe/service/CafeCustomerManager.h"

REGISTER(CafeCashier)

void CafeCashier::OnSpawn(Shared<EmployeeSavableData> data, Shared<DepartmentsWorkPlace> workPlace, float servingTime, float managerCommunicationDelay) {
	Employee::OnSpawn(data, workPlace, servingTime, managerCommunicationDelay);
	desk = workPlace->place->Find<Desk>();
	desk->counterCamScript->onPlayerServes.Subscribe({this, &CafeCashier::OnPlayerServes});
}

void CafeCashier::OnPlayerServes(bool serves) {
	if (IsOnDuty())
		serves ? GoToRest() : GoToWork();
}

void CafeCashier::LookForWork() {
	if (desk->counterCamScript->IsServing()) {
		GoToRest(); // the player was there first
	} else if (CafeCustomerManager::instance->WhyNotAccept().empty()) {
		ChangeEmployeeState(Employeestate::Serving);
		servingTimer = servingTime;
		SetWorkerToWorking();
	}
}

void CafeCashier::Serve() {
	servingTimer -= FrameTime();
	if (servingTimer > 0)
		return;
	if (CafeCustomerManager::instance->WhyNotAccept().empty())
		CafeCustomerManager::instance->OnAcceptCustomerInQueue(false);
	ChangeEmployeeState(Employeestate::Waiting);
	SetWorkerToIdle();
}
