/*
 * Offers a chest of coins through the steps of WorldOffer and brings it back after a pause. Give
 * pays the coins and starts RewardCooldown, which hides the chest, waits and shows it again;
 * meanwhile isOnCooldown makes IsThere false.
 */
#include "game/services/offers/EnvRVCoinReward.h"

#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "engine/render/Animator.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/ui/UIController.h"

REGISTER(EnvRVCoinReward)

void EnvRVCoinReward::OnEnabled() {
	IfThere(anim)->Play("idle");
}

void EnvRVCoinReward::OnDisabled() {
	WorldOffer::OnDisabled();
	IfThere(anim)->Stop();
}

Ref<SceneObject> EnvRVCoinReward::Panel() const {
	return UIController::instance->envRVCoinBoxPanel;
}

void EnvRVCoinReward::FillPanel() {
	UIController::instance->EnableCoinBoxRVPanel(coinReward, AdsLeft(), {this, &EnvRVCoinReward::OnSuccessRV}, {this, &EnvRVCoinReward::OnFailureRV});
}

void EnvRVCoinReward::OnFailureRV(std::string message) {
	Say(message);
}

void EnvRVCoinReward::Give() {
	// The count starts anew, so the ads for this reward don't count towards the next one.
	totalRVWatched = 0;
	Earn(coinReward);
	Say(Format("{0} Reward Collected!", coinReward));
	RewardCooldown();
}

Routine EnvRVCoinReward::RewardCooldown() {
	isOnCooldown = true;
	Show(false);
	Await(Seconds(respawnTime));
	Show(true);
	isOnCooldown = false;
}

void EnvRVCoinReward::Show(bool show) {
	// The object itself stays active. The glow and the canvas may be unset, but the mesh and the
	// collider must be there.
	meshRenderer->Enable(show);
	rewardCollider->Enable(show);
	IfThere(glowParticle)->Activate(show);
	IfThere(canvas)->Activate(show);
}
