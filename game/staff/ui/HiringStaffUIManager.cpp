/*
 * Offers workers on cards by department and hires them for money or for an ad. A press on a card
 * arrives in OnpurchaseEmployee, which either opens the confirmation panel or goes on to an ad;
 * OnConfirmPurchase and OnRVSuccess then end in Hire. Between these steps the choice lives in
 * curDeptId, purchasingEmployeeId and hiringPeriod, so they must be set before the checks and
 * reports that read them. The class also finds pages and buttons for lessons, and tells the
 * tutorial what was pressed.
 */
#include "game/staff/ui/HiringStaffUIManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/InternetConnectivity.h"
#include "game/shell/Permissions.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/EmployeeManager.h"
#include "game/staff/Employer.h"
#include "game/staff/ui/EmployeeDisplayButton.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(HiringStaffUIManager)

static constexpr float freeDuty = 0.5f; // days
static const std::string lesson = "Cashier", hireTask = "Hire_Cashier";

// Needs a chosen department: a curDeptId of -1 becomes a huge index, for which at() throws.
static Shared<EmployeeData> Offer(int dept, int index) {
	return EmployeeManager::instance->departments.at(std::size_t(dept))->avlEmployees.at(std::size_t(index));
}

// Returns whether a worker costs nothing: the first one does, in the lesson about hiring.
static bool IsFree() {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	// Asked anew at each use, so the offer stops being free as soon as the task is complete.
	return tutorial->GetActiveTutorialId() == lesson && !tutorial->IsAreaTutorialComplete(lesson, hireTask);
}

// ---- the cards

void HiringStaffUIManager::InitializeTab() {
	instance = this;
	DepartmentPages::InitializeTab();
	for (const DeptReferences& refs : deptRefs)
		refs.deptBtn->name = ToText(refs.deptType);
	// Goes through deptRefs, which the base class has just filled.
	SetMangementTabBtns();
}

void HiringStaffUIManager::FillPage(int dept) {
	const Shared<Departments> department = EmployeeManager::instance->departments[std::size_t(dept)];
	// The card returns this i to OnpurchaseEmployee, so it must stay the index in avlEmployees.
	for (int i = 0; i < int(department->avlEmployees.size()); i++)
		AddRow(dept)->Find<EmployeeDisplayButton>()->SetItemUI(department->avlEmployees[std::size_t(i)], i, department->reqLevel);
}

void HiringStaffUIManager::SetMangementTabBtns() {
	// With reqLevel 3 the mark on the button shows at level 2 and is gone at level 3.
	for (const DeptReferences& refs : deptRefs)
		refs.deptBtn->Child(1)->Activate(PlayerDataManager::instance->playerData->playerLevel < refs.reqLevel);
}

void HiringStaffUIManager::OnSetPanelBtns() {
	if (curDeptId < 0)
		return;
	// Only the open page is refreshed; the others get their turn when OnSelectBtn opens them.
	for (const Ref<EmployeeDisplayButton>& card : Rows(curDeptId)->FindAllOnChildren<EmployeeDisplayButton>())
		card->UpdateItemUI();
}

void HiringStaffUIManager::OnSelectDept(int dept) {
	DepartmentPages::OnSelectDept(dept);
	// Uses the same form as FetchEmployeeDynamicBtn reads: "Employee_2" is the button of
	// department 2.
	GameTutorialManager::instance->OnActionBtnPressed(Format("Employee_{0}", dept));
}

void HiringStaffUIManager::OnSelectBtn(int dept) {
	DepartmentPages::OnSelectBtn(dept);
	// Comes after the base class has changed curDeptId, or the page just left would be refreshed.
	OnSetPanelBtns();
}

void HiringStaffUIManager::ResetPopUpPanels() {
	OnCloseConfirmPanel();
	responsePanel->Deactivate();
}

// ---- what lessons ask for and point at

// Finds a department's page as "HiringPage_5" while it is open, and as "FullDepartment_5" if somebody works at each of its unlocked workplaces.
void HiringStaffUIManager::FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) {
	int dept = 0;
	// When the ids don't name a department, `target` stays as the caller set it.
	if (ids.size() != 1 || !ReadText(ids[0], dept) || dept < 0 || dept >= int(deptRefs.size()))
		return;
	const Ref<SceneObject> page = deptRefs[std::size_t(dept)].deptContainerPanel;
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	// GetWorkplaceIndex is also -1 when no workplace is unlocked, so a department counts as full
	// only if somebody works there.
	if (kind == "HiringPage" ? page->IsActiveInScene() : kind == "FullDepartment" && staff->IsAnyEmployeeExist(dept) && staff->GetWorkplaceIndex(dept) < 0)
		target = page;
}

