/*
 * Lays out short texts and checks the glyphs, places and colours that come back. Each test calls
 * the fixture's Letters, which shows the text in a new TextBox and returns the placed letters for
 * a given width. Expected glyphs are taken from further calls with simpler texts, so no test
 * depends on the numbers that a font gives its glyphs.
 */
#include "engine/ui/Letters.h"
#include "tests/WorldTest.h"

#include <algorithm>

class LettersTest : public WorldTest {
protected:
	~LettersTest() override { CloseFonts(); }
	static std::vector<PlacedLetter> Letters(const std::string& text, float width = 1000, bool wraps = false) {
		TextBox box;
		TextStyle style;
		style.wraps = wraps;
		style.side = 0;
		box.Show(text, style);
		return box.Letters({width, 200});
	}
};

TEST_F(LettersTest, ArabicIsReadFromTheRightAndItsLettersJoin) {
	const std::vector<PlacedLetter> alone = Letters("ب"), joined = Letters("ببب");
	ASSERT_EQ(alone.size(), 1u);
	ASSERT_GE(joined.size(), 3u);
	EXPECT_NE(alone[0].glyph, 0u);
	EXPECT_LT(alone[0].place.x, 100); // the text stands at the left of its room, as in other languages
	EXPECT_NE(joined.front().glyph, alone[0].glyph);
	EXPECT_NE(joined.front().glyph, joined.back().glyph);

	// Numbers in Arabic text are read from left to right.
	const std::vector<PlacedLetter> mixed = Letters("ب 12"), digits = Letters("12");
	// The letters come in the order in which they stand from left to right: the beh is typed first
	// but is the last of the four, after the two digits and the space.
	EXPECT_EQ(mixed.back().glyph, alone[0].glyph);
	EXPECT_EQ(mixed.size(), 4u);
	EXPECT_LT(mixed[0].place.x, mixed[1].place.x);
	EXPECT_LT(mixed[1].place.x, mixed.back().place.x);
}

TEST_F(LettersTest, ArabicKeepsTheSignOfANumberAndHasItsOwnDigits) {
	const auto glyphs = [](const std::string& text) {
		std::vector<unsigned> found;
		for (const PlacedLetter& letter : Letters(text))
			found.push_back(letter.glyph);
		return found;
	};
	const unsigned beh = glyphs("ب")[0], dollar = glyphs("ب$")[0];
	const std::vector<unsigned> western = glyphs("ب $30");
	ASSERT_EQ(western.size(), 5u);
	EXPECT_EQ(western[0], dollar);
	EXPECT_EQ(western[4], beh);

	UseEasternDigits(true);
	const std::vector<unsigned> eastern = glyphs("ب $30"), alone = glyphs("30"), typed = glyphs("٣٠");
	// The switch holds for later calls of Letters too, so it is turned back as soon as the three
	// texts are laid out.
	UseEasternDigits(false);
	EXPECT_EQ(eastern[0], dollar);
	// From the left there are the dollar, 3, 0, the space and the beh, so the digits are at 1 and
	// 2.
	EXPECT_EQ(std::vector(eastern.begin() + 1, eastern.begin() + 3), typed);
	EXPECT_EQ(alone, typed);
}

TEST_F(LettersTest, WrappedArabicBeginsInTheUpperLine) {
	const std::vector<PlacedLetter> letters = Letters("بب دد بب دد", 40, true), first = Letters("بب", 40);
	EXPECT_LT(letters.front().place.y, letters.back().place.y);
	EXPECT_EQ(letters.front().glyph, first.front().glyph);

	// A shorter line begins at the right, below the longer one.
	const std::vector<PlacedLetter> uneven = Letters("بببب\nب"), single = Letters("بببب");
	EXPECT_NEAR(uneven.back().place.x, std::max_element(single.begin(), single.end(), [](const PlacedLetter& a, const PlacedLetter& b) { return a.place.x < b.place.x; })->place.x, 12);
}

TEST_F(LettersTest, NoLineBeginsWithASignThatFollowsASpace) {
	const unsigned sign = Letters("?")[0].glyph;
	// The many widths move the line break through the sentence, so that some may fall near the
	// sign.
	for (float width = 100; width < 300; width += 5) {
		const std::vector<PlacedLetter> letters = Letters("Magasin de jouets ouvert ? On choisit un jouet.", width, true);
		const auto found = std::ranges::find(letters, sign, &PlacedLetter::glyph);
		ASSERT_NE(found, letters.end());
		EXPECT_EQ(found->place.y, (found - 1)->place.y) << width;
	}
}

TEST_F(LettersTest, TheFontsHaveEveryLetterOfTheGamesLanguages) {
	const std::vector<PlacedLetter> letters = Letters("ÁÀÂÃÄÇÉÈÊËÍÎÏÑÓÔÕÖÚÜÛßœŒğĞşŞıİ¡¿«»„“”’…·€$%&<>+−×•أإآءؤئىةًٌٍَُِّ،؟؛ـ");
	for (std::size_t i = 0; i < letters.size(); i++)
		EXPECT_NE(letters[i].glyph, 0u) << "letter " << i;
}

TEST_F(LettersTest, BrokenTagsAndBytesAreShownAsTheyAre) {
	EXPECT_EQ(Letters("a<b").size(), 3u);
	// An unknown tag is kept as four letters, while the colour tags below vanish and leave two.
	EXPECT_EQ(Letters("<i>a").size(), 4u);
	EXPECT_EQ(Letters("<color=#FF0000>a</color>b").size(), 2u);
	EXPECT_EQ(Letters("<Color=yellow>a</Color>").front().colour.b, 4 / 255.0f);
	// E0 begins a sequence of three bytes but only one follows, and FF never occurs in UTF-8. The
	// calls only have to return.
	Letters("\xE0\x80");
	Letters("\xFF");
}
