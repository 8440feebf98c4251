/*
 * Keeps the row of a hired worker up to date, and removes it once the worker leaves, is gone or
 * has no time left. Firing starts with OnFirePressed, which hands the row to EmployeesUIManager
 * for confirmation; a confirmed request comes back to OnFireEmployee. While isInitialized is
 * false, the row neither updates nor counts as a row of its page.
 */
#include "game/staff/ui/EmployeeUIBtn.h"

#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/DutyTime.h"
#include "game/staff/Employee.h"
#include "game/staff/ui/EmployeesUIManager.h"
#include "game/ui/Hud.h"

REGISTER(EmployeeUIBtn)

void EmployeeUIBtn::InitializeEmployeeBtn(Ref<SceneObject> worker, Shared<EmployeeData> data, int panelIndex) {
	FindWidgets(*this);
	Object()->name = data->Name();
	employeeRef = worker;
	deptPanelIndex = panelIndex;
	ShowLocalized(employeeHeading, data->Name());
	ShowLocalized(tagText, data->employeeTag);
	employeeTagImg->Show(data->tagSprite);
	employeeDisplayImg->Show(SpriteName{worker->Find<Model>()->model.name}); // a portrait of this very worker
	fireBtn->Activate(!worker->Find<Employee>()->savableData->isPermanent);
	isInitialized = true;
}

void EmployeeUIBtn::OnEveryFrame() {
	if (!isInitialized)
		return;
	const Ref<Employee> worker = employeeRef ? employeeRef->Find<Employee>() : none;
	const bool isHired = worker && worker->employeestate != Employeestate::Leaving; // a leaving worker may still be on the way to the road
	// Tested before the time, because a permanent worker has a remDutyTime of -1 and would lose
	// the row below.
	if (isHired && worker->savableData->isPermanent)
		ShowLocalized(remTimeText, "Hired Permanently");
	else if (isHired && worker->savableData->remDutyTime > 0)
		ShowLocalized(remTimeText, "Remaining Time: " + DutyTime(worker->savableData->remDutyTime));
	else
		RemoveBtn();
}

void EmployeeUIBtn::RemoveBtn() {
	// Must be cleared before SetContainerLength, which counts initialized rows. For the last row
	// it then finds 0 and shows the note.
	isInitialized = false;
	EmployeesUIManager::instance->SetContainerLength(deptPanelIndex);
	Destroy(Object());
}

void EmployeeUIBtn::OnFirePressed() { EmployeesUIManager::instance->EnableConfirmationPanel(Object()); }

void EmployeeUIBtn::OnFireEmployee() {
	// The worker may have gone while the confirmation was open.
	const Ref<Employee> worker = employeeRef ? employeeRef->Find<Employee>() : none;
	if (!worker || !isInitialized)
		return;
	if (worker->isPermanent || worker->isHiredForSession) {
		Say("Cannot fire this employee!");
		return;
	}
	// The worker can still refuse, and then both the duty and the row stay.
	if (!worker->CanFire(true))
		return;
	worker->OnEndDuty();
	// Reads the worker's record after OnEndDuty, so ending the duty must leave that record in
	// place.
	Report(Format("EmpFrd_{0}_{1}", worker->savableData->employeeType, worker->savableData->employeeId));
	RemoveBtn();
}
