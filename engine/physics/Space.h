#pragma once
#include "engine/physics/Collider.h"
#include "engine/physics/Form.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Touches.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>
#include <btBulletDynamicsCommon.h>

class CharacterMotor;
class World;

enum class ColliderKind { Box, Ball, Capsule, Mesh };

// The fields of a collider as the physics last read them, to notice when code changes one.
struct ColliderFields {
	Vec3 size, centre; // a capsule's size is its radius and height
	bool isTrigger = false;
	float friction = 0, bounce = 0;
	int layer = 0;
	bool operator==(const ColliderFields&) const = default;
};

struct Body;

// An enabled collider, with its shape and place in the physics world.
struct Solid {
	Collider* collider = nullptr;
	SceneObject* object = nullptr;
	ColliderKind kind = ColliderKind::Mesh;
	int number = 0; // rises with each new collider; several colliders are handled in this order
	int firstStep = 0;

	ColliderFields fields;
	unsigned poseVersion = 0;
	Form form;
	Vec3 scale, centre;
	btTransform place;      // in the world
	btTransform placeInBody;
	Body* body = nullptr;
	SceneObject* carrier = nullptr; // the object whose RigidBody or CharacterMotor moves the collider: the collider's own or one above it
	btDbvtNode* leaf = nullptr;
	std::unique_ptr<btCollisionObject> still; // what bodies bump into; only for a solid collider without a carrier

	bool isStale = true;   // must be updated even if its fields are the same
	bool isChanged = false; // since the last search for touches
	bool canMove = false;  // something carries it, or it was seen moving
};

struct BodyFields {
	bool isKinematic = false, hasGravity = false, keepsUpright = false;
	float mass = 0, damping = 0, angularDamping = 0;
	bool operator==(const BodyFields&) const = default;
};

// An enabled RigidBody, with the colliders that move along with it.
struct Body {
	RigidBody* behaviour = nullptr;
	SceneObject* object = nullptr;

	BodyFields fields;
	std::vector<Solid*> parts;
	std::unique_ptr<btCompoundShape> compound; // its solid parts as one shape; nullptr when there is just one part
	std::unique_ptr<btRigidBody> rigid;
	btTransform centre = btTransform::getIdentity(); // the centre of its mass, in the object's own space
	Vec3 scale;
	unsigned poseVersion = 0;  // of the pose that the physics last read from the object or gave to it
	btTransform before, now;   // where the object was at the last two steps
	bool isStale = true;       // its parts have changed: it must be rebuilt
	bool isGliding = false;    // the object is still shown on its way to `now`
	bool wasMoved = false;     // by code, since the last step
};

// The physics world behind colliders, bodies and motors. One search tree holds all colliders, triggers
// included, and answers the questions of Physics.h; the library's own world moves the bodies.
class Space {
public:
	static inline Space* current = nullptr; // none before the physics started and after it ended

	explicit Space(World& world);
	~Space();

	void Add(Collider& collider);
	void Remove(Collider& collider);
	void Add(RigidBody& behaviour);
	void Remove(RigidBody& behaviour);
	void Add(CharacterMotor& motor);
	void Remove(CharacterMotor& motor);

	// Reads what code has changed; call before using the shape or place of a collider. Objects that moved are read each time, but the
	// fields of all colliders and bodies only once a frame and before each step.
	void Refresh();
	void Refresh(Body& body); // also reads the fields of this body; call before pushing it
	static const Solid* SolidOf(const Collider& collider) { return collider.solid; } // nullptr while the collider is switched off
	void Step();
	void Glide(); // shows moving objects between their last two places, so that they glide at any frame rate

	// Call `work` with each Solid& whose bounds touch the box, or the line.
	template<class Work>
	void ForEachNear(const btVector3& low, const btVector3& high, Work work) const {
		Visit<Work> visit(work);
		tree.collideTV(tree.m_root, btDbvtVolume::FromMM(low, high), visit);
	}
	template<class Work>
	void ForEachOnLine(const btVector3& from, const btVector3& to, Work work) const {
		Visit<Work> visit(work);
		btDbvt::rayTest(tree.m_root, from, to, visit);
	}

	void IgnoreCollisions(const Ref<SceneObject>& a, const Ref<SceneObject>& b, bool ignore);
	void SetLayersCollide(int layerA, int layerB, bool collide);
	bool MayTouch(const SceneObject& a, int layerA, const SceneObject& b, int layerB) const;

private:
	template<class Work>
	struct Visit : btDbvt::ICollide {
		Work& work;
		explicit Visit(Work& work) : work(work) {}
		void Process(const btDbvtNode* leaf) override { work(*static_cast<Solid*>(leaf->data)); }
	};
	void ReadAllFields();
	void ReadMovedObjects();

	void Update(Solid& solid);
	void FindCarrier(Solid& solid);
	void LeaveBody(Solid& solid);
	void MakeForm(Solid& solid);
	void PutInTree(Solid& solid);
	void PutInWorld(Solid& solid);
	void TakeOutOfWorld(Solid& solid);
	void WakeAround(const Solid& solid);
	void MarkStale(SceneObject& top); // marks all colliders on the object and below it

	void ReadChanges(Body& body);
	void MoveParts(Body& body);
	void MarkStale(Body& body);
	void Rebuild(Body& body);
	void StopAtWalls(Body& body) const;

	World& world;
	std::vector<Solid*> solids;
	std::vector<Body*> bodies;
	std::vector<CharacterMotor*> motors;
	btDbvt tree;
	Touches touches;
	int step = 0, count = 0;
	int lastLook = -1; // the frame in which all fields were read last; -1: they must be read again
	bool hasStaleBodies = false;

	std::uint32_t collidingLayers[32];
	std::vector<std::pair<Ref<SceneObject>, Ref<SceneObject>>> ignored;

	struct Filter : btOverlapFilterCallback {
		const Space& space;
		explicit Filter(const Space& space) : space(space) {}
		bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override;
	} filter{*this};
	btDefaultCollisionConfiguration configuration;
	btCollisionDispatcher dispatcher{&configuration};
	btDbvtBroadphase broadphase;
	btSequentialImpulseConstraintSolver solver;
	btDiscreteDynamicsWorld dynamics{&dispatcher, &broadphase, &solver, &configuration};
};
