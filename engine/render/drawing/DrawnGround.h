#pragma once
#include "engine/render/GroundPainter.h"
#include "engine/render/Scenery.h"
#include "engine/render/drawing/DrawList.h"

// A scene's ground on the graphics card: its painting, tufts, hills, and what is strewn over it.
class DrawnGround {
public:
	DrawnGround(Ground& ground, const std::vector<Scenery::Thing>& things); // begins to paint on other threads
	~DrawnGround();

	bool IsPainted() const;
	void Finish(DrawnModels& models); // waits for the painting and takes it to the graphics card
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
	struct Plan; // all that other threads make
	struct Painting {
		GLuint picture = 0;
		glm::vec4 area{0}; // middle and half size, in metres
	};
	struct Sheet {
		GLuint vertexArray = 0, buffers[2] = {0, 0};
		int count = 0;
	};
	struct Tufts {
		glm::vec2 middle;
		int first, count; // indices
	};
	void MakeLand(const Ground& ground, float reach);
	void Scatter(const Ground& ground, const GroundPainter& painter, const GroundScatter& some, DrawnModels& models);

	std::unique_ptr<Plan> plan; // until it is finished
	std::shared_future<void> painting;
	Painting near, far;
	Sheet nearSheet, farSheet, tuftSheet;
	std::vector<Tufts> tufts; // in squares, each in an order in which any beginning is spread evenly
};
