#include "engine/core/Log.h"
#include "engine/input/Desk.h"
#include "engine/render/Frame.h"
#include "engine/render/Matrix.h"
#include "engine/render/Pictures.h"
#include "engine/ui/Widget.h"

#include <GLES3/gl3.h>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/type_ptr.hpp>

#include <cmath>
#include <cstring>
#include <map>
#include <memory>
#include <tuple>
#include <utility>

// Everything on the screen is made of rectangles of four kinds, each filled by a small program of its own:
// plain ones, round ones, letters and pictures. Rectangles of a kind are drawn together wherever nothing
// between them overlaps, so that a whole screen takes a handful of calls. The plain inside of a large plate is
// drawn apart from its edge, since most pixels lie there.

namespace {

constexpr Colour softShadow{0.12f, 0.07f, 0.03f, 0.32f}, inkShade{0.16f, 0.09f, 0.055f, 0.55f}, chosenText{0.29f, 0.19f, 0.13f, 1};
constexpr Colour keyPlate{0.2f, 0.13f, 0.09f, 0.9f}, keyColour{1, 0.97f, 0.9f, 1};
constexpr float pressedShade = 0.18f;
constexpr float keySize = 16, keyHeight = 22;
constexpr int sheetSize = 2048, mostHoles = 4;

enum Kind { Plain, Round, Letters, Pictures };

struct Quad {
	Vec2 at, x, y;        // middle of the shape, and the directions of its sides
	Vec2 half;            // half of the shape's size, in pixels
	float radius, rim;    // pixels; for a shadow, `rim` is its softness as a negative number
	Vec2 low, high;       // the part of the shape to draw, from its middle
	Vec2 textureLow, textureHigh;
	ScreenBox clip;
	unsigned char colour[4], rimColour[4];
	unsigned char greyness, darkness, outside, isShaded;
};

const char* const vertexCode = R"(#version 300 es
precision highp float;
layout(location = 0) in vec4 placeX;  // middle, x axis
layout(location = 1) in vec4 yHalf;   // y axis, half size
layout(location = 2) in vec2 edge;    // radius, rim
layout(location = 3) in vec4 part;
layout(location = 4) in vec4 texture_;
layout(location = 5) in vec4 clip;
layout(location = 6) in vec4 colour;
layout(location = 7) in vec4 rimColour;
layout(location = 8) in vec4 look;    // greyness, darkness, outside, lighter at the top
uniform mat4 toPicture;
out vec2 local, point, uv;
out vec4 fillColour;
flat out vec4 shape, clipBox, edgeColour, looks;

vec4 Seen(vec4 c, float light) { // premultiplied
	c.rgb = min(c.rgb * light, 1.0) * c.a;
	c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))) * vec3(0.86, 0.80, 0.74), 0.85 * look.x) * (1.0 - look.y);
	return c * (1.0 - 0.28 * look.x);
}

void main() {
	vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
	local = mix(part.xy, part.zw, corner);
	point = placeX.xy + placeX.zw * local.x + yHalf.xy * local.y;
	uv = mix(texture_.xy, texture_.zw, corner);
	shape = vec4(yHalf.zw, edge);
	clipBox = clip;
	fillColour = Seen(colour, look.w > 0.0 ? mix(1.07, 0.95, clamp(local.y / max(1.0, yHalf.w) * 0.5 + 0.5, 0.0, 1.0)) : 1.0);
	edgeColour = Seen(rimColour, 1.0);
	looks = look;
	gl_Position = toPicture * vec4(point, 0.0, 1.0);
}
)";

const char* const fragmentHead = R"(#version 300 es
precision highp float;
in vec2 local, point, uv;
in vec4 fillColour;
flat in vec4 shape, clipBox, edgeColour, looks;
uniform sampler2D picture;
out vec4 result;
float Clip() {
	vec2 within = min(point - clipBox.xy, clipBox.zw - point);
	return clamp(min(within.x, within.y) + 0.5, 0.0, 1.0);
}
)";

