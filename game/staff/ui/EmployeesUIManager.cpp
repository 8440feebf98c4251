/*
 * Lists the hired workers by department and handles the confirmation before one is fired.
 * InitializeTab builds rows for those already spawned, and OnSpawnNewEmployee adds later ones. The
 * row to fire waits in curSelectedEmpBtn until the player confirms.
 */
#include "game/staff/ui/EmployeesUIManager.h"

#include "engine/core/Register.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "game/staff/ui/EmployeeUIBtn.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(EmployeesUIManager)

void EmployeesUIManager::InitializeTab() {
	instance = this;
	DepartmentPages::InitializeTab();
}

void EmployeesUIManager::FillPage(int dept) {
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	const Shared<Departments> department = staff->departments[std::size_t(dept)];
	for (const Ref<SceneObject>& worker : staff->spawnedEmployees) {
		const Shared<EmployeeSavableData> data = worker->Find<Employee>()->savableData;
		// employeeId is an index in this department's avlEmployees, so the same number means
		// another worker elsewhere.
		if (data->departmentID == dept)
			AddRow(dept)->Find<EmployeeUIBtn>()->InitializeEmployeeBtn(worker, department->avlEmployees.at(std::size_t(data->employeeId)), dept);
	}
}

void EmployeesUIManager::OnSpawnNewEmployee(Shared<EmployeeData> data, Ref<SceneObject> worker) {
	const int dept = worker->Find<Employee>()->departmentId;
	// While there are no pages even department 0 is turned away, since 0 >= 0.
	if (dept >= int(deptRefs.size())) {
		LogInfo("Invalid Employee-------------");
		return;
	}
	AddRow(dept)->Find<EmployeeUIBtn>()->InitializeEmployeeBtn(worker, data, dept);
	SetContainerLength(dept);
}

void EmployeesUIManager::SetContainerLength(int dept) {
	ShowListOrNote(dept, int(std::ranges::count(Rows(dept)->FindAllOnChildren<EmployeeUIBtn>(), true, &EmployeeUIBtn::isInitialized)));
}

// ---- firing

void EmployeesUIManager::ResetPopUpPanels() { firingConfirmPanel->Deactivate(); }

void EmployeesUIManager::EnableConfirmationPanel(Ref<SceneObject> row) {
	curSelectedEmpBtn = row;
	firingConfirmPanel->Activate();
}

void EmployeesUIManager::OnConfirmFire() {
	OnCloseFirePanel();
	// The row may have removed itself while the panel was open, for example when the duty time ran
	// out.
	if (!curSelectedEmpBtn)
		return;
	Say("Employee Fired");
	curSelectedEmpBtn->Find<EmployeeUIBtn>()->OnFireEmployee();
}

void EmployeesUIManager::OnCloseFirePanel() {
	// Leaves curSelectedEmpBtn set, because OnConfirmFire closes the panel first and uses the row
	// afterwards.
	firingConfirmPanel->Deactivate();
}
