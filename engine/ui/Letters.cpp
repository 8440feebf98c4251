/*
 * Turns a text into glyphs with places, and single glyphs into pictures. A text is read into
 * letters with their look, cut into runs of one direction and font, and shaped into clusters whose
 * lengths are for a letter size of 1. Because of that, breaking, shrinking and placing can be
 * repeated for any size or room without shaping again. The list of open fonts is shared by shaping
 * and drawing: a font's index in it is stored in each glyph and handed back when the glyph is
 * drawn.
 */
#include "engine/ui/Letters.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <fribidi.h>
#include <hb.h>

#include <algorithm>
#include <cmath>
#include <memory>

namespace {

// A letter is drawn in the first font that has it.
constexpr const char* fontFiles[] = {"Quicksand-Bold.ttf", "NotoKufiArabic-Bold.ttf"};

constexpr float lineHeight = 1.22f, baseline = 0.35f; // shares of the letters' size: height of a line, and from its middle down to the baseline
constexpr float arabicBaseline = 0.28f;               // Arabic letters reach lower below it

struct Font {
	FT_Face face = nullptr;
	hb_font_t* shaper = nullptr;
	float unitsPerEm = 1000;
};

// The fonts that could be opened. If the first file fails, the second takes index 0, so an index
// counts opened fonts, not entries of `fontFiles`.
struct Fonts {
	FT_Library library = nullptr;
	std::vector<Font> fonts;

	Fonts() {
		FT_Init_FreeType(&library);
		for (const char* file : fontFiles) {
			const std::string path = World::Current().contentFolder + "/fonts/" + file;
			Font font;
			if (FT_New_Face(library, path.c_str(), 0, &font.face)) {
				LogError("the font {0} can't be read", path);
				continue;
			}
			// Each file is opened twice: HarfBuzz shapes with it and FreeType draws from it. Both
			// number the glyphs as the file does, so an index from one is valid in the other.
			hb_blob_t* blob = hb_blob_create_from_file(path.c_str());
			hb_face_t* face = hb_face_create(blob, 0);
			font.shaper = hb_font_create(face);
			font.unitsPerEm = float(hb_face_get_upem(face));
			// The shaper holds its own reference to the face, and the face to the blob, so only
			// the references of this function end here.
			hb_face_destroy(face);
			hb_blob_destroy(blob);
			fonts.push_back(font);
		}
	}
	~Fonts() {
		// Faces have to go before the library that made them.
		for (const Font& font : fonts) {
			hb_font_destroy(font.shaper);
			FT_Done_Face(font.face);
		}
		FT_Done_FreeType(library);
	}
	Fonts(const Fonts&) = delete;

	bool Has(int font, char32_t letter) const {
		hb_codepoint_t glyph;
		return hb_font_get_nominal_glyph(fonts[std::size_t(font)].shaper, letter, &glyph);
	}

	// Returns the font for a letter. Spaces, digits and signs that several scripts share stay in the font of the letter before them.
	int Choose(char32_t letter, int before) const {
		const hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), letter);
		if ((script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED) && Has(before, letter))
			return before;
		for (int font = 0; font < int(fonts.size()); font++)
			if (Has(font, letter))
				return font;
		// No font has the letter: the first one shows its sign for a missing glyph. Index 0 must
		// exist, which is why Shape stops earlier when no font is open.
		return 0;
	}
};

std::unique_ptr<Fonts> opened;

Fonts& OpenFonts() {
	if (!opened)
		opened = std::make_unique<Fonts>();
	return *opened;
}

// A letter with the look its tags give it. A `fixedSize` of 0 means that no tag sets a size.
struct Letter {
	char32_t code;
	Colour colour;
	bool hasOwnColour;
	bool isBold;
	float fixedSize;
};

// Reads one UTF-8 character and moves `at` behind it. `at` must be inside the text. At least one
// byte is used up even if the bytes are malformed, so a reading loop comes to an end. For "é",
// bytes C3 A9: `more` is 1, the first byte leaves 3, and 3 << 6 | 0x29 gives 0xE9.
char32_t NextCode(const std::string& text, std::size_t& at) {
	const auto first = static_cast<unsigned char>(text[at++]);
	int more = first < 0xC0 ? 0 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
	char32_t code = more ? first & (0x3F >> more) : first;
	for (; more > 0 && at < text.size() && (text[at] & 0xC0) == 0x80; more--)
		code = code << 6 | (text[at++] & 0x3F);
	return code;
}

