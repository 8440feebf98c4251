#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/render/Material.h"

#include <map>
#include <memory>

struct JointChange;

// Shows a model of content/models at its object. The joints of the model are no scene objects; a
// child object with a JointFollower goes along with one.
class Model : public Behaviour {
public:
	ModelName FIELD(model);
	bool FIELD(throwsShadow) = true;
	bool FIELD(isStill) = false;  // it never moves: drawn together with its neighbours
	// Drawn in front of the world and lit from its own side. Its object is below the camera; the models called
	// hands.. are made for an eye that looks along -z and stand there with a rotation of [0, 180, 0].
	bool FIELD(isInHands) = false;
	// One for each material slot of the model; empty: the model's own colours. Slot 0 covers shapes without a slot.
	std::vector<MaterialName> FIELD(materials);

	void Show(const std::string& newModel);

	int SlotCount() const;
	Ref<Material> SharedMaterial(int slot = 0) const; // a change shows on all that use it
	Ref<Material> OwnMaterial(int slot = 0);          // this model's own copy, made at the first call
	void SetMaterial(int slot, Ref<Material> material);
	void SetMaterials(std::vector<Ref<Material>> all);
	void CoverWith(Ref<Material> material); // every slot; none: back to what it had
	std::vector<Ref<Material>> Materials() const;

	Vec3 BoundsLow() const;  // unposed, in the object's own space
	Vec3 BoundsHigh() const;
	bool FindJoint(const std::string& joint, Pose& inWorld) const;
	void HoldOnJoint(const std::string& joint, const std::string& heldModel); // what the model holds by itself; "": nothing

	void OnEnabled() override;
	void OnDisabled() override;

	// What animates the model poses it, and whoever looks gets a matrix for each joint: 16 numbers column by column, from the
	// resting model to the posed one, in the object's own space and with the model's size. Empty: at rest.
	void TakePose(std::vector<JointChange> changes);
	bool IsPosed() const { return bool(pose); }
	const std::vector<float>& Joints() const;

private:
	std::shared_ptr<std::vector<JointChange>> pose;
	mutable std::vector<float> joints; // empty until somebody looks
	friend struct Scenery;
	friend class Renderer;
	std::map<std::string, std::string> held; // by joint, in place of what the model holds by itself
	std::vector<Ref<Material>> slots;        // empty: the model's own colours everywhere
	std::vector<std::unique_ptr<Material>> own;
	Ref<Material> cover;
	int place = -1; // in the scenery
};

// Keeps its object on a joint of the nearest model above it.
class JointFollower : public Behaviour {
public:
	std::string FIELD(joint);
	void OnEnabled() override;
	void OnDisabled() override;
};
