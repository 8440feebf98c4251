/*
 * Keeps a Bullet world in line with the scene and moves objects by its results. Adding a collider,
 * body or motor registers it and marks things to be read again; the next Refresh reads changed
 * fields and poses, places shapes in the search tree and rebuilds stale bodies. Step refreshes,
 * moves the motors, looks for touches, lets the library simulate, stores where bodies went and
 * then reports the touches. Glide shows objects between their last two places. Pose versions tell
 * a move by code from one that the physics made itself.
 */
#include "engine/physics/Space.h"

#include "engine/Rooms.h"
#include "engine/core/Lists.h"
#include "engine/core/World.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Physics.h"
#include "engine/render/Model.h"
#include "engine/render/ModelTriangles.h"

#include <algorithm>
#include <cmath>

static constexpr float jump = 1; // metres; a body that code moves farther than this in a frame doesn't push what lies between

void StartPhysics(World& world) {
	Space* space = Space::current = new Space(world);
	world.Join(World::Phase::Physics, [space] { space->Step(); });
	world.Join(World::Phase::Glide, [space] { space->Glide(); });
}

// The callbacks that StartPhysics joined hold the old pointer, so the world must not run its
// Physics or Glide phase after this.
void EndPhysics() {
	delete Space::current;
	Space::current = nullptr;
}

static btTransform PlaceOf(const Pose& pose) { return btTransform(ToBullet(pose.rotation), ToBullet(pose.position)); }

Space::Space(World& world) : world(world) {
	std::fill(std::begin(collidingLayers), std::end(collidingLayers), ~0u);
	SceneObject::moved.clear();
	broadphase.getOverlappingPairCache()->setOverlapFilterCallback(&filter);
	// The library then refreshes the bounds of active objects only. Code that moves a still or
	// sleeping one must call updateSingleAabb itself, as Update and ReadChanges do.
	dynamics.setForceUpdateAllAabbs(false);
}

Space::~Space() {
	while (!solids.empty())
		Remove(*solids.back()->collider);
	while (!bodies.empty())
		Remove(*bodies.back()->behaviour);
}

// ---- colliders

void Space::Add(Collider& collider) {
	// Makes no shape yet: without a leaf the solid counts as new, and resetting lastLook makes the
	// next Refresh pass it to Update. Rising numbers keep `solids` sorted, which the binary search
	// in Remove needs.
	Solid* solid = new Solid;
	solid->collider = &collider;
	solid->object = collider.Object().Get();
	solid->number = ++count;
	solid->firstStep = step;
	if (dynamic_cast<BoxCollider*>(&collider))
		solid->kind = ColliderKind::Box;
	else if (dynamic_cast<SphereCollider*>(&collider))
		solid->kind = ColliderKind::Ball;
	else if (dynamic_cast<CapsuleCollider*>(&collider))
		solid->kind = ColliderKind::Capsule;
	solid->object->followers++;
	solids.push_back(solid);
	collider.solid = solid;
	lastLook = -1;
}

void Space::Remove(Collider& collider) {
	Solid* solid = collider.solid;
	collider.solid = nullptr;
	solid->object->followers--;
	// Needs the leaf, so it comes before the leaf is removed. The body's library shape may go on
	// pointing to this solid's form; LeaveBody marks the body stale, so that the next Refresh
	// gives it another shape before a step.
	WakeAround(*solid);
	touches.Forget(*solid);
	LeaveBody(*solid);
	TakeOutOfWorld(*solid);
	if (solid->leaf)
		tree.remove(solid->leaf);
	solids.erase(std::lower_bound(solids.begin(), solids.end(), solid, [](const Solid* a, const Solid* b) { return a->number < b->number; }));
	delete solid;
}

