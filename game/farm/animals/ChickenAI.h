#pragma once
#include "game/farm/animals/GrownAnimalAI.h"

// The brain of a hen, and of every other grown bird: when she needs neither feed nor water, she looks for eggs to sit on.
class ChickenAI : public GrownAnimalAI {
public:
	float FIELD(sleepDuration) = 10;
	float FIELD(coopCheckInterval) = 6;

	Ref<Coop> targetCoop; // the coop to which the hen walks, or in which she sits
	double lastCoopCheckTime = 0;

	void OnInitialize() override;
	void MoveToCoopEntrance(Ref<SceneObject> entrance, Ref<Coop> coop) override;
	void StartSittingOnEgg() override;
	void OnStopSittingOnEgg() override;
	void UpdateLayEgg() override;
	void ResetOtherAnimations() override;
	void CleanupAllActivities() override;
	void CustomBehaviorTick() override;
	void ForceStateSleeping() override { Animate("IsSleeping", true); }
	void OnAnimalPlaced(Ref<AnimalPen> pen) override;
	bool AreNeedsFrozen() const override { return GrownAnimalAI::AreNeedsFrozen() || IsCoopAssigned(); }

	void TryToSleep();
	void TryGoToCoop();
	Ref<Coop> FindNearestCoopWithEggs() const;

protected:
	void OnNeedsNothing() override;

private:
	void UpdateMovingToCoop();
	void UpdateSleep();
};
