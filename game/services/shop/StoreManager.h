#pragma once
#include "engine/core/Behaviour.h"
#include "game/services/shop/InAppProduct.h"
#include "game/shell/ads/AdsMediationManager.h"

class PurchaseService;

// Sells the shop's products for an ad or through the payment service, and gives their rewards. A purchase that is
// paid while no game runs is given when the next one starts. This object lives as long as the program.
class StoreManager : public Behaviour {
public:
	static inline Ref<StoreManager> instance;

	std::vector<Shared<InAppProduct>> FIELD(inAppProducts); // the second one is the cash for an ad
	std::vector<Shared<InAppProduct>> FIELD(mapProducts);   // sold on this map only; they join the others

	Ref<PurchaseService> purchaserScript;
	Shared<InAppProduct> _adsProductInstance; // the product whose ad is being watched
	bool isIAPInitialized = false;
	std::vector<Shared<InAppProduct>> pendingPurchasedProducts;
	PluginInitializationStatus initializationStatus = PluginInitializationStatus::Loading;

	void OnCreated() override;
	void OnFirstFrame() override;

	void InitializeStore();
	static bool AcceptsPayments() { return instance && instance->isIAPInitialized; } // false: nothing can be bought for money now
	bool GetInitializationResponse() const { return initializationStatus != PluginInitializationStatus::Loading; }

	void OnRequestPurchase(int index);
	void OnRequestPurchase(Shared<InAppProduct> product);
	void OnRequestRestore();
	void OnProccessPurchase(Shared<InAppProduct> product);
	Routine CheckForPendingPurchases(); // call when a game has started
	void OnApplyPendingPurchase(Shared<InAppProduct> product);

	// Answers of the payment service.
	void OnInitializationComplete();
	void OnInitializationFailed();
	void OnSuccessPurchase(std::string productId);
	void OnPurchaseFailed(std::string message);

	// The cash that an ad brings.
	void OnUpdateRVCashPrice(int val);
	void OnIncrementRVCashPrice();
	int GetCashRVAmount() const;

private:
	void ConfirmSavedPurchases();
	void OnRVSuccess(std::string message);
	void OnRVFailed(std::string reason);
	bool Request(const Shared<InAppProduct>& product); // false: the payment service isn't ready

	std::vector<Shared<InAppProduct>> unsavedPurchases; // given, but not yet confirmed
};
