#include "engine/physics/CharacterMotor.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Space.h"

#include <algorithm>
#include <cmath>

REGISTER(CharacterMotor)

static constexpr float fastestFall = 40;
static constexpr float touch = 0.0005f;       // metres; a contact that is deeper than this has to be resolved
static constexpr float groundSearch = 0.02f;
static constexpr float viewDelay = 0.07f;     // seconds until the view has followed the feet most of the way up a step
static constexpr float pushingSpeed = 1.5f, hardestPush = 3; // metres a second: the least and the highest speed of what it pushes aside

struct CharacterMotor::Contact {
	float depth = 0;
	Vec3 normal; // towards the motor
	Vec3 point;
};

static Vec3 Flat(Vec3 v) { return {v.x, 0, v.z}; }

// ---- calls from the game

void CharacterMotor::Walk(Vec3 newDirection) { Walk(newDirection, newDirection); }

void CharacterMotor::Walk(Vec3 newDirection, Vec3 newAim) {
	direction = Flat(newDirection);
	if (direction.Length() > 1)
		direction = direction.Normalized();
	aim = Flat(newAim).Normalized();
}

void CharacterMotor::Jump() { wantsJump = true; }
bool CharacterMotor::IsOnGround() const { return isOnGround; }
Vec3 CharacterMotor::Velocity() const { return (now - before) * (1 / fixedStepTime); }

void CharacterMotor::Teleport(Vec3 position) {
	Object()->SetPosition(position);
	StandAt(Object()->Position());
}

void CharacterMotor::Ignore(Ref<Collider> collider, bool ignore) {
	std::erase_if(ignored, [&](const Ref<Collider>& other) { return !other || other == collider; });
	if (ignore && collider)
		ignored.push_back(collider);
}

void CharacterMotor::Push(Ref<Collider> newLoad) { load = newLoad; }

void CharacterMotor::OnEnabled() {
	if (!Space::current)
		return;
	capsule = Find<CapsuleCollider>();
	if (!capsule)
		capsule = Object()->Add<CapsuleCollider>();
	capsule->Enable();
	Space::current->Add(*this);
	StandAt(Object()->Position());
}

void CharacterMotor::OnDisabled() {
	if (!Space::current)
		return;
	Space::current->Remove(*this);
	IfThere(capsule)->Disable();
}

// ---- physics steps

void CharacterMotor::StandAt(Vec3 place) {
	before = now = shown = place;
	fallingSpeed = sinkBefore = sink = 0;
	isOnGround = true; // assumed; the next physics step looks for ground within a step's height, else the motor falls
}

void CharacterMotor::Step() {
	capsule->radius = radius;
	capsule->height = height;
	capsule->centre = {0, height / 2, 0};
	if (Distance(Object()->Position(), shown) > 0.001f) // other code has moved the object
		StandAt(Object()->Position());

	before = now;
	const bool isWalking = isOnGround && !(wantsJump && jumpHeight > 0);
	if (isOnGround && !isWalking)
		fallingSpeed = -std::sqrt(2 * worldGravity * jumpHeight);
	wantsJump = isOnGround = false;
	if (!isWalking)
		fallingSpeed = std::min(fallingSpeed + worldGravity * fixedStepTime, fastestFall);

	Move(direction * (speed * fixedStepTime) + Vec3{0, -fallingSpeed * fixedStepTime, 0});
	KeepLoadOut();
	if (isWalking)
		FollowGround();
	if (isOnGround)
		fallingSpeed = 0;
	else
		fallingSpeed = std::min(fallingSpeed, std::max(0.0f, (before.y - now.y) / fixedStepTime)); // a steep slope may have slowed the fall

	sinkBefore = sink;
	if (isWalking && isOnGround) {
		const float rise = now.y - before.y, ofSlope = slope * Distance(Flat(now), Flat(before));
		sink = std::clamp(sink + rise - std::clamp(rise, -ofSlope, ofSlope), -stepHeight, stepHeight);
	}
	sink *= std::exp(-fixedStepTime / viewDelay);
	PushLooseThings();
}

void CharacterMotor::Glide(float share) {
	const Vec3 place = Lerp(before, now, share) - Vec3{0, std::lerp(sinkBefore, sink, share), 0};
	if (Distance(Object()->Position(), shown) > 0.001f || place == shown)
		return;
	Object()->SetPosition(place);
	shown = Object()->Position();
}

// Moves in pieces that are too short to get through a wall.
void CharacterMotor::Move(Vec3 way) {
	const int pieces = std::max(1, int(std::ceil(way.Length() / (radius * 0.3f))));
	for (int i = 0; i < pieces; i++) {
		Vec3 next = now + way * (1 / float(pieces));
		if (!PushOut(next) || IsTrembling(next))
			return;
		now = next;
	}
}

