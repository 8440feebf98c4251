/*
 * Holds what a model shows: its name, its materials by slot and its pose. Enabling fills the slots
 * and enters the model into the current Scenery; disabling takes it out. SetPose() only stores the
 * changes of the joints, and Joints() works out the matrices when they are first wanted, then
 * keeps them until the pose or the model changes.
 */
#include "engine/render/Model.h"

#include "engine/core/Register.h"
#include "engine/render/Matrix.h"
#include "engine/render/Scenery.h"
#include "engine/render/model/ModelPose.h"
#include "engine/render/model/Models.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/type_ptr.hpp>

#include <algorithm>

REGISTER(Model)

void Model::OnEnabled() {
	// Fills only the slots that are missing. If SetMaterial(0) came before and there are three
	// names, only slots 1 and 2 are looked up, and enabling again replaces nothing.
	while (slots.size() < materials.size())
		slots.push_back(Material::Named(materials[slots.size()].name));
	Scenery::Current().Enter(*this);
}

void Model::OnDisabled() { Scenery::Current().Leave(*this); }

void Model::Show(const std::string& newModel) {
	if (model.name == newModel)
		return;
	model.name = newModel;
	// The old pose and its matrices belong to the joints of the old model.
	pose.reset();
	joints.clear();
	// A model that isn't shown is only renamed; OnEnabled() enters it later.
	if (place >= 0) {
		Scenery::Current().Leave(*this);
		Scenery::Current().Enter(*this);
	}
}

// ---- materials

int Model::SlotCount() const {
	int last = 0;
	if (const LoadedModel* loaded = FindModel(model.name))
		for (const ModelPart& part : loaded->parts)
			last = std::max(last, part.slot);
	// Slots count from 0, so a highest slot of 2 means three. An unknown model has one.
	return last + 1;
}

Ref<Material> Model::SharedMaterial(int slot) const {
	return slot >= 0 && std::size_t(slot) < slots.size() ? slots[std::size_t(slot)] : none;
}

Ref<Material> Model::OwnMaterial(int slot) {
	const Ref<Material> shown = SharedMaterial(slot);
	// A material from `own` is already private to this model, so a second call returns it instead
	// of copying again.
	for (const auto& material : own)
		if (shown && material.get() == shown.Get())
			return shown;
	own.push_back(std::make_unique<Material>());
	Material& copy = *own.back();
	if (shown)
		copy.TakeFrom(*shown);
	SetMaterial(slot, &copy);
	return &copy;
}

void Model::SetMaterial(int slot, Ref<Material> material) {
	if (slot < 0)
		return;
	slots.resize(std::max(slots.size(), std::size_t(slot) + 1));
	slots[std::size_t(slot)] = material;
}

void Model::SetMaterials(std::vector<Ref<Material>> all) { slots = std::move(all); }
void Model::CoverWith(Ref<Material> material) { cover = material; }

std::vector<Ref<Material>> Model::Materials() const {
	std::vector<Ref<Material>> all = slots;
	// Gives one entry for each slot of the model: slots without a material are none, and surplus
	// ones are cut off.
	all.resize(std::size_t(SlotCount()));
	return all;
}

// ---- shape

Vec3 Model::BoundsLow() const {
	const LoadedModel* const loaded = FindModel(model.name);
	return loaded ? FromGlm(loaded->Mesh().bounds.low) : Vec3();
}

Vec3 Model::BoundsHigh() const {
	const LoadedModel* const loaded = FindModel(model.name);
	return loaded ? FromGlm(loaded->Mesh().bounds.high) : Vec3();
}

void Model::SetPose(std::vector<JointChange> changes) {
	if (!pose)
		pose = std::make_shared<std::vector<JointChange>>();
	*pose = std::move(changes);
	joints.clear();
}

const std::vector<float>& Model::Joints() const {
	const LoadedModel* const loaded = pose && joints.empty() ? FindModel(model.name) : nullptr;
	// A pose with another number of joints than the model is ignored: the result stays empty,
	// which means resting.
	if (loaded && loaded->joints.size() == pose->size() && !pose->empty()) {
		const std::vector<glm::mat4> placed = PlaceJoints(*loaded, *pose);
		const float* const numbers = &placed[0][0][0];
		joints.assign(numbers, numbers + placed.size() * 16);
	}
	return joints;
}

bool Model::FindJoint(const std::string& joint, Pose& inWorld) const {
	const LoadedModel* const loaded = FindModel(model.name);
	const int index = loaded ? loaded->FindJoint(joint) : -1;
	if (index < 0)
		return false;
	const std::size_t number = std::size_t(index);
	// Uses the matrices if Joints() has made them, and otherwise places just this one joint,
	// without filling the list.
	const glm::mat4 moved = !joints.empty() ? glm::make_mat4(&joints[number * 16])
		: pose && pose->size() == loaded->joints.size() ? PlaceJoint(*loaded, *pose, number)
		: glm::scale(glm::mat4(1), loaded->size); // the resting pose
	// Read from right to left: the joint at rest, its movement with the model's size, then the
	// object's place in the world.
	inWorld = ToPose(ToMatrix(Object()->WorldPose()) * moved * loaded->joints[number].rest);
	return true;
}

void Model::HoldOnJoint(const std::string& joint, const std::string& heldModel) { held[joint] = heldModel; }
