/*
 * Runs a speed boost and an XP boost, each with its own timer and flag, and offers the pick-ups of
 * a kind while its boost isn't running. InitializeGameBoosters must come first: until it sets
 * isDataInitialized, adding or ending a boost does nothing. A Booster adds the boost, TickBoosts
 * counts it down each frame, and its end undoes the effect and offers the pick-ups again.
 */
#include "game/services/offers/GameBoostersManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Charactercontroller.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/services/offers/Booster.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

REGISTER(GameBoostersManager)

void GameBoostersManager::OnCreated() {
	instance = this;
}

Routine GameBoostersManager::InitializeGameBoosters() {
	Await(NextFrame());
	xpBoostTimerInitial = xpBoostTimer;
	// Kept so that ExitSpeedBoost can restore the walking speed. It must be read before a boost
	// changes that speed, so isDataInitialized is set only afterwards.
	baseSpeed = Controlsmanager::instance->charactercontroller->MaxStableMoveSpeed;
	isDataInitialized = true;
	OfferBoosters();
	// A player who reaches the required level later gets the boosters at the next progress event.
	GameController::instance->onProgress.Subscribe({this, &GameBoostersManager::OfferBoosters});
}

void GameBoostersManager::OfferBoosters() {
	if (!isSpeedBoostActive)
		EnableSpeedBootsInEnv(true);
	if (!XpBoosterActivated)
		EnableXPBootsInEnv(true);
}

void GameBoostersManager::TickBoosts() {
	if (isSpeedBoostActive) {
		speedBoostTimer -= FrameTime();
		if (speedBoostTimer <= 0) {
			ExitSpeedBoost();
			return;
		}
		const int left = int(speedBoostTimer);
		// One second on the timer is shown as one minute: 150 seconds left read 2H : 30M.
		ShowPlain(UIController::instance->SpeedBoosterTimerText, Format("{0}H : {1}M", left / 60, left % 60));
	}
	if (XpBoosterActivated) {
		xpBoostTimer -= FrameTime();
		if (xpBoostTimer <= 0)
			RemoveXPBooster();
	}
}

// ---- walking faster

void GameBoostersManager::AddSpeedBoost(float seconds) {
	if (!isDataInitialized)
		return;
	const Ref<UIController> screen = UIController::instance;
	isSpeedBoostActive = true;
	// The time is replaced, not added: a new boost of 60 seconds cuts short one that has 100 left.
	speedBoostTimer = seconds;
	Controlsmanager::instance->boostedSpeed = speedBoostSpeed;
	Controlsmanager::instance->UpdateCharacterSpeed(speedBoostSpeed);
	Say("Speed Boots enabled!");
	screen->SpeedBoostTimerContainer->Activate();
	screen->EnableTimerContainerBtn();
}

void GameBoostersManager::ExitSpeedBoost() {
	if (!isDataInitialized)
		return;
	const Ref<UIController> screen = UIController::instance;
	const Ref<Controlsmanager> controls = Controlsmanager::instance;
	const VehicleType riding = controls->playervehicleInteraction->VehicleType;
	// The boost may end while the player rides, so the vehicle decides the speed; otherwise it is
	// the one saved at the start.
	const float speed = riding == VehicleType::HoverBoard ? hoverSpeed : riding == VehicleType::Trolly ? trollySpeed : baseSpeed;
	controls->boostedSpeed = 0;
	controls->UpdateCharacterSpeed(speed);
	isSpeedBoostActive = false;
	Say("Speed Boots time finished!");
	screen->SpeedBoostTimerContainer->Deactivate();
	screen->CheckToDisableTimerContainer();
	EnableSpeedBootsInEnv(true);
}

// ---- more XP

void GameBoostersManager::AddXPBooster(float seconds) {
	if (!isDataInitialized)
		return;
	// GameController holds a second flag for the same boost; both must change together, here and
	// in RemoveXPBooster.
	XpBoosterActivated = GameController::instance->isXPBoosted = true;
	xpBoostTimer = seconds;
	UIController::instance->xpbooster2xicon->Activate();
}

void GameBoostersManager::RemoveXPBooster() {
	if (!isDataInitialized)
		return;
	XpBoosterActivated = GameController::instance->isXPBoosted = false;
	EnableXPBootsInEnv(true);
	UIController::instance->xpbooster2xicon->Deactivate();
}

// ---- the boosters that stand in the world

static void Offer(const std::vector<Ref<SceneObject>>& pickups, bool show) {
	for (const Ref<SceneObject>& pickup : pickups) {
		pickup->Activate(show);
		const Ref<Booster> booster = pickup->Find<Booster>();
		// Showing or hiding a pick-up also resets its ads: one ad unlocks it, whatever was set
		// before, and those already watched are forgotten.
		booster->totalRVWatched = 0;
		booster->requiredRVToUnlocked = 1;
	}
}

void GameBoostersManager::EnableSpeedBootsInEnv(bool state) {
	if (PlayerDataManager::instance->playerData->playerLevel >= requiredLevelForSpeedBoots)
		Offer(availableSpeedBoots, state);
}

void GameBoostersManager::EnableXPBootsInEnv(bool state) {
	if (PlayerDataManager::instance->playerData->playerLevel >= requiredLevelForSpeedBoots)
		Offer(availableXPBoots, state);
}