const char* const fragmentCodes[] = {
	"void main() { result = fillColour; }",

	R"(uniform vec4 holes[4];
uniform vec4 holeRadius;
uniform int holeCount;
float Distance(vec2 p, vec2 size, float radius) {
	vec2 q = abs(p) - size + radius;
	return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - radius;
}
void main() {
	float d = Distance(local, shape.xy, shape.z), depth = clamp(d / (2.0 * shape.w), 0.0, 1.0);
	result = shape.w < 0.0 ? fillColour * depth * depth * (3.0 - 2.0 * depth)
		: mix(fillColour, edgeColour, shape.w > 0.0 ? clamp(d + shape.w + 0.5, 0.0, 1.0) : 0.0) * clamp(0.5 - d, 0.0, 1.0);
	result *= Clip();
	for (int i = 0; i < holeCount; i++)
		result *= clamp(Distance(point - (holes[i].xy + holes[i].zw) * 0.5, (holes[i].zw - holes[i].xy) * 0.5, holeRadius[i]) + 0.5, 1.0 - looks.z, 1.0);
})",

	"void main() { result = fillColour * (texture(picture, uv).r * Clip()); }",

	R"(void main() {
	result = texture(picture, uv) * fillColour * Clip();
	result.rgb = mix(result.rgb, vec3(dot(result.rgb, vec3(0.3, 0.59, 0.11))) * vec3(0.86, 0.80, 0.74), 0.85 * looks.x);
})"};

unsigned Compile(GLenum kind, const char* head, const char* code) {
	const unsigned shader = glCreateShader(kind);
	const char* const parts[] = {head, code};
	glShaderSource(shader, 2, parts, nullptr);
	glCompileShader(shader);
	int isGood = 0;
	glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
	if (!isGood) {
		char text[1000] = "";
		glGetShaderInfoLog(shader, sizeof text, nullptr, text);
		LogError("the widgets' program doesn't compile: {0}", text);
	}
	return shader;
}

void Write(unsigned char (&bytes)[4], Colour colour, float opacity) {
	const float parts[] = {colour.r, colour.g, colour.b, colour.a * opacity};
	for (int i = 0; i < 4; i++)
		bytes[i] = static_cast<unsigned char>(std::lround(std::clamp(parts[i], 0.0f, 1.0f) * 255));
}

// Keeps the drawn letters in one texture, so that each is drawn only once.
class LetterSheet {
public:
	struct Place {
		Vec2 corner, size, low, high;
	};

	// Returns the place of a letter in the texture. `quarter`: it stands so many quarters of a pixel to the right.
	const Place& Find(int font, unsigned glyph, float pixels, int quarter, bool isBold) {
		const Key key{font, glyph, int(std::lround(pixels * 8)), quarter, isBold};
		const auto found = places.find(key);
		return found != places.end() ? found->second : places.emplace(key, Add(DrawGlyph(font, glyph, pixels, float(quarter) / 4, isBold))).first->second;
	}

	void BeginFrame() {
		if (!texture) {
			glGenTextures(1, &texture);
			glBindTexture(GL_TEXTURE_2D, texture);
			const std::vector<unsigned char> empty(std::size_t(sheetSize) * sheetSize);
			glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
			glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, sheetSize, sheetSize, 0, GL_RED, GL_UNSIGNED_BYTE, empty.data());
			for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
				glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
			for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
				glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
		}
		if (isFull) { // starts again with an empty sheet; letters are drawn anew when they are needed
			places.clear();
			x = y = rowHeight = 0;
			isFull = false;
		}
	}

	unsigned texture = 0;

