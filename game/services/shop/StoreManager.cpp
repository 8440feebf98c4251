#include "game/services/shop/StoreManager.h"

#include "engine/core/Register.h"

REGISTER(StoreManager)

void StoreManager::OnCreated() { Instance = this; }
void StoreManager::InitializeStore() {  }
void StoreManager::OnRequestPurchase(int) {  }
void StoreManager::OnRequestPurchase(Shared<InAppProduct>) {  }
void StoreManager::OnRequestRestore() {  }
void StoreManager::OnProccessPurchase(Shared<InAppProduct>) {  }
Routine StoreManager::CheckForPendingPurchases() { co_return; }
void StoreManager::OnApplyPendingPurchase(Shared<InAppProduct>) {  }
void StoreManager::OnInitializationComplete() {  }
void StoreManager::OnInitializationFailed() {  }
bool StoreManager::OnSuccessPurchase(std::string) { return false; }
void StoreManager::OnPurchaseFailed(std::string) {  }
void StoreManager::OnUpdateRVCashPrice(int) {  }
void StoreManager::OnIncrementRVCashPrice() {  }
int StoreManager::GetCashRVAmount() const { return 0; }
void StoreManager::OnRVSuccess(std::string) {  }
void StoreManager::OnRVFailed(std::string) {  }
bool StoreManager::Request(const Shared<InAppProduct>&) { return false; }
