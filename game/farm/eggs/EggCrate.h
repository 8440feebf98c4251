#pragma once
#include "game/business/furniture/Reservable.h"
#include "game/catalogue/ItemTypes.h"
#include "game/farm/hub/IFarmContainer.h"
#include "game/farm/market/ICustomerRackItem.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/items/ItemPickandPlace.h"

class Egg;
class Particles;
class RigidBody;

// A place for one egg.
struct EggCratePlacementSlot {
	Ref<SceneObject> slotTransform;
	int slotIndex = 0;
	Ref<Egg> placedEgg;
	bool IsOccupied() const { return bool(placedEgg); }
};

// A crate for eggs of one kind, carried by the player and the workers from the pens to the barn, the sell machine and the
// market. Its eggs go with it.
class EggCrate : public ItemPickandPlace, public InteractableObjects, public IFarmContainer, public IRackItem, public ICustomerRackItem, public Reservable {
public:
	int FIELD(maxEggCapacity) = 12;
	std::vector<AnimalType> FIELD(acceptedEggsAnimalType);
	std::string FIELD(slotJoints) = "e"; // of its model: the places for the eggs are at e1, e2 and so on
	float FIELD(eggPlacementDuration) = 0.5f;
	Ref<Collider> FIELD(eggCrateCollider);
	Ref<RigidBody> FIELD(rb);
	SoundName FIELD(eggPlaceSound);
	SoundName FIELD(crateFullSound);
	SoundName FIELD(incompatibleSound);
	Ref<Particles> FIELD(EggCollectVFX);

	std::vector<EggCratePlacementSlot> eggSlots;
	Shared<RackItemSaveData> rackItemSaveData;
	bool isProcessingEgg = false; // one is flying in
	bool cannotInteract = false;  // a worker or a counter has it

	void OnCreated() override;

	// ---- what is in it

	int GetOccupiedSlotsCount() const;
	int GetEggCount() const { return GetOccupiedSlotsCount(); }
	int GetMaxCapacity() const { return maxEggCapacity; }
	bool IsFull() const { return GetOccupiedSlotsCount() >= maxEggCapacity; }
	bool IsEmpty() const { return GetOccupiedSlotsCount() == 0; }
	bool CanAcceptEgg() const { return !IsFull() && !isProcessingEgg; }
	bool IsAnyEggSlotAvailable() const;
	EggCratePlacementSlot* GetAvailableSlot(); // nullptr: it is full
	std::vector<Ref<Egg>> GetStoredEggs() const;
	AnimalType GetFirstEggAnimalType() const; // None: it is empty
	bool IsEggCompatible(Ref<Egg> egg) const;
	bool Accepts(AnimalType type) const; // at all
	std::string AcceptedEggs(const char* separator) const; // "Chicken/Duck"

	// ---- eggs in and out

	bool TryPlaceEgg(Ref<Egg> egg);                  // by the player: it flies there
	bool OnPlaceEggInCrateByEmployee(Ref<Egg> egg); // at once
	void PlaceEggInSlot(Ref<Egg> egg);               // as it was saved
	void RemoveEgg(Ref<Egg> egg);                    // the egg itself is the caller's business

	// ---- workers

	bool IsValidCrateTypeForWorker(AnimalType workerType) const;
	bool IsCratePickableByEmployee(AnimalType workerType) const;
	bool TryReserve(int workerId) override;
	void ReleaseReservation() override;
	void OnPickCrateByEmployee();
	void OnDropCrateByEmployee();

	// ---- the player

	void OnHoverItems() override;
	void OnInteract() override;
	void OnPickItem() override;
	void ThrowPickedObjects() override;
	void OnSellItem() override;
	int Worth(); // to whoever sells it with the tool

	// ---- racks, the sell machine, the save

	void StandIn(Ref<SceneObject> place);
	void CheckCrateInAnyContainer(); // leaves the one in which it stands
	void ResetContainerDataInSaving();
	FarmContainerType GetContainerType() const override { return FarmContainerType::EggCrate; }
	FarmContainerType GetFarmContainerType() override { return FarmContainerType::EggCrate; }
	Shared<RackItemSaveData> GetRackItemSaveData() override { return rackItemSaveData; }
	bool CanPlaceInRack() override;
	void OnSpawnSavedItem(Shared<RackItemSaveData> record) override;
	void SpawnAtOutside();

	// ---- the market

	CustomerItemType GetCustomerItemType() override { return CustomerItemType::EggCrate; }
	void DisableTheScript() override { cannotInteract = true; }
	float GetSellingPrice() override;
	std::string GetDisplayName() override;
	int GetItemUniqueId() override;
	void HideItemVisually() override;
	void ShowItemVisually() override;
	void OnSellItemAtCounter() override;

private:
	bool IsInUse() const override;
	void TakeIn(Ref<Egg> egg, EggCratePlacementSlot& slot); // into the books: it still has to get there
	void OnEggArrived(Vec3 place);
	void StandStill();
	bool ReturnToContainer();
};
