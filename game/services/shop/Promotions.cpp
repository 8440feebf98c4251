/*
 * Offers products at chosen moments and leads from the offer to the matching tab of the shop. A
 * method that displays an offer looks for a product, hands the panel to Promote() and sets its
 * price; most also bind the button to the product found. The panel waits in nextPromotion until
 * MayOfferUnasked() agrees, and OnEveryFrame() keeps asking. A press goes through BuyOnTab(),
 * which opens the shop and requests the purchase, and then the panel closes. Products travel as
 * places in StoreManager's list, so its order must not change while an offer is bound.
 */
#include "game/services/shop/IAPUiManager.h"

#include "engine/ui/Widgets.h"
#include "game/player/interaction/Interruptions.h"
#include "game/player/interaction/OfferOnLook.h"
#include "game/player/world/VehicleType.h"
#include "game/services/shop/StoreManager.h"
#include "game/shell/Permissions.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"

#include <algorithm>

// Stands in for the price when GetEmployeeIAPPrice() or GetVehicleIAPPrice() finds no product.
static constexpr const char* usualPrice = "$4.99";
static constexpr int packages = int(IAPCategory::Package), workers = int(IAPCategory::Employees), single = int(IAPCategory::SingleItem), vehicles = int(IAPCategory::VehiclePackage);
// Numbers of rewards that tell products apart: a package with up to 4 can be offered for a
// department, and a vehicle package with more than 3 counts as the one for all vehicles.
static constexpr std::size_t rewardsOfPackage = 4, rewardsOfSingleVehicle = 3;
// The values are places in vehiclesPromoPanels and must keep its order.
enum VehiclePromotion { ForHoverBoard, ForOther, ForAll };

// Returns the place of the first matching product in the shop's list, or -1.
template<class Test>
static int FindProduct(Test isIt) {
	const auto& products = StoreManager::instance->inAppProducts;
	const auto found = std::find_if(products.begin(), products.end(), [&](const Shared<InAppProduct>& product) { return isIt(*product); });
	return found == products.end() ? -1 : int(found - products.begin());
}

// Needs a real place: at() throws for -1, so callers test for it first.
static std::string PriceOf(int product) {
	return StoreManager::instance->inAppProducts.at(std::size_t(product))->localizedPriceString;
}

// Searches only the tab of single items, so a package that also removes ads isn't found.
static int FindRemoveAds() {
	return FindProduct([](const InAppProduct& product) { return product.inAppCategory == IAPCategory::SingleItem && product.Gives(RewardType::RemoveAds); });
}

// ---- showing an offer once the player isn't busy

void IAPUiManager::Promote(const Ref<SceneObject>& panel, int product) {
	// The offer is dropped here, not kept until the service is ready.
	if (!StoreManager::instance->isIAPInitialized)
		return;
	// Only one offer can wait; a newer one takes the place of one not shown yet.
	nextPromotion = {panel, product};
	ShowNextPromotion();
}

// Returns false for what the shop wouldn't sell to the player, and for a worker of a kind that he has for good already.
bool IAPUiManager::IsWorthOffering(int product) const {
	// An offer without a product has nothing to check and may be shown.
	if (product < 0)
		return true;
	const Shared<InAppProduct> offered = StoreManager::instance->inAppProducts.at(std::size_t(product));
	return IsOffered(offered) && WhyNot(product).empty() && std::ranges::none_of(offered->rewards, [](const RewardItem& reward) {
		return reward.IsEmployee() && EmployeeManager::instance->IsEmployeePurchased(int(reward.rewardType));
	});
}

// Hides all offers while they would cover a till or the computer. Closes an offer of something that the player has got meanwhile.
void IAPUiManager::OnEveryFrame() {
	specialOfferTimer -= FrameTime();
	// Switches the parent, so a panel keeps its own state and an open offer comes back when the
	// player leaves the work.
	promotionalPanel->Parent()->Activate(!IsAtWork());
	// Checks only a panel that is active, so this can close an offer but never reopens one that
	// the player closed.
	if (lastPromotion.panel && lastPromotion.panel->IsActive())
		lastPromotion.panel->Activate(IsWorthOffering(lastPromotion.product));
	ShowNextPromotion();
}

