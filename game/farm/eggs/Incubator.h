#pragma once
#include "game/business/furniture/BusinessFurniture.h"
#include "game/farm/hub/IFarmContainer.h"

class AnimalItemData;
class Egg;
class IncubatorSlotUI;

// A place for one egg.
struct IncubatorEggSlot {
	Ref<SceneObject> slotTransform;
	int slotIndex = 0;
	Ref<Egg> placedEgg;
	float incubationProgress = 0; // seconds that the egg has been incubated
	bool isCompleted = false;
	bool IsOccupied() const { return bool(placedEgg); }
};

// Hatches eggs without a hen. A chick that is ready waits until the player taps the incubator with free hands.
class Incubator : public BusinessFurniture, public IFarmContainer {
public:
	float FIELD(incubationDuration) = 120;
	std::string FIELD(slotJoints) = "e"; // joints of the incubator's model for the eggs: e1, e2 and so on
	Ref<SceneObject> FIELD(babySpawnPoint);
	float FIELD(spawnRadius) = 2;
	Ref<SceneObject> FIELD(incubatorCanvas); // shown while there are eggs in the incubator
	std::vector<Ref<IncubatorSlotUI>> FIELD(slotUIElements); // one for each place
	SoundName FIELD(eggPlaceSound);
	SoundName FIELD(incubationCompleteSound);
	SoundName FIELD(alarmSound);

	std::vector<IncubatorEggSlot> eggSlots;
	bool hasAnyCompletedEggs = false;

	void OnCreated() override;
	void OnEveryFrame() override;

	IncubatorEggSlot* GetAvailableSlot(); // returns nullptr if the incubator is full
	int GetOccupiedSlotsCount() const;
	bool HasAnyEggs() const { return GetOccupiedSlotsCount() > 0; }
	bool CanAcceptEgg();

	void OnHoverItems() override;
	void OnInteract() override;
	void OnPickItem() override;

	void TryPlaceEgg(Ref<Egg> egg);
	bool PlaceEggInSlot(Ref<Egg> egg, int slotIndex, float savedProgress); // puts a saved egg back; false: the place is taken or missing
	void OnPickBabyFromSlot(int slotIndex);
	void UpdateSlotUI(int slotIndex);
	void UpdateAllUI();
	void UpdateCanvasVisibility();
	void PlayAlarm();

	FarmContainerType GetContainerType() const override { return FarmContainerType::Incubator; }

protected:
	std::string WhyBusy() const override;
	void OnJoin() override;
	void OnLeave() override;
	void OnSetDown() override;

private:
	void Warm(IncubatorEggSlot& slot);
};