// Packs the measures of each kind into one `size`: a box uses all three numbers, a ball x for its
// radius, a capsule x for its radius and y for its height. MakeForm relies on the same layout.
static ColliderFields FieldsOf(const Solid& solid) {
	const Collider& collider = *solid.collider;
	ColliderFields fields{{}, collider.centre, collider.isTrigger, collider.friction, collider.bounce, solid.object->layer};
	if (solid.kind == ColliderKind::Box)
		fields.size = static_cast<const BoxCollider&>(collider).size;
	else if (solid.kind == ColliderKind::Ball)
		fields.size.x = static_cast<const SphereCollider&>(collider).radius;
	else if (solid.kind == ColliderKind::Capsule)
		fields.size = {static_cast<const CapsuleCollider&>(collider).radius, static_cast<const CapsuleCollider&>(collider).height, 0};
	return fields;
}

void Space::Refresh() {
	if (lastLook != world.frame)
		ReadAllFields();
	ReadMovedObjects();
	// Comes last, because reading bodies and colliders is what marks bodies stale, and Rebuild
	// needs the current form and place of each part.
	if (hasStaleBodies) {
		hasStaleBodies = false;
		for (Body* body : bodies)
			if (body->isStale)
				Rebuild(*body);
	}
}

void Space::Refresh(Body& body) {
	Refresh();
	ReadChanges(body);
	// Goes by index, since Update can move a part to another body and so shorten this list. The
	// second Refresh then rebuilds the body if a part or its mass has changed.
	for (std::size_t i = 0; i < body.parts.size(); i++)
		Update(*body.parts[i]);
	Refresh();
}

void Space::ReadAllFields() {
	lastLook = world.frame;
	// Bodies go first: Update places their parts by the body's `scale` and `now`.
	for (Body* body : bodies)
		ReadChanges(*body);
	for (Solid* solid : solids)
		if (solid->isStale || solid->object->PoseVersion() != solid->poseVersion || !(FieldsOf(*solid) == solid->fields))
			Update(*solid);
	SceneObject::moved.clear();
}

void Space::ReadMovedObjects() {
	std::vector<Ref<SceneObject>>& moved = SceneObject::moved;
	for (std::size_t i = 0; i < moved.size(); i++)
		if (const Ref<SceneObject> object = moved[i]) {
			if (const Ref<RigidBody> behaviour = object->Find<RigidBody>(); behaviour && behaviour->body)
				ReadChanges(*behaviour->body);
			for (const Ref<Collider>& collider : object->FindAll<Collider>())
				if (collider->solid)
					Update(*collider->solid);
		}
	moved.clear();
}

// Returns the pose of an object as seen from `top`, which is the object itself or one above it. `scaleOfTop` is its scale in the world.
static Pose PoseWithin(const SceneObject& object, const SceneObject& top, Vec3 scaleOfTop) {
	Pose pose;
	// Wraps the pose in one parent after another but stops before `top`, whose position and
	// rotation the caller adds. A child at (1, 0, 0) below a top with scale 2 gets the position
	// (2, 0, 0).
	for (Ref<SceneObject> at = const_cast<SceneObject*>(&object); at.Get() != &top; at = at->Parent()) {
		pose.position = at->LocalPosition() + at->LocalRotation() * (at->LocalScale() * pose.position);
		pose.rotation = at->LocalRotation() * pose.rotation;
		pose.scale = at->LocalScale() * pose.scale;
	}
	return {scaleOfTop * pose.position, pose.rotation, scaleOfTop * pose.scale};
}

