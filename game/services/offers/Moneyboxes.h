/*
 * Declares a world offer that also listens to collisions. The collision side settles the box after
 * its fall; the overrides give WorldOffer the name, the panel, the payout and whether the box can
 * still be opened.
 */
#pragma once
#include "engine/physics/Collider.h"
#include "game/player/interaction/WorldOffer.h"

class Animator;

// A briefcase or safe full of money that a drone has dropped.
class Moneyboxes : public WorldOffer, public CollisionListener {
public:
	std::string FIELD(boxName);
	int FIELD(cashReward) = 0;
	Ref<Animator> FIELD(animator); // opens the lid
	Ref<SceneObject> FIELD(canvas);
	Ref<SceneObject> FIELD(dropEffect);
	Ref<SceneObject> FIELD(glowEffect);

	void OnFirstFrame() override;
	void OnCollisionBegin(Ref<Collider> other, Vec3 point, float speed) override;
	void OnFailureRV() {}
	// Set it before the offer is opened: the panel shows the value from the moment it was filled,
	// while Give pays the current one.
	void SetRewardValue(int value) { cashReward = value; }

protected:
	std::string Name() const override { return "STASH OF CASH"; }
	Ref<SceneObject> Panel() const override;
	void FillPanel() override;
	void Give() override;
	bool IsThere() const override { return !isOpened; }

private:
	Routine HighlightSoon();
	void Land();

	bool hasLanded = false, isOpened = false;
};
