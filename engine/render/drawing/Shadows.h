#pragma once
#include "engine/render/drawing/Gl.h"

#include <vector>

// The shadow map. It lies in front of the player and moves in steps. Shadows of what stands still are drawn once
// and kept; where something changes, only that rectangle is drawn again.
// All shadows fall on one level plane, and that is the map: so its rows run along walls and roofs, and upright edges at 45
// degrees. Their shadows end in straight lines, also where the sun hardly touches a wall.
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
	Rectangle RoomOf(glm::vec3 centre, float radius) const; // empty when it lies outside
	void Outdate(const Rectangle& rectangle) { outdated.Add(rectangle); }
	void OutdateAll() { outdated = All(); }

	// What of the kept shadows must be drawn again; between these two calls draw into it.
	const Rectangle& Outdated() const { return outdated; }
	void BeginKept();
	void EndKept();
	// The kept shadows come back; add what moves, all within this room.
	void BeginMoving(const Rectangle& room);
	void EndMoving();

	const glm::mat4& Camera() const { return camera; }
	GLuint Texture() const { return whole.colour; }
	float Texel() const; // in metres
	static constexpr float reach = 26;        // metres
	static constexpr float lowestSun = 0.25f; // shadows grow no longer

private:
	Sheet kept, whole;
	glm::mat4 camera{0};
	glm::vec3 middle{1e9f}, sunNow{0};
	Rectangle outdated, covered; // covered: where the whole map isn't like the kept one

	void Begin(const Sheet& canvas, const Rectangle& rectangle);
	Rectangle All() const { return {2, 2, kept.width - 2, kept.height - 2}; } // outside the map there is light, so its border stays empty
};
