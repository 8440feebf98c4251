#pragma once
#include "game/farm/animals/GrownAnimalAI.h"

class MilkingStationData;

// The brain of a cow or a goat. It eats alone at its tank, and goes to be milked at a station of its pen.
class CowAI : public GrownAnimalAI {
public:
	Ref<MilkingStationData> targetMilkingStation; // the station to which the animal walks, or at which it stands
	int currentMilkerId = -1;                        // work point of the dairy worker who milks the animal; -1: none

	void ReleaseOtherPoint() override;
	void ResetOtherAnimations() override;
	void CustomBehaviorTick() override;
	bool AreNeedsFrozen() const override { return GrownAnimalAI::AreNeedsFrozen() || currentState == AnimalState::BeingMilked; }

	void TryGoToMilkingStation();
	void StartBeingMilked();
	Routine StopBeingMilked();
	Ref<MilkingStationData> FindAvailableMilkingStation() const;
	void MoveToMilkingStation(Ref<SceneObject> standPoint, Ref<MilkingStationData> station);

	bool IsBeingMilked() const { return currentMilkerId != -1; }
	void SetCurrentMilkerId(int id) { currentMilkerId = id; }
	int GetCurrentMilkerId() const { return currentMilkerId; }
	void ReleaseCurrentMilkerId() { currentMilkerId = -1; }

private:
	void UpdateMovingToMilkingStation();
	void PlaceAtStation();
	Routine TurnInStation();
	void ReleaseStation();
};
