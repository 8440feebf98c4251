// The part of AnimalBase that makes young animals grow up.

#include "game/farm/animals/AnimalBase.h"

#include "engine/core/Tween.h"
#include "engine/render/Animator.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/AnimalAI.h"
#include "game/farm/animals/AnimalManager.h"

#include <algorithm>

AnimalGrowthStageData AnimalBase::GetStageData(AnimalGrowthStage stage) const {
	for (const AnimalGrowthStageData& one : animalItemData->growthStages)
		if (one.stage == stage)
			return one;
	// A stage that isn't listed gives an empty entry instead of an error, so callers must test
	// what they use.
	return {};
}

float AnimalBase::GetCurrentStageDuration() const {
	return GetStageData(saveData->growthStage).duration;
}

// Returns the stage after the present one, or the present one when it is the last.
AnimalGrowthStage AnimalBase::GetNextStage() const {
	const std::vector<AnimalGrowthStageData>& stages = animalItemData->growthStages;
	const auto now = std::ranges::find(stages, saveData->growthStage, &AnimalGrowthStageData::stage);
	// The list's order is the order of growth: of three stages, the first leads to the second and
	// the third to itself. An unlisted stage also returns itself, which GrowToNextStage() takes as
	// nothing to do.
	return now == stages.end() || now + 1 == stages.end() ? saveData->growthStage : (now + 1)->stage;
}

void AnimalBase::GrowToNextStage() {
	const AnimalGrowthStage stage = GetNextStage();
	if (stage == saveData->growthStage)
		return;
	const Ref<SceneObject> prefab = GetStageData(stage).prefab;
	if (!prefab) {
		LogError("No template for the stage {0} of {1}", stage, itemName);
		return;
	}
	canMove = false;
	// Written before the hand-over, because the new body receives this same record.
	saveData->growthStage = stage;
	const Ref<SceneObject> grown = Spawn(prefab, Object()->Position(), Object()->Rotation());
	grown->SetLocalScale(Vec3::All(0.5f));
	// Grows from half to full size in 0.8 seconds; OutBack overshoots a little before it settles.
	ScaleTo(grown, Vec3::All(1), 0.8f).With(Ease::OutBack);
	AnimalManager::instance->UpdateAnimal(grown, saveData->animalUniqueId);
	if (const Ref<AnimalBase> body = grown->Find<AnimalBase>()) {
		body->BecomeKind(animalItemData);
		body->InitializeData(saveData);
	}
	// Makes the old body ignore updates, taps and landings from here on, even if the object
	// outlives this call for a moment.
	objectDestroyed = true;
	Destroy(Object());
}

// ---- the animal's present activity

std::string AnimalBase::GetCurrentAIState() const {
	return animalAI ? animalAI->GetCurrentStateName() : "Idle";
}

bool AnimalBase::IsAnimated(const char* flag) const {
	return animator && animator->Get(flag) != 0;
}

AIStateSnapshot AnimalBase::CaptureAIState() const {
	if (!animalAI)
		return {};
	return {GetCurrentAIState(), IsCurrentlyEating(), IsCurrentlyDrinking(), IsCurrentlySleeping(), GetCurrentFeedTarget(), GetCurrentWaterTarget()};
}

Routine AnimalBase::RestoreAIStateDelayed(Ref<AnimalBase> grown, AIStateSnapshot snapshot) {
	Await(Seconds(0.5));
	// The new animal may have vanished during the wait, so it is tested only now. If several flags
	// are set, eating wins over drinking, and drinking over sleeping.
	const Ref<AnimalAI> brain = grown ? grown->animalAI : none;
	if (!brain)
		co_return;
	if (snapshot.wasEating)
		brain->ForceStateEating();
	else if (snapshot.wasDrinking)
		brain->ForceStateDrinking();
	else if (snapshot.wasSleeping)
		brain->ForceStateSleeping();
}
