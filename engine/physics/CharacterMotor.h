#pragma once
#include "engine/physics/Collider.h"

// Walks a person through the world: over steps and slopes, along walls, down when there is no ground.
// The person is a capsule that stands on the object's position. Triggers and bodies notice the capsule.
class CharacterMotor : public Behaviour {
public:
	float FIELD(radius) = 0.35f;
	float FIELD(height) = 1.75f;
	float FIELD(speed) = 4.5f;       // metres a second, horizontally
	float FIELD(stepHeight) = 0.3f;
	float FIELD(steepestSlope) = 50; // degrees
	float FIELD(jumpHeight) = 0;     // 0: can't jump

	void Walk(Vec3 direction); // goes on until the next call; a length below 1 is a share of the speed
	void Walk(Vec3 direction, Vec3 aim); // `aim`: the direction in which it would walk if it didn't avoid something
	void Jump();               // at the next physics step, if it stands on the ground
	bool IsOnGround() const;
	Vec3 Velocity() const;     // metres a second, as it really moves: zero in front of a wall
	void Teleport(Vec3 position); // puts it there at once, without touching what lies between

	void Ignore(Ref<Collider> collider, bool ignore = true); // lets the motor walk through this collider
	void Push(Ref<Collider> load); // makes the motor push a cart, and go only where both fit; none: it pushes nothing any more

	void OnEnabled() override;
	void OnDisabled() override;

private:
	friend class Space;
	struct Contact;
	void Step();             // called at every fixed step
	void Glide(float share); // called once a frame; shows it between its last two places, so that the view glides at any frame rate
	void Move(Vec3 way);
	void FollowGround();
	bool PushOut(Vec3& place);
	bool IsTrembling(Vec3 next);
	bool IsBehindWall(Vec3 place) const; // returns whether something solid lies between the motor and the place
	void KeepLoadOut();
	void PushLooseThings() const;
	template<class Work> void ForEachLooseThing(const class Form& form, const class btTransform& place, Work work) const;
	bool IsObstacle(const struct Solid& solid) const;
	bool FindDeepestContact(Vec3 place, Contact& deepest) const;
	template<class Counts> bool FindDeepestContact(const class Form& form, const class btTransform& place, Contact& deepest, Counts counts) const;
	bool IsGround(Vec3 place, const Contact& contact, float& slopeThere) const;
	void StandAt(Vec3 place);

	Vec3 direction, aim;
	Vec3 before, now, shown; // where its feet were at the last two steps, and where the object is shown
	float gained = 0, wayInVain = 0; // metres towards the aim, and in all directions, since the motor last got further
	float fallingSpeed = 0;  // metres a second; below zero it rises
	float sinkBefore = 0, sink = 0; // metres by which the view is behind the feet on steps
	float slope = 0;         // of the ground below: metres of height for each metre; 0 on the edge of a step
	bool isOnGround = false, wantsJump = false;
	std::vector<Ref<Collider>> ignored;
	Ref<Collider> load;
	Ref<CapsuleCollider> capsule; // lets triggers and bodies notice the motor
};

// A simpler motor for ambient animals: goes straight to its point along the ground, through all other things.
class SimpleMotor : public Behaviour {
public:
	float FIELD(speed) = 1;
	float FIELD(turningSpeed) = 180; // degrees a second
	void GoTo(Vec3 point);
	void Stop();
	bool HasArrived() const;
	void OnEveryFrame() override;

private:
	Vec3 target;
	bool isGoing = false;
};
