/*
 * Takes a cow or goat from its pen to a milking station, holds it there and lets it go again.
 * TryGoToMilkingStation() reserves a station, the behaviour tick watches the walk, and
 * PlaceAtStation() fixes the animal on the spot once it has arrived. StopBeingMilked() ends the
 * stay. targetMilkingStation holds the reservation through all of this, and ReleaseStation() gives
 * it back.
 */
#include "game/farm/animals/CowAI.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/milk/MilkPen.h"
#include "game/farm/milk/MilkingStationData.h"

REGISTER(CowAI)

void CowAI::CustomBehaviorTick() {
	GrownAnimalAI::CustomBehaviorTick();
	if (currentState == AnimalState::MovingToMilkingStation)
		UpdateMovingToMilkingStation();
}

void CowAI::ResetOtherAnimations() {
	GrownAnimalAI::ResetOtherAnimations();
	Animate("IsBeingMilked", false);
}

// ---- walking to the milking station

Ref<MilkingStationData> CowAI::FindAvailableMilkingStation() const {
	const Ref<MilkPen> pen = assignedPen.As<MilkPen>();
	return pen ? pen->GetAvailableMilkingStation(animalBase->animalItemData->animalType) : none;
}

void CowAI::TryGoToMilkingStation() {
	// An animal that already has a station, or that eats, drinks or is otherwise busy, is left
	// alone; it can be sent when it is idle or wandering.
	if (targetMilkingStation || IsBusyState())
		return;
	if (const Ref<MilkingStationData> station = FindAvailableMilkingStation()) {
		CleanupAllActivities();
		station->AssignAnimal(animalBase->saveData->animalUniqueId);
		MoveToMilkingStation(station->animalStandPoint, station);
	}
}

void CowAI::MoveToMilkingStation(Ref<SceneObject> standPoint, Ref<MilkingStationData> station) {
	if (!standPoint || !agent)
		return;
	targetMilkingStation = station;
	EnterDirectly(AnimalState::MovingToMilkingStation);
	HurryTo(standPoint->Position());
}

void CowAI::UpdateMovingToMilkingStation() {
	// A walk that reaches longestWalk (60 seconds) is given up, so that an animal that can't get
	// through doesn't block the station for others.
	if (!agent || !agent->IsEnabled() || !targetMilkingStation || stateTimer >= longestWalk) {
		ReleaseStation();
		ChangeState(AnimalState::Idle);
	} else if (HasArrived()) {
		StandStill();
		PlaceAtStation();
	}
}

// LeavePlace() later switches the collider, the body and the agent on again; the obstacle is
// removed by StopBeingMilked(), one frame earlier.
void CowAI::PlaceAtStation() {
	Object()->SetPosition(targetMilkingStation->animalStandPoint->Position());
	IfThere(animalBase->rb)->isKinematic = true;
	IfThere(animalBase->animalCollider)->Disable();
	agent->Disable();
	IfThere(Find<NavObstacle>())->Enable(); // other animals walk around the cow
	StartBeingMilked();
	TurnInStation();
}

Routine CowAI::TurnInStation() {
	constexpr float turnTime = 0.9f;
	// StartBeingMilked() has just switched this animation on. It pauses for the 0.9 seconds of the
	// turn and is set again afterwards.
	Animate("IsBeingMilked", false);
	SetAnimatorSpeed(1);
	TurnTo(Object(), targetMilkingStation->animalStandPoint->Rotation(), turnTime);
	Await(Seconds(turnTime));
	if (currentState != AnimalState::BeingMilked) // the animal may have died, or left the station
		co_return;
	SetAnimatorSpeed(0);
	Animate("IsBeingMilked", true);
}

// ---- standing at the milking station

void CowAI::StartBeingMilked() {
	StayInPlace(AnimalState::BeingMilked, "IsBeingMilked");
}

// Ends the milking. The ground below the cow is walkable again only in the next frame.
Routine CowAI::StopBeingMilked() {
	currentMilkerId = -1;
	ReleaseStation();
	IfThere(Find<NavObstacle>())->Disable();
	Await(NextFrame());
	LeavePlace();
}

void CowAI::ReleaseStation() {
	if (targetMilkingStation)
		targetMilkingStation->ReleaseAnimal();
	targetMilkingStation = none;
}

void CowAI::ReleaseOtherPoint() {
	GrownAnimalAI::ReleaseOtherPoint();
	ReleaseStation();
}
