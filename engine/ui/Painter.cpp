#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/render/Pictures.h"
#include "engine/ui/Widget.h"

#include <GLES3/gl3.h>

#include <cmath>
#include <cstring>
#include <map>
#include <tuple>

// Everything on the screen is one kind of rectangle that a single program fills: plates and shadows by
// their distance to the edge, letters and pictures from a texture each. So all of it is drawn in one call,
// as long as the pictures lie in the same texture.

namespace {

constexpr Colour softShadow{0.12f, 0.07f, 0.03f, 0.32f}, inkShade{0.16f, 0.09f, 0.055f, 0.55f}, chosenText{0.29f, 0.19f, 0.13f, 1};
constexpr float pressedShade = 0.18f, usualHole = 22;
constexpr int sheetSize = 2048, mostHoles = 4;

enum Kind : unsigned char { Plate, Shadow, Letter, Sprite };

struct Quad {
	Vec2 at, x, y; // its middle, and which way its sides go
	Vec2 half;     // in pixels
	float radius, rim;
	Vec2 textureLow, textureHigh;
	Box clip;
	unsigned char colour[4], rimColour[4];
	unsigned char kind, greyness, darkness, outside;
};

const char* const vertexCode = R"(#version 300 es
precision highp float;
layout(location = 0) in vec4 placeX;  // middle, x axis
layout(location = 1) in vec4 yHalf;   // y axis, half size
layout(location = 2) in vec2 edge;    // radius, rim or blur
layout(location = 3) in vec4 texture_;
layout(location = 4) in vec4 clip;
layout(location = 5) in vec4 colour;
layout(location = 6) in vec4 rimColour;
layout(location = 7) in vec4 look;    // kind, greyness, darkness, outside
uniform mat4 toPicture;
out vec2 local, point, uv;
flat out vec4 shape, clipBox, fillColour, edgeColour, looks;
void main() {
	vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
	float margin = look.x * 255.0 < 0.5 ? 1.0 : 0.0;
	local = corner * (yHalf.zw + margin);
	point = placeX.xy + placeX.zw * local.x + yHalf.xy * local.y;
	uv = mix(texture_.xy, texture_.zw, corner * 0.5 + 0.5);
	shape = vec4(yHalf.zw, edge);
	clipBox = clip;
	fillColour = colour;
	edgeColour = rimColour;
	looks = look;
	gl_Position = toPicture * vec4(point, 0.0, 1.0);
}
)";

const char* const fragmentCode = R"(#version 300 es
precision highp float;
in vec2 local, point, uv;
flat in vec4 shape, clipBox, fillColour, edgeColour, looks;
uniform sampler2D letters, pictures;
uniform vec4 holes[4];
uniform vec4 holeRadius;
uniform int holeCount;
out vec4 result;

float Distance(vec2 p, vec2 half_, float radius) {
	radius = min(radius, min(half_.x, half_.y));
	vec2 q = abs(p) - half_ + radius;
	return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - radius;
}

void main() {
	int kind = int(looks.x * 255.0 + 0.5);
	vec4 c; // premultiplied
	if (kind == 3) {
		c = texture(pictures, uv) * vec4(fillColour.rgb * fillColour.a, fillColour.a);
	} else if (kind == 2) {
		c = vec4(fillColour.rgb, 1.0) * fillColour.a * texture(letters, uv).r;
	} else {
		float d = Distance(local, shape.xy, shape.z);
		if (kind == 1) {
			float depth = clamp(-d / (2.0 * shape.w), 0.0, 1.0);
			c = vec4(fillColour.rgb, 1.0) * fillColour.a * depth * depth * (3.0 - 2.0 * depth);
		} else {
			float high = clamp(local.y / max(1.0, shape.y) * 0.5 + 0.5, 0.0, 1.0); // a touch lighter at the top
			vec4 inside = vec4(min(fillColour.rgb * mix(1.07, 0.95, high), 1.0), 1.0) * fillColour.a;
			float edge = shape.w > 0.0 ? clamp(d + shape.w + 0.5, 0.0, 1.0) : 0.0;
			c = mix(inside, vec4(edgeColour.rgb, 1.0) * edgeColour.a, edge) * clamp(0.5 - d, 0.0, 1.0);
		}
	}
	c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))) * vec3(0.86, 0.80, 0.74), 0.85 * looks.y);
	c *= 1.0 - 0.28 * looks.y;
	c.rgb *= 1.0 - looks.z;
	vec2 within = min(point - clipBox.xy, clipBox.zw - point);
	c *= clamp(min(within.x, within.y) + 0.5, 0.0, 1.0);
	if (looks.w > 0.0)
		for (int i = 0; i < holeCount; i++)
			c *= clamp(Distance(point - (holes[i].xy + holes[i].zw) * 0.5, (holes[i].zw - holes[i].xy) * 0.5, holeRadius[i]) + 0.5, 0.0, 1.0);
	result = c;
}
)";

