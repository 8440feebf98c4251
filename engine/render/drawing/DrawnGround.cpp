/*
 * Prepares the ground in two stages. The constructor starts a task that paints the two pictures
 * and grows the tufts in ordinary memory, all inside Plan. Once IsPainted() is true, Finish() can
 * upload the results without waiting, build the land, scatter the models and drop the plan; it
 * needs the graphics context. Draw() and DrawTufts() then only read what Finish() has made.
 */
#include "engine/render/drawing/DrawnGround.h"

#include "engine/core/Parallel.h"
#include "engine/data/Device.h"
#include "engine/render/GroundPainter.h"
#include "engine/render/Matrix.h"
#include "engine/render/Model.h"
#include "engine/render/model/PartMesh.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>
#include <cstddef>

using glm::vec2;
using glm::vec3;

static constexpr float farReach = 420;   // metres from the middle to the last hills
static constexpr float tuftReach = 17;   // metres from the camera; beyond it, no grass tufts are drawn
static constexpr float tuftSquare = 5;   // metres; tufts are drawn in squares of this width
static constexpr float tau = 6.2831853f;

namespace {

// Upload() expects the second attribute directly behind the position, here and in TuftVertex.
struct GroundVertex {
	vec3 position;
	int8_t normal[4];
};
struct TuftVertex {
	vec3 position;
	glm::u8vec4 colour;
};

// Makes the tufts of grass and straw, and the flowers. Grass has the colour of the ground below it.
class TuftMaker {
public:
	std::vector<TuftVertex> vertices;
	std::vector<unsigned> indices;

	TuftMaker(const Ground& ground, const GroundPainter& painter, const GroundPainter::Picture& picture) : ground(ground), painter(painter), picture(picture) {}

	void Make(float x, float z, GroundDice& dice) {
		if (picture.IsCovered(x, z))
			return;
		// The larger of the two values decides: at -0.3 grass grows everywhere and is 1.15 times
		// as high, at -0.6 only where the noise exceeds 0.47. Where straw fails its roll the spot
		// stays bare, since `edge` is then above 0.1 as well.
		const float dirt = painter.Dirt(x, z), straw = painter.Straw(x, z), edge = std::max(dirt, straw);
		if (straw > 0.1f && dice.Roll() < 0.9f)
			MakeStraw(x, z, dice);
		else if (edge < -0.08f && (edge > -0.45f || GroundNoise(x * 0.5f + 9, z * 0.5f) > 0.47f)) // grass grows along paths, and in patches elsewhere
			MakeGrass(x, z, edge > -0.5f ? 1.15f : 1, dice);
	}

private:
	const Ground& ground;
	const GroundPainter& painter;
	const GroundPainter::Picture& picture;

	unsigned Add(vec3 position, vec3 colour) {
		vertices.push_back({position, glm::u8vec4(clamp(colour, 0.f, 1.f) * 255.f, 255)});
		return unsigned(vertices.size() - 1);
	}

	void MakeStraw(float x, float z, GroundDice& dice) {
		for (int k = 0; k < 3; k++) {
			const float turn = dice.Roll(0, tau), length = dice.Roll(0.07f, 0.16f), across = dice.Roll(-0.15f, 0.15f), down = dice.Roll(-0.15f, 0.15f);
			const vec3 start(x + across, 0.012f, z + down), along(cosf(turn) * length, dice.Roll(0, 0.035f), sinf(turn) * length);
			// At right angles to the stalk, which becomes 2 * 0.008 = 0.016 wide.
			const vec3 side(-sinf(turn) * 0.008f, 0, cosf(turn) * 0.008f);
			const vec3 colour = mix(ToGlm(ground.strawA), ToGlm(ground.strawB), dice.Roll()) * dice.Roll(0.95f, 1.2f);
			const unsigned a = Add(start - side, colour), b = Add(start + side, colour), c = Add(start + along + side, colour), d = Add(start + along - side, colour);
			indices.insert(indices.end(), {a, b, c, a, c, d});
		}
	}

