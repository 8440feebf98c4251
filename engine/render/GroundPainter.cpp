/*
 * Computes the colour of the ground at each pixel from noise, paths and areas, either coarsely for
 * the distance or in detail for the yard. Both pictures start from the same base: BaseAt() gathers
 * smooth values at a point, and Mix() turns them into a colour. The yard is then split into tiles,
 * which add dabs, hay and shade and fade back to the base at the picture's edge. Rows and tiles
 * are painted in parallel without locks, as each task writes only its own pixels and just reads
 * the painter.
 */
#include "engine/render/GroundPainter.h"

#include "engine/core/Parallel.h"
#include "engine/render/Matrix.h"
#include "engine/render/model/PartDistance.h"

#include <algorithm>
#include <cmath>

using glm::clamp;
using glm::mix;
using glm::smoothstep;
using glm::vec2;
using glm::vec3;

static constexpr float tau = 6.2831853f;
static constexpr float farOutside = 2; // metres from a path or a yard; beyond it, the ground doesn't depend on the distance

// ---- noise

static float CellNoise(int x, int y) {
	// Unsigned numbers wrap around, so negative cells work too. The lowest 24 bits give a value
	// from 0 to just below 1.
	unsigned h = unsigned(x) * 374761393u + unsigned(y) * 668265263u;
	h = (h ^ (h >> 13)) * 1274126177u;
	h ^= h >> 16;
	return float(h & 0xffffff) / 16777216.f;
}

static float SmoothNoise(float x, float y) {
	// Rounds down, not towards 0: at x = -0.3 the cell is -1 and `a` is 0.7. A plain cast would
	// mirror the noise around 0.
	const float left = std::floor(x), top = std::floor(y);
	const int i = int(left), j = int(top);
	float a = x - left, b = y - top;
	// Flattens the slope to 0 at the borders of the cells, which would otherwise show as creases.
	a = a * a * (3 - 2 * a);
	b = b * b * (3 - 2 * b);
	return mix(mix(CellNoise(i, j), CellNoise(i + 1, j), a), mix(CellNoise(i, j + 1), CellNoise(i + 1, j + 1), a), b);
}

float GroundNoise(float x, float y) {
	// The three weights add up to 1, so the sum stays within 0 to 1. The thresholds in the colours
	// below count on this range.
	return SmoothNoise(x, y) * 0.55f + SmoothNoise(x * 2.1f + 7, y * 2.1f) * 0.28f + SmoothNoise(x * 4.3f, y * 4.3f + 3) * 0.17f;
}

// ---- paths and yards

GroundPainter::GroundPainter(const Ground& ground) : ground(ground),
	grassA(ToGlm(ground.grassA)), grassB(ToGlm(ground.grassB)), grassC(ToGlm(ground.grassC)),
	fieldA(ToGlm(ground.fieldA)), fieldB(ToGlm(ground.fieldB)), fieldC(ToGlm(ground.fieldC)), hedge(ToGlm(ground.hedge)),
	dirtA(ToGlm(ground.dirtA)), dirtB(ToGlm(ground.dirtB)), strawA(ToGlm(ground.strawA)), strawB(ToGlm(ground.strawB)) {
	// A path with fewer than two points gives no segment. Two equal points give a round spot: the
	// least `length2` prevents a division by 0 in Dirt().
	for (const GroundPath& path : ground.paths)
		for (size_t i = 0; i + 1 < path.points.size(); i++) {
			const vec2 from(path.points[i].x, path.points[i].y), to(path.points[i + 1].x, path.points[i + 1].y), along = to - from;
			const float half = path.width / 2;
			segments.push_back({from, along, half, std::max(dot(along, along), 1e-6f), min(from, to) - half - farOutside, max(from, to) + half + farOutside});
		}
}

static bool IsFarFrom(Vec2 low, Vec2 high, float x, float z) {
	return x < low.x - farOutside || x > high.x + farOutside || z < low.y - farOutside || z > high.y + farOutside;
}

static float DepthInRectangle(const GroundArea& area, float x, float z, float round) {
	const vec2 low(area.low.x, area.low.y), high(area.high.x, area.high.y);
	// `q` is measured from a rectangle that is smaller by `round` on each side, which rounds the
	// corners. With 10 by 10 metres and a `round` of 1, the middle has q = -4 and a depth of 5,
	// the middle of a side has 0, and a corner has 1 - 1.41 = -0.41, so it lies outside.
	const vec2 q = abs(vec2(x, z) - (low + high) * 0.5f) - (high - low) * 0.5f + round;
	return round - length(max(q, vec2(0))) - std::min(std::max(q.x, q.y), 0.f);
}

