/*
 * Holds the settings, state and loot of one thief, who acts on his own each frame and can also be
 * pointed at and struck by the player. Other classes work with him through public members: a guard
 * writes isInFocus and calls ApplyDamage, and the manager reads stolenTickets to add up the
 * missing money.
 */
#pragma once
#include "engine/core/Asset.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/security/ThiefLootStrategy.h"

class Animator;
class NavAgent;
class Particles;
class SoundSource;

// He moves only in Wandering, MovingToTarget and Exiting. Dead is final.
enum class ThiefState { Idle, Wandering, MovingToTarget, Stealing, Exiting, Hit, Dead };

// A thief, who steals several times, walks about in between, and then leaves with what he has stolen. The player's broom and the
// guards can stop him.
class ThiefController : public Behaviour, public InteractableObjects {
public:
	std::string FIELD(thiefName) = "Thief";
	// Multiplied by the factor of the theft level on the first frame, so it differs from the set
	// value afterwards.
	float FIELD(baseSpeed) = 3;
	float FIELD(exitSpeedBonus) = 0.5f;
	float FIELD(chaseSpeedBonus) = 0.75f; // replaces exitSpeedBonus after the thief was hit
	int FIELD(minSteals) = 2;
	// Inclusive: with 2 and 5, he plans two to five thefts.
	int FIELD(maxSteals) = 5;
	float FIELD(stealPauseDuration) = 1.2f;
	Ref<SceneObject> FIELD(lootHoldPoint);
	float FIELD(maxHealth) = 3; // the health that the thief has left
	int FIELD(hitAnimationCount) = 4;
	float FIELD(hitStunDuration) = 1;
	float FIELD(stuckSampleInterval) = 1;
	// Least distance within one stuckSampleInterval that counts as progress.
	float FIELD(stuckMinMoveDistance) = 0.2f;
	int FIELD(stuckSamplesBeforeRepath) = 2;
	bool FIELD(repathWhileWandering) = true;
	std::vector<SoundName> FIELD(hitSounds);
	std::vector<SoundName> FIELD(deathSounds);
	Ref<Particles> FIELD(stunStarsVFX);
	Ref<Particles> FIELD(soulVFX);

	Ref<NavAgent> agent;
	Ref<Animator> anim;
	Ref<SoundSource> audioSource;
	ThiefState state = ThiefState::Idle;
	int remainingSteals = 0;
	float chaseSpeed = 0;
	// A hit from either side sets isBeingChased, but only the broom sets isHitByPlayer.
	bool isBeingChased = false, isHitByPlayer = false, playerHitCooldown = false;
	bool isInFocus = false; // a guard is chasing this thief
	// Reserved but not yet taken; it must end in either a commit or a release.
	Shared<TheftTicket> pendingTicket;
	std::vector<Shared<TheftTicket>> stolenTickets;
	Ref<SceneObject> carriedVisual;

	void OnCreated() override;
	void OnFirstFrame() override;
	void OnEveryFrame() override;
	void OnDestroyed() override;

	bool IsDead() const { return state == ThiefState::Dead; }
	// Turns false again once the loot is handed over on escape or death, so read it before that.
	bool HasStolen() const { return !stolenTickets.empty(); }

	void OnHoverItems() override;
	void OnInteract() override;

	void ApplyDamage(float damage, bool fromGuard);

private:
	bool IsOnHisWay() const;
	void GoToNextTarget();
	void GoToExit();
	void SetDestination(Ref<SceneObject> target, float speed);
	void OnReachedTarget();
	void OnReachedExit();
	Routine StealRoutine();
	void ReleasePending();

	void TickStuckDetection();
	void RepathForCurrentState();

	Routine PlayerHitRoutine(float damage);
	Routine RecoverFromHit();
	void Die(bool killedByGuard);
	void UnregisterAndDestroy(float delay);

	void ShowSack(bool isFull);
	void ShowCarriedVisual(Shared<TheftTicket> ticket);
	void ClearCarriedVisual();
	void EnableOutline();
	void ShowStunStars();
	void HideStunStars();
	void ShowSoul();
	void SetLocomotionAnim(bool isMoving);
	void PlayRandomSound(const std::vector<SoundName>& sounds);

	Vec3 lastSamplePos;
	float stuckTimer = 0;
	// stuckCount starts anew with each destination, while exitAttempts adds up over the thief's
	// whole life.
	int stuckCount = 0, exitAttempts = 0;
	// He exists for a moment after escaping, and must then ignore frames and hits.
	bool hasEscaped = false;
};