	void MakeGrass(float x, float z, float size, GroundDice& dice) {
		// The root lies 1 cm below the surface, so that no gap shows under the blades on a slope.
		const vec3 colour = picture.At(x, z), root(x, ground.Height(x, z) - 0.01f, z);
		const float height = dice.Roll(0.07f, 0.17f) * size, firstTurn = dice.Roll(0, tau);
		for (int k = 0; k < 2; k++) { // two blades, which are drawn from both sides
			// The second blade points away from the first, give or take the random 0.6 radians.
			const float turn = firstTurn + float(k) * tau / 2 + dice.Roll(-0.6f, 0.6f), h = height * dice.Roll(0.7f, 1.1f);
			const vec3 out(cosf(turn), 0, sinf(turn)), side = vec3(-out.z, 0, out.x) * 0.017f, start = root + out * 0.015f;
			const unsigned a = Add(start - side, colour * 0.93f), b = Add(start + side, colour * 0.93f);
			// The tip leans outwards by 0.45 of its height and is lighter than the foot, which
			// sets the blades off from the ground of the same colour.
			const unsigned tip = Add(start + out * (h * 0.45f) + vec3(0, h, 0), colour * vec3(1.22f, 1.17f, 0.95f) + 0.02f);
			indices.insert(indices.end(), {a, b, tip});
		}
		// The noise changes slowly with the place, so spots with ten times as many flowers lie
		// together as beds.
		const bool isFlowerBed = GroundNoise(x * 0.35f + 3, z * 0.35f + 8) > 0.56f;
		if (dice.Roll() < (isFlowerBed ? 0.30f : 0.03f))
			MakeFlower(root + vec3(0, height * 1.25f, 0), dice);
	}

	void MakeFlower(vec3 middle, GroundDice& dice) {
		// The second roll happens only if the first fails: half of the flowers get `flowerA`, and
		// a quarter each `flowerB` and `flowerC`.
		const vec3 colour = ToGlm(dice.Roll() < 0.5f ? ground.flowerA : dice.Roll() < 0.5f ? ground.flowerB : ground.flowerC);
		const float firstTurn = dice.Roll(0, tau);
		const unsigned centre = Add(middle, mix(colour, vec3(1, 0.8f, 0.2f), 0.85f));
		for (int k = 0; k < 10; k++) { // two outer corners for each of five petals
			// A petal fills three quarters of its fifth of the circle. The second one, k = 2 and
			// 3, reaches from 72 to 126 degrees beyond `firstTurn`.
			const float turn = firstTurn + (float(k / 2) + float(k & 1) * 0.75f) * tau / 5;
			Add(middle + vec3(cosf(turn) * 0.044f, 0.012f, sinf(turn) * 0.044f), colour);
		}
		// Counts on the ten corners having been added right after the centre.
		for (unsigned k = 0; k < 10; k += 2)
			indices.insert(indices.end(), {centre, centre + 1 + k, centre + 2 + k});
	}
};

// Collects the parts of still, shadow-throwing things whose origin is within 0.4 m of height 0.
// The results point to the parts, so the loaded models must outlive the painting.
std::vector<GroundPainter::Standing> FindStanding(const std::vector<Scenery::Thing>& things) {
	std::vector<GroundPainter::Standing> standing;
	std::map<const ModelPart*, Bounds> boundsOfParts; // computed once for each model, since many things share one
	for (const Scenery::Thing& thing : things) {
		if (!thing.drawn || !thing.model->isStill || std::abs(thing.world[3].y) > 0.4f || !thing.drawn->loaded.throwsShadow)
			continue;
		for (const ModelPart& part : thing.drawn->loaded.parts) {
			const glm::mat4 world = scale(thing.world, thing.drawn->loaded.size);
			const auto [boundsOfPart, isNew] = boundsOfParts.try_emplace(&part);
			if (isNew) {
				// The mesh is built for its bounds alone and then dropped; the coarsest detail
				// keeps this cheap.
				ModelMesh unused;
				Dice dice;
				boundsOfPart->second = AddPart(unused, part, dice, Detail::Far);
			}
			const Bounds& bounds = boundsOfPart->second;
			// A part that begins too far above the origin of its thing is left out: with low.y =
			// 0.4 and scale 2 it comes to 0.8.
			if (part.isPatch || bounds.low.y * thing.scale > 0.7f)
				continue;
			Bounds inWorld;
			// The three bits of k choose the corner. All eight are needed, because after a turn
			// any of them can be the outermost.
			for (int k = 0; k < 8; k++)
				inWorld.Add(vec3(world * glm::vec4(k & 1 ? bounds.high.x : bounds.low.x, k & 2 ? bounds.high.y : bounds.low.y, k & 4 ? bounds.high.z : bounds.low.z, 1)));
			standing.push_back({&part, inverse(world), thing.scale, {inWorld.low.x, inWorld.low.z}, {inWorld.high.x, inWorld.high.z}});
		}
	}
	return standing;
}

GLuint Upload(const GroundPainter::Picture& picture) {
	// Counts the levels down to a single pixel: a size of 1024 gives 11.
	int levels = 1;
	while (picture.size >> levels)
		levels++;
	const GLuint texture = MakeTexture(GL_RGBA8, picture.size, picture.size, GL_LINEAR, levels);
	// Relies on MakeTexture leaving the new texture bound.
	glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, picture.size, picture.size, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
	glGenerateMipmap(GL_TEXTURE_2D);
	return texture;
}

} // namespace