struct NamedColour {
	const char* name;
	const char* value;
};
constexpr NamedColour namedColours[] = {
	{"white", "#FFFFFF"}, {"black", "#000000"}, {"red", "#FF0000"}, {"green", "#008000"}, {"blue", "#0000FF"}, {"yellow", "#FFEB04"}, {"orange", "#FFA500"},
};

// The names match in lower case only; TagReader has already lowered the tag.
bool ReadColour(std::string text, Colour& colour) {
	for (const NamedColour& known : namedColours)
		if (text == known.name)
			text = known.value;
	return ReadText(text, colour);
}

// Reads the tags of rich texts. A tag holds until its closing tag. Tags can be nested, and upper and lower case are the same.
class TagReader {
public:
	bool Read(std::string tag) { // false: it is no tag, but text
		std::transform(tag.begin(), tag.end(), tag.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
		if (tag.starts_with("color=") || tag.starts_with("size=")) {
			// Changes a copy of the innermost look, which is pushed only after the value was read.
			// A tag with an unreadable value thus leaves the stack as it was and appears as text.
			Letter next = stack.back();
			const std::string value = tag.substr(tag.find('=') + 1);
			if (tag[0] == 'c' ? !ReadColour(value, next.colour) : !ReadText(value, next.fixedSize))
				return false;
			next.hasOwnColour |= tag[0] == 'c';
			stack.push_back(next);
		} else if (tag == "b") {
			stack.push_back(stack.back());
			stack.back().isBold = true;
		} else if (tag == "/b" || tag == "/color" || tag == "/size") {
			// Closes the innermost tag whatever its name, so tags must be closed in the reverse
			// order of their opening. The bottom entry stays, since Current needs one even after a
			// surplus closing tag.
			if (stack.size() > 1)
				stack.pop_back();
		} else {
			return false;
		}
		return true;
	}
	const Letter& Current() const { return stack.back(); }

private:
	std::vector<Letter> stack{Letter{}};
};

std::vector<Letter> ReadLetters(const std::string& text, bool isRich) {
	std::vector<Letter> letters;
	TagReader tags;
	for (std::size_t at = 0; at < text.size();) {
		const std::size_t end = isRich && text[at] == '<' ? text.find('>', at) : text.npos;
		// If there is no '>' or the tag is unknown, as in "1 < 2 > 0", the '<' is read below as an
		// ordinary letter and reading goes on right behind it.
		if (end != text.npos && tags.Read(text.substr(at + 1, end - at - 1))) {
			at = end + 1;
			continue;
		}
		Letter letter = tags.Current();
		letter.code = NextCode(text, at);
		if (letter.code != '\r')
			letters.push_back(letter);
	}
	return letters;
}

bool hasEasternDigits = false;

bool IsDigit(char32_t code) { return code >= '0' && code <= '9'; }

// Makes a sign a part of the number behind it, as in "$30" and "-5". Otherwise Arabic words around them would turn it into "30$".
void JoinSigns(const std::vector<FriBidiChar>& codes, std::vector<FriBidiCharType>& types) {
	// Runs from the end to the front so that signs can be chained: in "-$5" the '$' joins the 5
	// first, and then the '-' joins the '$'.
	for (std::size_t i = codes.size(); i-- > 1;) {
		const bool isSign = codes[i - 1] == '$' || codes[i - 1] == '+' || codes[i - 1] == '-';
		// A sign behind a digit, as in "3-5", stands between two numbers and keeps its type.
		if (isSign && types[i] == FRIBIDI_TYPE_EN && (i == 1 || !IsDigit(codes[i - 2])))
			types[i - 1] = FRIBIDI_TYPE_EN;
	}
}

// Returns the direction of each letter as a level of nesting: odd levels are read from right to left.
std::vector<FriBidiLevel> FindLevels(const std::vector<Letter>& letters) {
	std::vector<FriBidiChar> codes(letters.size());
	std::transform(letters.begin(), letters.end(), codes.begin(), [](const Letter& letter) { return FriBidiChar(letter.code); });
	std::vector<FriBidiCharType> types(codes.size());
	std::vector<FriBidiBracketType> brackets(codes.size());
	std::vector<FriBidiLevel> levels(codes.size());
	const auto count = FriBidiStrIndex(codes.size());
	fribidi_get_bidi_types(codes.data(), count, types.data());
	fribidi_get_bracket_types(codes.data(), count, types.data(), brackets.data());
	JoinSigns(codes, types);
	// Leaves the direction of the whole text to its first letter that has a clear one.
	FriBidiParType direction = FRIBIDI_PAR_ON;
	// A result of 0 means failure; the text is then treated as running from left to right.
	if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data()))
		std::fill(levels.begin(), levels.end(), 0);
	return levels;
}