private:
	using Key = std::tuple<int, unsigned, int, int, bool>;

	Place Add(const GlyphPicture& picture) {
		if (x + picture.width + 2 > sheetSize) {
			x = 0;
			y += rowHeight;
			rowHeight = 0;
		}
		if (y + picture.height + 2 > sheetSize) {
			isFull = true;
			return {};
		}
		if (picture.pixels.empty())
			return {};
		// Adds an empty edge, so that smoothing doesn't mix in the neighbours.
		const int width = picture.width + 2, height = picture.height + 2;
		std::vector<unsigned char> pixels(std::size_t(width) * std::size_t(height));
		for (int row = 0; row < picture.height; row++)
			std::memcpy(&pixels[std::size_t((row + 1) * width + 1)], &picture.pixels[std::size_t(row * picture.width)], std::size_t(picture.width));
		glBindTexture(GL_TEXTURE_2D, texture);
		glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
		glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RED, GL_UNSIGNED_BYTE, pixels.data());
		const Vec2 corner = {float(x), float(y)}, size = {float(width), float(height)};
		x += width;
		rowHeight = std::max(rowHeight, height);
		return {picture.corner - Vec2{1, 1}, size, corner * (1.0f / sheetSize), (corner + size) * (1.0f / sheetSize)};
	}

	std::map<Key, Place> places;
	int x = 0, y = 0, rowHeight = 0;
	bool isFull = false;
};

class Painter {
public:
	Painter() {
		const unsigned vertices = Compile(GL_VERTEX_SHADER, vertexCode, "");
		for (int kind = 0; kind < 4; kind++) {
			const unsigned fragments = Compile(GL_FRAGMENT_SHADER, fragmentHead, fragmentCodes[kind]);
			programs[kind] = glCreateProgram();
			glAttachShader(programs[kind], vertices);
			glAttachShader(programs[kind], fragments);
			glLinkProgram(programs[kind]);
			glDeleteShader(fragments);
		}
		glDeleteShader(vertices);
		glGenBuffers(1, &buffer);
		glGenVertexArrays(1, &array);
	}
	~Painter() {
		for (const unsigned program : programs)
			glDeleteProgram(program);
		glDeleteBuffers(1, &buffer);
		glDeleteVertexArrays(1, &array);
		glDeleteTextures(1, &sheet.texture);
	}
	Painter(const Painter&) = delete;

	// Draws what is on the screen (`world` is -1), or on a canvas in the world (`world` is its index).
	void Paint(int world, float pixelsPerUnit, const float* toPicture) {
		sheet.BeginFrame();
		batches.clear();
		holes.clear();
		scale = pixelsPerUnit;
		for (const Shown& shown : AllShown())
			if (const Mask* mask = shown.widget->mask; mask && mask->cutOut && shown.world == world)
				AddHole(*shown.widget);
		std::vector<const Shown*> withKeys; // buttons of a canvas; their keys are painted over all of it, but below the next canvas
		const auto paintKeys = [&] {
			for (const Shown* button : std::exchange(withKeys, {}))
				PaintKey(*button);
		};
		for (const Shown& shown : AllShown()) {
			if (shown.world != world)
				continue;
			if (!withKeys.empty() && withKeys.front()->order != shown.order)
				paintKeys();
			Add(shown);
			if (HasKey(shown))
				withKeys.push_back(&shown);
		}
		paintKeys();
		Draw(toPicture);
	}

private:
	struct Batch {
		Kind kind;
		unsigned texture;
		std::vector<Quad> quads;
		std::vector<ScreenBox> areas; // that its quads cover
	};
	struct Hole {
		ScreenBox area;
		float radius;
	};

	unsigned programs[4], buffer = 0, array = 0;
	LetterSheet sheet;
	std::vector<Batch> batches;
	std::vector<Hole> holes;
	std::map<Key, TextBox> keyNames;

	const Shown* shown = nullptr; // the widget being painted
	float scale = 1;              // pixels to a unit
	Vec2 x, y;                    // directions of the widget's sides; their length is 1 unless it is scaled
	bool isUpright = true;
	unsigned char outside = 0; // 255: the widget is drawn only where no hole is

	Vec2 ToPixels(Vec2 point) const { return shown->widget->toPixels * point; }

	void AddHole(const Widget& widget) {
		const Vec2 a = widget.toPixels * widget.rect->low, b = widget.toPixels * widget.rect->high;
		const float radius = std::min({widget.mask->radius * scale, (b.x - a.x) / 2, (a.y - b.y) / 2});
		if (int(holes.size()) < mostHoles)
			holes.push_back({{{a.x, b.y}, {b.x, a.y}}, radius});
	}

