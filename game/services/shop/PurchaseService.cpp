/*
 * Connects the store with a payment service and plays through payments for tests. Connect() puts
 * the service on the store's own object, and Start() tells the store whether payments work. The
 * scripted service keeps a paid product in the preferences from Purchase() until Confirm().
 */
#include "game/services/shop/PurchaseService.h"

#include "engine/core/Register.h"
#include "engine/data/Preferences.h"
#include "game/services/shop/StoreManager.h"
#include "game/shell/Configuration.h"

REGISTER(PurchaseService)
REGISTER(NoPurchaseService)
REGISTER(ScriptedPurchaseService)

Ref<PurchaseService> PurchaseService::Connect(Ref<StoreManager> store) {
	Ref<PurchaseService> service;
	if (GameConfiguration().purchaseService == "scripted")
		service = store->Object()->Add<ScriptedPurchaseService>();
	else
		service = store->Object()->Add<NoPurchaseService>();
	// Set only after Add(), so a service can't use the store while it is being created.
	service->store = store;
	return service;
}

// ---- no payments

void NoPurchaseService::Start() {
	store->OnInitializationFailed();
}

// ---- scripted payments, for tests

static const char* const paidProduct = "ScriptedPurchase";
static constexpr float secondsToPay = 2;

void ScriptedPurchaseService::Start() {
	for (const Shared<InAppProduct>& product : store->inAppProducts)
		if (product->purchaseMethod == PurchaseType::InAppPurchase) {
			product->localizedPrice = product->price;
			product->localizedPriceString = "$" + FormatNumber("0.00", product->price);
		}
	store->OnInitializationComplete();
	// Reports a purchase that an earlier run left unconfirmed; prices and readiness must come
	// first.
	EndPurchase();
}

void ScriptedPurchaseService::Purchase(const std::string& productId) {
	if (refuses) {
		store->OnPurchaseFailed("Purchase Cancelled");
		return;
	}
	// Stored before the wait, so a purchase cut short by the game's end is found at the next
	// Start().
	SetPreference(paidProduct, productId);
	CallAfter(secondsToPay, &ScriptedPurchaseService::EndPurchase);
}

void ScriptedPurchaseService::EndPurchase() {
	const std::string productId = GetPreference(paidProduct, std::string());
	if (!productId.empty())
		store->OnSuccessPurchase(productId);
}

void ScriptedPurchaseService::Confirm(const std::string&) {
	DeletePreference(paidProduct);
}

void ScriptedPurchaseService::Restore() {
	// Walks over a copy, so the loop stays valid even if giving a product changes the store's
	// list.
	for (const Shared<InAppProduct>& product : std::vector(store->inAppProducts))
		if (product->type == ProductKind::NonConsumable)
			store->OnSuccessPurchase(product->productID);
}
