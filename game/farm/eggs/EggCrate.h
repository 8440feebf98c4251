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

// A crate for eggs of one kind, which the player and the workers carry to the barn, the sell machine and the market.
class EggCrate : public ItemPickandPlace, public InteractableObjects, public IFarmContainer, public IRackItem, public ICustomerRackItem, public Reservable {
public:
	int FIELD(maxEggCapacity) = 12;
	std::vector<AnimalType> FIELD(acceptedEggsAnimalType);
	std::string FIELD(slotJoints) = "e"; // joints of the crate's model for the eggs: e1, e2 and so on
	float FIELD(eggPlacementDuration) = 0.5f;
	Ref<Collider> FIELD(eggCrateCollider);
	Ref<RigidBody> FIELD(rb);
	SoundName FIELD(eggPlaceSound);
	SoundName FIELD(crateFullSound);
	SoundName FIELD(incompatibleSound);
	Ref<Particles> FIELD(EggCollectVFX);

	std::vector<EggCratePlacementSlot> eggSlots;
	Shared<RackItemSaveData> rackItemSaveData;
	bool isProcessingEgg = false; // an egg is flying into the crate
	bool cannotInteract = false;  // a worker has reserved the crate, or it lies on a counter

	void OnCreated() override;

	// ---- the eggs in the crate

	int GetOccupiedSlotsCount() const;
	int GetEggCount() const { return GetOccupiedSlotsCount(); }
	int GetMaxCapacity() const { return maxEggCapacity; }
	bool IsFull() const { return GetOccupiedSlotsCount() >= maxEggCapacity; }
	bool IsEmpty() const { return GetOccupiedSlotsCount() == 0; }
	bool CanAcceptEgg() const { return !IsFull() && !isProcessingEgg; }
	bool IsAnyEggSlotAvailable() const;
	EggCratePlacementSlot* GetAvailableSlot(); // returns nullptr if the crate is full
	std::vector<Ref<Egg>> GetStoredEggs() const;
	AnimalType GetFirstEggAnimalType() const; // returns None if the crate is empty
	bool IsEggCompatible(Ref<Egg> egg) const;
	bool Accepts(AnimalType type) const; // returns whether this kind of crate is made for eggs of this animal
	std::string AcceptedEggs(const char* separator) const; // returns the animals, such as "Chicken/Duck"

	// ---- putting eggs in and taking them out

	bool TryPlaceEgg(Ref<Egg> egg);                  // the player puts an egg in; it flies into the crate
	bool OnPlaceEggInCrateByEmployee(Ref<Egg> egg);
	void PlaceEggInSlot(Ref<Egg> egg);               // puts an egg of the saved game back
	void RemoveEgg(Ref<Egg> egg);                    // frees its slot; the egg itself stays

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
	int Worth(); // returns the price when the player sells the crate with the sell tool

	// ---- racks, the sell machine, the save

	void StandIn(Ref<SceneObject> place);
	void CheckCrateInAnyContainer(); // takes the crate out of the rack or machine in which it stands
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
	bool IsInUse() const override { return IsOnTheMove(); }
	void TakeIn(Ref<Egg> egg, EggCratePlacementSlot& slot); // changes only the records; the caller moves the egg
	void OnEggArrived(Vec3 place);
	void StandStill();
	bool ReturnToContainer();
};
