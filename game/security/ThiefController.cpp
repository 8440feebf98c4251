/*
 * Runs one thief from his arrival to his removal. Each frame OnEveryFrame looks at the pause, the
 * time limit, blocked paths and arrival, and the state then picks the next step: a target leads to
 * a theft, a roaming point to another request, an exit to the escape. Loot travels as a ticket:
 * pendingTicket while it is only reserved, stolenTickets once it is committed, and back through
 * the manager when he escapes or dies. A hit that he survives breaks off this round and sends him
 * to an exit.
 */
#include "game/security/ThiefController.h"

#include "engine/audio/Sound.h"
#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/world/PlayerWeaponsInteraction.h"
#include "game/security/ThiefManager.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(ThiefController)

static constexpr float broomDamage = 2;
static constexpr float swingDelay = 0.5f, swingPause = 1; // seconds until the broom hits, and then until it can swing again
static constexpr float outlineDelay = 0.2f;
static constexpr float stunStarsSeconds = 2;
// Shorter than deadSeconds, so that the soul appears while the body still exists.
static constexpr float soulDelay = 1.6f;
static constexpr float deadSeconds = 3, goneSeconds = 0.2f;
static constexpr int mostExitAttempts = 8; // after so many blocked exits, the thief escapes from where he stands
// Rest value of the animator's "hit" number; real hits use 1 to hitAnimationCount.
static constexpr int noHit = -1;

void ThiefController::OnCreated() {
	agent = Find<NavAgent>();
	anim = Object()->FindBelow<Animator>();
	audioSource = Find<SoundSource>();
	// Comes last, so that whoever listens to OnThiefSpawned gets a thief whose components are
	// already looked up.
	ThiefManager::instance->RegisterThief(this);
}

void ThiefController::OnFirstFrame() {
	// The level must scale baseSpeed before chaseSpeed is derived from it. With a factor of 1.25,
	// 3 becomes 3.75 and chaseSpeed 4.5.
	baseSpeed = ThiefManager::instance->ApplyThiefSpeedForLevel(baseSpeed);
	chaseSpeed = baseSpeed + chaseSpeedBonus;
	remainingSteals = RandomInt(minSteals, maxSteals + 1);
	ShowSack(false);
	GoToNextTarget();
	CallAfter(outlineDelay, &ThiefController::EnableOutline);
	ThiefManager::instance->OnThiefArrived();
}

void ThiefController::OnDestroyed() {
	// Has no effect after an escape or a death, since UnregisterAndDestroy has already taken him
	// off the list.
	IfThere(ThiefManager::instance)->UnregisterThief(this);
}

void ThiefController::OnEveryFrame() {
	const Ref<ThiefManager> manager = ThiefManager::instance;
	const bool walks = IsOnHisWay() && !manager->IsPaused();
	agent->isStopped = !walks;
	SetLocomotionAnim(walks);
	if (manager->IsPaused() || IsDead() || hasEscaped)
		return;
	// Time running out also breaks off stealing and roaming. The test for Exiting keeps him from
	// choosing a new exit in every frame.
	if (manager->RobberyTimeRemaining() <= 0 && state != ThiefState::Exiting)
		GoToExit();
	TickStuckDetection();
	if (!agent->IsEnabled() || !agent->HasArrived())
		return;
	switch (state) {
	case ThiefState::Wandering: GoToNextTarget(); break;
	case ThiefState::MovingToTarget: OnReachedTarget(); break;
	case ThiefState::Exiting: OnReachedExit(); break;
	default: break;
	}
}

// ---- walking

bool ThiefController::IsOnHisWay() const {
	return state == ThiefState::MovingToTarget || state == ThiefState::Wandering || state == ThiefState::Exiting;
}

// Tries a theft first, then a stroll to a roaming point while the robbery lasts, and otherwise
// leaves. Callers must have committed or released the previous ticket, because a leftover one
// would be taken for a new reservation.
void ThiefController::GoToNextTarget() {
	const Ref<ThiefManager> manager = ThiefManager::instance;
	if (remainingSteals > 0)
		pendingTicket = manager->RequestTheft(this);
	if (pendingTicket) {
		// The theft is counted when it is planned, so a target that he can't reach uses up one of
		// his steals too.
		remainingSteals--;
		state = ThiefState::MovingToTarget;
		SetDestination(pendingTicket->targetPoint, baseSpeed);
	} else if (const Ref<SceneObject> point = manager->RobberyTimeRemaining() > 0 ? manager->GetRandomFreeRoamPoint() : none) {
		state = ThiefState::Wandering;
		SetDestination(point, baseSpeed);
	} else {
		GoToExit();
	}
}