// Returns whether the step would only make the motor tremble in a corner, which pushes it out to another side each time: it has moved for a while
// without getting any further, and would now end further back. Lets the step happen if something presses on the motor.
bool CharacterMotor::IsTrembling(Vec3 next) {
	constexpr float progress = 0.001f, patience = 0.1f, slip = 0.0001f; // metres; slip: lets the motor slide off an edge, which begins slowly
	const Vec3 step = Flat(next - now);
	const float gain = Dot(step, aim);
	const bool isInVain = wayInVain > patience && gain < -slip && fallingSpeed == 0;
	if (Contact pressing; isInVain && !FindDeepestContact(now, pressing))
		return true;
	gained += gain;
	wayInVain += step.Length();
	if (isInVain || gained > progress)
		gained = wayInVain = 0;
	return false;
}

// Moves the motor back or aside when its load, such as a cart, touches something solid. The ground below the load doesn't count, nor does
// anything that would push the motor forwards, so that a load which is stuck in a wall can be pulled out.
void CharacterMotor::KeepLoadOut() {
	constexpr float steep = 0.7f, forwards = 0.5f;
	const Solid* const solid = load ? Space::SolidOf(*load) : nullptr;
	const Vec3 facing = Object()->Rotation().Forward();
	for (int attempt = 0; solid && attempt < 2; attempt++) { // in a corner it touches two walls
		btTransform place = solid->place;
		place.getOrigin() += ToBullet(now - Object()->Position());
		Contact contact;
		if (!FindDeepestContact(solid->form, place, contact, [&](const Vec3& normal) { return normal.y < steep && Dot(normal, facing) < forwards; }))
			return;
		Vec3 aside = now + Flat(contact.normal) * std::min(contact.depth, speed * fixedStepTime);
		if (!PushOut(aside))
			return;
		now = aside;
	}
}

// Keeps the motor on the ground while it walks down steps and slopes.
void CharacterMotor::FollowGround() {
	const Vec3 level = now;
	for (float drop = groundSearch; ; drop = std::min(drop + radius * 0.3f, stepHeight + groundSearch)) {
		Vec3 lower = level - Vec3{0, drop, 0};
		Contact contact;
		if (FindDeepestContact(lower, contact)) {
			isOnGround = false;
			if (PushOut(lower) && isOnGround && Distance(Flat(lower), Flat(level)) < radius * 0.1f)
				now = std::abs(lower.y - level.y) < touch ? level : lower;
			else
				isOnGround = false;
			return;
		}
		if (drop >= stepHeight + groundSearch)
			return;
	}
}

// Moves the place out of everything solid: up onto ground and steps, sideways from walls. Returns false when there is no room,
// such as between a wall and a door that opens.
bool CharacterMotor::PushOut(Vec3& place) {
	Contact contact;
	for (int attempt = 0; attempt < 10 && FindDeepestContact(place, contact); attempt++) {
		const float side = Flat(contact.normal).Length();
		if (float slopeThere = 0; IsGround(place, contact, slopeThere)) {
			// Lifts the place until the round lower end of the capsule rests on the point.
			const float aside = std::min(Distance(Flat(contact.point), Flat(place)), radius);
			place.y = std::max(place.y + touch / 2, contact.point.y + std::sqrt(radius * radius - aside * aside) - radius);
			isOnGround = true;
			slope = slopeThere;
		} else if (fallingSpeed == 0 && side > 0.2f) {
			place += Flat(contact.normal) * (contact.depth / (side * side));
		} else {
			place += contact.normal * contact.depth;
		}
	}
	return contact.depth < radius * 0.1f && !IsBehindWall(place);
}

bool CharacterMotor::IsBehindWall(Vec3 place) const {
	const btVector3 middle(0, height / 2, 0), from = ToBullet(now) + middle, way = ToBullet(place - now);
	const float length = way.length();
	bool isBehind = false;
	if (length > touch)
		Space::current->ForEachOnLine(from, from + way, [&](const Solid& solid) {
			RayTouch found;
			isBehind |= IsObstacle(solid) && solid.form.FindRayTouch(solid.place, from, way / length, length, found);
		});
	return isBehind;
}

// Returns whether the motor can stand on what it touches: a surface that is flat enough and not above a step's height. An edge touches
// the round end of the capsule at a slant, so there the surface behind the edge counts.
bool CharacterMotor::IsGround(Vec3 place, const Contact& contact, float& slopeThere) const {
	if (contact.normal.y <= 0 || contact.point.y > place.y + stepHeight + touch)
		return false;
	const float flatEnough = std::cos(steepestSlope * degree);
	const Vec3 behind = contact.point + (Flat(contact.point) - Flat(place)).Normalized() * 0.02f;
	const btVector3 from = ToBullet(behind + Vec3{0, 0.05f, 0}), down(0, -1, 0);
	float reach = 0.08f, steepness = -1;
	Space::current->ForEachOnLine(from, from + down * reach, [&](const Solid& solid) {
		RayTouch found;
		if (IsObstacle(solid) && solid.form.FindRayTouch(solid.place, from, down, reach, found)) {
			reach = found.distance;
			steepness = found.normal.y();
		}
	});
	const bool isEdge = steepness >= flatEnough && steepness - contact.normal.y > 0.02f;
	slopeThere = isEdge ? 0 : Flat(contact.normal).Length() / contact.normal.y;
	return steepness >= flatEnough || contact.normal.y >= flatEnough;
}

