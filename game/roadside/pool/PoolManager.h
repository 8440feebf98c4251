#pragma once
#include "game/FutureManager.h"

// Still to come: the swimming pool.
class PoolManager : public FutureManager<PoolManager> {
public:
	int inactiveCountofInnerTiles = 0, inactiveCountofOuterTiles = 0;
	Routine InitializePoolData() { co_return; }
	bool OnPurchasePool() { return false; }
	void OnRemoveDustBinTrash() {}
	void OnRemoveMopDust() {}
	void CheckPoolProgress(bool) {}
	void SetInnerTileItemId(int, int) {}
	void SetOuterTileItemId(int, int) {}
};
