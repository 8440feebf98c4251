/*
 * Answers calls about the gun shop with neutral results: actions do nothing, the shop can't be
 * opened, and lookups find nothing. The lookups are virtual, so a derived class can return real
 * objects.
 */
#pragma once
#include "game/FutureManager.h"

// The gun shop, as other rooms call it.

struct GunShopitem : Record {
	int catId = 0, subCatId = 0, itemId = 0;
	float sellingPrice = 0;
};
class PriceTagOnRackShelf : public Behaviour {
public:
	void SetChangePrice(int) {}
};
class GunShopManager : public FutureManager<GunShopManager> {
public:
	Ref<PriceTagOnRackShelf> currentlyHoverPriceTagOnRack;
	void OpenGunShop(bool) {}
	bool CanOpenGunShop() { return false; }
	// Callers have to expect none here.
	virtual Ref<SceneObject> GetRackById(const std::vector<std::string>&, bool) const { return none; }
};
class GunShopCounterManager : public FutureManager<GunShopCounterManager> {
public:
	// Starts at -1, which can't be the index of a counter.
	int playerAtGunShopCounterId = -1;
	void CreateCash(int, int) {}
	void OnInteractionWithCardSwipeMachine(int, const std::string&) {}
	void RollBackCurrancy(int) {}
	void OnResetExchangeCurrency(int) {}
	void OnConfirmChange(int) {}
	virtual Ref<SceneObject> GetExpectedBtnToInteract(int) const { return none; }
	virtual Ref<SceneObject> GetCounterCustomerItem(int) const { return none; }
};
