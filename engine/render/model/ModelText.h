#pragma once
#include <glm/glm.hpp>

#include <map>
#include <string>
#include <vector>

// What the text of a model says: its shapes, joints and clips. The text's format is described at the
// head of ModelText.cpp. For the engine's own source files only, like every header of this folder.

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
	// Whether the point lies inside, or no farther outside than this.
	bool IsNear(glm::vec3 point, float reach) const {
		const glm::vec3 gap = Gap(point);
		return dot(gap, gap) <= reach * reach;
	}
};

enum class ModelShape { Box, Ball, Limb, Lathe, Cut };

struct ModelPart {
	ModelShape shape = ModelShape::Box;
	glm::vec3 size{0.1f};                    // box, ball; a cut's depth is z
	float bevel = 0.015f;
	glm::vec3 from{0}, to{0, 0.1f, 0};       // limb
	float radius = 0.05f, endRadius = 0.05f;
	std::vector<glm::vec2> outline;          // cut: x, y; lathe: radius, y
	glm::ivec2 arc{0};                       // lathe: first and last segment; none: all around
	int segments = 0, boards = 0;

	glm::mat4 toModel{1}, toPart{1};
	float scale = 1;
	int joint = 0, slot = 0;

	int skin = 0;                            // parts of one skin that have a blend melt together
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
	glm::mat4 rest{1}, fromRest{1}; // where it rests in the model, and back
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
	float pace = 0; // metres a second at which the feet don't slide; 0: it doesn't walk
	std::vector<std::pair<float, std::string>> events; // phase, name; in order of time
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

// Every model of a folder. Faults are logged with the model's name.
std::map<std::string, ModelText> ReadModels(const std::string& folder);

// A place given by a point and by turns in degrees about z, then x, then y.
glm::mat4 Placed(glm::vec3 at, glm::vec3 turn, float size = 1);
inline glm::vec3 MovedBy(const glm::mat4& place, glm::vec3 point) { return glm::vec3(place * glm::vec4(point, 1)); }