// Brings one collider up to date. A part of a body is placed relative to that body, so it needs no
// new shape when the body merely moves; any other collider is placed in the world. FindCarrier
// must run before `isReshaped` is computed, because it may set isStale.
void Space::Update(Solid& solid) {
	const ColliderFields fields = FieldsOf(solid);
	const bool isNew = !solid.leaf;
	const bool isRemade = isNew || !(fields == solid.fields);
	const unsigned poseVersion = solid.object->PoseVersion();
	if (solid.isStale || poseVersion != solid.poseVersion)
		FindCarrier(solid);
	if (!isNew && isRemade)
		WakeAround(solid); // around its old shape
	solid.fields = fields;
	solid.poseVersion = poseVersion;

	const Pose pose = solid.body ? PoseWithin(*solid.object, *solid.body->object, solid.body->scale) : solid.object->WorldPose();
	const bool isReshaped = isRemade || solid.isStale || !(pose.scale == solid.scale);
	solid.isStale = false;
	if (isReshaped) {
		TakeOutOfWorld(solid);
		solid.scale = pose.scale;
		MakeForm(solid);
	}

	// Comes after MakeForm, which sets `solid.centre`. With scale 2, a centre of (0, 1, 0) lies 2
	// m from the object's position, along the object's own up axis.
	const btTransform place(ToBullet(pose.rotation), ToBullet(pose.position + pose.rotation * (pose.scale * solid.centre)));
	if (solid.body) {
		if (isReshaped || !(place == solid.placeInBody)) {
			solid.placeInBody = place;
			// The body's centre of mass and the places within its compound shape depend on this
			// part, so the body must be rebuilt.
			MarkStale(*solid.body);
			solid.place = solid.body->now * place;
			PutInTree(solid);
		}
		return;
	}
	if (!isReshaped && place == solid.place)
		return;
	if (!isNew) {
		// Wakes what rested at the old place. It reads the bounds from the tree, so it must run
		// before PutInTree; the call at the end wakes what is near the new place.
		WakeAround(solid);
		// Being placed before the first step after it was added doesn't count as moving. The flag
		// is never cleared here, and pairs in which neither can move are left out of the search
		// for touches.
		solid.canMove = solid.canMove || (solid.firstStep < step && !(place == solid.place));
	}
	solid.place = place;
	PutInTree(solid);
	if (isReshaped) {
		// TakeOutOfWorld dropped the old library object above, so a reshaped collider needs
		// another one. Otherwise moving the existing one is enough.
		PutInWorld(solid);
	} else if (solid.still) {
		solid.still->setWorldTransform(place);
		dynamics.updateSingleAabb(solid.still.get());
	}
	if (!isNew)
		WakeAround(solid);
}

void Space::MakeForm(Solid& solid) {
	const Vec3 size = solid.fields.size, scale = solid.scale;
	const float widest = std::max(std::abs(scale.x), std::abs(scale.z));
	const auto findModel = [&] {
		const Ref<Model> shown = solid.object->Find<Model>();
		return shown ? shown->model.name : "";
	};
	solid.centre = solid.fields.centre;
	switch (solid.kind) {
	case ColliderKind::Box:
		// A box of size zero takes the bounds of the shown model. With bounds from (0, 0, 0) to
		// (2, 4, 2), the centre shifts by (1, 2, 1) and the unscaled size is (2, 4, 2).
		if (Vec3 low, high; size == Vec3() && ModelBounds(findModel(), low, high)) {
			solid.centre += (low + high) * 0.5f;
			solid.form = Form::Box(scale * (high - low));
		} else {
			solid.form = Form::Box(scale * size);
		}
		break;
	case ColliderKind::Ball:
		// A ball stays round under uneven scale by taking the largest factor: radius 0.5 with
		// scale (1, -3, 2) gives 1.5.
		solid.form = Form::Ball(size.x * std::max(widest, std::abs(scale.y)));
		break;
	case ColliderKind::Capsule:
		// The radius follows the wider of x and z, the height follows y: radius 0.3 and height 2
		// with scale (1, 1.5, 2) give 0.6 and 3.
		solid.form = Form::Capsule(size.x * widest, size.y * scale.y);
		break;
	case ColliderKind::Mesh:
		const ModelName& own = static_cast<const MeshCollider*>(solid.collider)->model;
		const std::string model = own.IsEmpty() ? findModel() : own.name;
		if (Triangles* triangles = Triangles::Of(model)) {
			solid.form = Form::Mesh(*triangles, scale);
		} else {
			LogError("{0}: there is no model \"{1}\" for its collider", solid.object->name, model);
			// PutInTree asks the form for its bounds, so even a failed collider gets one.
			solid.form = Form::Ball(0);
		}
	}
}

