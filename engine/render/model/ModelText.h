#pragma once
#include <glm/glm.hpp>

#include <map>
#include <string>
#include <vector>

// A model as its text in content/models defines it: shapes, joints and clips. The headers of this folder are for source files of the
// engine only.

struct Bounds {
	glm::vec3 low{1e9f}, high{-1e9f};

	void Add(glm::vec3 point) {
		low = min(low, point);
		high = max(high, point);
	}
	void Add(const Bounds& other) {
		low = min(low, other.low);
		high = max(high, other.high);
	}
	glm::vec3 Size() const { return high - low; }
	glm::vec3 Gap(glm::vec3 point) const { return max(max(low - point, point - high), glm::vec3(0)); }
	// Returns whether the point lies inside, or at most `reach` outside.
	bool IsNear(glm::vec3 point, float reach) const {
		const glm::vec3 gap = Gap(point);
		return dot(gap, gap) <= reach * reach;
	}
};

enum class ModelShape { Box, Ball, Limb, Lathe, Cut };

struct ModelPart {
	ModelShape shape = ModelShape::Box;
	glm::vec3 size{0.1f};                    // of a box or ball; z is also the depth of a cut
	float bevel = 0.015f;
	glm::vec3 from{0}, to{0, 0.1f, 0};       // ends of a limb
	float radius = 0.05f, endRadius = 0.05f;
	std::vector<glm::vec2> outline;          // of a cut: x, y; of a lathe: radius, y
	glm::ivec2 arc{0};                       // a lathe has only the segments from x to y - 1; 0, 0: all around
	int segments = 0, boards = 0;

	glm::mat4 toModel{1}, toPart{1};
	float scale = 1;
	int joint = 0, slot = 0;

	int skin = 0;                            // parts with the same number and a blend melt together
	float blend = 0, cell = 0;
	glm::vec2 bumps{0};                      // height, frequency
	bool isPatch = false;

	glm::vec3 colour{1}, topColour{1};
	bool hasTop = false;
	float jitter = 0, gloss = 0, glow = 0, room = 0, fog = 1;
};

struct ModelJoint {
	std::string name;
	int parent = 0;
	glm::vec3 at{0}, turn{0};
	glm::mat4 rest{1}, fromRest{1}; // from the resting joint to the model, and back
};

struct ModelTrack {
	enum class Kind { Turn, Move, Size };
	int joint;
	Kind kind;
	int axis;
	std::vector<glm::vec2> keys; // phase, value
};

struct ModelClip {
	float seconds = 1;
	bool once = false;
	float pace = 0; // metres a second at which the feet don't slide; 0: not a walking clip
	std::vector<std::pair<float, std::string>> events; // phase and name, in order of time
	std::vector<ModelTrack> tracks;
};

struct HeldModel {
	int joint;
	std::string model;
	glm::mat4 place;
};

struct ModelText {
	std::string name;
	glm::vec3 size{1};
	bool hasCornerShade = true, throwsShadow = true;
	std::vector<ModelJoint> joints;
	std::vector<ModelPart> parts;
	std::map<std::string, ModelClip> clips;
	std::vector<HeldModel> held;
	int skins = 0;

	int FindJoint(const std::string& joint) const; // -1: none
	const ModelClip* FindClip(const std::string& clip) const;
};

// Reads all models of a folder. Faults are logged with the model's name.
std::map<std::string, ModelText> ReadModels(const std::string& folder);

// Returns the matrix of a place. `turn` has degrees, which are applied around z, then x, then y.
glm::mat4 Placed(glm::vec3 at, glm::vec3 turn, float size = 1);
inline glm::vec3 MovedBy(const glm::mat4& place, glm::vec3 point) { return glm::vec3(place * glm::vec4(point, 1)); }
