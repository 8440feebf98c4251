#pragma once
#include "engine/render/drawing/Gl.h"
#include "engine/render/model/Models.h"

#include <memory>

// Models on the graphics card.

struct DrawnMesh {
	GLuint vertexArray = 0, buffers[2] = {0, 0};
	std::vector<unsigned> slotStarts; // in indices; one more than there are slots
	float error = 0;                  // how far it may lie from the true surface, in metres of the resting model

	explicit DrawnMesh(const ModelMesh& mesh, float error = 0);
	DrawnMesh(const DrawnMesh&) = delete;
	~DrawnMesh();
	int Count() const { return int(slotStarts.back()); }
};

struct DrawnModel {
	const LoadedModel& loaded;
	glm::vec3 centre, half; // of its room, with the model's size
	float radius, largest;  // of the ball around it; its longest side
	std::vector<glm::mat4> rest; // of its joints; empty when it rests as it was built, but for its size
	Bounds room; // what its walls that get the light of a room enclose
	bool isRoom = false; // people fit in
	std::vector<glm::vec3> lamps; // that hang high enough to light the ground
	const DrawnModel* far = nullptr; // stands in for it from some distance on

	explicit DrawnModel(const LoadedModel& loaded);
	// The simplest one that errs no more than so much, in metres of the sized model.
	const DrawnMesh& Mesh(float allowedError) const;

private:
	mutable std::vector<std::unique_ptr<DrawnMesh>> meshes; // made when they are first needed
};

class DrawnModels {
public:
	const DrawnModel* Find(const std::string& name); // nullptr when there is no such model

private:
	std::map<std::string, std::unique_ptr<DrawnModel>> models;
};