void Space::PutInTree(Solid& solid) {
	btVector3 low, high;
	solid.form.BulletShape().getAabb(solid.place, low, high);
	btDbvtVolume volume = btDbvtVolume::FromMM(low, high);
	// The leaf keeps a plain pointer to the solid, so Remove must take it out before deleting the
	// solid. Marking comes after the insertion, because the search for touches reads the leaf of
	// each changed solid.
	if (solid.leaf)
		tree.update(solid.leaf, volume);
	else
		solid.leaf = tree.insert(volume, &solid);
	touches.MarkChanged(solid);
}

// Lets bodies bump into a solid collider that has no body of its own. Not into one with a motor, which pushes bodies aside itself.
void Space::PutInWorld(Solid& solid) {
	if (solid.fields.isTrigger || solid.carrier)
		return;
	solid.still = std::make_unique<btCollisionObject>();
	solid.still->setCollisionShape(&solid.form.BulletShape());
	solid.still->setWorldTransform(solid.place);
	solid.still->setFriction(solid.fields.friction);
	solid.still->setRestitution(solid.fields.bounce);
	// Filter reads this pointer and the index below. Both must be set before the object joins the
	// world, since joining can already ask the filter about overlapping pairs.
	solid.still->setUserPointer(solid.object);
	solid.still->setUserIndex(solid.fields.layer);
	solid.still->forceActivationState(ISLAND_SLEEPING); // or the library would look at it in every step
	dynamics.addCollisionObject(solid.still.get(), btBroadphaseProxy::StaticFilter, btBroadphaseProxy::AllFilter);
}

void Space::TakeOutOfWorld(Solid& solid) {
	if (solid.still)
		dynamics.removeCollisionObject(solid.still.get());
	solid.still = nullptr;
}

void Space::FindCarrier(Solid& solid) {
	SceneObject* carrier = nullptr;
	Body* body = nullptr;
	// The nearest object upwards with an enabled body or a registered motor wins. If it has both,
	// the collider becomes a part of the body; with just a motor it gets a carrier but no body.
	for (Ref<SceneObject> at = solid.object; at && !carrier; at = at->Parent()) {
		const Ref<RigidBody> behaviour = at->Find<RigidBody>();
		const Ref<CharacterMotor> motor = at->Find<CharacterMotor>();
		if (behaviour && behaviour->body)
			body = behaviour->body;
		if (body || (motor && Contains(motors, motor.Get())))
			carrier = at.Get();
	}
	if (carrier != solid.carrier || body != solid.body) {
		// Must run while `solid.body` is still the old body, whose list the solid has to leave.
		LeaveBody(solid);
		if (body)
			body->parts.push_back(&solid);
		solid.body = body;
		solid.carrier = carrier;
		solid.isStale = true;
	}
	solid.canMove = solid.canMove || carrier;
}

void Space::LeaveBody(Solid& solid) {
	if (solid.body) {
		std::erase(solid.body->parts, &solid);
		MarkStale(*solid.body);
		solid.body = nullptr;
	}
}

// Wakes the bodies that touch a collider which changes or goes: they may have rested on it.
void Space::WakeAround(const Solid& solid) {
	if (!solid.leaf || solid.fields.isTrigger)
		return;
	// Resting bodies keep a small gap, so bounds that merely come close count as well.
	const btVector3 margin(0.05f, 0.05f, 0.05f);
	ForEachNear(solid.leaf->volume.Mins() - margin, solid.leaf->volume.Maxs() + margin, [&](const Solid& other) {
		if (other.body && !other.body->fields.isKinematic && other.body->rigid)
			other.body->rigid->activate();
	});
}

void Space::MarkStale(Body& body) {
	body.isStale = hasStaleBodies = true;
}

