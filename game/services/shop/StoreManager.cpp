/*
 * Owns the list of products and follows a purchase from the request to its confirmation. Request()
 * sends a product to the ads or to the payment service. A paid one returns by its id to
 * OnSuccessPurchase(), which gives it at once or keeps it in pendingPurchasedProducts for
 * CheckForPendingPurchases(). Given products wait in unsavedPurchases and are confirmed after a
 * save, so one lost before the save is reported again. Rewards for an ad skip both lists, as no
 * payment has to be confirmed.
 */
#include "game/services/shop/StoreManager.h"

#include "engine/core/Register.h"
#include "game/services/shop/IAPUiManager.h"
#include "game/services/shop/PurchaseService.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/shell/app/MainMenu.h"
#include "game/shell/remote/TenjinManager.h"
#include "game/shell/save/PlayServicesManager.h"

#include <algorithm>

REGISTER(StoreManager)

static constexpr std::size_t cashForAd = 1; // index of the cash for an ad in `inAppProducts`
// mostCash limits only OnIncrementRVCashPrice(); OnUpdateRVCashPrice() takes a higher value as it
// is.
static constexpr int cashWithoutProduct = 40, mostCash = 1000;
static constexpr const char* cantPurchase = "Unable To Purchase Item";

void StoreManager::OnCreated() {
	if (!BecomeInstance(instance))
		return;
	Object()->SurviveSceneLoads();
	// Added at the end, so that the earlier products keep their places, on which cashForAd relies.
	inAppProducts.insert(inAppProducts.end(), mapProducts.begin(), mapProducts.end());
	purchaserScript = PurchaseService::Connect(this);
}

// ---- the payment service

void StoreManager::OnFirstFrame() {
	IfThere(PlayServicesManager::instance)->onSaved.Subscribe({this, &StoreManager::ConfirmSavedPurchases});
}

// Confirms purchases after a save. The payment service reports unconfirmed ones again at the next start.
void StoreManager::ConfirmSavedPurchases() {
	// Empties the list before the loop, so each entry is confirmed once and a purchase added
	// meanwhile waits for the next save.
	for (const Shared<InAppProduct>& product : std::exchange(unsavedPurchases, {})) {
		purchaserScript->Confirm(product->productID);
		IfThere(TenjinManager::instance)->OnAndroidPurcahaseTransaction(product->productID, "USD", 1, product->localizedPrice, "", "");
	}
}

void StoreManager::InitializeStore() {
	// After a failure this can be called again to retry; once initialized, it does nothing.
	if (!isIAPInitialized)
		purchaserScript->Start();
}

void StoreManager::OnInitializationComplete() {
	isIAPInitialized = true;
	initializationStatus = PluginInitializationStatus::Loaded;
	IfThere(IAPUiManager::instance)->UpdateProducts();
}

void StoreManager::OnInitializationFailed() {
	initializationStatus = PluginInitializationStatus::Failed;
	IfThere(IAPUiManager::instance)->UpdateProducts();
}

void StoreManager::OnRequestRestore() {
	if (isIAPInitialized)
		purchaserScript->Restore();
	else
		IfThere(IAPUiManager::instance)->OnFailPurchase(cantPurchase);
}

// ---- requests

void StoreManager::OnRequestPurchase(int index) {
	if (Request(inAppProducts.at(std::size_t(index))))
		Report(Format("IAPBtn_{0}", index));
}

void StoreManager::OnRequestPurchase(Shared<InAppProduct> product) {
	Request(product);
}

bool StoreManager::Request(const Shared<InAppProduct>& product) {
	if (product->purchaseMethod == PurchaseType::RewardedVideo) {
		// OnRVSuccess() ignores the text it receives, so the product must be remembered here. A
		// newer request replaces it.
		_adsProductInstance = product;
		AdsMediationManager::instance->ShowRewardedVideo({this, &StoreManager::OnRVSuccess}, {this, &StoreManager::OnRVFailed});
	} else if (isIAPInitialized) {
		purchaserScript->Purchase(product->productID);
	} else {
		IfThere(IAPUiManager::instance)->OnFailPurchase(cantPurchase);
		return false;
	}
	return true;
}

