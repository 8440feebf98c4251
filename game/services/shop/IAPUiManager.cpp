/*
 * Runs the shop's screen: it makes a button for each product in the row of its category, shows
 * what is on offer and asks StoreManager for purchases by the product's index. InitializeIAPPanel
 * prepares all of this and subscribes to the events that bring up promotions. A purchase ends in
 * OnSuccessPurchase or OnFailPurchase, which both hide the loading panel; a success also refreshes
 * the buttons and saves the game. Workers still missing from the exclusive deal are hired
 * separately, by CheckSpecialPkgDeliveredComplete.
 */
#include "game/services/shop/IAPUiManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/player/world/Playervehiclemanager.h"
#include "game/services/shop/InAppBtn.h"
#include "game/services/shop/StoreManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"

REGISTER(IAPUiManager)

static constexpr float shortestDeal = 6, longestDeal = 24, secondsInHour = 3600; // a deal's length is in hours
static constexpr float failureSeconds = 2;
static constexpr int ownedUntilRest = 5;

void IAPUiManager::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

// ---- the screen

void IAPUiManager::InitializeIAPPanel() {
	for (const Ref<SceneObject>& panel : {loadingPanel, failureResponsePanel, successResponsePanel, promotionalPanel})
		panel->Deactivate();
	// Has to come before CreateIAPItems, which ends in IsOffered reading specialOfferTimer to see
	// whether the deal is over.
	CreateRandomOfferTimer();
	for (const IAPSubPanels& tab : iapSubPanels)
		ShowTab(tab, false);
	for (const PromoPanels& promotion : employeePromoPanels)
		promotion.promoPanel->Deactivate();
	for (const PromoPanels& promotion : vehiclesPromoPanels)
		promotion.promoPanel->Deactivate();
	CreateIAPItems();
	// Each of these three managers may be absent; the shop then works without its promotions.
	if (const Ref<AdsMediationManager> ads = AdsMediationManager::instance)
		ads->onPromotionDue.Subscribe({this, &IAPUiManager::EnablePromotionalPanel});
	if (const Ref<EmployeeManager> staff = EmployeeManager::instance)
		staff->onWorthOffering.Subscribe({this, &IAPUiManager::DisplayEmployeePromoPanel});
	if (const Ref<Playervehiclemanager> vehicles = Playervehiclemanager::instance)
		vehicles->onWorthOffering.Subscribe({this, &IAPUiManager::DisplayVehiclePromoPanel});
}

void IAPUiManager::CreateIAPItems() {
	for (const Shared<InAppProduct>& product : StoreManager::instance->inAppProducts) {
		// The category's number is the index of its tab, so iapSubPanels needs an entry for each
		// category in use, in the order of the enum.
		const Ref<SceneObject> row = iapSubPanels.at(std::size_t(product->inAppCategory)).iapProductContainer;
		// The product remembers its button; refreshes, refusals and successful purchases reach the
		// button through it.
		const Ref<SceneObject> button = product->displayBtnRef = Spawn(product->iapBtnRef, row);
		button->name = product->productName;
		button->Activate();
		button->Find<InAppBtn>()->OnInitializeIAPBtn(product);
	}
	UpdateProducts();
}

// Returns false for the removal of ads once the player has bought it, for the exclusive deal after its time, and for what costs real money
// where no payment service works. While the service still starts, its products are shown.
bool IAPUiManager::IsOffered(const Shared<InAppProduct>& product) const {
	const bool isOwned = product->type == ProductKind::NonConsumable && product->Gives(RewardType::RemoveAds) && PlayerDataManager::instance->IsRemoveAdsPurchased();
	const bool isOver = product == specialPkgProduct && specialOfferTimer <= 0;
	const bool canBePaid = product->purchaseMethod != PurchaseType::InAppPurchase || StoreManager::instance->initializationStatus != PluginInitializationStatus::Failed;
	return !isOwned && !isOver && canBePaid;
}

// Shows or hides each button, then makes each row as wide as its visible buttons need. A tab with
// none keeps a length of 0 and loses its own button.
void IAPUiManager::UpdateProducts() {
	std::vector<float> lengths(iapSubPanels.size());
	for (const Shared<InAppProduct>& product : StoreManager::instance->inAppProducts) {
		const Ref<SceneObject> button = product->displayBtnRef;
		if (!button)
			continue; // the scene is still being set up
		button->Activate(IsOffered(product));
		button->Find<InAppBtn>()->ShowOffer();
		const std::size_t tab = std::size_t(product->inAppCategory);
		if (button->IsActive())
			lengths[tab] += button->Find<Rect>()->size.x + iapSubPanels.at(tab).iapProductContainer->Find<Row>()->spacing;
	}
	for (std::size_t i = 0; i < lengths.size(); i++) {
		iapSubPanels[i].subPanelBtn->Object()->Activate(lengths[i] > 0);
		const Ref<SceneObject> row = iapSubPanels[i].iapProductContainer;
		// Each visible button has added its width and one gap. Three buttons of 200 with a spacing
		// of 20 give 660, and a left inset of 30 makes the row 690 wide.
		row->Find<Rect>()->size.x = lengths[i] + row->Find<Row>()->insets.left;
	}
}

void IAPUiManager::ShowTab(const IAPSubPanels& tab, bool isChosen) {
	// The bool serves as the index: entry 0 is the look of a tab that isn't chosen, entry 1 that
	// of the chosen one.
	const IAPSubPanelBtnDisplay& display = btnDisplays.at(isChosen);
	tab.subPanelBtn->Show(display.btnImg);
	tab.subPanelBtnTxt->colour = display.textColor;
	tab.subPanel->Activate(isChosen);
}

