#include "game/player/world/TutorialTriggerDetecter.h"

#include "engine/core/Register.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/progression/tutorial/EnvSpecificTutorial.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/SceneMarks.h"

REGISTER(TutorialTriggerDetecter)

static constexpr float secondsBetweenLooks = 0.5f;

void TutorialTriggerDetecter::OnTriggerBegin(Ref<Collider> other) {
	if (!IsPlayer(other->Object()) || !GameTutorialManager::instance->HasBroughtWhatItNeeds(subTaskId))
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
