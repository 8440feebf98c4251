#pragma once
#include "game/business/Business.h"
#include "game/business/Upgrades.h"
#include "game/business/furniture/Stock.h"
#include "game/logistics/barn/RackKeeper.h"
#include "game/motel/store/SuperStoreSavableData.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/ui/LessonTargets.h"

class Label;
class StoreRack;

// A rack that comes with the supermarket in an old save.
struct InitialRacksData {
	CategoryName FIELD(mainCat) = CategoryName::Packaging;
	int FIELD(subCatId) = 0;
	int FIELD(itemId) = 0;
	int FIELD(rackId) = 0;
	Ref<SceneObject> FIELD(rackPlacingPoint);
};

// The supermarket beside the motel: bought, cleared, stocked and opened. It knows which product stands on which rack.
class SuperStoreManager : public Business, public RackKeeper, public LessonTargets, public OffersUpgrades, public KnowsGoals, public Shelves<SuperStoreItems> {
public:
	static inline Ref<SuperStoreManager> instance;

	int FIELD(mostWishes) = 5; // how many products a shopper buys at most
	std::vector<Upgrade> FIELD(posCounters); // the first one comes with the shop
	std::vector<Upgrade> FIELD(superStoreExpension);
	std::vector<int> FIELD(fruitRackIds);
	std::vector<InitialRacksData> FIELD(initialRacks); // placed once in old saves, from before racks could be bought
	std::vector<Ref<Label>> FIELD(superStoreNameTxts);
	Ref<SceneObject> FIELD(woodContainer); // planks over the windows; the player needn't remove them before opening

	Shared<SuperStoreSavableData> storeData;
	std::vector<Ref<StoreRack>> storeRacks;
	Stock<SuperStoreItems> stock;

	void OnCreated() override;
	void OnEveryFrame() override;
	Routine InitializeStoreData();
	void UpdateStoreName(const std::string& name);

	void OnMotelCustomerServed() const; // after the second guest, the lessons go on to the supermarket
	bool CanOpen() const override;
	bool CanAnybodyCome() const { return IsBusinessOpend() && !stock.free.empty(); }
	void OnCustomerReachedToCounter();
	void OnCustomerServed(bool byCashier);
	void OnRemoveDirt(Ref<BusinessDirt> dirt) override;

	// ---- racks

	int OnNewRackPlaced(Ref<SceneObject> rack) override;
	void RegisterExistingRack(Ref<SceneObject> rack, int uniqueId) override;
	void OnRackRemoved(int uniqueId) override;
	Ref<StoreRack> GetRack(int rackId) const; // none: there is no such rack
	Ref<SceneObject> GetRackById(const std::vector<std::string>& ids) const;
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;
	bool HasLessonItem(const ItemKey& item) const override;

	// ---- goods

	void OnNewRackItem(Ref<SceneObject> unit, Shared<RackItemSaveData> place) override;
	std::vector<Shared<SuperStoreItems>> CreateCustomersWishList(); // up to mostWishes products, reserved for one shopper
	void OfferAgain(const std::vector<Shared<SuperStoreItems>>& items); // call it when a shopper disappears before paying
	void RemoveItemsFromStore(const std::vector<Shared<SuperStoreItems>>& items); // call it when they are sold
	static Ref<SceneObject> SpawnItem(const SuperStoreItems& item); // returns none if the catalogue no longer has the product

	// ---- tills and extensions that the player can buy

	std::vector<UpgradeGroup> Upgrades() const override;
	int CountDone(const std::string& task) const override;

protected:
	std::vector<Chore> Chores() const override;
	std::vector<Chore> LastRows() const override;
	void OnStatus() override;

private:
	void UpdateRecord();
	void OpenWindows();
	bool IsForFruit(const StoreRack& rack) const;
	void OnNewRack(const StoreRack& rack);
	void PlaceInitialRacks();
	void PutBack(Shared<SuperStoreItems> item) { stock.PutBack(item, *this); }
	void FillGaps() { stock.FillGaps(*this); }
	bool PutInPlace(Shared<SuperStoreItems> item) override;
	bool FindPlace(SuperStoreItems& item, bool onEmptyShelf) override;
	void RestoreParts(const std::vector<Upgrade>& parts, const std::vector<int>& bought);
	void UnlockFirstTill();
	void OnPartBought();

	float storeAdsTimer = 0; // seconds that the store was open since the last ad
	int customerReachedAtCounter = 0, servedCustomerCount = 0; // since the map was opened
};
