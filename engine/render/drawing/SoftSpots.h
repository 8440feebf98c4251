#pragma once
#include "engine/render/drawing/Gl.h"

#include <vector>

// Draws soft spots of shade and light that lie on the ground or face the camera.
class SoftSpots {
public:
	SoftSpots();
	~SoftSpots();

	void Clear() { spots.clear(); }
	// `across` and `along` lead from the middle of the spot to its rim.
	void AddShade(glm::vec3 middle, glm::vec3 across, glm::vec3 along, float opacity = 1);
	void AddBoxShade(glm::vec3 middle, glm::vec3 across, glm::vec3 along, float rim); // even shade that fades over the last `rim` metres
	void AddLight(glm::vec3 middle, glm::vec3 across, glm::vec3 along, float strength);
	void Draw(Program& program);

private:
	struct Spot {
		glm::vec4 middle;        // a: share of its width that doesn't fade
		glm::vec4 across, along; // a of `across`: share of its depth that doesn't fade
		glm::vec4 colour;        // a: opacity
	};
	std::vector<Spot> spots;
	GLuint array = 0, buffer = 0;
};
