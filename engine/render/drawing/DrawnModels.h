#pragma once
#include "engine/render/drawing/Gl.h"
#include "engine/render/model/Models.h"

#include <memory>

// Models on the graphics card.

struct DrawnMesh {
	GLuint vertexArray = 0, buffers[2] = {0, 0};
	std::vector<unsigned> slotStarts; // index at which each material slot begins, and at last the number of indices
	float error = 0;                  // largest distance to the surface of the detailed mesh, in metres of the resting model

	explicit DrawnMesh(const ModelMesh& mesh, float error = 0);
	DrawnMesh(const DrawnMesh&) = delete;
	~DrawnMesh();
	int Count() const { return int(slotStarts.back()); }
};

struct DrawnModel {
	const LoadedModel& loaded;
	glm::vec3 centre, half; // middle and half size of its bounds, with the model's size
	Bounds foot;            // of what is near the floor, such as a flower pot without the leaves
	float radius, largest;  // radius of the ball that encloses it; its longest side
	std::vector<glm::mat4> rest; // resting joints; empty if they don't change the model apart from its size
	Bounds room; // space that its inner walls enclose
	bool isRoom = false; // `room` is large enough for people
	bool isRound; // or its foot is, as seen from above
	bool isFlat; // such as a road: lamps light it like the ground
	std::vector<glm::vec3> lamps; // lamps that hang high enough to light the ground
	const DrawnModel* far = nullptr; // simpler twin that is drawn in the distance, or nullptr
	const bool isFar; // this model is made for the distance: its name ends with "Far"

	explicit DrawnModel(const LoadedModel& loaded);
	// Returns the simplest mesh whose error isn't larger than this, in metres of the model with its size.
	const DrawnMesh& Mesh(float allowedError) const;

private:
	mutable std::vector<std::unique_ptr<DrawnMesh>> meshes; // made when they are first needed
};

class DrawnModels {
public:
	const DrawnModel* Find(const std::string& name); // nullptr: there is no such model

private:
	std::map<std::string, std::unique_ptr<DrawnModel>> models;
};