void IAPUiManager::ShowNextPromotion() {
	if (!nextPromotion.panel || !MayOfferUnasked())
		return;
	// Empties nextPromotion, so that an offer is shown once and doesn't return on the next frame
	// after it was closed.
	lastPromotion = std::exchange(nextPromotion, {});
	OfferOnLook::unaskedPanel = lastPromotion.panel;
	// Checked now because the player may have bought the product during the wait. An offer that
	// isn't worth showing any more is used up all the same.
	lastPromotion.panel->Activate(IsWorthOffering(lastPromotion.product));
}

void IAPUiManager::Bind(const PromoPanels& promotion, int product, Action<> onPress) {
	ShowPlain(promotion.promoPriceText, PriceOf(product));
	const Ref<Button> button = promotion.promoButton->Find<Button>();
	// The same panel can be bound many times. Without this, one press would also run the earlier
	// actions, with the products they captured.
	button->onPress.Unsubscribe(this);
	button->onPress.Subscribe(onPress);
}

void IAPUiManager::BuyOnTab(int tab, int product) {
	const Ref<UIController> screen = UIController::instance;
	screen->OnPressCashContainer();
	if (!screen->IsAtComputer())
		return; // the lessons don't allow the shop yet
	OnSubPanelBtnPressed(tab);
	if (product >= 0)
		OnIAPButtonClicked(product);
}

// ---- no more ads

void IAPUiManager::EnablePromotionalPanel() {
	if (!May(Permission::SeeOffers) || !StoreManager::instance->isIAPInitialized)
		return;
	// Having no such product doesn't stop the offer; its button then only opens the tab.
	const int product = FindRemoveAds();
	Promote(promotionalPanel, product);
	ShowLocalized(promotionalPriceText, Format("Remove Ads ({0})", product < 0 ? "" : PriceOf(product)));
	Report("PrmPnlDsplyd");
}

void IAPUiManager::OnPromotionalRemoveAdsPressed() {
	// Searches again on the press, while the other offers use the place found when they were
	// displayed.
	BuyOnTab(single, FindRemoveAds());
	promotionalPanel->Deactivate();
	Report("PrmRmvPrsd");
}

void IAPUiManager::OnClosePromotionalPanel() {
	promotionalPanel->Deactivate();
	Report("PrmRmvClsd");
}

// ---- the holiday package

void IAPUiManager::EnableHolidayPackPromotionalPanel() {
	const int product = FindProduct([](const InAppProduct& one) { return one.productID == "com.tavrin.games.dunmore.holidaypkg"; });
	if (product < 0)
		return;
	Promote(holidayPackPromo.promoPanel, product);
	Bind(holidayPackPromo, product, {this, [this, product] { OnHolidayPromoPressed(product); }});
	Report("PromoHldy_Dsply");
}

void IAPUiManager::OnHolidayPromoPressed(int index) {
	BuyOnTab(packages, index);
	holidayPackPromo.promoPanel->Deactivate();
	Report("PrmHldyPrsd");
}

void IAPUiManager::OnCloseHolidayPromo() {
	holidayPackPromo.promoPanel->Deactivate();
	Report("PrmHldyClsd");
}

// ---- permanent workers

void IAPUiManager::DisplayEmployeePromoPanel(int departmentType) {
	if (departmentType < 0 || departmentType >= int(employeePromoPanels.size()))
		return;
	const PromoPanels& promotion = employeePromoPanels[std::size_t(departmentType)];
	const int product = FindProduct([departmentType](const InAppProduct& one) {
		// The bound on the type keeps a department number from being read as another reward: 9
		// would mean Currency. Among packages that fit, the first in the list is taken.
		return one.inAppCategory == IAPCategory::Package && one.rewards.size() <= rewardsOfPackage && RewardType(departmentType) <= lastEmployeeReward && one.Gives(RewardType(departmentType));
	});
	if (product < 0)
		return;
	Promote(promotion.promoPanel, product);
	Bind(promotion, product, {this, [this, product, departmentType] { OnEmployeePromoPressed(product, departmentType); }});
	Report(Format("PromoEmp_{0}_Dsply", departmentType));
}

