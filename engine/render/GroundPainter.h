#pragma once
#include "engine/render/Ground.h"

#include <glm/glm.hpp>

#include <functional>
#include <vector>

struct ModelPart;

// Paints the ground of a scene and tells where paths and straw lie. All positions are x and z in metres.
class GroundPainter {
public:
	explicit GroundPainter(const Ground& ground);

	float Dirt(float x, float z) const;  // metres inside a path or a yard, whose edge wobbles; less than 0: outside
	float Straw(float x, float z) const; // the same for straw

	// A part of a standing thing, which darkens the ground around it.
	struct Standing {
		const ModelPart* part;
		glm::mat4 toModel;
		float scale;
		glm::vec2 low, high;
	};

	struct Picture {
		int size = 0;
		float reach = 0; // metres from the middle to the edge
		std::vector<glm::u8vec4> pixels; // alpha 0: something stands there, so that no grass grows
		float Metres(float pixel) const { return ((pixel + 0.5f) / float(size) * 2 - 1) * reach; }
		glm::vec3 At(float x, float z) const { return glm::vec3(Pixel(x, z)) / 255.f; }
		bool IsCovered(float x, float z) const { return Pixel(x, z).a == 0; }
		const glm::u8vec4& Pixel(float x, float z) const;
	};
	Picture PaintFields(int size, float reach) const; // a coarse picture for the distance
	Picture PaintYard(int size, float reach, const std::vector<Standing>& things) const;

private:
	struct Base { // values from which Mix() makes the ground's colour, before dabs and shade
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
		glm::vec2 low, high; // beyond these corners, the ground doesn't depend on the segment
	};
	std::vector<Segment> segments;
	glm::vec3 grassA, grassB, grassC, fieldA, fieldB, fieldC, hedge, dirtA, dirtB, strawA, strawB;
};

// Random numbers that depend on the seed only, so that the ground looks the same in each game.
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
