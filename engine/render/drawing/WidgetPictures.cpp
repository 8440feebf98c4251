/*
 * Draws models into the fields of one shared texture, a few in each frame. Find() reserves a field
 * but returns an empty picture until DrawWanted() has dealt with it, so callers must ask again in
 * later frames. Draw() renders the model enlarged, reads the pixels back, scales them down, adds a
 * dark line and uploads the result at several sizes. `known` and `fields` refer to each other and
 * must change together.
 */
#include "engine/render/drawing/WidgetPictures.h"

#include "engine/core/Asset.h"
#include "engine/render/drawing/Renderer.h"
#include "engine/render/model/ModelPose.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ranges>

using glm::mat4;
using glm::vec3;
using glm::vec4;

static constexpr int picturesInFrame = 3; // least number of pictures drawn in a frame, if enough are wanted
static constexpr std::chrono::milliseconds timeInFrame{8}; // further pictures are drawn within this time
static constexpr int fine = 3; // pictures are drawn at this multiple of their size and scaled down, for smooth edges

WidgetPictures::~WidgetPictures() {
	glDeleteTextures(1, &texture);
	large.End();
	plain.End();
}

Picture WidgetPictures::Find(const std::string& sprite) {
	auto place = known.find(sprite);
	if (place == known.end()) {
		// A name without a model is remembered as -1, so it isn't checked again.
		const int field = ModelName::Exists(sprite) ? TakeField() : -1;
		if (field >= 0)
			fields[std::size_t(field)].sprite = sprite;
		place = known.emplace(sprite, field).first;
	}
	if (place->second < 0)
		return {};
	// This reference must be taken after TakeField(), which can move the fields in memory.
	Field& field = fields[std::size_t(place->second)];
	field.lastAsked = frame;
	if (!field.isDrawn)
		return {};
	// With `cell` 256 there are 8 columns, so field 10 lies in column 2 of row 1, and its corner
	// is (0.25, 0.125). This matches the place that Draw() fills only if `cell` divides `width`.
	const Vec2 corner{float(place->second % columns), float(place->second / columns)};
	const Vec2 inset{1.f / width, 1.f / width}; // a border of one pixel, so that neighbouring pictures don't shine in
	return {texture, corner * (1.f / columns) + inset, (corner + Vec2{1, 1}) * (1.f / columns) - inset};
}

int WidgetPictures::TakeField() {
	if (int(fields.size()) < columns * columns) {
		fields.emplace_back();
		return int(fields.size() - 1);
	}
	const auto oldest = std::ranges::min_element(fields, {}, &Field::lastAsked);
	// The old name must leave `known` while the field still holds it; afterwards it would lead to
	// the new picture.
	known.erase(oldest->sprite);
	*oldest = {};
	return int(oldest - fields.begin());
}

bool WidgetPictures::DrawWanted(Renderer& renderer) {
	frame++;
	const auto start = std::chrono::steady_clock::now();
	int drawn = 0;
	// The time is checked only between pictures, so a slow one can overrun it.
	for (std::size_t i = 0; i < fields.size() && (drawn < picturesInFrame || std::chrono::steady_clock::now() - start < timeInFrame); i++)
		if (!fields[i].isDrawn && !fields[i].sprite.empty()) {
			if (const DrawnModel* const model = renderer.models.Find(fields[i].sprite))
				Draw(renderer, *model, fields[i].sprite, int(i));
			fields[i].isDrawn = true;
			drawn++;
		}
	return drawn > 0;
}

// ---- from where a model is seen

struct Sight {
	mat4 toView{1}, toPicture{1};
};

static Sight LookAt(const DrawnModel& model, const std::string& sprite) {
	const auto is = [&](std::string_view kind) { return sprite.starts_with(kind); };
	if (is("icon")) // seen from the front
		return {mat4(1), glm::ortho(-0.12f, 0.12f, -0.12f, 0.12f, -60.f, 60.f)};
	// Flat things are seen from higher up. With halves of (1, 0.2, 0.6), the height 0.2 is less
	// than a quarter of 1, so the view is from 55 degrees above.
	const bool isPerson = is("worker") || is("customer") || is("thief"), isFlat = model.half.y < 0.25f * std::max(model.half.x, model.half.z);
	const float down = isFlat ? 55 : isPerson ? 4 : 15, aside = isFlat ? 6 : isPerson ? 14 : 32;
	const mat4 turn = rotate(rotate(mat4(1), glm::radians(down), vec3(1, 0, 0)), glm::radians(aside), vec3(0, 1, 0));

	const std::vector<mat4> joints = PlaceJoints(model.loaded, ChangesAt(model.loaded, nullptr, 0));
	Bounds seen;
	for (const ModelVertex& vertex : model.loaded.Mesh().vertices)
		if (const vec3 point(joints[vertex.joint] * vec4(vertex.position, 1)); !isPerson || point.y > model.half.y * 1.2f)
			seen.Add(glm::mat3(turn) * point);
	// This is half the width of the picture: 0.54 leaves a margin of about 4% on each side, while
	// 0.47 of a person's measured height is too little to show all of it.
	const float half = std::max(seen.Size().x * 0.54f, seen.Size().y * (isPerson ? 0.47f : 0.54f));
	vec3 middle = (seen.low + seen.high) * 0.5f;
	if (isPerson)
		middle.y = seen.high.y - half * 0.95f; // shows the whole hat and cuts off the shoulders
	// The bounds were measured after the turn, so the shift to the middle must follow the turn as
	// well.
	return {translate(mat4(1), -middle) * turn, glm::ortho(-half, half, -half, half, -200.f, 200.f)};
}