float GroundPainter::Dirt(float x, float z) const {
	// Stays at -9 if nothing is near, which is below all limits that the callers test.
	float depth = -9;
	for (const Segment& segment : segments) {
		if (x < segment.low.x || x > segment.high.x || z < segment.low.y || z > segment.high.y)
			continue;
		const vec2 p = vec2(x, z) - segment.from;
		// Finds the nearest point of the segment. The clamp keeps it between the ends, so paths
		// end in a half circle and bends have no gaps.
		const float t = clamp(dot(p, segment.along) / segment.length2, 0.f, 1.f);
		depth = std::max(depth, segment.half - length(p - segment.along * t));
	}
	for (const GroundArea& area : ground.areas)
		if (area.kind == GroundKind::Dirt && !IsFarFrom(area.low, area.high, x, z))
			depth = std::max(depth, DepthInRectangle(area, x, z, 1));
	// The noise moves the edge by up to 0.225 metres either way. Beyond `farOutside` it is left
	// out to save time. This can't be seen, as even -2 + 0.225 is far below the -1 from which
	// Mix() paints dirt.
	return depth < -farOutside ? depth : depth + (GroundNoise(x * 0.9f, z * 0.9f) * 0.9f - 0.45f) * 0.5f;
}

float GroundPainter::Straw(float x, float z) const {
	float depth = -9;
	for (const GroundArea& area : ground.areas)
		if (area.kind == GroundKind::Straw && !IsFarFrom(area.low, area.high, x, z))
			depth = std::max(depth, DepthInRectangle(area, x, z, 0.8f));
	return depth < -farOutside ? depth : depth + (GroundNoise(x * 1.7f + 3, z * 1.7f) - 0.5f) * 0.7f;
}

// ---- colours

// Returns the colour of the fields: a slanting grid of crops in rows, with hedges between them.
vec3 GroundPainter::Field(float x, float z, vec3 grass) const {
	// Turns the grid by 0.35 radians, about 20 degrees, so that the fields don't run along the
	// axes.
	const float turn = 0.35f, u = x * cosf(turn) + z * sinf(turn), v = -x * sinf(turn) + z * cosf(turn);
	// A field is about 38 by 30 metres. The noise shifts the columns by up to 0.6 of their width
	// along `v`, which bends the hedges between them.
	const float column = u / 38 + SmoothNoise(v * 0.01f, 3) * 0.6f, row = v / 30;
	const float left = std::floor(column), top = std::floor(row);
	const float kind = CellNoise(int(left), int(top));
	// Of all fields, about 25% get the first colour, 20% the second and 15% the third. The other
	// 40% stay grass and have no rows.
	vec3 colour = kind < 0.25f ? fieldA : kind < 0.45f ? fieldB : kind < 0.6f ? fieldC : grass;
	if (kind < 0.6f)
		colour *= 1 + 0.05f * sinf((CellNoise(int(top), int(left)) > 0.5f ? u : v) * 2.2f);
	// Is 0 in the middle of a field and 0.5 at its border. The hedge starts at 0.47, so across a
	// column it takes 0.03 * 38 = 1.1 metres on each side.
	const float edge = std::max(std::abs(column - left - 0.5f), std::abs(row - top - 0.5f));
	return mix(colour, hedge, smoothstep(0.47f, 0.49f, edge) * 0.8f);
}

vec3 GroundPainter::Grass(float x, float z) const {
	vec3 colour = mix(grassA, grassB, smoothstep(0.3f, 0.7f, GroundNoise(x * 0.13f, z * 0.13f)));
	colour = mix(colour, grassC, smoothstep(0.55f, 0.8f, GroundNoise(x * 0.6f + 40, z * 0.6f)) * 0.6f);
	colour *= 0.93f + 0.12f * smoothstep(0.35f, 0.65f, GroundNoise(x * 0.045f + 20, z * 0.045f + 11));
	// The fields come in slowly from 1 to 26 metres outside the level part. Nearer, Field() isn't
	// called at all.
	const float outside = smoothstep(1.f, 26.f, ground.Outside(x, z));
	return outside > 0 ? mix(colour, Field(x, z, colour), outside * 0.85f) : colour;
}

GroundPainter::Base GroundPainter::BaseAt(float x, float z) const {
	return {Grass(x, z), Dirt(x, z), Straw(x, z), GroundNoise(x * 1.1f, z * 1.1f + 9), GroundNoise(x * 2, z * 2)};
}