void Space::MarkStale(SceneObject& top) {
	// The isStale flags are looked at in ReadAllFields, which would otherwise not run again in
	// this frame.
	lastLook = -1;
	for (const Ref<Collider>& collider : top.FindAllBelow<Collider>())
		if (collider->solid)
			collider->solid->isStale = true;
}

// ---- bodies

void Space::Add(RigidBody& behaviour) {
	Body* body = new Body;
	body->behaviour = &behaviour;
	body->object = behaviour.Object().Get();
	// The mass is a placeholder, and there is no shape yet. Rebuild sets both and puts the body
	// into the world.
	body->rigid = std::make_unique<btRigidBody>(btRigidBody::btRigidBodyConstructionInfo(1, nullptr, nullptr, {1, 1, 1}));
	// Without the first flag, addRigidBody would replace the body's own gravity by that of the
	// world, and hasGravity would have no effect.
	body->rigid->setFlags(BT_DISABLE_WORLD_GRAVITY | BT_ENABLE_GYROSCOPIC_FORCE_IMPLICIT_BODY);
	body->rigid->setSleepingThresholds(0.15f, 0.3f);
	body->rigid->setUserPointer(body->object);
	body->object->followers++;
	bodies.push_back(body);
	behaviour.body = body;
	MarkStale(*body->object);
}

void Space::Remove(RigidBody& behaviour) {
	Body* body = behaviour.body;
	// Cleared first, so that FindCarrier no longer finds this body when the colliders marked below
	// are updated.
	behaviour.body = nullptr;
	body->object->followers--;
	MarkStale(*body->object);
	while (!body->parts.empty()) {
		body->parts.back()->carrier = nullptr;
		LeaveBody(*body->parts.back());
	}
	if (body->rigid->isInWorld())
		dynamics.removeRigidBody(body->rigid.get());
	std::erase(bodies, body);
	delete body;
}

// Returns where a body was one step ago when code moved it from `then` to `now` within a frame. From this,
// the library computes how hard the body hits others.
static btTransform StepBefore(const btTransform& then, const btTransform& now) {
	// A move of 0.4 m in a frame of 0.04 s, with steps of 0.02 s, gives a share of 0.5: the body
	// seems to come from 0.2 m behind, which is 10 m/s. The lower limit avoids a division by zero
	// while time stands still.
	const float share = std::min(1.f, fixedStepTime / std::max(RealFrameTime() * TimeScale(), SIMD_EPSILON));
	return btTransform(now.getRotation().slerp(then.getRotation(), share), now.getOrigin().lerp(then.getOrigin(), share));
}

void Space::ReadChanges(Body& body) {
	btRigidBody& rigid = *body.rigid;
	const RigidBody& behaviour = *body.behaviour;
	const BodyFields fields{behaviour.isKinematic || behaviour.isWalked, behaviour.hasGravity, behaviour.keepsUpright, behaviour.mass, behaviour.damping, behaviour.angularDamping};
	if (!(fields == body.fields)) {
		if (fields.isKinematic != body.fields.isKinematic) {
			rigid.setLinearVelocity({0, 0, 0});
			rigid.setAngularVelocity({0, 0, 0});
		}
		if (fields.mass != body.fields.mass || fields.isKinematic != body.fields.isKinematic)
			MarkStale(body);
		body.fields = fields;
		rigid.setGravity({0, fields.hasGravity ? -worldGravity : 0, 0});
		// The library takes the share of speed lost in a second. Damping 1 becomes about 0.63,
		// which leaves 37% after a second, and even a large value doesn't exceed 1.
		rigid.setDamping(1 - std::exp(-fields.damping), 1 - std::exp(-fields.angularDamping));
		rigid.setAngularFactor(fields.keepsUpright ? 0 : 1);
		rigid.activate(true);
	}

	const unsigned poseVersion = body.object->PoseVersion();
	// Glide stores the version that its own changes lead to, so a difference here means that
	// something else moved the object.
	if (poseVersion == body.poseVersion)
		return;
	const bool isNew = body.poseVersion == 0;
	const Pose pose = body.object->WorldPose();
	body.poseVersion = poseVersion;
	if (!(pose.scale == body.scale)) {
		body.scale = pose.scale;
		for (Solid* part : body.parts)
			part->isStale = true;
		lastLook = -1;
	}
	const btTransform place = PlaceOf(pose);
	// A kinematic body moved by 0.3 m pushes what it meets. One moved by 5 m, or read for the
	// first time, just appears at its place with no speed.
	const bool isSwept = body.fields.isKinematic && !isNew && place.getOrigin().distance(body.now.getOrigin()) < jump;
	const btTransform from = isSwept ? StepBefore(body.now, place) : place;
	for (const Solid* part : body.parts)
		WakeAround(*part);
	// With both places equal, Glide doesn't show the object travelling to where code has already
	// put it.
	body.before = body.now = place;
	body.isGliding = false;
	body.wasMoved = true;
	rigid.setWorldTransform(place * body.centre);
	// For a kinematic body, the library derives the speed from the difference between this
	// transform and the world transform.
	rigid.setInterpolationWorldTransform(from * body.centre);
	if (rigid.isInWorld() && !body.isStale) // else its shape may be gone already
		dynamics.updateSingleAabb(&rigid);
	rigid.activate(true);
	MoveParts(body);
}

