#pragma once
#include "engine/render/GroundPainter.h"
#include "engine/render/Scenery.h"
#include "engine/render/drawing/DrawList.h"

// The ground of a scene on the graphics card: its pictures, grass tufts and hills, and the plants and stones strewn over it.
class DrawnGround {
public:
	DrawnGround(Ground& ground, const std::vector<Scenery::Thing>& things); // starts painting on other threads
	~DrawnGround();

	bool IsPainted() const;
	void Finish(DrawnModels& models); // waits for the painting and uploads it to the graphics card
	bool IsFinished() const { return !plan; }

	void Draw(Program& program, Program& farProgram) const;
	void DrawTufts(glm::vec3 eye, const std::function<bool(glm::vec3 centre, float radius)>& isInView) const;

	struct Scattered {
		const DrawnModel* drawn;
		glm::mat4 world;
		glm::vec3 centre;
		float radius, scale, tint;
	};
	std::vector<Scattered> scattered;
	const Ref<Ground> owner;

private:
	struct Plan; // the data that other threads prepare
	struct Painting {
		GLuint picture = 0;
		glm::vec4 area{0}; // x and z of its middle, half its width and half its depth; metres
	};
	struct Sheet {
		GLuint vertexArray = 0, buffers[2] = {0, 0};
		int count = 0;
	};
	struct Tufts {
		glm::vec2 middle;
		int first, count; // range of indices in `tuftSheet`
	};
	void MakeLand(const Ground& ground, float reach);
	void Scatter(const GroundScatter& some, DrawnModels& models);

	std::unique_ptr<Plan> plan; // nullptr once Finish() has been called
	std::shared_future<void> painting;
	Painting near, far;
	Sheet nearSheet, farSheet, tuftSheet;
	std::vector<Tufts> tufts; // one entry for each square; its tufts are in random order, so that the first few are spread evenly
};