unsigned Compile(GLenum kind, const char* code) {
	const unsigned shader = glCreateShader(kind);
	glShaderSource(shader, 1, &code, nullptr);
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

// Letters that were drawn once, in one texture.
class LetterSheet {
public:
	struct Place {
		Vec2 corner, size, low, high;
	};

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
		if (isFull) { // begins anew; what it held is drawn again when it is needed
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
		// With an empty edge around, so that neighbours don't shine in.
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
		program = glCreateProgram();
		for (const unsigned shader : {Compile(GL_VERTEX_SHADER, vertexCode), Compile(GL_FRAGMENT_SHADER, fragmentCode)}) {
			glAttachShader(program, shader);
			glDeleteShader(shader);
		}
		glLinkProgram(program);
		glGenBuffers(1, &buffer);
		glGenVertexArrays(1, &array);
	}
	~Painter() {
		glDeleteProgram(program);
		glDeleteBuffers(1, &buffer);
		glDeleteVertexArrays(1, &array);
		glDeleteTextures(1, &sheet.texture);
	}
	Painter(const Painter&) = delete;

	void Paint() {
		sheet.BeginFrame();
		quads.clear();
		batches.clear();
		holes.clear();
		for (const Shown& shown : AllShown())
			if (const Mask* mask = shown.widget->mask; mask && mask->cutOut)
				MarkHole(*shown.widget);
		for (const Shown& shown : AllShown())
			Add(shown);
		Draw();
	}

private:
	struct Batch {
		unsigned pictures;
		int world;
		std::size_t first;
	};
	struct Hole {
		Box area;
		float radius;
	};

	unsigned program = 0, buffer = 0, array = 0;
	LetterSheet sheet;
	std::vector<Quad> quads;
	std::vector<Batch> batches;
	std::vector<Hole> holes;

	const Shown* shown = nullptr; // being painted
	float scale = 1;              // pixels to a unit
	Vec2 x, y;                    // the way of its sides; 1 long unless it is squeezed
	unsigned char outside = 0;

	Vec2 ToPixels(Vec2 point) const { return shown->widget->toPixels * point; }

	void MarkHole(const Widget& widget) {
		const Vec2 a = widget.toPixels * widget.rect->low, b = widget.toPixels * widget.rect->high;
		const Panel* plate = widget.panel ? widget.panel : widget.image ? FindPlate(widget.image->sprite.name) : nullptr;
		if (int(holes.size()) < mostHoles)
			holes.push_back({{{a.x, b.y}, {b.x, a.y}}, (plate ? plate->radius : usualHole) * PixelsPerUnit()});
	}

	void Add(const Shown& next) {
		shown = &next;
		const Widget& widget = *next.widget;
		scale = PixelsPerUnit();
		x = widget.toPixels.x * (1 / scale);
		y = widget.toPixels.y * (-1 / scale);
		const bool isHole = widget.mask && widget.mask->cutOut;
		outside = widget.mask && widget.mask->outside ? 255 : 0;

		if (widget.panel && widget.panel->IsEnabled() && !isHole)
			PaintPlate(ChoosePlate(*widget.panel), widget.Area());
		if (widget.image && widget.image->IsEnabled() && !isHole)
			PaintImage(*widget.image, widget.Area());
		if (widget.label && widget.label->IsEnabled())
			PaintText(next.widget->text, widget.Area());
	}

	// What is chosen looks so, also when nothing but being off tells it.
	const Panel& ChoosePlate(const Panel& own) const {
		const Button* button = shown->widget->button;
		const Panel* chosen = button && !button->isUsable && button->whenOff == WhenOff::Chosen ? FindPlate("plateChosen") : nullptr;
		return chosen ? *chosen : own;
	}

	Quad& AddQuad(Kind kind, Vec2 middle, Vec2 size, Colour colour, unsigned pictures = 0) {
		if (batches.empty() || batches.back().world != shown->world || (pictures && batches.back().pictures && batches.back().pictures != pictures))
			batches.push_back({pictures, shown->world, quads.size()});
		else if (pictures)
			batches.back().pictures = pictures;
		quads.push_back({middle, x, y, size * 0.5f, 0, 0, {}, {}, shown->clip, {}, {}, kind,
			static_cast<unsigned char>(shown->isOff ? 255 : 0), static_cast<unsigned char>(std::lround(pressedShade * shown->press * 255)), outside});
		Write(quads.back().colour, colour, shown->opacity);
		return quads.back();
	}

	void PaintPlate(const Panel& plate, const Box& area, const Colour* ownColour = nullptr) {
		const Vec2 middle = ToPixels(area.Middle()), size = area.Size() * scale;
		if (plate.shadow > 0) {
			const float blur = plate.shadow * scale;
			Quad& shadow = AddQuad(Shadow, middle + y * (4 * scale), size + Vec2{2, 2} * blur, softShadow);
			shadow.radius = plate.radius * scale + blur;
			shadow.rim = blur;
		}
		const Colour& colour = ownColour ? *ownColour : plate.colour;
		if (colour.a <= 0 && plate.rim <= 0)
			return;
		Quad& quad = AddQuad(Plate, middle, size, colour);
		quad.radius = plate.radius * scale;
		quad.rim = plate.rim * scale;
		Write(quad.rimColour, plate.rimColour, shown->opacity);
	}

	void PaintImage(const Image& image, const Box& area) {
		if (image.sprite.IsEmpty() || image.fill <= 0)
			return;
		const std::size_t first = quads.size();
		if (const Panel* plate = FindPlate(image.sprite.name)) {
			PaintPlate(*plate, area, image.colour == Colour{} ? nullptr : &image.colour);
		} else if (const Picture picture = FindPicture(image.sprite.name)) {
			const Vec2 size = area.Size() * scale;
			const float side = std::min(size.x, size.y);
			Quad& quad = AddQuad(Sprite, ToPixels(area.Middle()), {side, side}, image.colour, picture.texture);
			quad.textureLow = picture.low;
			quad.textureHigh = picture.high;
		}
		if (image.fill < 1)
			for (std::size_t i = first; i < quads.size(); i++)
				quads[i].clip.high.x = std::min(quads[i].clip.high.x, ToPixels({area.low.x + area.Size().x * image.fill, area.low.y}).x);
	}

	void PaintText(TextBox& text, const Box& area) {
		const std::vector<PlacedLetter>& letters = text.Letters(area.Size());
		for (const bool isShade : {true, false})
			for (const PlacedLetter& letter : letters) {
				const Colour colour = shown->isChosen ? chosenText : letter.colour;
				const bool isLight = colour.r * 0.3f + colour.g * 0.59f + colour.b * 0.11f > 0.55f; // dark ones need no shade
				if (isShade && !isLight)
					continue;
				Vec2 pen = ToPixels({area.low.x + letter.place.x, area.high.y - letter.place.y});
				if (isShade)
					pen = pen + y * (2 * scale);
				int quarter = 0;
				if (x == Vec2{1, 0}) { // at rest it stands on whole pixels, and on quarters along the line
					pen.y = std::round(pen.y);
					quarter = letter.size * scale < 40 ? int((pen.x - std::floor(pen.x)) * 4) : 0;
					pen.x = std::floor(pen.x);
				}
				const LetterSheet::Place& place = sheet.Find(letter.font, letter.glyph, letter.size * scale, quarter, letter.isBold);
				if (place.size.x == 0)
					continue;
				const Vec2 middle = place.corner + place.size * 0.5f;
				Quad& quad = AddQuad(Letter, pen + x * middle.x + y * middle.y, place.size, isShade ? inkShade.WithOpacity(inkShade.a * colour.a) : colour);
				quad.textureLow = place.low;
				quad.textureHigh = place.high;
			}
	}

	void Draw() {
		if (quads.empty())
			return;
		const Vec2 size = ScreenSize();
		glViewport(0, 0, int(size.x), int(size.y));
		glDisable(GL_DEPTH_TEST);
		glDisable(GL_CULL_FACE);
		glDepthMask(GL_FALSE);
		glEnable(GL_BLEND);
		glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
		glUseProgram(program);
		glBindVertexArray(array);
		glBindBuffer(GL_ARRAY_BUFFER, buffer);
		glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(quads.size() * sizeof(Quad)), quads.data(), GL_STREAM_DRAW);

		const auto place = [&](const char* name) { return glGetUniformLocation(program, name); };
		const float toPicture[16] = {2 / size.x, 0, 0, 0, 0, -2 / size.y, 0, 0, 0, 0, 1, 0, -1, 1, 0, 1};
		glUniformMatrix4fv(place("toPicture"), 1, GL_FALSE, toPicture);
		glUniform1i(place("letters"), 0);
		glUniform1i(place("pictures"), 1);
		glUniform1i(place("holeCount"), int(holes.size()));
		float radii[mostHoles] = {};
		Box areas[mostHoles];
		for (std::size_t i = 0; i < holes.size(); i++) {
			areas[i] = holes[i].area;
			radii[i] = holes[i].radius;
		}
		glUniform4fv(place("holes"), mostHoles, &areas[0].low.x);
		glUniform4fv(place("holeRadius"), 1, radii);
		glActiveTexture(GL_TEXTURE0);
		glBindTexture(GL_TEXTURE_2D, sheet.texture);
		glActiveTexture(GL_TEXTURE1);
		for (std::size_t i = 0; i < batches.size(); i++) {
			glBindTexture(GL_TEXTURE_2D, batches[i].pictures ? batches[i].pictures : sheet.texture);
			PointTo(batches[i].first);
			const std::size_t end = i + 1 < batches.size() ? batches[i + 1].first : quads.size();
			glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, int(end - batches[i].first));
		}
		glActiveTexture(GL_TEXTURE0);
		glBindVertexArray(0);
		glDepthMask(GL_TRUE);
		glDisable(GL_BLEND);
	}

	static void PointTo(std::size_t first) {
		struct Input {
			int count;
			GLenum type;
			std::size_t offset;
		};
		const Input inputs[] = {
			{4, GL_FLOAT, offsetof(Quad, at)}, {4, GL_FLOAT, offsetof(Quad, y)}, {2, GL_FLOAT, offsetof(Quad, radius)},
			{4, GL_FLOAT, offsetof(Quad, textureLow)}, {4, GL_FLOAT, offsetof(Quad, clip)},
			{4, GL_UNSIGNED_BYTE, offsetof(Quad, colour)}, {4, GL_UNSIGNED_BYTE, offsetof(Quad, rimColour)}, {4, GL_UNSIGNED_BYTE, offsetof(Quad, kind)},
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

void PaintWidgets() {
	if (!painter && !glGetString(GL_VERSION)) // nothing to draw on, as in most tests
		return;
	if (!painter)
		painter = std::make_unique<Painter>();
	painter->Paint();
}

void EndPainting() { painter.reset(); }
