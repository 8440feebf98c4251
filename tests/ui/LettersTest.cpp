#include "engine/ui/Letters.h"
#include "tests/WorldTest.h"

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

TEST_F(LettersTest, ArabicRunsFromTheRightAndItsLettersJoin) {
	const std::vector<PlacedLetter> alone = Letters("ب"), joined = Letters("ببب");
	ASSERT_EQ(alone.size(), 1u);
	ASSERT_GE(joined.size(), 3u);
	EXPECT_NE(alone[0].glyph, 0u);
	EXPECT_LT(alone[0].place.x, 100); // beside its picture, as in other languages
	EXPECT_NE(joined.front().glyph, alone[0].glyph);
	EXPECT_NE(joined.front().glyph, joined.back().glyph);

	// Numbers keep their own direction within it.
	const std::vector<PlacedLetter> mixed = Letters("ب 12"), digits = Letters("12");
	EXPECT_EQ(mixed.back().glyph, alone[0].glyph);
	EXPECT_EQ(mixed.size(), 4u);
	EXPECT_LT(mixed[0].place.x, mixed[1].place.x);
	EXPECT_LT(mixed[1].place.x, mixed.back().place.x);
}

TEST_F(LettersTest, WrappedArabicBeginsInTheUpperLine) {
	const std::vector<PlacedLetter> letters = Letters("بب دد بب دد", 40, true), first = Letters("بب", 40);
	EXPECT_LT(letters.front().place.y, letters.back().place.y);
	EXPECT_EQ(letters.front().glyph, first.front().glyph);

	// A shorter line begins at the right, below the longer one.
	const std::vector<PlacedLetter> uneven = Letters("بببب\nب"), single = Letters("بببب");
	EXPECT_NEAR(uneven.back().place.x, std::max_element(single.begin(), single.end(), [](const PlacedLetter& a, const PlacedLetter& b) { return a.place.x < b.place.x; })->place.x, 12);
}

TEST_F(LettersTest, TheFontsHaveEveryLetterOfTheGamesLanguages) {
	const std::vector<PlacedLetter> letters = Letters("ÁÀÂÃÄÇÉÈÊËÍÎÏÑÓÔÕÖÚÜÛßœŒğĞşŞıİ¡¿«»„“”’…·€$%&<>+−×•أإآءؤئىةًٌٍَُِّ،؟؛ـ");
	for (std::size_t i = 0; i < letters.size(); i++)
		EXPECT_NE(letters[i].glyph, 0u) << "letter " << i;
}

TEST_F(LettersTest, BrokenTagsAndBytesAreShownAsTheyAre) {
	EXPECT_EQ(Letters("a<b").size(), 3u);
	EXPECT_EQ(Letters("<i>a").size(), 4u);
	EXPECT_EQ(Letters("<color=#FF0000>a</color>b").size(), 2u);
	EXPECT_EQ(Letters("<Color=yellow>a</Color>").front().colour.b, 4 / 255.0f);
	Letters("\xE0\x80");
	Letters("\xFF");
}
