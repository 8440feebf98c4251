#include "game/business/grounds/UpcomingCollider.h"

#include "engine/core/Register.h"
#include "game/shell/PlayerDataManager.h"
#include "game/ui/UIController.h"

REGISTER(UpcomingCollider)

void UpcomingCollider::OnHoverItems() {
	UIController::instance->DisplayHoverObjectName("Area Locked!", true, HoverInstructionType::Warning);
}

void UpcomingCollider::OnInteract() {
	if (PlayerDataManager::instance->playerData->playerLevel >= requiredLevel)
		UIController::Say("Coming Soon!");
}
