#pragma once
#include <string>
#include <string_view>

// Points on the screen, and colours. Content writes a colour as "#FFB62E" or, with opacity, "#FFB62E80".

struct Vec2 {
	float x = 0, y = 0;

	Vec2 operator+(Vec2 b) const { return {x + b.x, y + b.y}; }
	Vec2 operator-(Vec2 b) const { return {x - b.x, y - b.y}; }
	Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
	Vec2 operator*(Vec2 b) const { return {x * b.x, y * b.y}; }
	bool operator==(const Vec2&) const = default;
	float Length() const;
};

struct Colour {
	float r = 1, g = 1, b = 1, a = 1;

	Colour WithOpacity(float opacity) const { return {r, g, b, opacity}; }
	bool operator==(const Colour&) const = default;
};

Colour Lerp(Colour from, Colour to, float t); // t is clamped to 0..1
std::string ToText(Colour colour);
bool ReadText(std::string_view text, Colour& colour); // false when the text is no colour

// Distances inwards from the four edges; in content [left, top, right, bottom].
struct Insets {
	float left = 0, top = 0, right = 0, bottom = 0;
	bool operator==(const Insets&) const = default;
};
