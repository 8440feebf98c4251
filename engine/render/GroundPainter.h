#pragma once
#include "engine/render/Ground.h"

#include <glm/glm.hpp>

#include <functional>
#include <vector>

struct ModelPart;

// Where paths, straw and grass lie, and the painting made of them. All positions are x, z in metres.
class GroundPainter {
public:
	explicit GroundPainter(const Ground& ground);

	float Dirt(float x, float z) const;  // how deep inside a path or a yard; their edges wobble
	float Straw(float x, float z) const;

	// A part of a still thing that darkens the earth around it.
	struct Standing {
		const ModelPart* part;
		glm::mat4 toModel;
		float scale;
		glm::vec2 low, high;
	};

	struct Picture {
		int size = 0;
		float reach = 0; // from the middle to the edge
		std::vector<glm::u8vec4> pixels; // see-through below things
		float Metres(float pixel) const { return ((pixel + 0.5f) / float(size) * 2 - 1) * reach; }
		glm::vec3 At(float x, float z) const { return glm::vec3(Pixel(x, z)) / 255.f; }
		bool IsCovered(float x, float z) const { return Pixel(x, z).a == 0; }
		const glm::u8vec4& Pixel(float x, float z) const;
	};
	Picture PaintFields(int size, float reach) const; // for the distance
	Picture PaintYard(int size, float reach, const std::vector<Standing>& things) const;

private:
	struct Base { // changes slowly; between the points of a grid it is mixed
		glm::vec3 grass;
		float dirt, straw, earth, hay;
	};
	struct Dab {
		float x, z, turn, length, width;
		glm::vec3 colour;
		float strength;
	};
	class Tile;

	Base BaseAt(float x, float z) const;
	glm::vec3 Grass(float x, float z) const;
	glm::vec3 Field(float x, float z, glm::vec3 grass) const;
	glm::vec3 Mix(const Base& base) const;

	const Ground& ground;
	struct Segment {
		glm::vec2 from, along;
		float half, length2;
		glm::vec2 low, high; // nothing outside is near enough to matter
	};
	std::vector<Segment> segments;
	glm::vec3 grassA, grassB, grassC, fieldA, fieldB, fieldC, hedge, dirtA, dirtB, strawA, strawB;
};

// Random numbers that paint the same ground every time.
class GroundDice {
public:
	explicit GroundDice(unsigned seed) : state(seed) {}
	float Roll(float low = 0, float high = 1) {
		state = state * 1664525u + 1013904223u;
		return low + (high - low) * float(state >> 8) / 16777216.f;
	}

private:
	unsigned state;
};

float GroundNoise(float x, float z); // smooth, 0 to 1