void IAPUiManager::OnEmployeePromoPressed(int id, int departmentId) {
	BuyOnTab(packages, id);
	employeePromoPanels.at(std::size_t(departmentId)).promoPanel->Deactivate();
	Report(Format("PromoEmp_{0}_Prsd", departmentId));
}

void IAPUiManager::OnCloseEmpPromoPanel() {
	// The call doesn't say which department's panel is open, so all are closed.
	for (const PromoPanels& promotion : employeePromoPanels)
		promotion.promoPanel->Deactivate();
	Report("PrmEmpClsd");
}

// ---- vehicles

void IAPUiManager::DisplayVehiclePromoPanel(VehicleType type, bool ultimate) {
	// `ultimate` comes before the type: with it set, even the HoverBoard uses the panel for all
	// vehicles.
	const int place = ultimate ? ForAll : type == VehicleType::HoverBoard ? ForHoverBoard : ForOther;
	const PromoPanels& promotion = vehiclesPromoPanels.at(std::size_t(place));
	const int product = FindProduct([type, ultimate](const InAppProduct& one) {
		if (one.inAppCategory != IAPCategory::VehiclePackage)
			return false;
		if (ultimate)
			return one.rewards.size() > rewardsOfSingleVehicle;
		// The first match wins, even if it holds several vehicles, so the order of the list
		// decides.
		return std::any_of(one.rewards.begin(), one.rewards.end(), [type](const RewardItem& reward) { return reward.amount == int(type); });
	});
	Promote(promotion.promoPanel, product);
	Report(Format("PromoVeh_{0}_Dsply", place));
	if (product >= 0)
		Bind(promotion, product, {this, [this, product, place] { OnVehiclePromoPressed(product, place); }});
}

void IAPUiManager::OnVehiclePromoPressed(int id, int type) {
	BuyOnTab(vehicles, id);
	vehiclesPromoPanels.at(std::size_t(type)).promoPanel->Deactivate();
	Report(Format("PromoVeh_{0}_Prsd", type));
}

void IAPUiManager::OnCloseVehiclePromoPanel() {
	for (const PromoPanels& promotion : vehiclesPromoPanels)
		promotion.promoPanel->Deactivate();
	Report("PrmVehClsd");
}

void IAPUiManager::OnVehicleRvPanelBuyPressed(int id) {
	// GetVehicleIAPPrice() returns -1 without a match. Then the shop stays closed, whereas
	// OnEmployeeIAPPressed() still opens its tab.
	if (id < 0)
		return;
	BuyOnTab(vehicles, id);
	Report(Format("VehIAP_{0}_Prsd", id));
}

// ---- prices for other screens

static int FindWorker(int type) {
	// The type is used as a RewardType number, so restockerReward, which is 4, looks for
	// OstrichWorker in the workers' tab.
	return FindProduct([type](const InAppProduct& product) { return product.inAppCategory == IAPCategory::Employees && product.Gives(RewardType(type)); });
}

void IAPUiManager::OnEmployeeIAPPressed(int type) {
	BuyOnTab(workers, FindWorker(type));
}

std::string IAPUiManager::GetEmployeeIAPPrice(int type) const {
	const int product = FindWorker(type);
	return product < 0 ? usualPrice : PriceOf(product);
}

// Here `type` is the number of a RewardType and `vehicleIndex` the amount, and one reward must
// match both: 12 and 2 find a Vehicle reward whose amount is 2.
std::pair<int, std::string> IAPUiManager::GetVehicleIAPPrice(int type, int vehicleIndex) const {
	const int product = FindProduct([type, vehicleIndex](const InAppProduct& one) {
		return one.inAppCategory == IAPCategory::VehiclePackage && std::any_of(one.rewards.begin(), one.rewards.end(), [type, vehicleIndex](const RewardItem& reward) {
			return int(reward.rewardType) == type && reward.amount == vehicleIndex;
		});
	});
	return {product, product < 0 ? usualPrice : PriceOf(product)};
}