// Returns whether a line may end at this letter. French has spaces before some signs, such as "Bravo !", which stay beside their word.
bool IsGap(const std::vector<Letter>& letters, std::size_t at) {
	constexpr std::u32string_view signs = U"?!:;»";
	const bool isBeforeSign = at + 1 < letters.size() && signs.find(letters[at + 1].code) != signs.npos, isAfterQuote = at > 0 && letters[at - 1].code == U'«';
	return letters[at].code == '\n' || (letters[at].code == ' ' && !isBeforeSign && !isAfterQuote);
}

} // namespace

void CloseFonts() { opened.reset(); }
void UseEasternDigits(bool use) { hasEasternDigits = use; }

// Shapes at each call, even if the text is the same. Restyle is the cheaper way to change only the
// look.
void TextBox::Show(const std::string& newText, const TextStyle& newStyle) {
	text = newText;
	style = newStyle;
	isArranged = false;
	Shape();
}

void TextBox::Restyle(const TextStyle& newStyle) {
	// Of the whole style, only `isRich` affects the shaping, since it decides which characters are
	// tags.
	if (style.isRich != newStyle.isRich)
		Show(text, newStyle);
	// Has to compare before the new style is stored. The flag can only be cleared here, so an
	// arrangement that is already outdated stays so.
	isArranged &= style == newStyle;
	style = newStyle;
}

