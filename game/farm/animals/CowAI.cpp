#include "game/farm/animals/CowAI.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/logistics/catalogue/AnimalItemData.h"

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

// ---- to the station

Ref<MilkingStationData> CowAI::FindAvailableMilkingStation() const { return none; }
void CowAI::TryGoToMilkingStation() {}
void CowAI::MoveToMilkingStation(Ref<SceneObject>, Ref<MilkingStationData>) {}
void CowAI::UpdateMovingToMilkingStation() {}
void CowAI::StartBeingMilked() {}
void CowAI::StopBeingMilked() {}
void CowAI::ReleaseOtherPoint() { GrownAnimalAI::ReleaseOtherPoint(); }