void HiringStaffUIManager::FindLessonButton(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& button) {
	if (kind == "Employee")
		button = FetchEmployeeDynamicBtn(ids);
}

Ref<SceneObject> HiringStaffUIManager::FetchEmployeeDynamicBtn(const std::vector<std::string>& ids) const {
	if (ids.empty())
		return none;
	int dept = 0, card = 0;
	if (!ReadText(ids[0], dept)) {
		LogError("Some Error Occured at parsing Dept Index");
		return none;
	}
	if (dept < 0 || dept >= int(deptRefs.size())) {
		LogError("Invalid Dept Index For Employees");
		return none;
	}
	// {"2"} gives the button of department 2, and {"2", "1"} the hire button on the second card of
	// its page.
	if (ids.size() == 1)
		return deptRefs[std::size_t(dept)].deptBtn;
	const Ref<SceneObject> found = ReadText(ids[1], card) ? Rows(dept)->Child(card) : none;
	return found ? found->Find<EmployeeDisplayButton>()->GetEmployeeHireBtn() : none;
}

// ---- hiring for money

void HiringStaffUIManager::OnpurchaseEmployee(int index) {
	if (!May(Permission::Hire)) {
		Say(followTutorial);
		return;
	}
	const Shared<EmployeeData> offer = Offer(curDeptId, index);
	// Workers hired by an ad skip the confirmation panel, as there is no price or period to
	// choose.
	if (offer->IsHiredByAd()) {
		PurchaseEmployeeOnRV(index);
		return;
	}
	purchasingEmployeeId = index;
	// The period and price must be set before ShowPrice reads them. Nothing is paid until
	// OnConfirmPurchase.
	hiringPeriod = IsFree() ? freeDuty : 1;
	hiringPrice = offer->PricePerDay();
	ShowLocalized(workerTypeHeading, EmployeeManager::instance->departments[std::size_t(curDeptId)]->deptName);
	ShowPrice();
	hiringConfirmPanel->Activate();
	GameTutorialManager::instance->OnActionBtnPressed(Format("Employee_{0}_{1}", curDeptId, index));
}

void HiringStaffUIManager::ShowPrice() {
	ShowPlain(hiringPeriodText, ToText(hiringPeriod));
	// A free hire has a fixed period, so the buttons that change it are hidden.
	for (const char* button : {"less", "more"})
		hiringConfirmPanel->Child(button)->Activate(!IsFree());
	if (IsFree())
		ShowLocalized(hiringPriceText, "Free");
	else
		ShowPlain(hiringPriceText, ToText(hiringPrice * hiringPeriod));
}

void HiringStaffUIManager::OnChangeHiringPeriod(float days) {
	// Never goes below one day: 1 with a change of -1 stays 1.
	hiringPeriod = std::max(1.f, hiringPeriod + days);
	ShowPrice();
}

void HiringStaffUIManager::OnConfirmPurchase() {
	if (!MayHire())
		return;
	const float price = IsFree() ? 0 : hiringPrice * hiringPeriod;
	// Having exactly the price is enough.
	if (price > float(PlayerDataManager::instance->playerData->Money())) {
		Report("NoCshEmp_{0}_{1}");
		UIController::instance->EnableNoCashPanel();
		hiringConfirmPanel->Deactivate();
		return;
	}
	// Looked up before paying, so that a full department or a level too low costs the player
	// nothing.
	const int workPlace = FindWorkPlace("You do not have any counter for additional Employees!");
	if (workPlace < 0)
		return;
	// Whatever costs nothing lasts half a day, even if the panel has set another period.
	if (price <= 0)
		hiringPeriod = freeDuty;
	hiringConfirmPanel->Deactivate();
	// int() drops the fraction: a price of 150.5 takes 150.
	if (price > 0)
		Pay(int(price));
	Hire(workPlace);
	Report("Cshr_{0}_{1}_Hrd");
}

// ---- hiring for an ad

