/*
 * Declares the page that hires workers. The staff screen drives it through the overridden tab
 * methods, while buttons and ad results arrive through the remaining ones. The worker, period and
 * daily price being chosen are kept in fields shared by these steps.
 */
#pragma once
#include "game/staff/ui/DepartmentPages.h"
#include "game/ui/LessonTargets.h"

class Label;

// Hires workers for some days: for money, or one day for an ad.
class HiringStaffUIManager : public DepartmentPages, public LessonTargets {
public:
	// ManagementTabUIManager reads curDeptId through this when it opens the hiring tab, so it has
	// to be set by then.
	static inline Ref<HiringStaffUIManager> instance;

	Ref<SceneObject> FIELD(responsePanel);
	Ref<Label> FIELD(responseText);
	Ref<SceneObject> FIELD(hiringConfirmPanel);
	Ref<Label> FIELD(workerTypeHeading);
	Ref<Label> FIELD(hiringPeriodText);
	Ref<Label> FIELD(hiringPriceText);

	int purchasingEmployeeId = 0;
	float hiringPeriod = 0; // days
	// A total has to be multiplied by hiringPeriod: 3 days at 200 make 600.
	float hiringPrice = 0;  // for each day
	int rvWorkerIndex = -1; // the workplace for which an ad is running; -1: none

	void InitializeTab() override;
	void SetMangementTabBtns() override;
	// Comes last when the tab opens, after pop-ups are reset and button locks are shown.
	void OnSelectBtn(int dept) override;
	void OnSetPanelBtns() override;
	void ResetPopUpPanels() override;
	void OnSelectDept(int dept) override;

	void OnpurchaseEmployee(int index);
	void PurchaseEmployeeOnRV(int index);
	void OPERATION(OnChangeHiringPeriod)(float days);
	void OPERATION(OnConfirmPurchase)();
	void OPERATION(OnCloseConfirmPanel)();
	void OPERATION(CloseResponsePanel)();
	void OnRVSuccess(const std::string& message);
	void OnRVFailed(const std::string& message);

	Ref<SceneObject> FetchEmployeeDynamicBtn(const std::vector<std::string>& ids) const;
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;
	void FindLessonButton(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& button) override;

protected:
	void FillPage(int dept) override;

private:
	bool MayHire() const;
	// Check for -1 before passing the result to Hire; no second message is needed.
	int FindWorkPlace(const std::string& noneLeft); // -1: the player was told why not
	void Hire(int workPlace);
	void ShowResponse(const std::string& text);
	void ShowPrice();
	void Report(const std::string& what) const;
};
