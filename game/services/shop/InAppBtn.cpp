/*
 * Fills a product's button, checks a press and hands out what a purchase brings. OnPressPurchase()
 * asks WhyNot() before it passes the product to StoreManager, and OnSuccessPurchase() later shows
 * the message and gives the rewards. Derived buttons change texts and checks through Describe(),
 * WhyNot() and SuccessText(), while CanTake() and Give() are common to them.
 */
#include "game/services/shop/InAppBtn.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/player/world/Playervehiclemanager.h"
#include "game/services/shop/IAPUiManager.h"
#include "game/services/shop/StoreManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"

REGISTER(InAppBtn)

void InAppBtn::OnInitializeIAPBtn(Shared<InAppProduct> product) {
	FindWidgets(*this);
	// Set before ShowOffer(), because Describe() of the derived buttons reads it.
	productToBuy = product;
	ShowLocalized(headingTxt, product->productName);
	displayImg->Show(product->icon);
	// A product without a background leaves the template's own picture in place.
	if (!product->bgImg.name.empty())
		Find<Image>()->Show(product->bgImg);
	ShowOffer();
}

void InAppBtn::ShowOffer() {
	Describe();
	// For a product paid with an ad, the label keeps what the template says.
	if (productToBuy->purchaseMethod == PurchaseType::InAppPurchase)
		ShowPlain(priceTxt, productToBuy->localizedPriceString);
}

std::string InAppBtn::ListRewards(Amounts amounts) const {
	const std::vector<RewardItem>& rewards = productToBuy->rewards;
	std::string list;
	for (std::size_t i = 0; i < rewards.size(); i++) {
		// AboveZero drops the number but keeps the description: 100 of "Cash" and 0 of "Gift" give
		// "100 Cash and Gift".
		const bool hasAmount = amounts == Amounts::All || (amounts == Amounts::AboveZero && rewards[i].amount > 0);
		// The separator goes before an item. With three rewards, i = 1 adds ", " and i = 2 adds "
		// and "; with two, i = 1 is already the last.
		if (i > 0)
			list += i + 1 == rewards.size() ? " and " : ", ";
		list += (hasAmount ? ToText(rewards[i].amount) + " " : "") + rewards[i].rewardDesc;
	}
	return list;
}

// ---- buying

void InAppBtn::OnPressPurchase() {
	const Ref<IAPUiManager> shop = IAPUiManager::instance;
	// WhyNot() reads the product, so a button without one is refused before it is asked.
	const std::string refusal = productToBuy ? WhyNot() : "Failed To Process Request!";
	if (!refusal.empty()) {
		shop->OnFailPurchase(refusal);
		return;
	}
	// Comes before the request, which can fail within the same call, as when the store isn't
	// initialized. The other order would open the loading panel after the failure message.
	if (productToBuy->purchaseMethod == PurchaseType::InAppPurchase)
		shop->ShowLoadingPanel();
	StoreManager::instance->OnRequestPurchase(productToBuy);
}

void InAppBtn::OnSuccessPurchase() {
	IAPUiManager::instance->EnableSuccessResponsePanel(SuccessText(), productToBuy->icon);
	for (const RewardItem& reward : productToBuy->rewards)
		Give(reward);
}

// ---- rewards that other managers own

bool InAppBtn::CanTake(const RewardItem& reward) {
	// Without an EmployeeManager no worker can be taken, so the derived buttons refuse such a
	// product.
	if (reward.IsEmployee())
		return EmployeeManager::instance && EmployeeManager::instance->CanPurchaseEmployee(int(reward.rewardType));
	if (reward.rewardType == RewardType::Tool)
		return GameController::instance->CanPurchaseSellMachine();
	if (reward.rewardType == RewardType::Vehicle)
		return Playervehiclemanager::instance->CanPurchaseVehicle(VehicleType(reward.amount));
	return true;
}

// Gives a reward. StoreManager has booked money and Vavod already, so these are only shown.
void InAppBtn::Give(const RewardItem& reward) {
	// RemoveAds matches no branch, since StoreManager::OnProccessPurchase() deals with it
	// completely.
	if (reward.IsEmployee())
		IfThere(EmployeeManager::instance)->SpawnPermanentEmployee(int(reward.rewardType));
	else if (reward.rewardType == RewardType::Tool)
		GameController::instance->OnPurchaseSellMachine();
	else if (reward.rewardType == RewardType::Vehicle)
		Playervehiclemanager::instance->SpawnNewVehicle(VehicleType(reward.amount));
	else if (reward.rewardType == RewardType::Currency)
		UIController::instance->UpdateCurrency(reward.amount);
	else if (reward.rewardType == RewardType::Vavod)
		UIController::instance->UpdateBlitz(reward.amount);
}