// ---- answers

void StoreManager::OnSuccessPurchase(std::string productId) {
	const auto found = std::find_if(inAppProducts.begin(), inAppProducts.end(), [&](const auto& product) { return product->productID == productId; });
	// An unknown id is left unconfirmed, so the service can report it again.
	if (found == inAppProducts.end())
		return;
	const Shared<InAppProduct> product = *found;
	const Ref<GameController> game = GameController::instance;
	// Without a running game or the shop's screen, the rewards can't be given yet, so the product
	// waits.
	if (!game || !game->gameStarted || !IAPUiManager::instance) {
		pendingPurchasedProducts.push_back(product);
		return;
	}
	OnApplyPendingPurchase(product);
}

void StoreManager::OnPurchaseFailed(std::string message) {
	IfThere(IAPUiManager::instance)->OnFailPurchase(message);
}

void StoreManager::OnRVSuccess(std::string) {
	if (!_adsProductInstance)
		return;
	OnProccessPurchase(_adsProductInstance);
	IfThere(IAPUiManager::instance)->OnSuccessPurchase(_adsProductInstance);
}

void StoreManager::OnRVFailed(std::string reason) {
	OnPurchaseFailed(reason);
}

// ---- rewards

// Gives cash, Vavod and the removal of ads. InAppBtn::OnSuccessPurchase() gives the other rewards, such as workers.
void StoreManager::OnProccessPurchase(Shared<InAppProduct> product) {
	if (!product)
		return;
	const Ref<PlayerDataManager> profile = PlayerDataManager::instance;
	for (const RewardItem& reward : product->rewards) {
		if (reward.rewardType == RewardType::Currency) {
			profile->UpdateCash(reward.amount);
		} else if (reward.rewardType == RewardType::Vavod) {
			profile->UpdateBlitz(reward.amount);
		} else if (reward.rewardType == RewardType::RemoveAds) {
			profile->OnPurchaseRemoveAds();
			AdsMediationManager::instance->OnRemoveAds();
		}
	}
	Report("IAPSuc_" + product->productID);
}

Routine StoreManager::CheckForPendingPurchases() {
	// Takes the whole list first: a purchase that arrives while the routine waits goes into the
	// emptied list and can't disturb the loop.
	for (const Shared<InAppProduct>& product : std::exchange(pendingPurchasedProducts, {})) {
		OnApplyPendingPurchase(product);
		Await(NextFrame());
	}
}

void StoreManager::OnApplyPendingPurchase(Shared<InAppProduct> product) {
	OnProccessPurchase(product);
	// Must come before the shop's call: the save made there confirms what is in this list. Added
	// afterwards, the product would stay unconfirmed until another save.
	unsavedPurchases.push_back(product);
	IAPUiManager::instance->OnSuccessPurchase(product); // it also saves the game
}

// ---- the cash for an ad

static int& AmountOf(const std::vector<Shared<InAppProduct>>& products) {
	// Callers check the size of the list first; the product itself must have a reward, or at(0)
	// throws.
	return products[cashForAd]->rewards.at(0).amount;
}

void StoreManager::OnUpdateRVCashPrice(int val) {
	// A value of zero or below is ignored, and the previous amount stays.
	if (inAppProducts.size() <= cashForAd || val <= 0)
		return;
	AmountOf(inAppProducts) = val;
	IfThere(IAPUiManager::instance)->UpdateProducts(); // the value may arrive after the shop was built
}

void StoreManager::OnIncrementRVCashPrice() {
	// Adds a fifth in whole numbers: 40 becomes 48, then 57. From 900 the sum would be 1080 and is
	// cut to 1000, after which nothing changes.
	if (const int amount = GetCashRVAmount(); amount < mostCash)
		OnUpdateRVCashPrice(std::min(mostCash, amount + amount / 5));
}

// Without the product this gives 40, and increments have no effect, since OnUpdateRVCashPrice()
// returns early.
int StoreManager::GetCashRVAmount() const {
	return inAppProducts.size() > cashForAd ? AmountOf(inAppProducts) : cashWithoutProduct;
}
