#pragma once
#include "engine/render/drawing/Gl.h"

#include <vector>

// Soft spots of shade and light, which lie on the ground or face the camera.
class SoftSpots {
public:
	SoftSpots();
	~SoftSpots();

	void Clear() { spots.clear(); }
	// Below something: `across` and `along` lead from its middle to the spot's rim.
	void AddShade(glm::vec3 middle, glm::vec3 across, glm::vec3 along);
	void AddBoxShade(glm::vec3 middle, glm::vec3 across, glm::vec3 along, float rim); // its last metres fade
	void AddLight(glm::vec3 middle, glm::vec3 across, glm::vec3 along, float strength);
	void Draw(Program& program);

private:
	struct Spot {
		glm::vec4 middle;        // a: share of its width that is even
		glm::vec4 across, along; // a: share of its depth that is even; 0
		glm::vec4 colour;        // a: how much it hides of what is behind it
	};
	std::vector<Spot> spots;
	GLuint array = 0, buffer = 0;
};
