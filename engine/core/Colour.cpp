/*
 * Computes the length of a vector, blends colours and converts them to and from the text form used
 * in content.
 */
#include "engine/core/Colour.h"

#include "engine/core/Pose.h"

#include <algorithm>
#include <charconv>
#include <cmath>

float Vec2::Length() const { return std::sqrt(x * x + y * y); }

Colour Lerp(Colour from, Colour to, float t) {
	t = Clamp01(t);
	// Weighting both ends gives exactly `from` at 0 and `to` at 1.
	const auto between = [t](float a, float b) { return a * (1 - t) + b * t; };
	return {between(from.r, to.r), between(from.g, to.g), between(from.b, to.b), between(from.a, to.a)};
}

std::string ToText(Colour colour) {
	static const char* const digits = "0123456789ABCDEF";
	std::string text = "#";
	for (const float part : {colour.r, colour.g, colour.b, colour.a}) {
		// Clamping keeps the digits within the table: 0.5 becomes 128, written "80".
		const int value = int(std::lround(Clamp01(part) * 255));
		text += digits[value / 16];
		text += digits[value % 16];
	}
	return text.ends_with("FF") ? text.substr(0, 7) : text;
}

bool ReadText(std::string_view text, Colour& colour) {
	if ((text.size() != 7 && text.size() != 9) || text[0] != '#')
		return false;
	unsigned bits = 0;
	const char* const end = text.data() + text.size();
	// Letters other than hexadecimal digits stop the reading before `end`; `colour` then stays
	// unchanged.
	if (const auto [read, error] = std::from_chars(text.data() + 1, end, bits, 16); error != std::errc() || read != end)
		return false;
	// Six digits mean full opacity: FFB62E becomes FFB62EFF.
	if (text.size() == 7)
		bits = bits << 8 | 0xFF;
	const auto part = [bits](int shift) { return float(bits >> shift & 0xFF) / 255; };
	colour = {part(24), part(16), part(8), part(0)};
	return true;
}