void IAPUiManager::OnSubPanelBtnPressed(int id) {
	// A negative id means that no tab has been chosen yet. The old tab is closed before the new
	// one opens, so pressing the open tab again leaves it open.
	if (currentSubPanelId >= 0)
		ShowTab(iapSubPanels.at(std::size_t(currentSubPanelId)), false);
	currentSubPanelId = id;
	ShowTab(iapSubPanels.at(std::size_t(id)), true);
	Report(Format("Bank_{0}_Prsd", id));
}

// ---- purchases

std::string IAPUiManager::WhyNot(int product) const {
	// The result is empty when the button has no objection, and also when the product has no
	// button yet.
	const Ref<SceneObject> button = StoreManager::instance->inAppProducts.at(std::size_t(product))->displayBtnRef;
	return button ? button->Find<InAppBtn>()->WhyNot() : "";
}

// Requests a purchase, unless the product's button would refuse it, such as a worker without a free workplace.
void IAPUiManager::OnIAPButtonClicked(int index) {
	if (const std::string refusal = WhyNot(index); !refusal.empty()) {
		OnFailPurchase(refusal);
		return;
	}
	// Comes before the request: if the answer arrived within that call, the panel would otherwise
	// be hidden first, then shown and left standing.
	ShowLoadingPanel();
	StoreManager::instance->OnRequestPurchase(index);
}

// What is paid for with ads goes straight to the store, without the loading panel.
void IAPUiManager::OnWatchAdsBttonClick(int index) {
	StoreManager::instance->OnRequestPurchase(index);
}

void IAPUiManager::ShowLoadingPanel() {
	loadingPanel->Activate();
}

void IAPUiManager::HideLoadingPnael() {
	loadingPanel->Deactivate();
}

void IAPUiManager::OnSuccessPurchase(Shared<InAppProduct> product) {
	HideLoadingPnael();
	if (product->displayBtnRef)
		product->displayBtnRef->Find<InAppBtn>()->OnSuccessPurchase();
	// A purchase can change what is on offer: the removal of ads, for one, leaves the shop once it
	// is owned.
	UpdateProducts();
	GameController::instance->SaveData(true);
}

void IAPUiManager::EnableSuccessResponsePanel(const std::string& msg, const SpriteName& icon) {
	// Switched on before the test, because IsActiveInScene depends on the parents as well and so
	// tells whether the shop is open. If it isn't, the panel is switched off again, or it would
	// turn up with an old message at the next visit.
	successResponsePanel->Activate();
	if (!successResponsePanel->IsActiveInScene()) { // the player isn't looking at the shop
		successResponsePanel->Deactivate();
		Say(msg);
		return;
	}
	successResponseImage->Show(icon);
	ShowLocalized(successResponseText, msg);
}

void IAPUiManager::CloseSuccessResponsePanel() {
	successResponsePanel->Deactivate();
}

void IAPUiManager::OnFailPurchase(const std::string& msg) {
	HideLoadingPnael();
	// Failures that arrive while one is shown are dropped, so the first message keeps its full two
	// seconds and only one HideFailure is pending.
	if (isFailurePanelDisplayed)
		return;
	isFailurePanelDisplayed = true;
	failureResponsePanel->Activate();
	ShowLocalized(failureResponseText, msg);
	CallAfter(failureSeconds, &IAPUiManager::HideFailure);
}

void IAPUiManager::HideFailure() {
	failureResponsePanel->Deactivate();
	isFailurePanelDisplayed = false;
}

// ---- the exclusive deal

void IAPUiManager::CreateRandomOfferTimer() {
	// Between 6 and 24 hours, which is 21600 to 86400 seconds.
	specialOfferTimer = RandomFloat(shortestDeal, longestDeal) * secondsInHour;
}

std::string IAPUiManager::GetOfferTimerString() const {
	const int left = int(specialOfferTimer);
	// With 5000 seconds left, 5000 / 3600 is 1, the remaining 1400 / 60 is 23, and 5000 % 60 is
	// 20, so the text ends in "1:23:20".
	return Format("End In: {0}:{1}:{2}", left / 3600, left % 3600 / 60, left % 60);
}

// Hires the workers that are still missing from a bought exclusive deal, once the player has its vehicles, the sell machine
// and five of its workers.
void IAPUiManager::CheckSpecialPkgDeliveredComplete() {
	// Owning the removal of ads is what lets the check go on; the purchase of the deal itself
	// isn't looked up here.
	if (!specialPkgProduct || !PlayerDataManager::instance->IsRemoveAdsPurchased())
		return;
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	std::vector<int> missing;
	int present = 0;
	for (const RewardItem& reward : specialPkgProduct->rewards) {
		// A sell machine that can still be bought counts as not delivered yet, which ends the
		// check.
		if (reward.rewardType == RewardType::Tool && GameController::instance->CanPurchaseSellMachine())
			return;
		// For a vehicle, amount holds its VehicleType and not a number of pieces.
		if (reward.rewardType == RewardType::Vehicle && !Playervehiclemanager::instance->IsVehiclePurchased(VehicleType(reward.amount)))
			return;
		if (!reward.IsEmployee())
			continue;
		// The number of a worker's reward type doubles as the id of the department.
		if (staff->IsEmployeePurchased(int(reward.rewardType)))
			present++;
		else
			missing.push_back(int(reward.rewardType));
	}
	// In a deal with seven workers, five present and two missing go on, while four present and
	// three missing stop here.
	if (present < ownedUntilRest || missing.empty())
		return;
	UIController::instance->EnableRemainingEmployeeReward(true);
	// Each worker is checked right before the hire, so the answer takes in those hired earlier in
	// the loop. One that can't be hired now is skipped.
	for (const int department : missing)
		if (staff->CanPurchaseEmployee(department))
			staff->SpawnPermanentEmployee(department);
}
