#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Colour.h"
#include "game/staff/EmployeeType.h"
#include "game/staff/ui/ManagementTabUI.h"

// A page of the staff screen with a button for each department, and a list for the one that is chosen.
class DepartmentPages : public ManagementTabUI {
public:
	struct DeptReferences {
		Ref<SceneObject> deptBtn, deptContainerPanel;
		EmployeeType deptType{};
		int reqLevel = 0;
	};

	Ref<SceneObject> FIELD(deptBtnsContainer);
	Ref<SceneObject> FIELD(deptPanelsContainer);
	Ref<SceneObject> FIELD(deptBtnRef);            // template of a department's button
	Ref<SceneObject> FIELD(deptEmpBtnContainerRef); // template of a department's page
	Ref<SceneObject> FIELD(empBtnRef);             // template of a row on that page
	std::vector<Colour> FIELD(deptBtnTextColors);  // normal, selected
	std::vector<SpriteName> FIELD(deptBtnsSprites);

	std::vector<DeptReferences> deptRefs; // in the order of the manager's departments
	int curDeptId = -1;

	void InitializeTab() override;
	void OnSelectBtn(int dept) override;
	virtual void OnSelectDept(int dept);

protected:
	virtual void FillPage(int dept) = 0;
	Ref<SceneObject> Rows(int dept) const;
	Ref<SceneObject> AddRow(int dept);
	void ShowListOrNote(int dept, int rowCount);

private:
	void ShowButton(int dept, bool selected);
};
