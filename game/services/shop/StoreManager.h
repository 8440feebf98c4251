#pragma once
#include "game/FutureManager.h"

// Still to come: the shop for real money.
class StoreManager : public FutureManager<StoreManager> {
public:
	void InitializeStore() {}
	Routine CheckForPendingPurchases() { co_return; }
	void OnRequestRestore() {}
	void OnUpdateRVCashPrice(int) {}
};
