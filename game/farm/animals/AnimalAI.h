#pragma once
#include "engine/core/Behaviour.h"

class AnimalBase;
class AnimalPen;
class Animator;
class Coop;
class NavAgent;
struct WalkPoint;

enum class AnimalState {
	Idle,
	Wander,
	Eat, // eats, or walks to the feed tank; Drink likewise
	Drink,
	Sleep,
	LayEgg,
	MoveAway,
	Fleeing,
	Dead,
	Pick, // carried by the player
	None,
	MovingToCoop,
	SittingOnEgg,
	MovingToMilkingStation,
	BeingMilked,
	MovingToBabyBirthArea
};

// The brain of a farm animal. It makes the animal stand idle and wander between the free walk points of its pen. Each
// species adds its own states. The body updates it while the animal may move.
class AnimalAI : public Behaviour {
public:
	Ref<NavAgent> FIELD(agent);
	Ref<Animator> FIELD(animator); // none: the animal isn't animated
	Ref<AnimalBase> FIELD(animalBase);
	float FIELD(walkSpeed) = 1.5f;
	float FIELD(hurrySpeed) = 0;   // speed to tanks, coops and milking stations, and away from the player; 0: the animal never hurries
	float FIELD(shyDistance) = 0.9f; // metres; the animal runs from a player who comes nearer, and other animals choose no walk point so close to it
	float FIELD(minIdleTime) = 2;
	float FIELD(maxIdleTime) = 8;
	float FIELD(maxWanderTime) = 10;
	std::vector<std::string> FIELD(idleAnimations);

	Ref<AnimalPen> assignedPen;
	AnimalState currentState = AnimalState::Idle;
	Shared<WalkPoint> currentWalkPoint; // the same object as in the pen's list
	Ref<SceneObject> targetPoint;
	bool isInitialized = false, isAIActive = true;
	float idleAnimationTimer = 0, stateTimer = 0, activityTimer = 0;
	Vec3 moveAwayTargetPosition;

	void OnDestroyed() override { ReleaseAllPoints(); }

	virtual void OnInitialize() { isInitialized = true; }
	virtual void ReleaseOtherPoint() {}
	virtual void UpdateAI();
	virtual void UpdateIdle();
	virtual void UpdateWander();
	virtual void MoveToCoopEntrance(Ref<SceneObject>, Ref<Coop>) {}
	virtual void StartSittingOnEgg() {}
	virtual void OnStopSittingOnEgg() {}
	virtual void UpdateLayEgg() {}
	virtual void UpdateMoveAway();
	virtual void ResetOtherAnimations() {}
	virtual void OnStateExit(AnimalState state);
	virtual void CleanupAllActivities();
	virtual void PlayRandomIdleAnimation();
	virtual void CustomBehaviorTick();
	virtual void ForceStateEating() {}
	virtual void ForceStateDrinking() {}
	virtual void ForceStateSleeping() {}
	virtual void OnAnimalPickedUp();
	virtual void OnAnimalPlaced(Ref<AnimalPen> pen);
	virtual bool AreNeedsFrozen() const { return false; } // true: hunger and thirst don't grow now

	void OnAIDeath();
	void OnDisableAnimal() { ReleaseAllPoints(); }
	void CheckPlayerDistance();
	void ForceLayEgg() { ChangeState(AnimalState::LayEgg); }
	void ForceStateIdle() { ChangeState(AnimalState::Idle); }

	bool CanAnimalGrow() const { return !IsEating() && !IsDrinking(); }
	std::string GetCurrentStateName() const { return ToText(currentState); }
	AnimalState GetCurrentState() const { return currentState; }
	Vec3 GetCurrentTargetPosition() const;
	bool IsEating() const { return currentState == AnimalState::Eat; }
	bool IsDrinking() const { return currentState == AnimalState::Drink; }
	bool IsSleeping() const { return currentState == AnimalState::Sleep; }
	bool IsWandering() const { return currentState == AnimalState::Wander; }
	bool IsCoopAssigned() const { return currentState == AnimalState::MovingToCoop || currentState == AnimalState::SittingOnEgg; }
	bool IsStationAssigned() const { return currentState == AnimalState::MovingToMilkingStation || currentState == AnimalState::BeingMilked; }

protected:
	void ChangeState(AnimalState state);
	void EnterDirectly(AnimalState state); // skips the clean-up after the old state
	void StartWandering();
	void MoveAwayFromPoint();
	void Animate(const char* flag, bool on);
	void StandStill();
	void SetAnimatorSpeed(int speed); // 0: stands, 1: walks, 2: hurries
	void WalkTo(Vec3 point);
	void HurryTo(Vec3 point);
	bool HasArrived() const;
	void ReleaseWalkPoint();
	void ReleaseAllPoints();
	Routine SmoothFaceDirection(Ref<SceneObject> source, float duration);

private:
	void SendAgentTo(Vec3 point, float speed);
	void SetOutFor(Shared<WalkPoint> point); // makes a reserved walk point the animal's goal; call WalkTo() or HurryTo() next
	bool GiveWayToPlayer();
	bool IsInOther() const;
};