template<class Sheet, class Vertex>
static void Upload(Sheet& sheet, const std::vector<Vertex>& vertices, const std::vector<unsigned>& indices) {
	glGenVertexArrays(1, &sheet.vertexArray);
	glBindVertexArray(sheet.vertexArray);
	glGenBuffers(2, sheet.buffers);
	glBindBuffer(GL_ARRAY_BUFFER, sheet.buffers[0]);
	glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(), GL_STATIC_DRAW);
	glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, sheet.buffers[1]);
	glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(unsigned)), indices.data(), GL_STATIC_DRAW);
	sheet.count = int(indices.size());
	glEnableVertexAttribArray(0);
	glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vertex), nullptr);
	glEnableVertexAttribArray(1);
	// Colour bytes reach the shader as 0 to 1, but normals as -127 to 127, so their length isn't 1
	// there.
	const bool isColour = std::is_same_v<Vertex, TuftVertex>;
	glVertexAttribPointer(1, 4, isColour ? GL_UNSIGNED_BYTE : GL_BYTE, isColour, sizeof(Vertex), reinterpret_cast<void*>(sizeof(vec3)));
}

// Belongs to the painting task until that has ended; nothing else may touch the results before.
// `ground` has to be declared before `painter`, whose initializer reads it.
struct DrawnGround::Plan {
	const Ground& ground;
	const GroundPainter painter{ground};
	const bool isCoarse = CurrentQuality() == Quality::Low; // the picture then needs a quarter of the memory
	GroundPainter::Picture yard, fields;
	std::vector<Tufts> squares;
	std::vector<TuftVertex> vertices;
	std::vector<unsigned> indices;

	explicit Plan(const Ground& ground) : ground(ground) {}
	void Paint(const std::vector<GroundPainter::Standing>& standing) {
		yard = painter.PaintYard(isCoarse ? ground.pixels / 2 : ground.pixels, ground.paintedReach, standing);
		fields = painter.PaintFields(1024, farReach);
		// Comes after PaintYard(), since the tufts take their colours and the covered places from
		// `yard`.
		GrowTufts();
	}

private:
	void GrowTufts();
};

DrawnGround::DrawnGround(Ground& ground, const std::vector<Scenery::Thing>& things) : owner(&ground), plan(std::make_unique<Plan>(ground)) {
	// FindStanding() runs here, on the calling thread, so the task needn't read the list of things
	// while the game changes it. The task holds a bare pointer to the plan and refers to the
	// ground, so both must live until it ends.
	ground.painting = std::async(std::launch::async, [plan = plan.get(), standing = FindStanding(things)] { plan->Paint(standing); });
	painting = ground.painting;
}

