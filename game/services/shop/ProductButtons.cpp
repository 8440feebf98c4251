/*
 * Gives the kinds of product buttons their texts and their reasons to refuse a purchase. InAppBtn
 * calls Describe() when it shows the offer, WhyNot() on a press and SuccessText() after the
 * purchase; these read productToBuy, which must be set by then. Each WhyNot() here asks CanTake()
 * about the rewards, so its answer follows what the player owns at that moment. The exclusive deal
 * also registers its product with IAPUiManager and depends on the timer there.
 */
#include "game/services/shop/ProductButtons.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/services/shop/IAPUiManager.h"
#include "game/shell/language/ShowLocalized.h"

#include <algorithm>

REGISTER(FreeCurrencyBtn)
REGISTER(FreeBlitzBtn)
REGISTER(InAppCurrencyBtn)
REGISTER(InAppBlitzBtn)
REGISTER(InAppEmployeeBtn)
REGISTER(InAppPackageBtn)
REGISTER(InAppSpecialPkg)
REGISTER(InAppToolPkg)
REGISTER(InAppVehicleBtn)

// ---- money and Vavod

void FreeCurrencyBtn::Describe() {
	// Amounts::All prints each amount as it stands, zero included, whereas InAppCurrencyBtn leaves
	// out numbers that aren't above zero.
	ShowLocalized(rewardDesc, productToBuy->rewards.empty() ? "" : "Get " + ListRewards(Amounts::All));
}

std::string FreeCurrencyBtn::SuccessText() const {
	return ListRewards(Amounts::All) + " received Successfully";
}

void InAppCurrencyBtn::Describe() {
	const std::vector<RewardItem>& rewards = productToBuy->rewards;
	// A single reward with a negative amount shows just its description, without "Get ". With an
	// amount of 0 the number is left out too, but "Get " stays.
	const bool isNamedOnly = rewards.empty() || (rewards.size() == 1 && rewards.front().amount < 0);
	ShowLocalized(rewardDesc, (isNamedOnly ? "" : "Get ") + ListRewards(Amounts::AboveZero));
}

std::string InAppCurrencyBtn::SuccessText() const {
	return ListRewards(Amounts::AboveZero) + " received Successfully";
}

// ---- permanent workers

void InAppEmployeeBtn::Describe() {
	ShowLocalized(rewardDesc, productToBuy->rewards.empty() ? "" : "Get " + ListRewards(Amounts::None));
}

template<class Test>
static bool IsAny(const Shared<InAppProduct>& product, Test isIt) {
	return std::any_of(product->rewards.begin(), product->rewards.end(), isIt);
}

std::string InAppEmployeeBtn::WhyNot() const {
	// The first reward alone decides whether the product is for workers. An empty list is refused
	// with the same text as a full department.
	const bool isForWorkers = !productToBuy->rewards.empty() && productToBuy->rewards.front().IsEmployee();
	// One worker that can't be taken refuses the whole product.
	const bool isFull = IsAny(productToBuy, [](const RewardItem& reward) { return reward.IsEmployee() && !CanTake(reward); });
	return isForWorkers && !isFull ? "" : "Can Not Hire More Employees Of This Type!";
}

std::string InAppEmployeeBtn::SuccessText() const {
	return ListRewards(Amounts::None) + " Hired Successfully!";
}

// ---- several things together

void InAppPackageBtn::Describe() {
	const std::vector<RewardItem>& rewards = productToBuy->rewards;
	// The loop below covers only the displays, so further rewards get no picture, though a
	// purchase still gives them.
	if (rewards.size() > rewardDisplays.size())
		LogError("Reward Exceeded");
	for (std::size_t i = 0; i < rewardDisplays.size(); i++) {
		const RewardDisplays& display = rewardDisplays[i];
		// Set for each place every time, since ShowOffer() can run again. With 2 rewards and 4
		// displays, places 2 and 3 are switched off.
		display.rewardImg->Object()->Parent()->Activate(i < rewards.size());
		if (i >= rewards.size())
			continue;
		display.rewardImg->Show(rewards[i].rewardImg);
		ShowLocalized(display.rewardtext, rewards[i].rewardDesc);
	}
}

std::string InAppPackageBtn::WhyNot() const {
	// Only workers count here; the deal, the tool and the vehicle buttons replace this check with
	// their own.
	const bool isFull = IsAny(productToBuy, [](const RewardItem& reward) { return reward.IsEmployee() && !CanTake(reward); });
	return isFull ? "No More Workplace Available For This Employee" : "";
}

std::string InAppPackageBtn::SuccessText() const {
	return productToBuy->productName + " Purchased Successfully!";
}

// ---- the exclusive deal

void InAppSpecialPkg::OnInitializeIAPBtn(Shared<InAppProduct> product) {
	InAppPackageBtn::OnInitializeIAPBtn(product);
	IAPUiManager::instance->SetSpecialPkgProduct(product);
}

void InAppSpecialPkg::OnEveryFrame() {
	const Ref<IAPUiManager> shop = IAPUiManager::instance;
	ShowLocalized(remainingTimerTxt, shop->GetOfferTimerString());
	// IAPUiManager::OnEveryFrame() counts the timer down and doesn't stop at zero, so the test
	// needs <= rather than an exact zero.
	if (shop->specialOfferTimer <= 0)
		shop->UpdateProducts();
}

std::string InAppSpecialPkg::WhyNot() const {
	const std::vector<RewardItem>& rewards = productToBuy->rewards;
	const auto owned = std::count_if(rewards.begin(), rewards.end(), [](const RewardItem& reward) { return !CanTake(reward); });
	// The division drops the remainder: of 5 rewards, 3 that can't be taken refuse the deal (3 >
	// 2), while of 4 rewards, 2 still allow it.
	return owned > int(rewards.size() / 2) ? "Already Purchased More Than Half Items Of this Deal!" : "";
}

// Unlike the base, skips what the player can't take, because WhyNot() lets the deal be bought with
// up to half of it owned.
void InAppSpecialPkg::OnSuccessPurchase() {
	IAPUiManager::instance->EnableSuccessResponsePanel(SuccessText(), productToBuy->icon);
	for (const RewardItem& reward : productToBuy->rewards)
		if (CanTake(reward))
			Give(reward);
}

std::string InAppSpecialPkg::SuccessText() const {
	return "EXCLUSIVE DEAL PURCHASED <Color=yellow>SUCCESSFULLY!</Color>";
}

// ---- the sell machine

std::string InAppToolPkg::WhyNot() const {
	const bool isOwned = IsAny(productToBuy, [](const RewardItem& reward) { return reward.rewardType == RewardType::Tool && !CanTake(reward); });
	return isOwned ? "Sell Machine Already Purchased!" : "";
}

std::string InAppToolPkg::SuccessText() const {
	return productToBuy->productName + " Purchased Permanently!";
}

// ---- vehicles

std::string InAppVehicleBtn::WhyNot() const {
	const bool isFull = IsAny(productToBuy, [](const RewardItem& reward) { return reward.rewardType == RewardType::Vehicle && !CanTake(reward); });
	// A product without any vehicle is refused as well, with the same text.
	return productToBuy->Gives(RewardType::Vehicle) && !isFull ? "" : "Can Not Purchase More Vehicles Of This Type!";
}

std::string InAppVehicleBtn::SuccessText() const {
	return ListRewards(Amounts::None) + " Purchased Successfully!";
}
