/*
 * Listeners for the trigger tests that turn physics calls into short text, a sign and the other
 * object's name for each call, so that a test can compare kind, order and number at once.
 */
#pragma once
#include "engine/physics/Collider.h"

// Lists what enters (+), stays in (.) and leaves (-) its trigger.
class ZoneListener : public Behaviour, public TriggerListener {
public:
	std::string heard;
	// Returns the text and empties it in one go, so no call is read twice.
	std::string Hear() { return std::exchange(heard, ""); }
	void OnTriggerBegin(Ref<Collider> other) override { heard += "+" + other->Object()->name; }
	void OnTriggerStay(Ref<Collider> other) override { heard += "." + other->Object()->name; }
	void OnTriggerEnd(Ref<Collider> other) override { heard += "-" + other->Object()->name; }
};

// Its text keeps growing, while speed and point hold the latest begin.
class BumpListener : public Behaviour, public CollisionListener {
public:
	std::string heard;
	float speed = 0;
	Vec3 point;
	void OnCollisionBegin(Ref<Collider> other, Vec3 where, float howFast) override {
		heard += "+" + other->Object()->name;
		speed = howFast;
		point = where;
	}
	void OnCollisionEnd(Ref<Collider> other) override { heard += "-" + other->Object()->name; }
};