	void Begin(const Shown& next) {
		shown = &next;
		x = next.widget->toPixels.x * (1 / scale);
		y = next.widget->toPixels.y * (-1 / scale);
		isUpright = x.y == 0 && y.x == 0;
		outside = 0;
	}

	// Returns whether the widget is a button that a key presses now.
	static bool HasKey(const Shown& shown) {
		const Button* const button = shown.widget->button;
		return button && button->key != Key::None && UsesKeys() && FindButton(button->key) == &shown;
	}

	// Shows the key of a button on its lower edge, unless the button's text is the same, or the button lies over other controls.
	void PaintKey(const Shown& button) {
		const Key key = button.widget->button->key;
		const std::string name = NameOf(key);
		if (name.empty() || button.widget->button->covers || std::ranges::any_of(button.widget->children, [&](const Widget* part) { return part->label && part->label->text == name; }))
			return;
		TextBox& text = keyNames[key];
		Begin(button);
		text.Show(name, {keySize, keyColour});
		const Vec2 middle{button.rect->Middle().x, button.rect->Low().y + 2}, half{std::max(keyHeight, text.Width() + 12) / 2, keyHeight / 2};
		Panel plate;
		plate.colour = keyPlate;
		plate.radius = 7;
		PaintPlate(plate, {middle - half, middle + half});
		PaintText(text, {middle - half, middle + half});
	}

	void Add(const Shown& next) {
		Begin(next);
		const Widget& widget = *next.widget;
		const bool isHole = widget.mask && widget.mask->cutOut;
		outside = widget.mask && widget.mask->outside && !holes.empty() ? 255 : 0;

		if (widget.panel && widget.panel->IsEnabled() && !isHole)
			PaintPlate(ChoosePlate(*widget.panel), widget.Area());
		if (widget.image && widget.image->IsEnabled() && !isHole)
			PaintImage(*widget.image, widget.Area());
		if (widget.label && widget.label->IsEnabled())
			PaintText(next.widget->text, widget.label->icon.IsEmpty() ? widget.Area() : PaintIcon(*widget.label, next.widget->text, widget.Area()));
	}

	// Returns the plate to draw: the chosen button has one of its own.
	const Panel& ChoosePlate(const Panel& own) const {
		const Button* button = shown->widget->button;
		const Panel* chosen = button && !button->isUsable && button->whenOff == WhenOff::Chosen ? FindPlate("plateChosen") : nullptr;
		return chosen ? *chosen : own;
	}

