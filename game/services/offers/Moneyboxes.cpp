/*
 * Takes a box of money from its fall to its payout. The first touch of the ground ends the physics
 * and starts the effects and the spin; the panel then offers the cash for ads. Give pays it, tells
 * MonetizationManager and removes the box. Both flags, hasLanded and isOpened, go from false to
 * true once and never back.
 */
#include "game/services/offers/Moneyboxes.h"

#include "engine/core/Register.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/services/offers/MonetizationManager.h"
#include "game/services/offers/Rotatereward.h"
#include "game/shell/SceneMarks.h"
#include "game/ui/UIController.h"

REGISTER(Moneyboxes)

static constexpr double openSeconds = 1;

void Moneyboxes::OnFirstFrame() {
	WorldOffer::OnFirstFrame();
	HighlightSoon();
}

Routine Moneyboxes::HighlightSoon() {
	Await(NextFrame());
	Highlight(Object(), true);
}

void Moneyboxes::OnCollisionBegin(Ref<Collider> other, Vec3, float) {
	// Neither the player nor an item that can be picked up counts as ground, so a box that hits
	// one of them keeps falling.
	const bool isGround = !IsPlayer(other->Object()) && !other->Object()->FindAbove<ItemPickandPlace>();
	if (isGround && !hasLanded)
		Land();
}

void Moneyboxes::Land() {
	hasLanded = true;
	dropEffect->Activate();
	glowEffect->Activate();
	animator->Enable();
	// Without its body the box is no longer moved by physics, so the rotation set next stays and
	// Rotatereward can turn it.
	Remove(Find<RigidBody>());
	Object()->SetRotation({});
	Find<Rotatereward>()->Enable();
}

Ref<SceneObject> Moneyboxes::Panel() const {
	return UIController::instance->moneyBoxPanel;
}

void Moneyboxes::FillPanel() {
	UIController::instance->EnableMoneyBoxPanel(cashReward, AdsLeft(), {this, &Moneyboxes::OnSuccessRV}, {this, &Moneyboxes::OnFailureRV});
}

void Moneyboxes::Give() {
	// Set first, so that IsThere is already false during the second in which the opened box is
	// still in the scene.
	isOpened = true;
	Find<Rotatereward>()->Disable();
	canvas->Deactivate();
	const Ref<MonetizationManager> offers = MonetizationManager::instance;
	offers->totalMoneyBoxesAdsWatched++;
	offers->CheckForDronCoolDown();
	Find<Collider>()->Disable();
	Object()->Add<Billboard>();
	Panel()->Deactivate();
	Earn(cashReward);
	Say(Format("${0} Reward collected!", cashReward));
	Destroy(Object(), openSeconds);
}