vec3 GroundPainter::Mix(const Base& base) const {
	vec3 colour = base.grass;
	// Only saves time: all effects of dirt start above -0.55.
	if (base.dirt > -1) {
		colour = mix(colour, colour * vec3(0.86f, 0.88f, 0.75f), smoothstep(-0.55f, -0.05f, base.dirt)); // trodden grass
		colour = mix(colour, mix(dirtA, dirtB, base.earth), smoothstep(-0.06f, 0.06f, base.dirt));
		// Darkest, by 10%, where the depth is 0.08, and gone at -0.14 and 0.3.
		colour *= 1 - 0.10f * (1 - smoothstep(0.f, 0.22f, std::abs(base.dirt - 0.08f))); // dark rim
	}
	// Comes after the dirt, so that straw covers a yard's earth where both overlap.
	if (base.straw > -1)
		colour = mix(colour, mix(strawA, strawB, base.hay), smoothstep(-0.1f, 0.12f, base.straw));
	return colour;
}

const glm::u8vec4& GroundPainter::Picture::Pixel(float x, float z) const {
	// Turns metres from -reach to reach into 0 to size - 1. With a reach of 27 and 3072 pixels, 0
	// becomes 1536. Points outside the picture get the nearest pixel at its edge.
	const auto pixel = [&](float metres) { return size_t(clamp(int((metres / reach * 0.5f + 0.5f) * float(size)), 0, size - 1)); };
	return pixels[pixel(z) * size_t(size) + pixel(x)];
}

// The clamp is needed because tints above 1 can make dabs brighter than white.
static glm::u8vec4 ToPixel(vec3 colour, bool isCovered = false) { return glm::u8vec4(clamp(colour, 0.f, 1.f) * 255.f + 0.5f, isCovered ? 0 : 255); }

GroundPainter::Picture GroundPainter::PaintFields(int size, float reach) const {
	Picture picture{size, reach, std::vector<glm::u8vec4>(size_t(size) * size_t(size))};
	InParallel(size, [&](int j) {
		for (int i = 0; i < size; i++)
			picture.pixels[size_t(j) * size_t(size) + size_t(i)] = ToPixel(Mix(BaseAt(picture.Metres(float(i)), picture.Metres(float(j)))));
	});
	return picture;
}

// ---- painting the yard

class GroundPainter::Tile {
public:
	static constexpr int size = 256, grid = 4; // pixels; the base colours are computed at every fourth pixel and mixed between

	Tile(const GroundPainter& painter, Picture& picture, int column, int row)
		: painter(painter), picture(picture), left(column * size), top(row * size), low(picture.Metres(float(left)), picture.Metres(float(top))),
		  high(picture.Metres(float(left + size)), picture.Metres(float(top + size))), colours(size * size) {}

	void Paint(const std::vector<Standing>& things) {
		// The order matters: hay lies on the dabs, shade darkens both, and the fading comes last
		// so that it can undo all three near the edge.
		PaintBase();
		ForCells([&](GroundDice& dice, float x, float z) { PaintDabs(dice, x, z); });
		ForCells([&](GroundDice& dice, float x, float z) { PaintHay(dice, x, z); });
		PaintShade(things);
		FadeOut();
		// The last tiles can reach beyond the picture, so their surplus is cut off here.
		for (int j = 0; j < size && top + j < picture.size; j++)
			for (int i = 0; i < size && left + i < picture.size; i++)
				picture.pixels[size_t(top + j) * size_t(picture.size) + size_t(left + i)] = ToPixel(colours[size_t(j * size + i)], !shade.empty() && shade[size_t(j * size + i)] >= 1);
	}

private:
	const GroundPainter& painter;
	Picture& picture;
	const int left, top;
	const vec2 low, high;
	std::vector<vec3> colours;
	std::vector<Base> bases;
	std::vector<float> shade; // by pixel; 1: something stands there

	// One more than the number of steps, so that the last pixels also have a point on their far
	// side to mix with: 65 points for 256 pixels.
	static constexpr int points = size / grid + 1;

	void PaintBase() {
		for (int j = 0; j < points; j++)
			for (int i = 0; i < points; i++)
				bases.push_back(painter.BaseAt(picture.Metres(float(left + i * grid)), picture.Metres(float(top + j * grid))));
		// Mix() runs for each pixel on the mixed values. Mixing finished colours of the coarse
		// grid instead would blur the edges of paths.
		for (int j = 0; j < size; j++)
			for (int i = 0; i < size; i++)
				colours[size_t(j * size + i)] = painter.Mix(BaseOf(float(i), float(j)));
	}