void Space::MoveParts(Body& body) {
	for (Solid* part : body.parts)
		if (part->leaf) {
			part->place = body.now * part->placeInBody;
			PutInTree(*part);
		}
}

// Puts the body together from its solid parts.
void Space::Rebuild(Body& body) {
	body.isStale = false;
	// The first solid part lends the body its friction, bounce and layer. Sorting makes that the
	// collider added earliest, whatever order the parts joined in.
	std::sort(body.parts.begin(), body.parts.end(), [](const Solid* a, const Solid* b) { return a->number < b->number; });
	std::vector<const Solid*> solidParts;
	for (const Solid* part : body.parts)
		if (!part->fields.isTrigger)
			solidParts.push_back(part);

	btRigidBody& rigid = *body.rigid;
	// The body leaves the world while its shape and mass change. Adding it again also makes the
	// library ask the filter afresh about its pairs.
	if (rigid.isInWorld())
		dynamics.removeRigidBody(&rigid);
	if (solidParts.size() == 1) {
		body.centre = solidParts[0]->placeInBody;
		rigid.setCollisionShape(&solidParts[0]->form.BulletShape());
		body.compound = nullptr;
	} else {
		// Finds the centre of mass. Each part counts by the volume of the box around it.
		btVector3 low, high, centre(0, 0, 0);
		float volume = 0;
		for (const Solid* part : solidParts) {
			part->form.BulletShape().getAabb(btTransform::getIdentity(), low, high);
			const btVector3 size = high - low;
			// A part of volume 1 at x = 0 and one of volume 3 at x = 4 put the centre at x = 3.
			// Without any volume the sum stays zero, which is the object's own origin.
			centre += part->placeInBody.getOrigin() * (size.x() * size.y() * size.z());
			volume += size.x() * size.y() * size.z();
		}
		body.centre = btTransform(btQuaternion::getIdentity(), volume > 0 ? centre / volume : centre);
		auto compound = std::make_unique<btCompoundShape>(solidParts.size() > 4);
		for (const Solid* part : solidParts)
			compound->addChildShape(body.centre.inverse() * part->placeInBody, &part->form.BulletShape());
		rigid.setCollisionShape(compound.get());
		body.compound = std::move(compound);
	}

	// The library takes mass 0 as immovable. The lower limit keeps a body with a mass of zero or
	// less movable.
	const float mass = body.fields.isKinematic ? 0 : std::max(body.fields.mass, 0.001f);
	btVector3 inertia(mass, mass, mass);
	if (!solidParts.empty()) {
		rigid.getCollisionShape()->calculateLocalInertia(mass, inertia);
		rigid.setFriction(solidParts[0]->fields.friction);
		rigid.setRestitution(solidParts[0]->fields.bounce);
		rigid.setUserIndex(solidParts[0]->fields.layer);
		// Keeps a small, fast body from flying through walls. The library only does so for a body with a single part.
		btVector3 low, high;
		rigid.getCollisionShape()->getAabb(btTransform::getIdentity(), low, high);
		// A body 0.2 m thin gets 0.1: it is swept when it moves farther than that in a step, with
		// a ball of radius 0.08.
		const float thinnest = (high - low)[(high - low).minAxis()] / 2;
		rigid.setCcdMotionThreshold(thinnest);
		rigid.setCcdSweptSphereRadius(thinnest * 0.8f);
	}
	const int flags = rigid.getCollisionFlags() & ~(btCollisionObject::CF_KINEMATIC_OBJECT | btCollisionObject::CF_STATIC_OBJECT);
	rigid.setMassProps(mass, inertia);
	// Must follow setMassProps, which marks a body of mass 0 as static; this puts the kinematic
	// flag in its place.
	rigid.setCollisionFlags(body.fields.isKinematic ? flags | btCollisionObject::CF_KINEMATIC_OBJECT : flags);
	rigid.setGravity({0, body.fields.hasGravity ? -worldGravity : 0, 0}); // again, since the library keeps it as a force, which depends on the mass
	rigid.setWorldTransform(body.now * body.centre);
	rigid.setInterpolationWorldTransform(rigid.getWorldTransform());
	rigid.updateInertiaTensor();
	dynamics.addRigidBody(&rigid, btBroadphaseProxy::DefaultFilter, btBroadphaseProxy::AllFilter);
	rigid.activate(true);
}