static bool IsLoose(const Solid& solid) { return solid.body && !solid.body->fields.isKinematic && !solid.fields.isTrigger; }

// Returns whether the thing can be pushed aside. Loose things can, but not while others lie on them or below them.
static bool GivesWay(const Solid& solid) {
	if (!IsLoose(solid))
		return false;
	constexpr float gap = 0.05f;
	const btVector3 inwards = solid.leaf->volume.Extents() * 0.5f, edge(inwards.x(), -gap, inwards.z());
	bool isPiled = false;
	Space::current->ForEachNear(solid.leaf->volume.Mins() + edge, solid.leaf->volume.Maxs() - edge, [&](const Solid& other) {
		isPiled |= IsLoose(other) && other.body != solid.body;
	});
	return !isPiled;
}

bool CharacterMotor::IsObstacle(const Solid& solid) const {
	return !solid.fields.isTrigger && !GivesWay(solid) && !solid.object->IsBelow(*Object())
		&& Space::current->MayTouch(*Object(), Object()->layer, *solid.object, solid.fields.layer)
		&& !Contains(ignored, Ref<Collider>(solid.collider));
}

bool CharacterMotor::FindDeepestContact(Vec3 place, Contact& deepest) const {
	const btTransform centre(btQuaternion::getIdentity(), ToBullet(place + Vec3{0, height / 2, 0}));
	return FindDeepestContact(Form::Capsule(radius, height), centre, deepest, [](const Vec3&) { return true; });
}

template<class Counts>
bool CharacterMotor::FindDeepestContact(const Form& form, const btTransform& place, Contact& deepest, Counts counts) const {
	btVector3 low, high;
	form.BulletShape().getAabb(place, low, high);
	deepest = {};
	Space::current->ForEachNear(low, high, [&](const Solid& solid) {
		if (!IsObstacle(solid))
			return;
		const Gap gap = form.GapTo(place, solid.form, solid.place, 0);
		if (-gap.distance > std::max(touch, deepest.depth) && counts(FromBullet(gap.normal)))
			deepest = {-gap.distance, FromBullet(gap.normal), FromBullet(gap.point)};
	});
	return deepest.depth > 0;
}

static void SpeedUp(btRigidBody& rigid, Vec3 direction, float speed) {
	const float missing = speed - rigid.getLinearVelocity().dot(ToBullet(direction));
	if (missing <= 0)
		return;
	rigid.activate(true);
	rigid.setLinearVelocity(rigid.getLinearVelocity() + ToBullet(direction) * missing);
}

// Calls `work` with the body and the middle of each thing that touches the form at `place` and can be pushed aside.
template<class Work>
void CharacterMotor::ForEachLooseThing(const Form& form, const btTransform& place, Work work) const {
	btVector3 low, high;
	form.BulletShape().getAabb(place, low, high);
	Space::current->ForEachNear(low, high, [&](const Solid& solid) {
		if (GivesWay(solid) && Space::current->MayTouch(*Object(), Object()->layer, *solid.object, solid.fields.layer)
			&& form.GapTo(place, solid.form, solid.place, 0).distance < 0)
			work(*solid.body->rigid, FromBullet(solid.place.getOrigin()));
	});
}

// Pushes loose things to the left or right, so that they neither stop the motor nor slide along in front of it.
void CharacterMotor::PushLooseThings() const {
	const Vec3 way = Flat(Velocity()), forward = way.Normalized(), right{forward.z, 0, -forward.x};
	const btTransform centre(btQuaternion::getIdentity(), ToBullet(now + Vec3{0, height / 2, 0}));
	ForEachLooseThing(Form::Capsule(radius, height), centre, [&](btRigidBody& rigid, Vec3 middle) {
		const Vec3 outwards = Flat(middle - now).Normalized();
		SpeedUp(rigid, (outwards + right * (Dot(outwards, right) < 0 ? -1 : 1)).Normalized(), std::clamp(way.Length(), pushingSpeed, hardestPush));
	});

	const Solid* const solid = load ? Space::SolidOf(*load) : nullptr;
	if (!solid)
		return;
	// The collider of a load, such as a cart, begins above kerb height. Here it is lowered to the ground, so that it also pushes small things.
	btTransform place = solid->place;
	place.getOrigin() += ToBullet(now - Object()->Position()) - btVector3(0, solid->leaf->volume.Mins().y() - Object()->Position().y, 0);
	const Vec3 loadMiddle = FromBullet(place.getOrigin()), aside = Object()->Rotation() * Vec3{1, 0, 0};
	ForEachLooseThing(solid->form, place, [&](btRigidBody& rigid, Vec3 middle) {
		SpeedUp(rigid, forward, way.Length());
		SpeedUp(rigid, aside * (Dot(middle - loadMiddle, aside) < 0 ? -1 : 1), pushingSpeed);
	});
}