bool DrawnGround::IsPainted() const {
	return painting.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

void DrawnGround::Finish(DrawnModels& models) {
	// Also passes on an exception thrown while painting.
	painting.get();
	const Ground& ground = plan->ground;
	const float reach = ground.paintedReach;
	near = {Upload(plan->yard), {0, 0, reach, reach}};
	far = {Upload(plan->fields), {0, 0, farReach, farReach}};
	tufts = std::move(plan->squares);
	Upload(tuftSheet, plan->vertices, plan->indices);
	MakeLand(ground, reach);
	for (const GroundScatter& some : ground.scattered)
		Scatter(some, models);
	// Frees the pixels and makes IsFinished() true. It must come after Scatter(), which still
	// reads the plan, and it means that Finish() can run only once.
	plan.reset();
}

DrawnGround::~DrawnGround() {
	// The task may still be writing into the plan, which is destroyed after this body.
	painting.wait();
	for (const Sheet* sheet : {&nearSheet, &farSheet, &tuftSheet}) {
		glDeleteVertexArrays(1, &sheet->vertexArray);
		glDeleteBuffers(2, sheet->buffers);
	}
	glDeleteTextures(1, &near.picture);
	glDeleteTextures(1, &far.picture);
}

// Builds the land as a grid whose lines lie farther apart in the distance. Its middle shows the detailed picture.
void DrawnGround::MakeLand(const Ground& ground, float reach) {
	std::vector<float> lines;
	// Thirteen evenly spaced lines cover the detailed picture. The gaps beyond it grow by 13 %
	// each, 5 m and then 5.65 m, and the last line is cut to lie exactly at `farReach`.
	for (int i = 0; i <= 12; i++)
		lines.push_back(-reach + float(i) * reach / 6);
	for (float d = reach, step = 5; d < farReach; step *= 1.13f) {
		d = std::min(d + step, farReach);
		lines.push_back(d);
		lines.push_back(-d);
	}
	std::sort(lines.begin(), lines.end());
	std::vector<GroundVertex> vertices;
	for (const float z : lines)
		for (const float x : lines) {
			const float e = 1.5f;
			// The slope is measured across 3 m. Level ground gives (0, 3, 0), which becomes (0,
			// 127, 0) and fits into signed bytes.
			const vec3 normal = normalize(vec3(ground.Height(x - e, z) - ground.Height(x + e, z), 2 * e, ground.Height(x, z - e) - ground.Height(x, z + e))) * 127.f;
			vertices.push_back({vec3(x, ground.Height(x, z), z), {int8_t(normal.x), int8_t(normal.y), int8_t(normal.z), 0}});
		}
	std::vector<unsigned> inner, outer;
	const unsigned n = unsigned(lines.size());
	for (unsigned j = 0; j + 1 < n; j++)
		for (unsigned i = 0; i + 1 < n; i++) {
			// Compares twice the middle of the cell with twice the reach, so rounding of the
			// border lines doesn't matter. With a reach of 60, the cell from 50 to 60 has 110 <
			// 120 and is inner; the one from 60 to 65 has 125 and is outer.
			const bool isInner = std::abs(lines[i] + lines[i + 1]) < 2 * reach && std::abs(lines[j] + lines[j + 1]) < 2 * reach;
			const unsigned a = j * n + i;
			std::vector<unsigned>& indices = isInner ? inner : outer;
			// Both triangles run counter-clockwise seen from above, so their front faces up.
			indices.insert(indices.end(), {a, a + n, a + n + 1, a, a + n + 1, a + 1});
		}
	Upload(nearSheet, vertices, inner);
	Upload(farSheet, vertices, outer);
}

void DrawnGround::Plan::GrowTufts() {
	const int columns = int(std::ceil(2 * ground.flat.x / tuftSquare)), rows = int(std::ceil(2 * ground.flat.y / tuftSquare));
	// Each square has its own maker, and dice seeded with its number, so the parallel calls share
	// no output and the tufts don't depend on which thread is faster.
	std::vector<TuftMaker> makers(size_t(columns * rows), TuftMaker(ground, painter, yard));
	InParallel(columns * rows, [&](int k) {
		GroundDice dice(unsigned(k) * 2654435761u + 4242);
		const vec2 low(-ground.flat.x + float(k % columns) * tuftSquare, -ground.flat.y + float(k / columns) * tuftSquare);
		// `tufts` counts the tries for each square metre: 8 would give 200 in a square of 25.
		// Tries on unsuitable ground grow nothing.
		for (int i = int(ground.tufts * tuftSquare * tuftSquare); i > 0; i--) {
			const float x = low.x + dice.Roll(0, tuftSquare), z = low.y + dice.Roll(0, tuftSquare);
			makers[size_t(k)].Make(x, z, dice);
		}
	});
	for (int k = 0; k < columns * rows; k++) {
		const TuftMaker& maker = makers[size_t(k)];
		if (maker.indices.empty())
			continue;
		const vec2 middle(-ground.flat.x + (float(k % columns) + 0.5f) * tuftSquare, -ground.flat.y + (float(k / columns) + 0.5f) * tuftSquare);
		squares.push_back({middle, int(indices.size()), int(maker.indices.size())});
		// Indices of a maker start at 0, so they are shifted by the vertices already merged: after
		// a square with 90 vertices, index 0 becomes 90.
		const unsigned first = unsigned(vertices.size());
		for (const unsigned index : maker.indices)
			indices.push_back(first + index);
		vertices.insert(vertices.end(), maker.vertices.begin(), maker.vertices.end());
	}
}

void DrawnGround::Scatter(const GroundScatter& some, DrawnModels& models) {
	const DrawnModel* const drawn = models.Find(some.model.name);
	if (!drawn)
		return;
	const Ground& ground = plan->ground;
	const GroundPainter& painter = plan->painter;
	// The seed depends on the low corner and `seed` alone, so the same plants return to the same
	// places each time.
	GroundDice dice(unsigned(int(some.low.x * 100 + some.low.y * 7) + 5000 + some.seed));
	for (int i = some.count; i > 0; i--) {
		const float x = dice.Roll(some.low.x, some.high.x), z = dice.Roll(some.low.y, some.high.y);
		// Unsuitable places are dropped and not rolled again, so fewer than `count` may appear.
		// Where Outside() is above 0, these tests don't apply.
		if (ground.Outside(x, z) <= 0 && (painter.Dirt(x, z) > -0.25f || painter.Straw(x, z) > -0.3f || plan->yard.IsCovered(x, z)))
			continue;
		const float turn = dice.Roll(0, tau), size = dice.Roll(some.smallest, some.largest);
		const glm::mat4 world = scale(rotate(translate(glm::mat4(1), vec3(x, ground.Height(x, z) - 0.03f, z)), turn, vec3(0, 1, 0)), vec3(size));
		// The brightness, 0.95 to 1.05, is derived from the turn and so needs no roll of its own.
		scattered.push_back({drawn, world, vec3(world * glm::vec4(drawn->centre, 1)), drawn->radius * size, size, 0.95f + 0.1f * glm::fract(turn * 7)});
	}
}

void DrawnGround::Draw(Program& program, Program& farProgram) const {
	const auto draw = [](Program& with, const Painting& painting, const Sheet& sheet) {
		with.Use();
		with.Set("uArea", painting.area);
		glBindTexture(GL_TEXTURE_2D, painting.picture);
		glBindVertexArray(sheet.vertexArray);
		glDrawElements(GL_TRIANGLES, sheet.count, GL_UNSIGNED_INT, nullptr);
	};
	draw(program, near, nearSheet);
	draw(farProgram, far, farSheet);
}

// Draws the tufts near the camera, and fewer of them with growing distance.
void DrawnGround::DrawTufts(vec3 eye, const std::function<bool(vec3 centre, float radius)>& isInView) const {
	glBindVertexArray(tuftSheet.vertexArray);
	for (const Tufts& square : tufts) {
		// Distance to the nearest edge of the square along each axis, 0 inside it. A middle 10 m
		// away in x gives 10 - 2.5 = 7.5.
		const vec2 gap = max(abs(square.middle - vec2(eye.x, eye.z)) - tuftSquare / 2, vec2(0));
		const float distance = length(gap);
		if (distance >= tuftReach || !isInView(vec3(square.middle.x, 0, square.middle.y), tuftSquare * 0.75f))
			continue;
		// All tufts are drawn up to 4.25 m, about 81 % at 7.5 m and a quarter just before the
		// limit. Rounding down to a multiple of 3 keeps the triangles whole.
		const int count = int(float(square.count) * glm::clamp(1.25f - distance / tuftReach, 0.f, 1.f)) / 3 * 3;
		glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, reinterpret_cast<void*>(size_t(square.first) * sizeof(unsigned)));
		DrawList::Count(count);
	}
}