// ---- motors

void Space::Add(CharacterMotor& motor) {
	motors.push_back(&motor);
	MarkStale(*motor.Object());
}

void Space::Remove(CharacterMotor& motor) {
	// Must come before the marking takes effect: FindCarrier accepts a motor as long as it is in
	// this list.
	std::erase(motors, &motor);
	MarkStale(*motor.Object());
}

// ---- what may touch what

bool Space::Filter::needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const {
	const auto* first = static_cast<const btCollisionObject*>(a->m_clientObject);
	const auto* second = static_cast<const btCollisionObject*>(b->m_clientObject);
	return !(first->isStaticOrKinematicObject() && second->isStaticOrKinematicObject())
		&& space.MayTouch(*static_cast<const SceneObject*>(first->getUserPointer()), first->getUserIndex(), *static_cast<const SceneObject*>(second->getUserPointer()), second->getUserIndex());
}

bool Space::MayTouch(const SceneObject& a, int layerA, const SceneObject& b, int layerB) const {
	// Each layer has a row of 32 bits: for layers 2 and 5 this tests bit 5 of row 2.
	// SetLayersCollide writes both directions, so the order of the two doesn't matter.
	if (!(collidingLayers[layerA & 31] >> (layerB & 31) & 1))
		return false;
	for (const auto& [one, other] : ignored)
		if (one && other && ((a.IsBelow(*one) && b.IsBelow(*other)) || (a.IsBelow(*other) && b.IsBelow(*one))))
			return false;
	return true;
}

void Space::IgnoreCollisions(const Ref<SceneObject>& a, const Ref<SceneObject>& b, bool ignore) {
	// Drops the pair in either order, along with pairs whose objects are gone, so that repeated
	// calls leave at most one entry.
	std::erase_if(ignored, [&](const auto& pair) { return !pair.first || !pair.second || (pair.first == a && pair.second == b) || (pair.first == b && pair.second == a); });
	if (ignore)
		ignored.emplace_back(a, b);
	// The library asks the filter when a pair starts to overlap, not in each step. Stale colliders
	// are put into the world again, which makes it ask anew.
	MarkStale(*a);
	MarkStale(*b);
}

