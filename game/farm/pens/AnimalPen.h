#pragma once
#include "game/catalogue/ItemTypes.h"
#include "game/farm/hub/FarmContainerType.h"
#include "game/farm/pens/PenPlacementSlot.h"
#include "game/farm/pens/PenZone.h"
#include "game/farm/pens/WalkPoint.h"

class GrownAnimalAI;
class PenFurniture;
struct ContainerSlotSaveData;

// A pen in which animals live: it admits them, hands out the points to which they walk, and knows the coops
// and tanks in its slots.
class AnimalPen : public PenZone {
public:
	int FIELD(maxAnimals) = 10;
	std::vector<AnimalType> FIELD(allowedAnimals);
	int FIELD(animalsPage) = 0; // the store's page that sells these animals
	int FIELD(feedPage) = 0;    // the store's page that sells their feed
	Ref<SceneObject> FIELD(spawnPoint);
	std::vector<Shared<WalkPoint>> FIELD(walkPoints);
	std::vector<Ref<PenPlacementSlot>> FIELD(slots);
	Ref<SceneObject> FIELD(board); // at the gate of a bought pen; shows how many animals live in it

	std::vector<int> penCoopIds, penFeedIds, penWaterTankIds, penAnimalIds;

	void OnCreated() override;
	void InitializeList() override;
	void OnLoadTypeSpecificData() override;
	void OnAfterBaseInitialized() override;
	void OnAfterUnlock() override;
	bool HandleZoneSpecificProgress() override;
	virtual void OnLoadAnimalPenData() {}
	virtual bool HandleProductionProgress() { return false; }

	// ---- animals

	Shared<WalkPoint> RequestWalkPoint(Ref<AnimalAI> animal, Vec3 currentPosition); // returns none if no free point is far enough away
	bool IsFree(Shared<WalkPoint> point) const;
	void ReleaseWalkPoint(Shared<WalkPoint> point);

	virtual std::string CanAnimalPlaceInPen(AnimalType type); // returns why the animal is refused, or ""
	virtual std::string CanEggPlaceInCoop(AnimalType type);
	bool IsAnimalRelevantToPen(AnimalType type) const;
	const std::vector<AnimalType>& GetAnimalList() const { return allowedAnimals; }
	bool AddAnimalToPen(int animalUniqueId);
	void RemoveAnimalFromPen(int animalUniqueId);
	bool HasAnimal(int animalUniqueId) const; // returns whether the animal lives here; such an animal is never refused
	std::vector<Ref<SceneObject>> GetAnimalsInPen() const;

	// ---- furniture: placing it, moving it here from another pen, taking it away

	bool AddToPen(PenSlotType type, Ref<SceneObject> furniture, Ref<PenPlacementSlot> slot); // false: the slot is taken, or for another type
	bool MoveToPen(PenSlotType type, Ref<SceneObject> furniture, Ref<PenPlacementSlot> slot, Shared<ContainerSlotSaveData> oldData);
	void RemoveFromPen(PenSlotType type, int uniqueId);
	void RemoveFurniture(Shared<ContainerSlotSaveData> slotData); // takes the furniture out of the pen, and frees its slot

	bool AddCoopToPen(Ref<SceneObject> coop, Ref<PenPlacementSlot> slot) { return AddToPen(PenSlotType::Coop, coop, slot); }
	bool AddFeedTankToPen(Ref<SceneObject> tank, Ref<PenPlacementSlot> slot) { return AddToPen(PenSlotType::Feed, tank, slot); }
	bool AddWaterTankToPen(Ref<SceneObject> tank, Ref<PenPlacementSlot> slot) { return AddToPen(PenSlotType::Water, tank, slot); }

	void AddSlotDataToPen(Shared<ContainerSlotSaveData> slotData);
	void RemovePenSlotData(Shared<ContainerSlotSaveData> slotData);
	void UpdateSlotFillValue(int slotIndex, int newValue);
	void OnFreeSlot(int slotIndex);

	std::vector<Ref<SceneObject>> GetCoops() const;
	std::vector<Ref<SceneObject>> GetFeedContainers() const;
	std::vector<Ref<SceneObject>> GetWaterTanks() const;
	int GetEmptyFeedTankCount() const;
	int GetEmptyWaterTankCount() const;
	int TotalEggsInPenCoops() const;

	std::vector<Ref<PenPlacementSlot>> GetFreeSlots(PenSlotType type) const; // returns none until the pen is bought
	void HighlightAvailableSlots(PenSlotType type, const ModelName& ghost); // the ghost is the model of what the player carries
	void HideHighlightSlots(PenSlotType type);

	static FarmContainerType GetContainerTypeFromSlot(PenSlotType type);

private:
	std::string notice; // the notice that is shown now; "": the animals have all they need

	void TellOfNeeds();
	std::string MissingSupplies() const;
	int CountEmpty(const std::vector<Ref<SceneObject>>& tanks, int GrownAnimalAI::* portion) const;
	void LoadPenSlotData();
	void LoadSlot(Shared<ContainerSlotSaveData> record);
	void ShowFullness();
	std::vector<int>& IdsOf(PenSlotType type);
	bool IsFreeFor(PenSlotType type, Ref<PenPlacementSlot> slot) const;
	void TakeIn(Ref<PenFurniture> furniture, Ref<PenPlacementSlot> slot, Shared<ContainerSlotSaveData> record);
	std::vector<Ref<SceneObject>> GetContainersByIds(const std::vector<int>& ids, FarmContainerType type) const;
};
