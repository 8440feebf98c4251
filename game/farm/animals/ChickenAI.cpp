/*
 * Adds coops, laying and sleep to the states of a grown animal's brain. When the hen needs
 * nothing, she looks for a coop with eggs every few seconds, reserves it and walks there; the coop
 * then seats her and later tells her to stop sitting.
 */
#include "game/farm/animals/ChickenAI.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/animals/Coop.h"
#include "game/farm/pens/AnimalPen.h"

REGISTER(ChickenAI)

static constexpr float longestWalkToCoop = 15;

void ChickenAI::OnInitialize() {
	lastCoopCheckTime = GameTime();
	GrownAnimalAI::OnInitialize();
}

void ChickenAI::OnAnimalPlaced(Ref<AnimalPen> pen) {
	lastCoopCheckTime = GameTime();
	GrownAnimalAI::OnAnimalPlaced(pen);
}

void ChickenAI::CustomBehaviorTick() {
	GrownAnimalAI::CustomBehaviorTick();
	if (currentState == AnimalState::MovingToCoop)
		UpdateMovingToCoop();
	else if (currentState == AnimalState::LayEgg)
		UpdateLayEgg();
	else if (currentState == AnimalState::Sleep)
		UpdateSleep();
}

void ChickenAI::ResetOtherAnimations() {
	GrownAnimalAI::ResetOtherAnimations();
	Animate("IsSleeping", false);
}

void ChickenAI::CleanupAllActivities() {
	GrownAnimalAI::CleanupAllActivities();
	// An assigned coop outlives the cleanup, so a hen does not lose it when her other activities
	// end.
	if (!IsCoopAssigned())
		targetCoop = none;
}

// ---- sitting on eggs

void ChickenAI::OnNeedsNothing() {
	if (GameTime() - lastCoopCheckTime < coopCheckInterval)
		return;
	lastCoopCheckTime = GameTime();
	TryGoToCoop();
}

// Sends the hen to a coop with eggs, and reserves it for her.
void ChickenAI::TryGoToCoop() {
	if (!assignedPen || targetCoop || IsCoopAssigned())
		return;
	const Ref<Coop> coop = FindNearestCoopWithEggs();
	if (!coop)
		return;
	// The cleanup comes before the new target is set, because it may clear targetCoop.
	CleanupAllActivities();
	targetCoop = coop;
	// Once sittingAnimal is set, HasEggsToSitOn returns false, and no other hen chooses this coop.
	coop->sittingAnimal = animalBase;
	coop->TryAssignAnimalToSit(animalBase);
}

Ref<Coop> ChickenAI::FindNearestCoopWithEggs() const {
	for (const Ref<SceneObject>& object : assignedPen->GetCoops())
		if (const Ref<Coop> coop = object ? object->Find<Coop>() : none; coop && coop->HasEggsToSitOn())
			return coop;
	return none;
}

void ChickenAI::MoveToCoopEntrance(Ref<SceneObject> entrance, Ref<Coop> coop) {
	if (!entrance || !agent)
		return;
	targetCoop = coop;
	EnterDirectly(AnimalState::MovingToCoop);
	HurryTo(entrance->Position());
}

void ChickenAI::UpdateMovingToCoop() {
	const bool canWalk = agent && agent->IsEnabled();
	if (canWalk && HasArrived() && targetCoop) {
		StandStill();
		targetCoop->PlaceAnimalInCoop(animalBase);
	} else if (!canWalk || HasArrived() || stateTimer >= longestWalkToCoop) {
		// The coop is not told here: its SendAnimalToCoopRoutine sees that she no longer is in
		// MovingToCoop, and gives up the reservation.
		targetCoop = none;
		ChangeState(AnimalState::Idle);
	}
}

void ChickenAI::StartSittingOnEgg() {
	StayInPlace(AnimalState::SittingOnEgg, "IsSleeping");
}

void ChickenAI::OnStopSittingOnEgg() {
	targetCoop = none;
	LeavePlace();
}

// ---- laying and sleeping

void ChickenAI::UpdateLayEgg() {
	constexpr float layingTime = 0.5f;
	if (stateTimer < layingTime)
		return;
	animalBase->LayEgg();
	ChangeState(AnimalState::Idle);
}

void ChickenAI::TryToSleep() {
	EnterDirectly(AnimalState::Sleep);
	StandStill();
	Animate("IsSleeping", true);
}

void ChickenAI::UpdateSleep() {
	float& energy = animalBase->saveData->energy;
	// With a sleepDuration of 10 she gains 10 a second: from 30 she is full after 7 seconds, but
	// sleeps the whole 10.
	energy = std::min(100.0f, energy + 100 / sleepDuration * FrameTime());
	if (stateTimer >= sleepDuration)
		ChangeState(AnimalState::Idle);
}