// ---- the dark line around a picture

static constexpr vec3 ink{0.16f, 0.09f, 0.055f};

// Adds a dark line around the thing in the picture, whose colours are premultiplied. To find the distance of each pixel to the thing, it
// measures along rows first, then along columns.
static void DrawInk(std::vector<vec4>& picture, int size, float thickness) {
	// The search must go beyond 11 * thickness, where the line has faded out: a thickness of 1
	// gives 13 pixels.
	const int reach = int(thickness * 11) + 2;
	std::vector<float> inRow(picture.size(), 1e3f);
	const auto at = [&](int x, int y) { return std::size_t(y * size + x); };
	for (int y = 0; y < size; y++)
		for (int x = 0; x < size; x++)
			for (int i = std::max(x - reach, 0); i <= std::min(x + reach, size - 1); i++)
				if (const float alpha = picture[at(i, y)].a; alpha > 0.02f)
					inRow[at(x, y)] = std::min(inRow[at(x, y)], float(std::abs(i - x)) + 1 - alpha);
	// Distances now come from `inRow` alone, so the colours changed in this pass don't disturb
	// those of later pixels.
	for (int y = 0; y < size; y++)
		for (int x = 0; x < size; x++) {
			float nearest = 1e3f;
			for (int j = std::max(y - reach, 0); j <= std::min(y + reach, size - 1); j++)
				nearest = std::min(nearest, std::hypot(inRow[at(x, j)], float(j - y)));
			vec4& colour = picture[at(x, y)];
			// The last factor puts the line behind the thing: opaque pixels get none of it,
			// half-covered ones get half.
			const float dark = (1 - glm::smoothstep(4.5f * thickness, 11 * thickness, nearest)) * 0.88f * (1 - colour.a);
			colour += vec4(ink * dark, dark);
		}
}

void WidgetPictures::Draw(Renderer& renderer, const DrawnModel& model, const std::string& sprite, int field) {
	constexpr int levels = 3;
	const int size = cell * fine;
	if (!texture) {
		texture = MakeTexture(GL_RGBA8, width, width, GL_LINEAR, levels);
		large = Sheet::Make(size, size, 4, false);
		plain = Sheet::Make(size, size, 0, false);
	}
	large.Use();
	glClearColor(0, 0, 0, 0);
	glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
	const Sight sight = LookAt(model, sprite);
	renderer.DrawAlone(model, sight.toView, sight.toPicture);
	CopySheet(large, plain);
	glBindFramebuffer(GL_FRAMEBUFFER, plain.frame);
	std::vector<glm::u8vec4> pixels(std::size_t(size * size));
	glReadPixels(0, 0, size, size, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());

	// Nine drawn pixels make one here, each adding a ninth of its value, scaled to 0 to 1.
	std::vector<vec4> picture(std::size_t(cell * cell), vec4(0));
	for (int y = 0; y < size; y++) // OpenGL returns the lowest row first
		for (int x = 0; x < size; x++)
			picture[std::size_t((cell - 1 - y / fine) * cell + x / fine)] += vec4(pixels[std::size_t(y * size + x)]) / (255.f * fine * fine);
	DrawInk(picture, cell, float(cell) * (sprite.starts_with("icon") ? 1 : 0.75f) / 256); // the line around models is thinner than that around icons

	glBindTexture(GL_TEXTURE_2D, texture);
	// Each level halves both the side and the offset: with `cell` 256, field 10 starts at (512,
	// 256), then (256, 128), then (128, 64).
	for (int level = 0, side = cell; level < levels; level++, side /= 2) {
		std::vector<glm::u8vec4> bytes;
		for (const vec4& colour : picture)
			bytes.push_back(glm::u8vec4(clamp(colour, 0.f, 1.f) * 255.f + 0.5f));
		glTexSubImage2D(GL_TEXTURE_2D, level, field % columns * side, field / columns * side, side, side, GL_RGBA, GL_UNSIGNED_BYTE, bytes.data());
		std::vector<vec4> half(std::size_t(side * side / 4));
		for (int y = 0; y < side; y++)
			for (int x = 0; x < side; x++)
				half[std::size_t(y / 2 * (side / 2) + x / 2)] += picture[std::size_t(y * side + x)] / 4.f;
		picture = half;
	}
}

// ---- names

static std::vector<bool (*)(const std::string&)>& OtherSprites() {
	// Made at the first call, so AcceptSprites() also works while the static variables of other
	// files are being set up.
	static std::vector<bool (*)(const std::string&)> others;
	return others;
}

void AcceptSprites(bool (*isKnown)(const std::string& sprite)) { OtherSprites().push_back(isKnown); }

// Names known only through AcceptSprites() pass here, yet WidgetPictures::Find() returns an empty
// picture for them.
bool SpriteName::Exists(const std::string& name) {
	return ModelName::Exists(name) || std::ranges::any_of(OtherSprites(), [&](const auto isKnown) { return isKnown(name); });
}
