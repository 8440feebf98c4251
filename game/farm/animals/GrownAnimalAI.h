#pragma once
#include "game/farm/animals/AnimalAI.h"

class AnimalTank;
struct TankPoint;

// The brain of a grown animal. Every few seconds it checks hunger and thirst, and sends the animal to eat or to drink. What differs
// between hens and cows stands in their own classes.
class GrownAnimalAI : public AnimalAI {
public:
	float FIELD(eatDuration) = 5;
	float FIELD(drinkDuration) = 3;
	int FIELD(consumeWater) = 5; // amount that the animal takes from the water tank at each visit
	int FIELD(consumeFeed) = 5;
	float FIELD(hungerThreshold) = 30;
	float FIELD(thirstThreshold) = 30;
	float FIELD(needCheckInterval) = 4;
	float FIELD(stoppingDistanceOnEatDrink) = 0; // metres that an animal with a long neck or head stops before its place
	bool FIELD(eatsAlone) = false;               // true: only one such animal at a time has room at a tank

	Shared<TankPoint> currentFeedPoint, currentWaterPoint; // the reserved places; the same objects as in the tanks' lists
	double lastNeedCheckTime = 0;
	bool isMovingToActivity = false;

	void OnInitialize() override;
	void ReleaseOtherPoint() override;
	void ResetOtherAnimations() override;
	void OnStateExit(AnimalState state) override;
	void CleanupAllActivities() override;
	void CustomBehaviorTick() override;
	void ForceStateEating() override { TryToEat(); }
	void ForceStateDrinking() override { TryToDrink(); }
	void OnAnimalPlaced(Ref<AnimalPen> pen) override;

	bool AreNeedsFrozen() const override { return IsEating() || IsDrinking(); }
	bool IsBusyState() const { return currentState != AnimalState::Idle && currentState != AnimalState::Wander; }

	void CheckNeeds();
	void TryToEat();
	void TryToDrink();
	Shared<TankPoint> FindNearestFeedPoint();
	Shared<TankPoint> FindNearestWaterPoint();
	void UpdateEat();
	void UpdateDrink();
	void OnCompleteEat();
	void OnCompleteDrink();
	void CleanupEating();
	void CleanupDrinking();

protected:
	static constexpr float longestWalk = 60; // seconds after which an animal gives up its way to a tank or a milking station

	virtual void OnNeedsNothing() {}
	void StayInPlace(AnimalState state, const char* animation); // sits in a nest or stands in a station, until LeavePlace()
	void LeavePlace();

private:
	Shared<TankPoint> FindPoint(const std::vector<Ref<SceneObject>>& tanks, int portion);
	void StandUpright();
	void GoToTank(AnimalState state, Shared<TankPoint> point);
	bool UseTank(Shared<TankPoint> point, const char* animation, float duration, float& need); // returns true when it has finished
	void EndMeal(Shared<TankPoint> point, int portion);
	void Release(Shared<TankPoint>& point, const char* animation);
};
