#pragma once
#include "engine/core/Asset.h"
#include "game/business/Business.h"
#include "game/business/BusinessName.h"
#include "game/business/furniture/Stock.h"
#include "game/gunshop/shop/GunShopitem.h"
#include "game/ui/LessonTargets.h"

class GunShopRack;
class GunShopRackShelf;
class Label;
class PriceTagOnRackShelf;

// The gun shop: bought, cleaned, stocked and opened. Knows the toys on its racks, and which of them a customer wants.
class GunShopManager : public Business, public LessonTargets, public Shelves<GunShopitem> {
public:
	static inline Ref<GunShopManager> instance;

	int FIELD(mostWishes) = 3; // largest number of toys that one customer wants
	Ref<SceneObject> FIELD(playerInsideShopPosition);
	Ref<SceneObject> FIELD(gunShopReachTriggerObj); // where the first lesson leads the player
	Ref<SceneObject> FIELD(doorTrigger);
	Ref<SoundSource> FIELD(gunShopAudioSource);
	std::vector<Ref<Label>> FIELD(gunShopNameTexts);

	Shared<GunShopSavableData> gunShopSaveableData;
	BusinessName name;
	std::vector<Ref<GunShopRack>> gunShopRacks;
	Stock<GunShopitem> stock; // the toys on the shelves
	Ref<PriceTagOnRackShelf> currentlyHoverPriceTagOnRack; // the tag on which the player is setting a price

	void OnCreated() override;
	Routine InitializeGunShopData();
	void OnTutorialInitialization();

	bool CanOpen() const override;
	void OpenGunShop(bool open) { Open(open); }
	void SetGunShopName(std::string newName);
	void UpdateGameProgressBar();
	void SpawnPlayerInsideTheGunShop() const;
	std::optional<ComputerPage> NextPage() const override;
	void PlaySound(const SoundName& sound) const; // does nothing while the player is outside

	// ---- cleaning: trash first, then dust

	bool IsTrashPicked() const { return record->dustBinTrashCounter >= trashContainer->ChildCount(); }
	bool IsDustRemoved() const { return record->mopTrashCounter >= dustContainer->ChildCount(); }
	bool AreAllTrashTasksComplete() const { return IsTrashPicked() && IsDustRemoved(); }

	// ---- racks

	void OnRackPlaced(Ref<GunShopRack> rack); // call it for a new rack and, after a start, for each saved one
	Ref<GunShopRack> GetRack(int rackId) const;
	Ref<GunShopRackShelf> ShelfOf(const GunShopitem& item) const;
	Ref<SceneObject> GetRackById(const std::vector<std::string>& ids) const;
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;

	// ---- toys

	void OnAddItem(Shared<GunShopitem> item);
	std::vector<Shared<GunShopitem>> CreateCustomersWishList(); // up to `mostWishes` toys, promised to the customer; empty: there are none left
	void RemoveItemsFromStore(const std::vector<Shared<GunShopitem>>& items); // call when they are sold
	void OnCustomerServeAtGunShopCounter();
	static Ref<SceneObject> SpawnToy(const GunShopitem& item); // none: the store no longer sells it

protected:
	std::string ReadyLine() const override;
	void OnStatus() override;
	void OnOpen(bool open, bool byPlayer) override;

private:
	void ShowPurchase() const;
	void UpdateRecord();
	void PutBack(Shared<GunShopitem> item) { stock.PutBack(item, *this); }
	void FillGaps() { stock.FillGaps(*this); }
	bool PutInPlace(Shared<GunShopitem> item) override;
	bool FindPlace(GunShopitem& item, bool onEmptyShelf) override;
	std::string WhyClosed() const;
};