	ScreenBox AreaOf(const Quad& quad) const {
		const Vec2 a = quad.at + x * quad.low.x + y * quad.low.y, b = quad.at + x * quad.high.x + y * quad.high.y;
		if (isUpright)
			return {{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)}};
		const Vec2 middle = (a + b) * 0.5f;
		const float reach = (b - a).Length() / 2;
		return {middle - Vec2{reach, reach}, middle + Vec2{reach, reach}};
	}

	// Adds quads to an earlier batch of their kind if they overlap nothing that is drawn after it, else to a new batch.
	void Add(Kind kind, const std::vector<Quad>& quads, unsigned texture = 0) {
		if (quads.empty())
			return;
		ScreenBox area = AreaOf(quads.front());
		for (const Quad& quad : quads) {
			const ScreenBox other = AreaOf(quad);
			area = {{std::min(area.low.x, other.low.x), std::min(area.low.y, other.low.y)}, {std::max(area.high.x, other.high.x), std::max(area.high.y, other.high.y)}};
		}
		area = area.Common(shown->clip);
		if (area.IsEmpty())
			return;
		Batch* place = nullptr;
		for (auto batch = batches.rbegin(); batch != batches.rend(); ++batch) {
			if (batch->kind == kind && batch->texture == texture)
				place = &*batch;
			if (std::any_of(batch->areas.begin(), batch->areas.end(), [&](const ScreenBox& other) { return !area.Common(other).IsEmpty(); }))
				break;
		}
		if (!place)
			place = &batches.emplace_back(Batch{kind, texture, {}, {}});
		place->areas.push_back(area);
		place->quads.insert(place->quads.end(), quads.begin(), quads.end());
	}

	Quad Shape(Vec2 middle, Vec2 size, Colour colour, const ScreenBox& clip) const {
		Quad quad{};
		quad.at = middle;
		quad.x = x;
		quad.y = y;
		quad.half = size * 0.5f;
		quad.low = quad.half * -1;
		quad.high = quad.half;
		quad.clip = clip;
		quad.greyness = shown->isOff ? 255 : 0;
		quad.darkness = static_cast<unsigned char>(std::lround(pressedShade * shown->press * 255));
		quad.outside = outside;
		Write(quad.colour, colour, shown->opacity);
		return quad;
	}

	// Adds a shape. Splits a large one into its plain inside, which is much faster to draw, and four edges, which are `sides` pixels wide.
	void AddShape(const Quad& shape, float sides, bool isHollow) {
		const auto add = [&](Kind kind, Vec2 low, Vec2 high) {
			Quad part = shape;
			part.low = low;
			part.high = high;
			if (kind == Plain) { // clips the quad here, since the program for plain quads doesn't
				const ScreenBox seen = ScreenBox{shape.at + Vec2{low.x * x.x, low.y * y.y}, shape.at + Vec2{high.x * x.x, high.y * y.y}}.Common(shape.clip);
				if (seen.IsEmpty())
					return;
				part.low = {(seen.low.x - shape.at.x) / x.x, (seen.low.y - shape.at.y) / y.y};
				part.high = {(seen.high.x - shape.at.x) / x.x, (seen.high.y - shape.at.y) / y.y};
			}
			Add(kind, {part});
		};
		const Vec2 edge = shape.half + (shape.rim < 0 ? Vec2{} : Vec2{1, 1}), inner = shape.half - Vec2{sides, sides};
		const bool isPlain = isUpright && !outside && x.x > 0 && y.y > 0;
		if (isPlain && sides <= 0) {
			add(Plain, shape.half * -1, shape.half);
		} else if (isPlain && inner.x > 16 && inner.y > 16) {
			if (!isHollow)
				add(Plain, inner * -1, inner);
			add(Round, edge * -1, {edge.x, -inner.y});
			add(Round, {-edge.x, inner.y}, edge);
			add(Round, {-edge.x, -inner.y}, {-inner.x, inner.y});
			add(Round, {inner.x, -inner.y}, {edge.x, inner.y});
		} else {
			add(Round, edge * -1, edge);
		}
	}

	void PaintPlate(const Panel& plate, const ScreenBox& area, const Colour* ownColour = nullptr, const ScreenBox* ownClip = nullptr) {
		const Vec2 middle = ToPixels(area.Middle()), size = area.Size() * scale;
		const ScreenBox& clip = ownClip ? *ownClip : shown->clip;
		const Colour& colour = ownColour ? *ownColour : plate.colour;
		const float radius = std::min({plate.radius * scale, size.x / 2, size.y / 2}), rim = plate.rim * scale;
		if (plate.shadow > 0) {
			const float blur = plate.shadow * scale;
			Quad shadow = Shape(middle + y * (4 * scale), size + Vec2{2, 2} * blur, softShadow, clip);
			shadow.radius = radius + blur;
			shadow.rim = -blur;
			AddShape(shadow, std::max(shadow.radius, 2 * blur), colour.a * shown->opacity > 0.99f);
		}
		if (colour.a <= 0 && rim <= 0)
			return;
		Quad quad = Shape(middle, size, colour, clip);
		quad.radius = radius;
		quad.rim = rim;
		quad.isShaded = 255;
		Write(quad.rimColour, plate.rimColour, shown->opacity);
		AddShape(quad, std::max(radius, rim > 0 ? rim + 1 : 0), colour.a <= 0);
	}

	void PaintImage(const Image& image, const ScreenBox& area) {
		if (image.sprite.IsEmpty() || image.fill <= 0)
			return;
		ScreenBox clip = shown->clip;
		if (image.fill < 1)
			clip.high.x = std::min(clip.high.x, ToPixels({area.low.x + area.Size().x * image.fill, area.low.y}).x);
		if (const Panel* plate = FindPlate(image.sprite.name)) {
			PaintPlate(*plate, area, image.colour == Colour{} ? nullptr : &image.colour, &clip);
			return;
		}
		PaintPicture(image.sprite.name, image.colour, area, clip);
	}

	void PaintPicture(const std::string& name, Colour colour, const ScreenBox& area, const ScreenBox& clip) {
		const float extent = std::min(area.Size().x, area.Size().y), side = extent * scale;
		// Doesn't use `scale` here, so that a canvas in the world shows the same picture at any distance.
		if (const Picture picture = FindPicture(name, extent * PixelsPerUnit())) {
			Quad quad = Shape(ToPixels(area.Middle()), {side, side}, colour, clip);
			quad.textureLow = picture.low;
			quad.textureHigh = picture.high;
			Add(Pictures, {quad}, picture.texture);
		}
	}

	// Draws the icon before a label's text, and returns the area that is left for the text.
	ScreenBox PaintIcon(const Label& label, TextBox& text, ScreenBox area) {
		const float side = label.size * 1.3f, gap = label.size * 0.2f;
		area.low.x += side + gap;
		const std::vector<PlacedLetter>& letters = text.Letters(area.Size());
		const Vec2 end{area.low.x + (letters.empty() ? 0 : letters.front().place.x) - gap, area.Middle().y};
		PaintPicture(label.icon.name, {}, {end - Vec2{side, side / 2}, end + Vec2{0, side / 2}}, shown->clip);
		return area;
	}

	void PaintText(TextBox& text, const ScreenBox& area) {
		const std::vector<PlacedLetter>& letters = text.Letters(area.Size());
		std::vector<Quad> quads;
		for (const bool isShade : {true, false})
			for (const PlacedLetter& letter : letters) {
				const Colour colour = shown->isChosen ? chosenText : letter.colour;
				const bool isLight = colour.r * 0.3f + colour.g * 0.59f + colour.b * 0.11f > 0.55f; // dark letters need no shade
				if (isShade && !isLight)
					continue;
				Vec2 pen = ToPixels({area.low.x + letter.place.x, area.high.y - letter.place.y});
				if (isShade)
					pen = pen + y * (2 * scale);
				int quarter = 0;
				if (x == Vec2{1, 0}) { // unless it is turned or scaled, a letter stands on a whole pixel in height, and on a quarter along the line
					pen.y = std::round(pen.y);
					quarter = letter.size * scale < 40 ? int((pen.x - std::floor(pen.x)) * 4) : 0;
					pen.x = std::floor(pen.x);
				}
				const LetterSheet::Place& place = sheet.Find(letter.font, letter.glyph, letter.size * scale, quarter, letter.isBold);
				if (place.size.x == 0)
					continue;
				const Vec2 middle = place.corner + place.size * 0.5f;
				Quad quad = Shape(pen + x * middle.x + y * middle.y, place.size, isShade ? inkShade.WithOpacity(inkShade.a * colour.a) : colour, shown->clip);
				quad.textureLow = place.low;
				quad.textureHigh = place.high;
				quads.push_back(quad);
			}
		Add(Letters, quads, sheet.texture);
	}

	void Draw(const float* toPicture) {
		glEnable(GL_BLEND);
		glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
		glActiveTexture(GL_TEXTURE0);
		glBindVertexArray(array);
		glBindBuffer(GL_ARRAY_BUFFER, buffer);
		std::vector<Quad> quads;
		for (const Batch& batch : batches)
			quads.insert(quads.end(), batch.quads.begin(), batch.quads.end());
		glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(quads.size() * sizeof(Quad)), quads.data(), GL_STREAM_DRAW);

		std::size_t first = 0;
		for (const Batch& batch : batches) {
			UseProgram(programs[batch.kind], toPicture);
			glBindTexture(GL_TEXTURE_2D, batch.texture);
			SetVertexInputs(first);
			glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, int(batch.quads.size()));
			first += batch.quads.size();
		}
		glBindVertexArray(0);
	}

	void UseProgram(unsigned program, const float* toPicture) const {
		const auto place = [&](const char* name) { return glGetUniformLocation(program, name); };
		float radii[mostHoles] = {};
		ScreenBox areas[mostHoles];
		for (std::size_t i = 0; i < holes.size(); i++) {
			areas[i] = holes[i].area;
			radii[i] = holes[i].radius;
		}
		glUseProgram(program);
		glUniformMatrix4fv(place("toPicture"), 1, GL_FALSE, toPicture);
		glUniform1i(place("picture"), 0);
		glUniform1i(place("holeCount"), int(holes.size()));
		glUniform4fv(place("holes"), mostHoles, &areas[0].low.x);
		glUniform4fv(place("holeRadius"), 1, radii);
	}

	static void SetVertexInputs(std::size_t first) {
		struct Input {
			int count;
			GLenum type;
			std::size_t offset;
		};
		const Input inputs[] = {
			{4, GL_FLOAT, offsetof(Quad, at)}, {4, GL_FLOAT, offsetof(Quad, y)}, {2, GL_FLOAT, offsetof(Quad, radius)},
			{4, GL_FLOAT, offsetof(Quad, low)}, {4, GL_FLOAT, offsetof(Quad, textureLow)}, {4, GL_FLOAT, offsetof(Quad, clip)},
			{4, GL_UNSIGNED_BYTE, offsetof(Quad, colour)}, {4, GL_UNSIGNED_BYTE, offsetof(Quad, rimColour)}, {4, GL_UNSIGNED_BYTE, offsetof(Quad, greyness)},
		};
		for (unsigned i = 0; i < std::size(inputs); i++) {
			glEnableVertexAttribArray(i);
			glVertexAttribPointer(i, inputs[i].count, inputs[i].type, inputs[i].type == GL_UNSIGNED_BYTE, sizeof(Quad), reinterpret_cast<const void*>(first * sizeof(Quad) + inputs[i].offset));
			glVertexAttribDivisor(i, 1);
		}
	}
};