// Fills `clusters` in the order of reading, and `glyphs`, to which they point. Both stay empty for
// an empty text or without fonts.
void TextBox::Shape() {
	clusters.clear();
	glyphs.clear();
	std::vector<Letter> letters = ReadLetters(text, style.isRich);
	const Fonts& fonts = OpenFonts();
	if (letters.empty() || fonts.fonts.empty())
		return;
	const std::vector<FriBidiLevel> levels = FindLevels(letters);
	// Done after FindLevels, because JoinSigns looks for the type of European digits, and before
	// the fonts are chosen, because the new digits may need another one. '5' (0x35) becomes 0x665.
	for (Letter& letter : letters)
		if (hasEasternDigits && IsDigit(letter.code))
			letter.code += U'\u0660' - U'0';
	// In a text from the right even the lowest level is 1: Arabic words have 1, numbers among them
	// 2. A text from the left has a 0 somewhere.
	isFromRight = *std::min_element(levels.begin(), levels.end()) > 0;
	std::vector<int> fontOf(letters.size());
	for (std::size_t i = 0; i < letters.size(); i++)
		fontOf[i] = fonts.Choose(letters[i].code, i ? fontOf[i - 1] : 0);

	hb_buffer_t* buffer = hb_buffer_create();
	for (std::size_t start = 0, end; start < letters.size(); start = end) {
		// A run ends where level, font, boldness or fixed size changes, and a line break is a run
		// of its own. Colour isn't compared, so Arabic letters stay joined across a change of
		// colour.
		end = start + 1;
		const auto belongs = [&](std::size_t i) {
			return levels[i] == levels[start] && fontOf[i] == fontOf[start] && letters[i].isBold == letters[start].isBold
				&& letters[i].fixedSize == letters[start].fixedSize && letters[i].code != '\n';
		};
		while (letters[start].code != '\n' && end < letters.size() && belongs(end))
			end++;

		hb_buffer_clear_contents(buffer);
		// The index in `letters` goes along as the cluster number; through it each glyph finds its
		// letter again below. A line break is shaped as a space, so that it gets a cluster which
		// can end the line.
		for (std::size_t i = start; i < end; i++)
			hb_buffer_add(buffer, letters[i].code == '\n' ? ' ' : letters[i].code, unsigned(i));
		hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
		// Guesses script and language. The direction is then set from the level, since digits and
		// signs alone don't tell it.
		hb_buffer_guess_segment_properties(buffer);
		const bool isBackwards = levels[start] & 1;
		hb_buffer_set_direction(buffer, isBackwards ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
		const Font& font = fonts.fonts[std::size_t(fontOf[start])];
		hb_shape(font.shaper, buffer, nullptr, 0);

		unsigned count = 0;
		const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
		const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
		const std::size_t firstCluster = clusters.size();
		for (unsigned i = 0; i < count; i++) {
			const Letter& letter = letters[infos[i].cluster];
			if (i == 0 || infos[i].cluster != infos[i - 1].cluster)
				clusters.push_back({int(glyphs.size()), 0, 0, letter.fixedSize, letter.colour, letter.hasOwnColour, letter.isBold, IsGap(letters, infos[i].cluster), letter.code == '\n', levels[start]});
			// The shaper answers in the font's own units: an advance of 600 with 1000 units per em
			// becomes 0.6, which is 12 at size 20.
			const float scale = 1 / font.unitsPerEm;
			glyphs.push_back({fontOf[start], infos[i].codepoint, {float(places[i].x_offset) * scale, float(places[i].y_offset) * scale}, float(places[i].x_advance) * scale});
			clusters.back().glyphCount++;
			clusters.back().advance += letter.code == '\n' ? 0 : glyphs.back().advance;
		}
		// Only clusters are turned round. The glyphs inside one stay in the order of drawing.
		if (isBackwards) // the shaper returns them from left to right, but clusters are stored in the order of reading
			std::reverse(clusters.begin() + std::ptrdiff_t(firstCluster), clusters.end());
	}
	hb_buffer_destroy(buffer);
}

// Sizes from tags shrink along with the text: 30 in a text of size 20 becomes 22.5 when the text
// is broken at 15.
float TextBox::SizeOf(const Cluster& cluster, float size) const {
	return cluster.fixedSize ? cluster.fixedSize * size / style.size : size;
}

// Puts as many words on each line as fit. There is at least one line, even without clusters. With
// width 100, words of 40 and spaces of 5, the second word ends at 85, but the third would end at
// 130 and starts a new line.
TextBox::Lines TextBox::Break(float size, float width) const {
	Lines broken{{{0, 0, 0}}, size, {}};
	float pen = 0; // width of the line so far, with the spaces at its end
	const auto endLine = [&](int next) {
		broken.extent.x = std::max(broken.extent.x, broken.lines.back().width);
		broken.lines.push_back({next, next, 0});
		pen = 0;
	};
	const int count = int(clusters.size());
	for (int start = 0, end; start < count; start = end) {
		float word = 0, spaces = 0;
		for (end = start; end < count && !clusters[std::size_t(end)].isSpace; end++)
			word += clusters[std::size_t(end)].advance * SizeOf(clusters[std::size_t(end)], size);
		bool endsLine = false;
		// Stops behind a line break, so that two in a row make an empty line.
		for (; end < count && clusters[std::size_t(end)].isSpace && !endsLine; end++) {
			spaces += clusters[std::size_t(end)].advance * SizeOf(clusters[std::size_t(end)], size);
			endsLine = clusters[std::size_t(end)].endsLine;
		}
		// Without `pen > 0`, a word wider than the whole width would leave an empty line before
		// it. Such a word isn't split and sticks out.
		if (width > 0 && pen > 0 && pen + word > width)
			endLine(start);
		Line& line = broken.lines.back();
		line.end = end;
		// The line's width reaches to its last word; spaces behind it count only once another word
		// follows.
		if (word > 0)
			line.width = pen + word;
		pen += word + spaces;
		if (endsLine)
			endLine(end);
	}
	broken.extent.x = std::max(broken.extent.x, broken.lines.back().width);
	// All lines are equally high, whatever sizes tags set: 26 each at size 21.
	broken.extent.y = std::round(size * lineHeight) * float(broken.lines.size());
	return broken;
}

// Tries smaller sizes in steps of 1 until the text fits, with a little tolerance. For size 21 and
// a least share of 0.7 the last try is 15; its result is kept even if it is still too large.
TextBox::Lines TextBox::Fit(Vec2 room) const {
	const float least = std::ceil(style.size * style.least);
	// At least 1, since 0 would turn wrapping off.
	const float width = style.wraps ? std::max(1.0f, room.x) : 0;
	Lines lines = Break(style.size, width);
	for (float size = style.size - 1; size >= least && (lines.extent.x > room.x + 0.5f || lines.extent.y > room.y + 3); size--)
		lines = Break(size, width);

	// Makes the lines equally long, without adding one.
	for (float narrow = lines.extent.x; style.wraps && lines.lines.size() > 1 && narrow > 20; narrow -= 6) {
		Lines even = Break(lines.size, narrow);
		// Stops when the narrower width costs another line or a single word is wider than it, and
		// keeps the last good result.
		if (even.lines.size() > lines.lines.size() || even.extent.x > narrow)
			break;
		lines = even;
	}
	return lines;
}

float TextBox::Width() { return Break(style.size, 0).extent.x; }
// This and WidthIn do the whole fitting at each call and leave the stored arrangement alone. Text
// higher than about 1000 would shrink here too.
float TextBox::HeightIn(float width) { return Fit({width, 1000}).extent.y; }
float TextBox::WidthIn(float width) { return Fit({width, 1000}).extent.x; }

Vec2 TextBox::Extent(Vec2 room) {
	Arrange(room);
	return extent;
}

// The list belongs to the box and is refilled when room, text or style change, so callers
// shouldn't hold on to it.
const std::vector<PlacedLetter>& TextBox::Letters(Vec2 room) {
	Arrange(room);
	return letters;
}

void TextBox::Arrange(Vec2 room) {
	if (isArranged && arrangedIn == room)
		return;
	isArranged = true;
	arrangedIn = room;
	letters.clear();
	const Lines lines = Fit(room);
	// Break returns one line even for an empty text, which would otherwise have a height.
	extent = clusters.empty() ? Vec2{} : lines.extent;
	const float top = (room.y - extent.y) * style.height, step = extent.y / float(lines.lines.size());

	for (std::size_t i = 0; i < lines.lines.size(); i++) {
		const Line& line = lines.lines[i];
		std::vector<const Cluster*> order;
		for (int at = line.first; at < line.end; at++)
			order.push_back(&clusters[std::size_t(at)]);
		// Break left these spaces out of the width. They must go before the reversal, which would
		// move them to the left end of an Arabic line and push its words aside.
		while (!order.empty() && order.back()->isSpace)
			order.pop_back();
		for (int level = 8; level > 0; level--) // reverse the parts that are read from right to left, inner ones first
			for (auto at = order.begin(); at != order.end();) {
				// With levels 1 1 2 2 1, "a b 1 2 c" becomes "a b 2 1 c" and then "c 1 2 b a": the
				// words run from the right, the number still from the left.
				const auto isOutside = [&](const Cluster* cluster) { return cluster->level < level; };
				const auto from = std::find_if_not(at, order.end(), isOutside);
				at = std::find_if(from, order.end(), isOutside);
				std::reverse(from, at);
			}

		// `side` places the block of lines in the room, `sideOfLine` each line in the block. With
		// side 0, a block of 100 and an Arabic line of 60, the line starts at 40.
		const float sideOfLine = isFromRight && style.side < 0.5f ? 1 - style.side : style.side;
		Vec2 pen = {(room.x - extent.x) * style.side + (extent.x - line.width) * sideOfLine, top + step * (float(i) + 0.5f) + lines.size * (isFromRight ? arabicBaseline : baseline)};
		for (const Cluster* cluster : order) {
			const float size = SizeOf(*cluster, lines.size);
			Colour colour = cluster->hasOwnColour ? cluster->colour : style.colour;
			for (int at = cluster->firstGlyph; at < cluster->firstGlyph + cluster->glyphCount; at++) {
				const Glyph& glyph = glyphs[std::size_t(at)];
				// The shaper's offsets go up while y goes down here, hence the minus.
				letters.push_back({glyph.font, glyph.index, {pen.x + glyph.offset.x * size, pen.y - glyph.offset.y * size}, size, cluster->isBold, colour});
				pen.x += glyph.advance * size;
			}
		}
	}
}

// Returns an empty picture if the glyph can't be loaded or drawn. `font` must be an index from
// shaping; one out of range throws.
GlyphPicture DrawGlyph(int font, unsigned glyph, float pixels, float shift, bool isBold) {
	GlyphPicture picture;
	const FT_Face face = OpenFonts().fonts.at(std::size_t(font)).face;
	// Sizes are in 64ths of a point, and at 72 dots per inch a point is a pixel.
	FT_Set_Char_Size(face, 0, FT_F26Dot6(std::lround(pixels * 64)), 72, 72);
	// Light hinting fits letters to the pixels only in height, so a sideways shift by part of a
	// pixel keeps its effect.
	if (FT_Load_Glyph(face, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP))
		return picture;
	FT_Outline& outline = face->glyph->outline;
	// Thickens by one pixel at a size of 28. The advances from shaping don't change, so bold text
	// takes no more room.
	if (isBold)
		FT_Outline_Embolden(&outline, FT_Pos(pixels * 64 / 28));
	FT_Outline_Translate(&outline, FT_Pos(shift * 64), 0);
	if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_LIGHT))
		return picture;
	const FT_Bitmap& bitmap = face->glyph->bitmap;
	picture.width = int(bitmap.width);
	picture.height = int(bitmap.rows);
	picture.corner = {float(face->glyph->bitmap_left), -float(face->glyph->bitmap_top)};
	// Rows in FreeType's bitmap lie `pitch` bytes apart, which can be more than the width; the
	// picture keeps them without gaps.
	for (int row = 0; row < picture.height; row++)
		picture.pixels.insert(picture.pixels.end(), bitmap.buffer + row * bitmap.pitch, bitmap.buffer + row * bitmap.pitch + picture.width);
	return picture;
}