	Base BaseOf(float i, float j) const { // column and row of a pixel in the tile
		// Stops just below the last point, so that near[points + 1] still exists. Dabs centred
		// outside the tile thus get the values at its border.
		const float x = clamp(i / grid, 0.f, points - 1.001f), y = clamp(j / grid, 0.f, points - 1.001f);
		const Base* const near = &bases[size_t(int(y) * points + int(x))];
		const float a = x - std::floor(x), b = y - std::floor(y);
		const auto value = [&](auto field) { return mix(mix(near[0].*field, near[1].*field, a), mix(near[points].*field, near[points + 1].*field, a), b); };
		return {value(&Base::grass), value(&Base::dirt), value(&Base::straw), value(&Base::earth), value(&Base::hay)};
	}
	float ToPixels(float metres) const { return metres / picture.reach * 0.5f * float(picture.size); }
	Base BaseThere(float x, float z) const { return BaseOf(ToPixels(x - low.x), ToPixels(z - low.y)); }

	// Calls `work` for each square metre with its own random numbers, so that two tiles paint the same dabs at their border.
	template<class Work>
	void ForCells(Work work) {
		// The half metre more on each side brings in dabs that start outside the tile but reach
		// into it. It must stay above half the longest dab, now 0.4 metres.
		for (int z = int(std::floor(low.y - 0.5f)); z <= int(high.y + 0.5f); z++)
			for (int x = int(std::floor(low.x - 0.5f)); x <= int(high.x + 0.5f); x++) {
				GroundDice dice(unsigned(x * 7919 + z * 104729) * 2654435761u);
				work(dice, float(x), float(z));
			}
	}

	void Draw(const Dab& dab) {
		const float c = cosf(dab.turn), s = sinf(dab.turn);
		// Half the size of the box around the turned ellipse, so that only pixels near the dab are
		// visited.
		const float wide = 0.5f * std::hypot(dab.length * c, dab.width * s), high = 0.5f * std::hypot(dab.length * s, dab.width * c);
		const int first = std::max(int(ToPixels(dab.z - high - low.y)), 0), last = std::min(int(ToPixels(dab.z + high - low.y)) + 1, size - 1);
		const int from = std::max(int(ToPixels(dab.x - wide - low.x)), 0), to = std::min(int(ToPixels(dab.x + wide - low.x)) + 1, size - 1);
		const float metres = picture.reach * 2 / float(picture.size);
		for (int j = first; j <= last; j++)
			for (int i = from; i <= to; i++) {
				const float dx = low.x + float(i) * metres - dab.x, dz = low.y + float(j) * metres - dab.z;
				// Scaled so that the ellipse becomes a circle of radius 1; `far` is the square of
				// the distance to its middle.
				const float along = (dx * c + dz * s) * 2 / dab.length, across = (dz * c - dx * s) * 2 / dab.width, far = along * along + across * across;
				if (far >= 1)
					continue;
				vec3& colour = colours[size_t(j * size + i)];
				// Full strength up to 0.375 of the radius, then falling evenly to 0 at the rim.
				colour = mix(colour, dab.colour, std::min((1 - sqrtf(far)) * 1.6f, 1.f) * dab.strength);
			}
	}

	void PaintDabs(GroundDice& dice, float left, float top) {
		for (int i = 0; i < 58; i++) {
			// All numbers are rolled before the ground is looked at, so each dab uses up equally
			// many. One roll more or less changes all later dabs of the square.
			const float x = left + dice.Roll(), z = top + dice.Roll(), turn = dice.Roll(0, tau), luck = dice.Roll(), a = dice.Roll(), b = dice.Roll();
			const Base base = BaseThere(x, z);
			if (base.dirt < -0.1f && base.straw < -0.1f) { // grass
				const vec3 tint = luck < 0.55f ? vec3(1.13f, 1.10f, 0.98f) : vec3(0.86f, 0.91f, 0.9f);
				Draw({x, z, turn, mix(0.12f, 0.3f, a), mix(0.04f, 0.08f, b), base.grass * tint, 0.6f});
			} else if (base.dirt > 0.05f && base.straw < 0 && luck < 0.35f) { // a pebble: dark below, light on top
				const vec3 stone = mix(painter.dirtA, painter.dirtB, a);
				// Slightly larger and shifted by 12 millimetres, so that it shows beside the light
				// stone as its shadow. It must be drawn first.
				Draw({x + 0.012f, z + 0.012f, turn, 0.11f, 0.08f, stone * 0.78f, 0.8f});
				Draw({x, z, turn, 0.1f, 0.07f, stone * 1.13f, 0.9f});
			} else if (base.dirt > 0.05f && base.straw < 0) {
				// Faint long streaks, turned by at most half a radian from the x axis.
				Draw({x, z, a - 0.5f, mix(0.3f, 0.8f, b), 0.1f, painter.dirtB * mix(0.93f, 1.07f, luck), 0.25f});
			}
		}
	}

