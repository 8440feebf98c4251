#pragma once
#include "game/staff/ui/DepartmentPages.h"

struct EmployeeData;

// The workers of each department, with their remaining time. Those who don't stay for good can be sent home.
class EmployeesUIManager : public DepartmentPages {
public:
	static inline Ref<EmployeesUIManager> instance;

	Ref<SceneObject> FIELD(firingConfirmPanel);

	Ref<SceneObject> curSelectedEmpBtn;

	void InitializeTab() override;
	void ResetPopUpPanels() override;

	void OnSpawnNewEmployee(Shared<EmployeeData> data, Ref<SceneObject> worker);
	void SetContainerLength(int dept); // shows the list, or a note if it is empty; the row of a worker who is just leaving doesn't count
	void EnableConfirmationPanel(Ref<SceneObject> row);
	void OPERATION(OnConfirmFire)();
	void OPERATION(OnCloseFirePanel)();

protected:
	void FillPage(int dept) override;
};
