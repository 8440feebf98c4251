/*
 * Fills in the steps of WorldOffer for a booster: which panel opens, what it shows and what the
 * player gets. Give starts the boost in GameBoostersManager, which also takes the other pick-ups
 * of that kind out of the world.
 */
#include "game/services/offers/Booster.h"

#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/ui/UIController.h"

REGISTER(Booster)

void Booster::OnCreated() {
	initialPosition = Object()->LocalPosition();
}

void Booster::EnableOutline() {
	Highlight(Object(), true);
}

Ref<SceneObject> Booster::Panel() const {
	return UIController::instance->gameBoostersRVPanel;
}

void Booster::FillPanel() {
	UIController::instance->ShowGameBoosterPanel(boosterType, requiredRVToUnlocked, acquireTime, icon, description, {this, &Booster::OnSuccessRV}, {this, &Booster::OnFailureRV});
}

void Booster::Give() {
	const Ref<GameBoostersManager> boosts = GameBoostersManager::instance;
	const float seconds = GameController::instance->SecondsOf(acquireTime);
	// EnableSpeedBootsInEnv and EnableXPBootsInEnv do nothing below the required level, so the
	// booster hides itself here.
	Object()->Deactivate();
	if (boosterType == BoosterType::Speed) {
		Report("speedboostertaken");
		boosts->AddSpeedBoost(seconds);
		boosts->EnableSpeedBootsInEnv(false);
	} else {
		Report("xpboostertaken");
		boosts->AddXPBooster(seconds);
		boosts->EnableXPBootsInEnv(false);
	}
}
