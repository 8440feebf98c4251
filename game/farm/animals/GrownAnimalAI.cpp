#include "game/farm/animals/GrownAnimalAI.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/tanks/AnimalTank.h"

REGISTER(GrownAnimalAI)

static constexpr float settlingTime = 0.5f; // seconds to turn to the tank

void GrownAnimalAI::OnInitialize() {
	lastNeedCheckTime = GameTime();
	isInitialized = true;
}

void GrownAnimalAI::OnAnimalPlaced(Ref<AnimalPen> pen) {
	lastNeedCheckTime = GameTime();
	AnimalAI::OnAnimalPlaced(pen);
}

void GrownAnimalAI::CustomBehaviorTick() {
	if (GameTime() - lastNeedCheckTime >= needCheckInterval) {
		lastNeedCheckTime = GameTime();
		CheckNeeds();
	}
	if (IsEating())
		UpdateEat();
	else if (IsDrinking())
		UpdateDrink();
	else
		AnimalAI::CustomBehaviorTick();
}

// Sends the animal to drink or to eat when it needs to. Thirst comes before hunger.
void GrownAnimalAI::CheckNeeds() {
	if (IsBusyState())
		return;
	const AnimalSaveData& needs = *animalBase->saveData;
	if (needs.thirst <= thirstThreshold)
		TryToDrink();
	else if (needs.hunger <= hungerThreshold)
		TryToEat();
	else
		OnNeedsNothing();
}

// ---- walking to a tank

void GrownAnimalAI::TryToEat() {
	if (const Shared<TankPoint> point = FindNearestFeedPoint()) {
		GoToTank(AnimalState::Eat, point);
		currentFeedPoint = point;
	}
}

void GrownAnimalAI::TryToDrink() {
	if (const Shared<TankPoint> point = FindNearestWaterPoint()) {
		GoToTank(AnimalState::Drink, point);
		currentWaterPoint = point;
	}
}

Shared<TankPoint> GrownAnimalAI::FindNearestFeedPoint() {
	return assignedPen ? FindPoint(assignedPen->GetFeedContainers(), consumeFeed) : none;
}

Shared<TankPoint> GrownAnimalAI::FindNearestWaterPoint() {
	return assignedPen ? FindPoint(assignedPen->GetWaterTanks(), consumeWater) : none;
}

// Reserves and returns a place at the first tank that can feed one more animal. Returns none when there is none.
Shared<TankPoint> GrownAnimalAI::FindPoint(const std::vector<Ref<SceneObject>>& tanks, int portion) {
	for (const Ref<SceneObject>& object : tanks) {
		const Ref<AnimalTank> tank = object ? object->Find<AnimalTank>() : none;
		if (!tank || tank->IsEmpty() || !tank->CanAssignToAnimal(portion) || (tank->IsInUse() && eatsAlone))
			continue;
		if (const Shared<TankPoint> point = tank->RequestPoint(this))
			return point;
	}
	return none;
}

// Makes the animal look around while it stands at a tank. Pecking at the ground would put its head through the tank's wall.
void GrownAnimalAI::StandUpright() { IfThere(animator)->Set("IdleIndex", 1); }

void GrownAnimalAI::GoToTank(AnimalState state, Shared<TankPoint> point) {
	CleanupAllActivities();
	StandUpright();
	targetPoint = point->point;
	EnterDirectly(state);
	isMovingToActivity = true;
	HurryTo(targetPoint->Position() - targetPoint->Rotation().Forward() * stoppingDistanceOnEatDrink);
}

// ---- eating and drinking

void GrownAnimalAI::UpdateEat() {
	if (UseTank(currentFeedPoint, "IsEating", eatDuration, animalBase->saveData->hunger))
		OnCompleteEat();
}

void GrownAnimalAI::UpdateDrink() {
	if (UseTank(currentWaterPoint, "IsDrinking", drinkDuration, animalBase->saveData->thirst))
		OnCompleteDrink();
}

bool GrownAnimalAI::UseTank(Shared<TankPoint> point, const char* animation, float duration, float& need) {
	const bool isLost = isMovingToActivity && stateTimer >= longestWalk;
	if (!point || !point->occupyingAnimal || isLost) {
		ChangeState(AnimalState::Idle);
		return false;
	}
	if (isMovingToActivity) {
		if (HasArrived()) {
			StandStill();
			SmoothFaceDirection(point->point, settlingTime);
			targetPoint = none;
			activityTimer = 0;
			isMovingToActivity = false;
		}
		return false;
	}
	const bool isSettling = activityTimer < settlingTime;
	activityTimer += FrameTime();
	if (isSettling)
		return false;
	Animate(animation, true);
	need = animalBase->saveData->health = 100;
	return activityTimer >= duration + settlingTime;
}

void GrownAnimalAI::OnCompleteEat() { EndMeal(currentFeedPoint, consumeFeed); }
void GrownAnimalAI::OnCompleteDrink() { EndMeal(currentWaterPoint, consumeWater); }

void GrownAnimalAI::EndMeal(Shared<TankPoint> point, int portion) {
	if (const Ref<AnimalTank> tank = point ? point->tank : none) {
		tank->Consume(portion);
		moveAwayTargetPosition = tank->Object()->Position();
	}
	ChangeState(AnimalState::Idle); // this also releases the place at the tank
	StandUpright();
}

// ---- sitting in a nest, standing in a station

void GrownAnimalAI::StayInPlace(AnimalState state, const char* animation) {
	EnterDirectly(state);
	StandStill();
	ResetOtherAnimations();
	Animate(animation, true);
	IfThere(animator)->ShowNow();
	animalBase->canMove = false;
}

void GrownAnimalAI::LeavePlace() {
	IfThere(animalBase->animalCollider)->Enable();
	IfThere(animalBase->rb)->isKinematic = false;
	IfThere(agent)->Enable();
	animalBase->canMove = true;
	ChangeState(AnimalState::Idle);
}

// ---- releasing what is reserved

// Releases a place at a tank and forgets it. The tank counts its animals, so that a second release would be wrong.
void GrownAnimalAI::Release(Shared<TankPoint>& point, const char* animation) {
	Animate(animation, false);
	if (point)
		IfThere(point->tank)->ReleasePoint(point);
	point = none;
	targetPoint = none;
	isMovingToActivity = false;
}

void GrownAnimalAI::CleanupEating() { Release(currentFeedPoint, "IsEating"); }
void GrownAnimalAI::CleanupDrinking() { Release(currentWaterPoint, "IsDrinking"); }

void GrownAnimalAI::ReleaseOtherPoint() {
	CleanupEating();
	CleanupDrinking();
}

void GrownAnimalAI::CleanupAllActivities() {
	CleanupEating();
	CleanupDrinking();
	AnimalAI::CleanupAllActivities();
}

void GrownAnimalAI::OnStateExit(AnimalState state) {
	if (state == AnimalState::Eat)
		CleanupEating();
	else if (state == AnimalState::Drink)
		CleanupDrinking();
	else
		AnimalAI::OnStateExit(state);
}

void GrownAnimalAI::ResetOtherAnimations() {
	Animate("IsEating", false);
	Animate("IsDrinking", false);
}
