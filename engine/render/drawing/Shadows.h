#pragma once
#include "engine/render/drawing/Gl.h"

#include <vector>

// The shadow map: a level plane in front of the camera, which follows the camera in steps. The shadows of resting things are drawn once
// and kept; where something changes, only that rectangle is drawn again.
// The map's rows and columns run along the world's axes, like most walls and roofs. The shadows of upright edges cross them at 45 degrees.
// So shadows have straight edges, even on walls that the sun hardly reaches.
class Shadows {
public:
	explicit Shadows(int size);
	~Shadows();

	struct Rectangle {
		int left = 1 << 20, bottom = 1 << 20, right = 0, top = 0; // in texels
		bool IsEmpty() const { return left >= right || bottom >= top; }
		bool Meets(const Rectangle& other) const { return left < other.right && right > other.left && bottom < other.top && top > other.bottom; }
		void Add(const Rectangle& other);
	};

	void MoveTo(glm::vec3 eye, glm::vec3 forward, glm::vec3 sun);
	Rectangle RoomOf(glm::vec3 centre, float radius) const; // returns the part of the map that a ball's shadow can reach; empty: none
	void Outdate(const Rectangle& rectangle) { outdated.Add(rectangle); }
	void OutdateAll() { outdated = All(); }

	// Returns the part of the kept shadows that must be drawn again. Draw it between BeginKept() and EndKept().
	const Rectangle& Outdated() const { return outdated; }
	void BeginKept();
	void EndKept();
	// Restores the kept shadows. Then draw the moving things, all within `room`, and call EndMoving().
	void BeginMoving(const Rectangle& room);
	void EndMoving();

	const glm::mat4& Camera() const { return camera; }
	GLuint Texture() const { return whole.colour; }
	float Texel() const; // width of a texel in metres
	static constexpr float reach = 26;        // metres from the middle of the map to its edge
	static constexpr float lowestSun = 0.25f; // height of the sun's direction (0 to 1) below which shadows don't grow longer

private:
	Sheet kept, whole;
	glm::mat4 camera{0};
	glm::vec3 middle{1e9f}, sunNow{0};
	Rectangle outdated, covered; // covered: the part in which `whole` differs from `kept`

	void Begin(const Sheet& canvas, const Rectangle& rectangle);
	Rectangle All() const { return {2, 2, kept.width - 2, kept.height - 2}; } // leaves an empty border: everything outside the map reads it, and is lit
};
