#include "game/player/world/TutorialTriggerDetecter.h"

#include "engine/core/Register.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/progression/tutorial/GameTutorialManager.h"

REGISTER(TutorialTriggerDetecter)

void TutorialTriggerDetecter::OnTriggerBegin(Ref<Collider> other) {
	if (other->Object()->tag != "Player")
		return;
	GameTutorialManager::instance->OnSubTaskComplete(taskId, subTaskId, areaId);
	Controlsmanager::instance->StopMovementAndRotation();
	Object()->Deactivate();
}
