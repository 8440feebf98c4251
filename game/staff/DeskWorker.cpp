/*
 * Lets a worker and the player take turns at one desk. OnSpawn links the worker with the desk's
 * CounterCamera, whose event sends the worker to rest or back to work. In between, LookForWork
 * starts serving when a customer is there, and Serve calls ServeNext at intervals until it returns
 * false.
 */
#include "game/staff/DeskWorker.h"

#include "engine/core/Register.h"
#include "game/business/counter/Desk.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(DeskWorker)

void DeskWorker::OnSpawn(Shared<EmployeeSavableData> data, Shared<DepartmentsWorkPlace> workPlace, float servingTime, float managerCommunicationDelay) {
	Employee::OnSpawn(data, workPlace, servingTime, managerCommunicationDelay);
	// Must run while `camera` still names the old desk; otherwise that desk would keep its
	// subscription and its link to this worker.
	LeaveDesk(); // if the worker has been moved from another one
	camera = workPlace->place ? workPlace->place->FindBelow<CounterCamera>() : none;
	if (camera) {
		camera->onPlayerServes.Subscribe({this, &DeskWorker::OnPlayerServes});
		camera->worker = this;
	}
}

void DeskWorker::LeaveDesk() {
	if (!camera)
		return;
	camera->onPlayerServes.Unsubscribe(this);
	camera->worker = none;
	camera = none;
}

// Returns the desk at which the worker serves, or none. A tap on the worker acts on that desk.
Ref<Desk> DeskWorker::ServedDesk() const {
	const bool isAtWork = employeestate == Employeestate::Waiting || employeestate == Employeestate::Serving;
	return camera && isAtWork ? camera->Object()->FindAbove<Desk>() : none;
}

void DeskWorker::OnHoverItems() {
	Employee::OnHoverItems();
	if (ServedDesk() && GameController::instance->AreHandsFree())
		OfferAction();
}

void DeskWorker::OnInteract() {
	IfThere(ServedDesk())->OnInteract();
}

void DeskWorker::OnPlayerServes(bool serves) {
	if (!IsOnDuty())
		return;
	if (serves)
		GoToRest();
	else
		GoToWork();
}

void DeskWorker::BackToWaiting() {
	employeestate = Employeestate::Waiting;
	SetWorkerToIdle();
}

void DeskWorker::LookForWork() {
	// Covers a player who was there before the worker arrived. GoToRest changes the state, so the
	// next check returns.
	if (camera && camera->IsServing())
		GoToRest(); // the player already serves here
	if (employeestate != Employeestate::Waiting || !HasCustomerToServe())
		return;
	employeestate = Employeestate::Serving;
	// The first ServeNext comes only after a full servingTime.
	servingTimer = servingTime;
	SetWorkerToWorking();
}

void DeskWorker::Serve() {
	servingTimer -= FrameTime();
	if (servingTimer > 0)
		return;
	servingTimer = servingTime;
	if (!ServeNext())
		BackToWaiting();
}