void HiringStaffUIManager::PurchaseEmployeeOnRV(int index) {
	if (!InternetConnectivity::instance->isInternetAvailable) {
		UIController::instance->OpenNoNetPanel();
		return;
	}
	if (!MayHire())
		return;
	// Set before FindWorkPlace, which reads the required level from this worker's offer.
	purchasingEmployeeId = index;
	hiringPeriod = 1;
	// Checked before the ad, so that nobody watches one without a place for the worker.
	const int workPlace = FindWorkPlace("You do not have any Space for additional Employees!");
	if (workPlace < 0)
		return;
	// A value of 0 or more means that an ad is running for a hire.
	rvWorkerIndex = workPlace;
	AdsMediationManager::instance->ShowRewardedVideo({this, &HiringStaffUIManager::OnRVSuccess}, {this, &HiringStaffUIManager::OnRVFailed});
}

// Hires the worker after the ad. Looks for a workplace again, since the first one may have been taken while the ad was running.
void HiringStaffUIManager::OnRVSuccess(const std::string&) {
	// Without a pending hire the result is -1 and nobody is hired. Clearing the mark below makes a
	// repeated callback harmless for the same reason.
	const int workPlace = rvWorkerIndex < 0 ? -1 : EmployeeManager::instance->GetWorkplaceIndex(curDeptId);
	rvWorkerIndex = -1;
	if (workPlace < 0)
		return;
	Hire(workPlace);
	// Raised after Hire, when the manager has already been told to spawn the worker.
	EmployeeManager::instance->onHiredForAd.Raise(curDeptId, workPlace);
	Report("Emp_{0}_{1}_HrdRV");
}

void HiringStaffUIManager::OnRVFailed(const std::string&) {
	rvWorkerIndex = -1;
	UIController::instance->DisplayInstructions("Hiring Failed!");
}

// ---- hiring in both ways

// Returns whether the department can have a worker: its pen, station or counter must be there.
bool HiringStaffUIManager::MayHire() const {
	const std::vector<Ref<Employer>> employers = Scene()->FindAllBelow<Employer>();
	// Every employer must agree, and the search stops at the first refusal, so the player gets one
	// message at most. With no employers in the scene the answer is true.
	return std::all_of(employers.begin(), employers.end(), [&](const Ref<Employer>& employer) { return employer->MayHire(curDeptId); });
}

int HiringStaffUIManager::FindWorkPlace(const std::string& noneLeft) {
	const int workPlace = EmployeeManager::instance->GetWorkplaceIndex(curDeptId);
	// This is the worker's own level, apart from the department's reqLevel that locks the cards.
	const int level = Offer(curDeptId, purchasingEmployeeId)->unlockLevel;
	if (workPlace < 0) {
		ShowResponse(noneLeft);
		Report("NoCntrEmp_{0}_{1}");
	} else if (PlayerDataManager::instance->playerData->playerLevel < level) {
		Report("EmpUnlkBfLev_{0}_{1}");
		ShowResponse(Format("Need Level {0} to Unlock", level));
	} else {
		return workPlace;
	}
	return -1;
}

// Hires the chosen worker and tells the player, unless the text of a lesson does.
void HiringStaffUIManager::Hire(int workPlace) {
	EmployeeManager::instance->SpawnNewEmployee(curDeptId, purchasingEmployeeId, workPlace, hiringPeriod);
	if (!GameTutorialManager::instance->IsShown(lesson, "Hired_Employee"))
		ShowResponse("Employee Hired Successfully!");
}

void HiringStaffUIManager::ShowResponse(const std::string& text) {
	ShowLocalized(responseText, text);
	responsePanel->Activate();
}

void HiringStaffUIManager::Report(const std::string& event) const {
	// Fills {0} with the department and {1} with the worker: "Emp_{0}_{1}_HrdRV" becomes
	// "Emp_2_1_HrdRV" for worker 1 of department 2.
	GameManager::instance->CallFireBase(Format(event, curDeptId, purchasingEmployeeId));
}

void HiringStaffUIManager::OnCloseConfirmPanel() {
	hiringConfirmPanel->Deactivate();
	// The tutorial is told at each call, also when ResetPopUpPanels closes a panel that wasn't
	// open.
	GameTutorialManager::instance->OnWindowClosed(*hiringConfirmPanel);
}

void HiringStaffUIManager::CloseResponsePanel() {
	responsePanel->Deactivate();
}
