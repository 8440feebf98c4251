#pragma once
#include "engine/core/Colour.h"

#include <string>
#include <vector>

// Shapes texts of every script and breaks them into lines. Lengths are in units of the canvas, y goes down.

struct TextStyle {
	float size = 21;
	Colour colour;
	bool isRich = true; // <color=#FFAE00>, <b>, <size=30>
	bool wraps = false;
	float least = 0.7f; // a text that is too long shrinks to this share of its size, and no further
	float side = 0.5f;   // 0 left, 1 right; with 0, the shorter lines of an Arabic text still begin at its right edge
	float height = 0.5f; // 0 top, 1 bottom
	bool operator==(const TextStyle&) const = default;
};

struct PlacedLetter {
	int font;
	unsigned glyph;
	Vec2 place; // of its start on the baseline, from the upper left corner of the text's room
	float size;
	bool isBold;
	Colour colour;
};

// A text in a room of a given size. Shapes its letters only when the text changes, and arranges them only when
// text, style or room change.
class TextBox {
public:
	void Show(const std::string& text, const TextStyle& style);
	void Restyle(const TextStyle& newStyle);
	float Width();                   // in one line, at full size
	float HeightIn(float width);     // height of the text as arranged in that width
	float WidthIn(float width);      // width of its longest line there
	Vec2 Extent(Vec2 room);          // size of the text as arranged in that room
	const std::vector<PlacedLetter>& Letters(Vec2 room);

private:
	// Letters that can't be parted, such as one with its accents.
	struct Cluster {
		int firstGlyph, glyphCount;
		float advance;  // width at a letter size of 1
		float fixedSize; // 0: the text's own size
		Colour colour;
		bool hasOwnColour, isBold, isSpace, endsLine;
		signed char level; // odd: from right to left
	};
	struct Glyph {
		int font;
		unsigned index;
		Vec2 offset;
		float advance;
	};
	struct Line {
		int first, end;
		float width;
	};
	struct Lines {
		std::vector<Line> lines;
		float size;
		Vec2 extent;
	};

	void Shape();
	float SizeOf(const Cluster& cluster, float size) const;
	Lines Break(float size, float width) const; // width 0: no wrapping
	Lines Fit(Vec2 room) const;
	void Arrange(Vec2 room);

	std::string text;
	TextStyle style;
	std::vector<Cluster> clusters;
	std::vector<Glyph> glyphs;
	bool isFromRight = false; // it is read from right to left

	bool isArranged = false;
	Vec2 arrangedIn, extent;
	std::vector<PlacedLetter> letters;
};

void CloseFonts();
void UseEasternDigits(bool use); // shows Arabic digits in all texts that are shaped from now on

// The picture of a glyph at a size in pixels, for the painter.
struct GlyphPicture {
	int width = 0, height = 0;
	Vec2 corner; // its upper left corner, in pixels from the letter's start on the baseline
	std::vector<unsigned char> pixels;
};
GlyphPicture DrawGlyph(int font, unsigned glyph, float pixels, float shift, bool isBold);
