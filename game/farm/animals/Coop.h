#pragma once
#include "game/catalogue/ItemTypes.h"
#include "game/farm/pens/PenFurniture.h"

#include <map>

class AnimalBase;
class Egg;

// A place for one egg.
struct CoopEggSlot : Record {
	int FIELD(slotIndex) = 0;
	Ref<SceneObject> FIELD(slotPos);
	bool isOccupied = false;
	Ref<Egg> placedEgg;
};

// A house in which hens hatch the eggs that the player puts in. An egg becomes a chick when a hen of the pen has sat on it long enough.
class Coop : public PenFurniture {
public:
	Ref<SceneObject> FIELD(animalSittingPoint);
	Ref<SceneObject> FIELD(animalApproachPoint); // where the hen goes before she climbs in
	std::vector<Ref<SceneObject>> FIELD(babySpawnPoints);
	std::vector<Shared<CoopEggSlot>> FIELD(eggSlots);
	std::vector<AnimalType> FIELD(birds); // the kinds of birds that can use the coop
	SoundName FIELD(eggPlaceSound);
	SoundName FIELD(hatchSound);

	Ref<AnimalBase> sittingAnimal; // the hen who walks to the coop or sits in it
	bool isAnimalSitting = false, isProcessingEgg = false;
	std::map<int, Routine> eggIncubationCoroutines; // running incubations, by the egg's number

	FarmContainerType GetContainerType() const override { return FarmContainerType::Coop; }
	PenSlotType GetSlotType() const override;
	bool Suits(const AnimalPen& pen) const override;
	void OnHoverItems() override;
	void OnInteract() override;

	// ---- eggs

	int GetOccupiedCount() const;
	bool CanAcceptEgg(Ref<Egg> egg) const;
	Shared<CoopEggSlot> GetAvailableSlot() const;
	void TryPlaceEgg(Ref<Egg> egg);
	void PlaceEggInSlotOnLoad(Ref<Egg> egg);
	Routine LoadSavedEggsRoutine();

	// ---- the hen that sits on the eggs

	bool HasEggsToSitOn() const;
	void TryAssignAnimalToSit(Ref<AnimalBase> hen); // none: takes the first animal of the pen that has nothing to do
	void PlaceAnimalInCoop(Ref<AnimalBase> hen);
	void PlaceAnimalInCoopOnLoad(Ref<AnimalBase> hen);
	void AssignAnimalToCoop(Ref<AnimalBase> hen) { sittingAnimal = hen; }
	Routine OnAnimalLeftCoop();
	void RestoreSittingAnimal();

protected:
	const char* PlacingLesson() const override { return PlacingLessons::coop; }
	bool MayPickUp() override;

private:
	bool IsInPen() const;
	std::string AllowedAnimals() const;
	std::string RefusalReason(Ref<Egg> egg) const;

	Routine PlaceEggRoutine(Ref<Egg> egg, Shared<CoopEggSlot> slot);
	void PutIntoSlot(Ref<Egg> egg, Shared<CoopEggSlot> slot);
	void FreeEggSlot(Ref<Egg> egg);
	void ReportFirstEgg();
	void StartEggIncubation(Ref<Egg> egg);
	void StartAllEggIncubations();
	void StopAllEggIncubations();
	Routine IncubateEggRoutine(Ref<Egg> egg, float duration);
	Routine HatchSingleEgg(Ref<Egg> egg);
	Vec3 GetBabySpawnPosition() const;

	Routine SendAnimalToCoopRoutine(Ref<AnimalBase> hen);
	void Seat(Ref<AnimalBase> hen);
	Routine LeaveWithoutEggs();
	Routine Climb(Ref<AnimalBase> hen, Ref<SceneObject> to);
	Routine ClimbIn(Ref<AnimalBase> hen);
	Ref<AnimalBase> FindIdleAnimal() const;
};
