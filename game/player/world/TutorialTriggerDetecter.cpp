#include "game/player/world/TutorialTriggerDetecter.h"

#include "engine/core/Register.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/progression/tutorial/EnvSpecificTutorial.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/SceneMarks.h"

REGISTER(TutorialTriggerDetecter)

static constexpr float secondsBetweenLooks = 0.5f;

// Returns whether the player has brought what the step asks for: in his hands, on a vehicle, or set down beside him. Returns true for a step
// that isn't shown now.
static bool HasBroughtWhatItNeeds(const std::string& stepId) {
	constexpr float besideHim = 3; // metres
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	const TutorialSubTask* const step = lessons->CurrentStep();
	if (!step || step->subTaskId != stepId || !lessons->isThingMissing)
		return true;
	Ref<SceneObject> thing;
	FindLessonItem(*Scene(), step->carriedItemId, thing);
	return thing && Distance(thing->Position(), Controlsmanager::instance->Object()->Position()) < besideHim;
}

void TutorialTriggerDetecter::OnTriggerBegin(Ref<Collider> other) {
	if (!IsPlayer(other->Object()) || !HasBroughtWhatItNeeds(subTaskId))
		return;
	GameTutorialManager::instance->OnSubTaskComplete(taskId, subTaskId, areaId);
	Controlsmanager::instance->StopMovementAndRotation();
	if (const Ref<EnvSpecificTutorial> hints = EnvSpecificTutorial::instance) {
		hints->OnCompleteTutorial(0);
		hints->DisplaySpecificTutorial(1);
	}
	Object()->Deactivate();
}

void TutorialTriggerDetecter::OnTriggerStay(Ref<Collider> other) {
	if (!IsPlayer(other->Object()) || GameTime() < nextLook)
		return;
	nextLook = GameTime() + secondsBetweenLooks;
	OnTriggerBegin(other);
}
