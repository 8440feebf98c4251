/*
 * Builds a button and a page for each of the manager's departments, and shows one page at a time.
 * InitializeTab creates them and lets the subclass fill each page through FillPage. A press goes
 * through OnSelectDept to OnSelectBtn, which swaps the visible page and keeps its number in
 * curDeptId. A department's number is its index in both deptRefs and the manager's list, so the
 * two must keep the same order.
 */
#include "game/staff/ui/DepartmentPages.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/EmployeeManager.h"

REGISTER(DepartmentPages)

void DepartmentPages::InitializeTab() {
	FindWidgets(*this);
	ResetPopUpPanels();
	deptRefs.clear();
	for (const Shared<Departments>& department : EmployeeManager::instance->departments) {
		const int dept = int(deptRefs.size());
		// The entry must be in deptRefs before the calls below, which look it up by number.
		deptRefs.push_back({Spawn(deptBtnRef, deptBtnsContainer), Spawn(deptEmpBtnContainerRef, deptPanelsContainer),
			department->deptEmployeeType, department->reqLevel});
		const DeptReferences& refs = deptRefs.back();
		ShowLocalized(refs.deptBtn->Child(0)->Find<Label>(), department->deptName);
		ShowButton(dept, false);
		refs.deptBtn->Find<Button>()->onPress.Subscribe({this, [this, dept] { OnSelectDept(dept); }});
		FillPage(dept);
		// Counts the rows, so it has to follow FillPage.
		ShowListOrNote(dept, Rows(dept)->ChildCount());
		refs.deptContainerPanel->Deactivate();
	}
}

void DepartmentPages::OnSelectDept(int dept) {
	OnSelectBtn(dept);
	Report(Format("MngmtTab_{0}", dept));
}

void DepartmentPages::OnSelectBtn(int dept) {
	// Pressing the chosen department again changes nothing, and so leaves an open pop-up alone.
	if (dept == curDeptId || dept >= int(deptRefs.size()))
		return;
	// At the first choice curDeptId is still -1, and there is no page to hide.
	if (curDeptId >= 0) {
		deptRefs[std::size_t(curDeptId)].deptContainerPanel->Deactivate();
		ShowButton(curDeptId, false);
	}
	curDeptId = dept;
	deptRefs[std::size_t(dept)].deptContainerPanel->Activate();
	ShowButton(dept, true);
	// An open pop-up belongs to the department just left; closing it keeps its worker from being
	// combined with the new curDeptId.
	ResetPopUpPanels();
}

void DepartmentPages::ShowButton(int dept, bool selected) {
	const Ref<SceneObject> button = deptRefs[std::size_t(dept)].deptBtn;
	// `selected` serves as the index, 0 or 1, so both lists need two entries.
	button->Find<Image>()->Show(deptBtnsSprites.at(selected));
	button->Child(0)->Find<Label>()->colour = deptBtnTextColors.at(selected);
}

// Returns the list of rows on a department's page: four levels down, always the first child.
Ref<SceneObject> DepartmentPages::Rows(int dept) const {
	Ref<SceneObject> rows = deptRefs.at(std::size_t(dept)).deptContainerPanel;
	for (int level = 0; level < 4; level++)
		rows = rows->Child(0);
	return rows;
}

Ref<SceneObject> DepartmentPages::AddRow(int dept) { return Spawn(empBtnRef, Rows(dept)); }

void DepartmentPages::ShowListOrNote(int dept, int rowCount) {
	const Ref<SceneObject> page = deptRefs.at(std::size_t(dept)).deptContainerPanel;
	// Child 0 is the branch that Rows descends into, and child 1 is shown in its place when there
	// are no rows.
	page->Child(0)->Activate(rowCount > 0);
	page->Child(1)->Activate(rowCount <= 0);
}
