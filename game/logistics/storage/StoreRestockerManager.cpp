/*
 * Handles two offers about restockers: keeping one for the whole session after he was hired for an
 * ad, and hiring one again when his time is over. Each offer waits for a short delay and for a
 * moment when an unasked panel may appear, then checks whether it still makes sense before it
 * opens. The buttons lead to an ad, whose success or failure comes back through callbacks, or to
 * the shop. The member offered links the session panel to its restocker.
 */
#include "game/logistics/storage/StoreRestockerManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/player/interaction/Interruptions.h"
#include "game/player/interaction/OfferOnLook.h"
#include "game/services/shop/IAPUiManager.h"
#include "game/services/shop/StoreManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(StoreRestockerManager)

static constexpr float offerDelay = 1.5f;
// Length of the renewed contract, passed to SpawnNewEmployee.
static constexpr float renewedDays = 1;

void StoreRestockerManager::OnFirstFrame() {
	EmployeeManager::instance->onHiredForAd.Subscribe({this, &StoreRestockerManager::CheckForPromotionalPanelRestocker});
}

// ---- the offer to keep a restocker until the game ends

void StoreRestockerManager::CheckForPromotionalPanelRestocker(int department, int workPlace) {
	// The event is raised for hires in other departments too; those are ignored.
	if (department == departmentId)
		EnablePromotionalPanel(EmployeeManager::instance->GetEmployeeByDeptIdAndWorkPlace(department, workPlace));
}

// Covers both a worker whose object is gone and one who is still walking out.
static bool HasLeft(const Ref<Employee>& worker) { return !worker || worker->employeestate == Employeestate::Leaving; }

Routine StoreRestockerManager::EnablePromotionalPanel(Ref<Employee> restocker) {
	Await(Seconds(offerDelay));
	Await(Until(&MayOfferUnasked));
	// Checked after the waits, because the restocker may have left in the meantime.
	if (HasLeft(restocker))
		co_return;
	Report("stocker_for_session_panel");
	// Must be set before the panel is activated: OnEveryFrame closes an open panel whose offered
	// restocker is missing.
	offered = restocker;
	OfferOnLook::unaskedPanel = UIController::instance->hireForSessionStoreRestokerPanel;
	OfferOnLook::unaskedPanel->Activate();
}

// Closes the offer when its restocker leaves.
void StoreRestockerManager::OnEveryFrame() {
	if (UIController::instance->hireForSessionStoreRestokerPanel->IsActive() && HasLeft(offered))
		OnCloseHireStoreRestockerForSession();
}

void StoreRestockerManager::OnPressHireStoreRestockerForSession() {
	// Nothing changes for the restocker until the ad reports success; a failure only shows its
	// message.
	UIController::instance->AskForAd("", "StockerSessnRV_no_net", {this, &StoreRestockerManager::OnSuccessHiringRV}, {this, &StoreRestockerManager::OnFail});
}

void StoreRestockerManager::OnCloseHireStoreRestockerForSession() { UIController::instance->hireForSessionStoreRestokerPanel->Deactivate(); }

void StoreRestockerManager::OnSuccessHiringRV(std::string) {
	OnCloseHireStoreRestockerForSession();
	offered->OnHireForSession();
	Report("stocker_for_session_hired");
	Say("Store Restocker Hired For whole session!");
}

// ---- the offer to hire a restocker again

void StoreRestockerManager::CheckForStoreRestockerExpiredPanel() {
	// Sets the flag and reads its old value in one step: the first call finds false and goes on,
	// later calls find true and stop. However many restockers leave, the panel is prepared once.
	if (std::exchange(restockerExpiredDisplayed, true))
		return;
	Report("stocker_exp_panel");
	EnableExpiredPanel();
}

Routine StoreRestockerManager::EnableExpiredPanel() {
	Await(Seconds(offerDelay));
	Await(Until(&MayOfferUnasked));
	// A negative index means that no workplace is free.
	if (EmployeeManager::instance->GetWorkplaceIndex(departmentId) < 0)
		co_return; // the player has hired another one meanwhile
	const Ref<UIController> screen = UIController::instance;
	const Ref<SceneObject> panel = screen->storeRestockerExpiredPanel;
	// Decides both the text and the button, so the panel never mentions keeping the restocker
	// without offering a way to pay for it.
	const bool canBeBought = StoreManager::AcceptsPayments();
	ShowLocalized(panel->Child("text")->Find<Label>(), canBeBought ? "Hire your restocker again for a day, or keep him." : "Hire your restocker again for a day.");
	panel->Child("buttons/keep")->Activate(canBeBought);
	// Without a shop the price text stays as it is, and the panel still opens for the offer with
	// the ad.
	if (const Ref<IAPUiManager> shop = IAPUiManager::instance)
		ShowPlain(screen->expireRestockerPirceText, shop->GetEmployeeIAPPrice(IAPUiManager::restockerReward));
	panel->Activate();
}

void StoreRestockerManager::OnPressRenewStoreRestocker() {
	UIController::instance->AskForAd("", "restorerestocker_no_net", {this, &StoreRestockerManager::OnSuccessRenewRestockerHiringRV}, {this, &StoreRestockerManager::OnFail});
}

void StoreRestockerManager::OnCloseRenewStoreRestocker() { UIController::instance->storeRestockerExpiredPanel->Deactivate(); }

void StoreRestockerManager::OnRenewStockerIAP() {
	// The panel closes before the purchase starts, whatever its outcome.
	OnCloseRenewStoreRestocker();
	IfThere(IAPUiManager::instance)->OnEmployeeIAPPressed(IAPUiManager::restockerReward);
}

// Hires the restocker for another day, at any free workplace, as his own may be taken by now.
void StoreRestockerManager::OnSuccessRenewRestockerHiringRV(std::string) {
	OnCloseRenewStoreRestocker();
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	const std::vector<Shared<EmployeeData>>& kinds = staff->departments.at(std::size_t(departmentId))->avlEmployees;
	// Picks the first kind of employee that is hired by ad. Its position in the list is what
	// SpawnNewEmployee expects: if the third entry matches, the index is 2.
	const auto kind = std::ranges::find_if(kinds, [](const Shared<EmployeeData>& one) { return one->IsHiredByAd(); });
	const int workPlace = staff->GetWorkplaceIndex(departmentId);
	// The workplace is looked up again here, as the last free one may have been filled while the
	// panel was open or the ad was running. A department without a kind hired by ad ends with the
	// same message.
	if (workPlace < 0 || kind == kinds.end()) {
		Say("You do not have any Space for additional Employees!");
		return;
	}
	staff->SpawnNewEmployee(departmentId, int(kind - kinds.begin()), workPlace, renewedDays);
	Report("stocker_renewd");
	Say("Store Restocker Hired!");
}

void StoreRestockerManager::OnFail(std::string message) { Say(message); }