	void PaintHay(GroundDice& dice, float left, float top) {
		if (painter.Straw(left + 0.5f, top + 0.5f) < -1.5f)
			return;
		for (int i = 0; i < 110; i++) {
			const float x = left + dice.Roll(), z = top + dice.Roll(), kind = dice.Roll(), light = dice.Roll(), turn = dice.Roll(0, tau), length = dice.Roll(0.14f, 0.34f);
			// Lets some straws lie up to 0.25 metres outside the edge, which loosens it.
			if (BaseThere(x, z).straw <= -0.25f)
				continue;
			const vec3 colour = kind < 0.5f ? painter.strawA * mix(1.f, 1.2f, light) : painter.strawB * (kind < 0.8f ? mix(0.8f, 1.f, light) : 0.8f);
			Draw({x, z, turn, length, 0.032f, colour, 0.85f});
		}
	}

	// Darkens the ground around everything that stands on it.
	void PaintShade(const std::vector<Standing>& things) {
		static constexpr float reach = 0.55f;
		const float metres = picture.reach * 2 / float(picture.size);
		for (const Standing& thing : things) {
			const int from = std::max(int(ToPixels(thing.low.x - reach - low.x)), 0), to = std::min(int(ToPixels(thing.high.x + reach - low.x)), size - 1);
			const int first = std::max(int(ToPixels(thing.low.y - reach - low.y)), 0), last = std::min(int(ToPixels(thing.high.y + reach - low.y)), size - 1);
			if (from > to || first > last)
				continue;
			// Fills with 0 only the first time. A tile with nothing near keeps `shade` empty,
			// which Paint() checks.
			shade.resize(size * size, 0);
			for (int j = first; j <= last; j++)
				for (int i = from; i <= to; i++) {
					const vec3 point(low.x + float(i) * metres, 0.03f, low.y + float(j) * metres);
					const vec2 there(point.x, point.z), gap = max(max(thing.low - there, there - thing.high), vec2(0));
					// Uses at least the distance to the part's bounds: for thin leaves, DistanceTo() can be far too short, and the shade would end
					// at a hard edge.
					const float distance = std::max(DistanceTo(*thing.part, vec3(thing.toModel * glm::vec4(point, 1))) * thing.scale, length(gap));
					const float near = clamp(1 - distance / reach, 0.f, 1.f);
					float& known = shade[size_t(j * size + i)];
					// Takes the strongest shade, not the sum, so that the many parts of one thing
					// don't turn the ground black. At half the reach, the shade is 0.5 * 0.5 =
					// 0.25.
					known = std::max(known, near * near);
				}
		}
		for (size_t i = 0; i < shade.size(); i++)
			colours[i] *= mix(vec3(1), vec3(0.5f, 0.5f, 0.6f), shade[i] * 0.9f);
	}

	// Lets dabs and shade disappear towards the picture's edge: the fields beyond it have none.
	void FadeOut() {
		static constexpr float width = 2; // metres
		for (int j = 0; j < size; j++)
			for (int i = 0; i < size; i++) {
				// Metres to the nearest edge of the picture; half a metre from it, a quarter of
				// the painted colour is left.
				const float inside = picture.reach - std::max(std::abs(picture.Metres(float(left + i))), std::abs(picture.Metres(float(top + j))));
				vec3& colour = colours[size_t(j * size + i)];
				if (inside < width)
					colour = mix(painter.Mix(BaseOf(float(i), float(j))), colour, std::max(inside / width, 0.f));
			}
	}
};

GroundPainter::Picture GroundPainter::PaintYard(int size, float reach, const std::vector<Standing>& things) const {
	Picture picture{size, reach, std::vector<glm::u8vec4>(size_t(size) * size_t(size))};
	// Rounds up, so that a size that isn't a multiple of 256 is covered too.
	const int tiles = (size + Tile::size - 1) / Tile::size;
	InParallel(tiles * tiles, [&](int k) { Tile(*this, picture, k % tiles, k / tiles).Paint(things); });
	return picture;
}
