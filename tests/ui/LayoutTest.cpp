/*
 * Checks where widgets end up and how large texts become: each test sets up widgets below the
 * canvas, runs a frame so that the layout is worked out, and reads the result. Boxes are in canvas
 * units with y going up from the lower edge, on a canvas of 1280 x 720 unless a test resizes the
 * input.
 */
#include "tests/ui/WidgetTest.h"

static void ExpectBox(const Ref<Rect>& rect, Vec2 low, Vec2 high, const std::string& what) {
	EXPECT_NEAR(rect->low.x, low.x, 0.01f) << what;
	EXPECT_NEAR(rect->low.y, low.y, 0.01f) << what;
	EXPECT_NEAR(rect->high.x, high.x, 0.01f) << what;
	EXPECT_NEAR(rect->high.y, high.y, 0.01f) << what;
}

TEST_F(WidgetTest, AnchorsPivotSizeAndOffsetPlaceAWidget) {
	// A box reaches from anchorMin * parent + offset - pivot * size to anchorMax * parent + offset
	// + (1 - pivot) * size. For the share of the width, x goes from 0.25 * 1280 + 5 = 325 to 0.75
	// * 1280 + 5 = 965. A negative size leaves an edge: -40 with the pivot in the middle gives 20
	// on each side.
	const struct {
		const char* what;
		Vec2 anchorMin, anchorMax, pivot, size, offset, low, high;
	} cases[] = {
		{"middle", {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {100, 50}, {0, 0}, {590, 335}, {690, 385}},
		{"upper right corner", {1, 1}, {1, 1}, {1, 1}, {100, 50}, {-20, -10}, {1160, 660}, {1260, 710}},
		{"whole with an edge", {0, 0}, {1, 1}, {0.5f, 0.5f}, {-40, -20}, {0, 0}, {20, 10}, {1260, 710}},
		{"along the top", {0, 1}, {1, 1}, {0.5f, 1}, {0, 60}, {0, 0}, {0, 660}, {1280, 720}},
		{"a share of the width", {0.25f, 0}, {0.75f, 0}, {0, 0}, {0, 30}, {5, 0}, {325, 0}, {965, 30}},
	};
	for (const auto& test : cases) {
		const Ref<Rect> rect = Add(top, {}, {});
		rect->anchorMin = test.anchorMin;
		rect->anchorMax = test.anchorMax;
		rect->pivot = test.pivot;
		rect->size = test.size;
		rect->offset = test.offset;
		RunFrames(1);
		ExpectBox(rect, test.low, test.high, test.what);
	}
}

TEST_F(WidgetTest, TheScreenKeepsItsHeightAndNotchesAreRespected) {
	const Ref<Rect> corner = Add(Add(top, {}, {}), {0, 0}, {10, 10});
	corner->Object()->Parent()->Add<SafeArea>();
	// The canvas is 720 high and as wide as the shape of the screen asks, 2560 * 720 / 1440 =
	// 1280, but at least 960 wide: a square screen gets 960 x 960.
	const struct {
		float width, height;
		Vec2 canvas;
	} shapes[] = {{960, 720, {960, 720}}, {2560, 1440, {1280, 720}}, {1680, 720, {1680, 720}}, {720, 720, {960, 960}}};
	for (const auto& shape : shapes) {
		ResizeInput(int(shape.width), int(shape.height));
		RunFrames(1);
		ExpectBox(top, {0, 0}, shape.canvas, "canvas");
	}
	ResizeInput(2560, 1440);
	// Two pixels make one canvas unit here, so the notches take 50 at the left and 20 at the
	// bottom. OnScreen gives the middle of the box in pixels from the top: 55 * 2 = 110 and 1440 -
	// 25 * 2 = 1390.
	SetNotches({100, 0, 100, 40});
	RunFrames(1);
	ExpectBox(corner, {50, 20}, {60, 30}, "corner");
	EXPECT_EQ(corner->OnScreen(), Vec2(110, 1390));
}

TEST_F(WidgetTest, RowsColumnsAndGridsPlaceTheirActiveChildren) {
	const Ref<Rect> rowRect = Add(top, {100, 100}, {400, 60});
	const Ref<Row> row = rowRect->Object()->Add<Row>();
	row->spacing = 10;
	row->insets = {20, 0, 20, 0};
	const Ref<Rect> fixed = Add(rowRect, {}, {50, 60}), off = Add(rowRect, {}, {70, 60}), rest = Add(rowRect, {}, {0, 60});
	off->Object()->Deactivate();
	// Anchors that differ make this child grow. It begins at 120 + 50 + 10 = 180, as the inactive
	// one takes neither width nor spacing, and ends at 500 - 20 = 480.
	rest->anchorMax.x = 1;
	RunFrames(1);
	ExpectBox(fixed, {120, 100}, {170, 160}, "fixed");
	ExpectBox(rest, {180, 100}, {480, 160}, "what grows shares the rest");

	const Ref<Rect> list = Add(top, {600, 700}, {200, 0});
	list->pivot = {0, 1};
	list->Object()->Add<Column>()->fit = 1000;
	list->Find<Column>()->spacing = 5;
	const Ref<Rect> first = Add(list, {}, {200, 40}), second = Add(list, {}, {200, 30});
	RunFrames(1);
	ExpectBox(list, {600, 625}, {800, 700}, "a fitted column is as long as its children");
	ExpectBox(first, {600, 660}, {800, 700}, "from the top");
	ExpectBox(second, {600, 625}, {800, 655}, "down");

	const Ref<Rect> gridRect = Add(top, {0, 0}, {230, 300});
	// Two cells of 100 and a gap of 10 take 210 of the 230, so the third begins a new row, 20
	// below.
	gridRect->Object()->Add<Grid>()->spacing = {10, 20};
	std::vector<Ref<Rect>> cells;
	for (int i = 0; i < 3; i++)
		cells.push_back(Add(gridRect, {}, {}));
	RunFrames(1);
	ExpectBox(cells[1], {110, 200}, {210, 300}, "second cell");
	ExpectBox(cells[2], {0, 80}, {100, 180}, "next row");
}

TEST_F(WidgetTest, TextsWrapShrinkAndFit) {
	const Ref<Rect> rect = Add(top, {100, 100}, {200, 100});
	const Ref<Label> label = rect->Object()->Add<Label>();
	label->text = "Carry the crate to the sell machine";
	label->least = 1;
	RunFrames(1);
	const Vec2 line = label->TextSize();
	EXPECT_GT(line.x, 300);
	EXPECT_LT(line.y, 30);

	label->wrap = true;
	RunFrames(1);
	EXPECT_LE(label->TextSize().x, 200);
	EXPECT_NEAR(label->TextSize().y, 2 * line.y, 1);

	label->wrap = false;
	// Even shrunk, the text is over 300 * 15 / 21 = 214 wide, more than the 200 of the box, so the
	// limit and not the box decides its size.
	label->least = 0.7f;
	RunFrames(1);
	EXPECT_NEAR(label->TextSize().x, line.x * 15 / 21, 1); // texts shrink to 70 % at most, unless they say otherwise

	label->text = "<color=#FFAE00>Carry</color> <b>the</b> crate to the sell machine";
	RunFrames(1);
	EXPECT_NEAR(label->TextSize().x, line.x * 15 / 21, 1); // tags take no room

	rect->Object()->Parent()->Add<Row>();
	label->fit = true;
	RunFrames(1);
	EXPECT_NEAR(rect->Extent().x, line.x + 2, 0.1f);
}

TEST_F(WidgetTest, LabelsShowTheTranslatedText) {
	const Ref<Label> label = Add(top, {}, {300, 50})->Object()->Add<Label>();
	label->text = "Egg";
	RunFrames(1);
	const float before = label->TextSize().x;
	SetTranslator([](const std::string& text) { return text == "Egg" ? std::string("Frühstücksei") : text; });
	RunFrames(1);
	EXPECT_GT(label->TextSize().x, before * 2);
	EXPECT_EQ(label->text, "Egg");
	// The translator isn't bound to this label, so it has to be taken away again before other
	// tests measure texts.
	SetTranslator(nullptr);
	RunFrames(1);
	EXPECT_EQ(label->TextSize().x, before);
}
