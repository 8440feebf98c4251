#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/render/Material.h"

#include <map>
#include <memory>

struct JointChange;

// Shows a model of content/models at the place of its object. Joints aren't scene objects; a child object with a JointFollower moves
// along with a joint.
class Model : public Behaviour {
public:
	ModelName FIELD(model);
	bool FIELD(throwsShadow) = true;
	bool FIELD(isStill) = false;  // part of the land or of a building: darkens the ground around it, and gets no extra light at night
	// Drawn in front of the world, with its own light. The object is a child of the camera. Models whose names begin with "hands" are
	// made for a camera that looks along -z, so their objects have the rotation [0, 180, 0].
	bool FIELD(isInHands) = false;
	// One for each material slot of the model; "": the model's own colours. Shapes without a slot belong to slot 0.
	std::vector<MaterialName> FIELD(materials);

	void Show(const std::string& newModel);

	int SlotCount() const;
	Ref<Material> SharedMaterial(int slot = 0) const; // changing it changes all models that use it
	Ref<Material> OwnMaterial(int slot = 0);          // this model's own copy, made at the first call
	void SetMaterial(int slot, Ref<Material> material);
	void SetMaterials(std::vector<Ref<Material>> all);
	void CoverWith(Ref<Material> material); // shows it on all slots; none: shows their own materials again
	std::vector<Ref<Material>> Materials() const;

	Vec3 BoundsLow() const;  // of the resting model, in the object's own space
	Vec3 BoundsHigh() const;
	bool FindJoint(const std::string& joint, Pose& inWorld) const;
	void HoldOnJoint(const std::string& joint, const std::string& heldModel); // replaces the model that is attached to the joint; "": nothing

	void OnEnabled() override;
	void OnDisabled() override;

	void SetPose(std::vector<JointChange> changes); // called by animations
	bool IsPosed() const { return bool(pose); }
	// Returns a matrix of 16 numbers for each joint, column by column. It leads from the resting model to the posed one, in the object's
	// own space and with the model's size. Empty: the model rests.
	const std::vector<float>& Joints() const;

private:
	std::shared_ptr<std::vector<JointChange>> pose;
	mutable std::vector<float> joints; // empty until Joints() is called for this pose
	friend struct Scenery;
	friend class Renderer;
	std::map<std::string, std::string> held; // by joint: replaces the attached models that content/models defines
	std::vector<Ref<Material>> slots;        // empty: the model's own colours on all slots
	std::vector<std::unique_ptr<Material>> own;
	Ref<Material> cover;
	int place = -1; // index in Scenery::things; -1: not shown
};

// Moves its object along with a joint of the nearest model among the objects above it.
class JointFollower : public Behaviour {
public:
	std::string FIELD(joint);
	bool FIELD(hangs) = false; // hangs down from the joint, as a bag does from a hand
	void OnEnabled() override;
	void OnDisabled() override;
};