void Space::SetLayersCollide(int layerA, int layerB, bool collide) {
	for (const auto& [one, other] : {std::pair(layerA, layerB), std::pair(layerB, layerA)}) {
		const std::uint32_t bit = 1u << (other & 31);
		collidingLayers[one & 31] = collide ? collidingLayers[one & 31] | bit : collidingLayers[one & 31] & ~bit;
	}
	for (Solid* solid : solids)
		solid->isStale = true;
	lastLook = -1;
}

// ---- physics steps

void Space::Step() {
	step++;
	lastLook = -1;
	Refresh();
	for (std::size_t i = 0; i < motors.size(); i++)
		motors[i]->Step();
	// Searches the places from before the simulation. The listeners are told at the very end, so
	// that they can add or remove bodies without disturbing the loops below.
	touches.Find(*this);

	for (Body* body : bodies) {
		if (body->fields.isKinematic) // while it stands still, the bodies that rest on it may fall asleep
			body->rigid->forceActivationState(body->wasMoved ? ACTIVE_TAG : ISLAND_SLEEPING);
		body->wasMoved = false;
	}
	// With 0 substeps the library makes a single step of exactly this length and doesn't save up
	// time.
	dynamics.stepSimulation(fixedStepTime, 0);
	for (Body* body : bodies) {
		body->before = body->now; // also for a body that became kinematic while moving: otherwise it would glide to and fro without end
		if (body->fields.isKinematic || !body->rigid->isActive())
			continue;
		// Needs `before` already set, and must run before `now` is read, because it may put the
		// body back.
		StopAtWalls(*body);
		body->now = body->rigid->getWorldTransform() * body->centre.inverse();
		if (!(body->now == body->before)) {
			body->isGliding = true;
			MoveParts(*body);
		}
	}
	touches.Report();
}

// Stops a body whose middle would get through something still. Otherwise a thrown crate could sink into the thin floor of a shop.
void Space::StopAtWalls(Body& body) const {
	btRigidBody& rigid = *body.rigid;
	const btVector3 from = (body.before * body.centre).getOrigin(), way = rigid.getWorldTransform().getOrigin() - from;
	const float length = way.length();
	if (length < SIMD_EPSILON)
		return;
	RayTouch first;
	first.distance = length;
	// `first.distance` shrinks with each touch found and limits the next test, so the nearest one
	// remains.
	ForEachOnLine(from, from + way, [&](const Solid& solid) {
		RayTouch touch;
		if (!solid.body && !solid.fields.isTrigger && MayTouch(*body.object, rigid.getUserIndex(), *solid.object, solid.fields.layer)
			&& solid.form.FindRayTouch(solid.place, from, way / length, first.distance, touch))
			first = touch;
	});
	if (first.distance == length)
		return;
	rigid.getWorldTransform().setOrigin(from);
	const btVector3 velocity = rigid.getLinearVelocity();
	// Takes away just the speed into the surface: (3, -10, 0) against the normal (0, 1, 0) becomes
	// (3, 0, 0). A body already moving away keeps its velocity.
	rigid.setLinearVelocity(velocity - first.normal * std::min(0.f, velocity.dot(first.normal)));
}

void Space::Glide() {
	const float share = world.StepShare();
	for (Body* body : bodies) {
		// If code has moved the object since, its pose is left alone for the next Refresh to read.
		if (!body->isGliding || body->object->PoseVersion() != body->poseVersion)
			continue;
		// Once both places are equal, the object is set there one last time and then left alone.
		// Before that, going from x = 1 to 1.4 with a share of 0.25 shows it at 1.1.
		body->isGliding = !(body->before == body->now);
		body->object->SetPosition(Lerp(FromBullet(body->before.getOrigin()), FromBullet(body->now.getOrigin()), share));
		body->object->SetRotation(Slerp(FromBullet(body->before.getRotation()), FromBullet(body->now.getRotation()), share));
		body->poseVersion = body->object->PoseVersion();
	}
	for (std::size_t i = 0; i < motors.size(); i++)
		motors[i]->Glide(share);
}