void ThiefController::GoToExit() {
	ReleasePending();
	state = ThiefState::Exiting;
	// Without this test, a missing exit would make SetDestination and GoToExit call each other.
	if (const Ref<SceneObject> exit = ThiefManager::instance->GetRandomExitPoint())
		SetDestination(exit, baseSpeed + exitSpeedBonus);
}

void ThiefController::SetDestination(Ref<SceneObject> target, float speed) {
	if (!target) {
		GoToExit();
		return;
	}
	agent->Enable();
	agent->speed = isBeingChased ? chaseSpeed : speed;
	agent->GoTo(target->Position());
	stuckCount = 0;
	lastSamplePos = Object()->Position();
}

// ---- stealing

void ThiefController::OnReachedTarget() {
	state = ThiefState::Stealing;
	StealRoutine();
}

Routine ThiefController::StealRoutine() {
	if (pendingTicket) {
		// Empties pendingTicket before the commit, so that ReleasePending can't give up loot that
		// he has already taken.
		const Shared<TheftTicket> ticket = std::exchange(pendingTicket, none);
		ThiefManager::instance->CommitTheft(ticket);
		stolenTickets.push_back(ticket);
		ShowCarriedVisual(ticket);
	}
	Await(Seconds(stealPauseDuration));
	// During the pause he may have been hit, killed or sent to the exit. Then that state decides
	// what follows, not this routine.
	if (state == ThiefState::Stealing)
		GoToNextTarget();
}

void ThiefController::ReleasePending() {
	if (pendingTicket)
		ThiefManager::instance->ReleaseTheft(std::exchange(pendingTicket, none));
}

void ThiefController::OnReachedExit() {
	const Ref<ThiefManager> manager = ThiefManager::instance;
	hasEscaped = true;
	// Must be read before the next line hands the tickets over and leaves the list empty.
	const bool hasStolen = HasStolen();
	manager->RegisterEscapedLoot(std::exchange(stolenTickets, {}));
	ClearCarriedVisual();
	ReleasePending();
	UnregisterAndDestroy(goneSeconds);
	manager->OnThiefEscaped(hasStolen, isHitByPlayer);
}

// ---- finding another way when blocked

void ThiefController::TickStuckDetection() {
	// Compares positions once per stuckSampleInterval. With the defaults, two samples in a row
	// that each show less than 0.2 of movement, so about two seconds, make him choose a new way.
	// Waiting for a path or arriving starts the count anew.
	const bool mayBeStuck = IsOnHisWay() && (state != ThiefState::Wandering || repathWhileWandering);
	if (!mayBeStuck || !agent->IsEnabled() || agent->IsPathPending() || agent->HasArrived()) {
		stuckTimer = 0;
		stuckCount = 0;
		return;
	}
	stuckTimer += FrameTime();
	if (stuckTimer < stuckSampleInterval)
		return;
	stuckTimer = 0;
	const Vec3 place = Object()->Position();
	const bool hasMoved = Distance(std::exchange(lastSamplePos, place), place) >= stuckMinMoveDistance;
	stuckCount = hasMoved ? 0 : stuckCount + 1;
	if (stuckCount >= stuckSamplesBeforeRepath) {
		stuckCount = 0;
		RepathForCurrentState();
	}
}

void ThiefController::RepathForCurrentState() {
	// A blocked target or stroll is replaced by a new choice. On the way out, the first seven
	// blocks pick an exit at random again, and the eighth counts as an escape on the spot.
	if (state != ThiefState::Exiting) {
		ReleasePending();
		GoToNextTarget();
	} else if (++exitAttempts < mostExitAttempts) {
		GoToExit();
	} else {
		OnReachedExit();
	}
}

// ---- being hit and caught

void ThiefController::OnHoverItems() {
	Hint(thiefName);
	OfferAction();
}

void ThiefController::OnInteract() {
	if (GameController::instance->IsMountedOnTrolley() || playerHitCooldown || IsDead())
		return;
	const Ref<Controlsmanager> controls = Controlsmanager::instance;
	IfThere(controls ? controls->weaponsInteraction : none)->MakeBroomHit();
	PlayerHitRoutine(broomDamage);
}

Routine ThiefController::PlayerHitRoutine(float damage) {
	// Blocks further swings for 1.5 seconds: 0.5 until the broom lands, and 1 after it.
	playerHitCooldown = true;
	Await(Seconds(swingDelay));
	ApplyDamage(damage, false);
	Await(Seconds(swingPause));
	playerHitCooldown = false;
}