std::unique_ptr<Painter> painter;

} // namespace

// Returns whether there is a graphics context to draw with. Most tests have none.
static bool IsReady() {
	if (!painter && glGetString(GL_VERSION))
		painter = std::make_unique<Painter>();
	return painter != nullptr;
}

void PaintWidgets() {
	if (!IsReady())
		return;
	const Vec2 size = ScreenSize();
	const float toPicture[16] = {2 / size.x, 0, 0, 0, 0, -2 / size.y, 0, 0, 0, 0, 1, 0, -1, 1, 0, 1};
	glViewport(0, 0, int(size.x), int(size.y));
	glDisable(GL_DEPTH_TEST);
	glDisable(GL_CULL_FACE);
	painter->Paint(-1, PixelsPerUnit(), toPicture);
	glDisable(GL_BLEND);
}

void PaintInWorld(const float* toPicture) {
	if (!IsReady())
		return;
	const std::vector<StandingCanvas>& standing = StandingCanvases();
	for (std::size_t i = 0; i < standing.size(); i++) {
		const float size = 1 / (standing[i].canvas->unitsPerMetre * standing[i].scale); // metres for each pixel of the canvas
		const glm::mat4 whole = glm::make_mat4(toPicture) * ToMatrix(standing[i].pose) * glm::scale(glm::mat4(1), {size, -size, size});
		SetDepthRange(standing[i].isInHands || standing[i].canvas->isBeacon);
		painter->Paint(int(i), standing[i].scale, &whole[0][0]);
	}
	SetDepthRange(false);
}

void EndPainting() { painter.reset(); }
