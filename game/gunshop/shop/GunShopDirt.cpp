/*
 * Handles the player's look at and tap on one piece of the gun shop's trash or dust, and reports
 * the cleaning lesson's steps. Both entry points first ask IsTooEarly, which holds back the brush
 * until the shop counts all trash as picked. The base class then has its turn, and after a tap the
 * shop's counters decide whether the lesson's task is finished and the store button can be
 * enabled.
 */
#include "game/gunshop/shop/GunShopDirt.h"

#include "engine/core/Register.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/tools/HeldTool.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/ui/UIController.h"

REGISTER(GunShopDirt)

static constexpr const char* lessons = "GunShop_Cleaning";

std::string GunShopDirt::Lesson() const {
	return isDust ? "GunShop_DustRemove" : "GunShop_TrashPick";
}

// Applies to dust alone, and only with the brush in hand; in other cases the base class decides
// what to show or do.
bool GunShopDirt::IsTooEarly() const {
	if (!isDust || !IsToolHeld(brushTool) || GunShopManager::instance->IsTrashPicked())
		return false;
	UIController::instance->DisplayInstructions("First pick the dustbin trash");
	return true;
}

void GunShopDirt::OnHoverItems() {
	if (IsTooEarly())
		return;
	BusinessDirt::OnHoverItems();
	const std::string step = isDust ? "GS_Dust_S2" : "GS_Trash_S2";
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	if (!IsToolHeld(isDust ? brushTool : dustBinTool) || tutorial->IsAreaTutorialComplete(lessons, Lesson(), step))
		return;
	Controlsmanager::instance->StopMovementAndRotation();
	tutorial->OnSubTaskComplete(Lesson(), step, lessons);
}

void GunShopDirt::OnInteract() {
	if (IsTooEarly())
		return;
	BusinessDirt::OnInteract();
	// A piece that is still active has not been removed, so no step is reported for it.
	if (Object()->IsActive())
		return;
	const Ref<GunShopManager> shop = GunShopManager::instance;
	GameTutorialManager::instance->OnSubTaskComplete(Lesson(), Format(isDust ? "GS_Dust_S_{0}" : "GS_Trash_S_{0}", dirtId), lessons);
	if (isDust ? shop->IsDustRemoved() : shop->IsTrashPicked())
		GameTutorialManager::instance->SetSubTaskToComplete(lessons, Lesson(), true);
	if (shop->AreAllTrashTasksComplete())
		UIController::instance->EnablePlayerStoreBtnOnTrashRemove();
}