void ThiefController::ApplyDamage(float damage, bool fromGuard) {
	// A stunned thief takes no damage, so hits can't pile up within one stun. The test is also
	// needed for the broom, which lands half a second after the click, when he may be dead or
	// gone.
	if (state == ThiefState::Hit || IsDead() || hasEscaped)
		return;
	isBeingChased = true;
	// With the default health of 3 and a broom damage of 2, the first hit leaves 1 and the second
	// kills.
	maxHealth -= damage;
	if (!fromGuard) {
		isHitByPlayer = true;
		PlayRandomSound(hitSounds);
	}
	if (maxHealth <= 0) {
		Die(fromGuard);
		return;
	}
	// This state stops the agent. A reserved ticket stays pending until GoToExit releases it after
	// the stun.
	state = ThiefState::Hit;
	IfThere(anim)->Set("hit", float(RandomInt(1, hitAnimationCount + 1)));
	if (!fromGuard)
		ShowStunStars();
	RecoverFromHit();
}

// Lets the thief recover from a hit. After that, he only flees.
Routine ThiefController::RecoverFromHit() {
	Await(Seconds(hitStunDuration));
	// If the time limit sends him off during the stun, he can be struck again and die before this
	// wait ends. A dead thief must not start walking.
	if (IsDead())
		co_return;
	IfThere(anim)->Set("hit", noHit);
	GoToExit();
}

void ThiefController::Die(bool killedByGuard) {
	const Ref<ThiefManager> manager = ThiefManager::instance;
	// Set first, so that later frames and hits pass him by while the body is still there.
	state = ThiefState::Dead;
	IfThere(Find<Collider>())->Disable();
	PlayRandomSound(deathSounds);
	if (anim) {
		anim->Set("hit", noHit);
		anim->SetFlag("death", true);
	}
	ReleasePending();
	const bool hadStolen = HasStolen();
	for (const Shared<TheftTicket>& ticket : std::exchange(stolenTickets, {})) {
		// A guard's kill gives the loot back at once. After the player's kill it falls where the
		// thief died.
		if (killedByGuard)
			manager->RecoverTheft(ticket);
		else
			manager->DropTheft(ticket, Object()->Position());
	}
	ClearCarriedVisual();
	CallAfter(soulDelay, &ThiefController::ShowSoul);
	UnregisterAndDestroy(deadSeconds);
	manager->OnThiefKilled(*this, hadStolen, killedByGuard);
}

void ThiefController::UnregisterAndDestroy(float delay) {
	// Leaves the list now, though the object stays for `delay` seconds, so that guards and the
	// thief count don't wait for it.
	ThiefManager::instance->UnregisterThief(this);
	Destroy(Object(), delay);
}

// ---- looks and sounds

// Shows the sack on the thief's back, or removes it if `isFull` is false.
void ThiefController::ShowSack(bool isFull) {
	IfThere(Find<Model>())->HoldOnJoint("back", isFull ? "lootSack" : "");
}

void ThiefController::ShowCarriedVisual(Shared<TheftTicket> ticket) {
	ShowSack(true);
	if (!ticket->carryVisualPrefab || !lootHoldPoint)
		return;
	// Only the latest loot is shown in his hand; the sack stands for the rest.
	Destroy(carriedVisual);
	carriedVisual = Spawn(ticket->carryVisualPrefab, lootHoldPoint);
}

void ThiefController::ClearCarriedVisual() {
	ShowSack(false);
	Destroy(carriedVisual);
}

void ThiefController::EnableOutline() { IfThere(Find<Outline>())->Enable(); }

void ThiefController::ShowStunStars() {
	IfThere(stunStarsVFX)->Play();
	CallAfter(stunStarsSeconds, &ThiefController::HideStunStars);
}

void ThiefController::HideStunStars() { IfThere(stunStarsVFX)->Stop(); }
void ThiefController::ShowSoul() { IfThere(soulVFX)->Play(); }

void ThiefController::SetLocomotionAnim(bool isMoving) {
	IfThere(anim)->SetFlag("running", isMoving);
	IfThere(anim)->SetFlag("chased", isBeingChased);
	IfThere(anim)->SetFlag("leaving", state == ThiefState::Exiting);
}

void ThiefController::PlayRandomSound(const std::vector<SoundName>& sounds) {
	IfThere(audioSource)->PlayOnce(AnyOf(sounds).name);
}
