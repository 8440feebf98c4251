/*
 * Warns while the player aims at the barrier. A tap is answered from requiredLevel on: with 22,
 * level 21 gets nothing.
 */
#include "game/business/grounds/UpcomingCollider.h"

#include "engine/core/Register.h"
#include "game/shell/PlayerDataManager.h"
#include "game/ui/Hud.h"

REGISTER(UpcomingCollider)

void UpcomingCollider::OnHoverItems() {
	Warn("Area Locked!");
}

void UpcomingCollider::OnInteract() {
	if (PlayerDataManager::instance->playerData->playerLevel >= requiredLevel)
		Say("Coming Soon!");
}
