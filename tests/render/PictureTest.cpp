/*
 * Checks the renderer by its result: the tests place plainly coloured blocks, draw frames and read
 * single pixels back. Expectations are mostly a letter for the colour at a spot, so small changes
 * of the light don't upset them. The pixels are a copy from the last Draw, so a test changes the
 * scene, draws and then looks. ScreenTest lays widgets over the same fixture; its rects count from
 * the lower left corner, while Seen counts from the upper left one.
 */
#include "tests/render/RenderTest.h"

#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/render/Frame.h"
#include "engine/render/Ground.h"
#include "engine/render/Pictures.h"
#include "engine/ui/Widgets.h"

// Shares of the picture's width and height. A block at x = 1.5 and z = 4 covers `left` and one at
// x = -1.5 covers `right`, because -x lies to the right.
constexpr Vec2 middle{0.5f, 0.5f}, left{0.25f, 0.5f}, right{0.75f, 0.5f};

TEST_F(RenderTest, ThingsAppearWhereTheyAre) {
	const Ref<Model> red = Show("redBlock", {1.5f, 0, 4}), green = Show("greenBlock", {-1.5f, 0, 4});
	Draw();
	EXPECT_EQ(Seen(left), 'r');
	EXPECT_EQ(Seen(right), 'g');
	EXPECT_EQ(Seen(middle), '-');

	red->Object()->SetPosition({0, 0, 4});
	green->Object()->Deactivate();
	Draw();
	EXPECT_EQ(Seen(middle), 'r');
	EXPECT_EQ(Seen(right), '-');

	green->Object()->Activate();
	green->Object()->SetPosition({0, 0, 3}); // in front
	// Made and destroyed before a frame passes, so it must leave no trace at `left`.
	Destroy(Show("redBlock", {1.5f, 0, 4})->Object());
	Draw(2);
	EXPECT_EQ(Seen(middle), 'g');
	EXPECT_EQ(Seen(left), '-');
}

// Sends a point through ScreenRay and back through ToScreen. Points are pixels here, so {160, 90}
// is the centre of the 320 x 180 picture. The camera is moved and turned first, since at the
// origin a forgotten offset or rotation would go unnoticed.
TEST_F(RenderTest, PointsOfTheScreenLeadIntoTheWorldAndBack) {
	camera->Object()->SetPosition({3, 2, -1});
	camera->Object()->SetRotation(Quat::FromAngles({20, 130, 0}));
	for (const Vec2 point : {Vec2{160, 90}, Vec2{10, 20}, Vec2{300, 170}}) {
		Vec3 from, direction;
		camera->ScreenRay(point, from, direction);
		Vec2 back;
		ASSERT_TRUE(camera->ToScreen(from + direction * 7, back));
		EXPECT_NEAR(back.x, point.x, 0.1f);
		EXPECT_NEAR(back.y, point.y, 0.1f);
		// The same distance backwards along the ray lies behind the camera, where there is no
		// point on the screen to return.
		EXPECT_FALSE(camera->ToScreen(from - direction * 7, back));
	}
}

TEST_F(RenderTest, TheEnabledCameraWithTheHighestPriorityCounts) {
	Show("redBlock", {0, 0, 4});
	Show("greenBlock", {0, 0, -4});
	const Ref<Camera> other = NewObject("Other")->Add<Camera>();
	// Half a turn about y makes this camera look along -z at the green block, while the fixture's
	// camera keeps looking at the red one. The colour therefore tells which of the two was used.
	other->Object()->SetRotation(Quat::FromAngles({0, 180, 0}));
	other->priority = 1;
	Draw();
	EXPECT_EQ(Seen(middle), 'g');
	other->Disable();
	Draw();
	EXPECT_EQ(Seen(middle), 'r');
}

TEST_F(RenderTest, ACameraSeesAsFarAndAsWideAsItSays) {
	Show("redBlock", {0, 0, 20});
	camera->fieldOfView = 10;
	Draw();
	EXPECT_EQ(Seen(middle), 'r');
	// The block's near face is 19.5 away, so a far distance of 15 ends in front of it.
	camera->farDistance = 15;
	Draw();
	EXPECT_EQ(Seen(middle), '-');
	camera->farDistance = 300;
	EXPECT_EQ(Seen({0.6f, 0.5f}), '-');
	// The face is 1 wide and 19.5 away, which is an angle of about 2.9 degrees. It nearly fills a
	// view of 3 degrees and so reaches well past 0.6.
	camera->fieldOfView = 3;
	Draw();
	EXPECT_EQ(Seen({0.6f, 0.5f}), 'r');
}

TEST_F(RenderTest, LinesAndBillboardsFollowTheCamera) {
	StartAnimation(world);
	const Ref<LineDrawer> line = NewObject("Way")->Add<LineDrawer>();
	line->colour = {0, 0.8f, 0};
	line->width = 1;
	line->arrow = 0.7f;
	// The line runs away from the camera one unit below it, so it shows in the lower half of the
	// picture.
	line->points = {{0, -1, 2}, {0, -1, 12}};
	Draw();
	EXPECT_EQ(Seen({0.5f, 0.75f}), 'g');
	EXPECT_EQ(Seen({0.2f, 0.75f}), '-');
	line->Disable();
	Draw();
	EXPECT_EQ(Seen({0.5f, 0.75f}), '-');

	const Ref<SceneObject> sign = NewObject("Sign");
	sign->Add<Billboard>();
	sign->SetPosition({3, 0, 0});
	Draw();
	// From the sign at {3, 0, 0} the camera at the origin lies towards -x, and that is where its
	// forward axis has to point.
	EXPECT_LT(Distance(sign->Rotation().Forward(), {-1, 0, 0}), 0.01f);
	camera->Object()->SetPosition({3, 5, 4}); // the billboard turns to the camera, but stays upright
	Draw();
	// The way from the sign to the camera is {0, 5, 4}. Without its height it is {0, 0, 4}, which
	// gives the direction {0, 0, 1}.
	EXPECT_LT(Distance(sign->Rotation().Forward(), {0, 0, 1}), 0.01f);
}

TEST_F(RenderTest, ASceneChangesItsLight) {
	// The fixture already has a Look. The new one has to win while it is enabled and give way once
	// it is disabled.
	const Ref<Look> night = NewObject("Night")->Add<Look>();
	night->clouds = 0;
	night->skyLow = night->skyHigh = {0.02f, 0.02f, 0.1f};
	night->fogColour = {0.02f, 0.02f, 0.1f};
	Draw();
	EXPECT_LT(At({0.5f, 0.1f}).g, 0.3f);
	night->Disable();
	Draw();
	EXPECT_GT(At({0.5f, 0.1f}).g, 0.4f);
}

TEST_F(RenderTest, GlowingThingsNeedNoLight) {
	const Ref<Look> dark = NewObject("Dark")->Add<Look>();
	dark->sunStrength = dark->ambientStrength = 0;
	const Ref<Model> lamp = Show("greenBlock", {0, 0, 3});
	Draw();
	EXPECT_LT(At(middle).r, 0.2f);
	// The block itself is green, so red in the middle can come only from the emission.
	lamp->OwnMaterial()->emission = {0.9f, 0, 0};
	Draw();
	EXPECT_EQ(Seen(middle), 'r');
}

// ---- widgets over the world

class ScreenTest : public RenderTest {
protected:
	// Runs after the constructor of RenderTest, so the world and its renderer exist already. Input
	// gets the size of the picture, and `top` spans all of it as the canvas for the widgets.
	ScreenTest() {
		StartInput(world, width, height);
		StartWidgets(world);
		top = Add(none, {0, 0}, {1, 1});
		top->Object()->Add<Canvas>();
	}
	// Runs before the destructor of RenderTest, so the widgets end while rendering is still up.
	~ScreenTest() override { EndWidgets(); }

	// `low` and `high` are shares of the parent's size, from its lower left corner.
	static Ref<Rect> Add(Ref<Rect> parent, Vec2 low, Vec2 high) {
		const Ref<Rect> rect = NewObject("widget", parent ? parent->Object() : none)->Add<Rect>();
		rect->anchorMin = low;
		rect->anchorMax = high;
		// The size is added to the span between the anchors. Zero makes the rect exactly that
		// span; a rect with equal anchors gets its extent from the size alone.
		rect->size = {};
		return rect;
	}
	static Ref<Panel> AddPlate(Ref<Rect> parent, Vec2 low, Vec2 high, Colour colour) {
		const Ref<Panel> panel = Add(parent, low, high)->Object()->Add<Panel>();
		panel->colour = colour;
		return panel;
	}
	Ref<Rect> top;
};

constexpr Colour red{0.9f, 0, 0}, green{0, 0.8f, 0};

TEST_F(ScreenTest, LaterWidgetsLieAboveAndMasksCutTheirChildren) {
	Show("greenBlock", {0, 0, 1.5f}); // widgets cover the world
	const Ref<Rect> window = Add(top, {0, 0}, {0.5f, 1});
	window->Object()->Add<Mask>();
	// Twice as wide as its window, so without the mask it would cover the whole screen. The mask
	// cuts it at 0.5, between the two points tested below.
	AddPlate(window, {0, 0}, {2, 1}, red);
	Draw();
	EXPECT_EQ(Seen({0.45f, 0.5f}), 'r');
	EXPECT_EQ(Seen({0.55f, 0.5f}), 'g');
	const Ref<Panel> last = AddPlate(top, {0, 0}, {1, 1}, green);
	Draw();
	EXPECT_EQ(Seen({0.45f, 0.5f}), 'g');
	// Order 0 puts the panel before `window` among the children of `top`, so the window is drawn
	// over it again.
	last->Object()->SetOrder(0);
	Draw();
	EXPECT_EQ(Seen({0.45f, 0.5f}), 'r');
	// The opacity of the window also applies to the plate inside it, so the green panel behind
	// shows through.
	window->Object()->Add<Fade>()->opacity = 0;
	Draw();
	EXPECT_EQ(Seen({0.45f, 0.5f}), 'g');
}

TEST_F(ScreenTest, AHoleShowsWhatLiesBelowTheShade) {
	AddPlate(top, {0, 0}, {1, 1}, green);
	const Ref<Panel> shade = AddPlate(top, {0, 0}, {1, 1}, red);
	// The hole is a sibling of the shade and not its child. The shade remains outside the hole's
	// rect, which covers 0.6 to 0.9 of the width: `left` stays red, and at `right` the green plate
	// below appears.
	shade->Object()->Add<Mask>()->outside = true;
	const Ref<Mask> hole = Add(top, {0.6f, 0.2f}, {0.9f, 0.8f})->Object()->Add<Mask>();
	hole->cutOut = true;
	hole->radius = 0;
	Draw();
	EXPECT_EQ(Seen(left), 'r');
	EXPECT_EQ(Seen(right), 'g');
}

TEST_F(ScreenTest, ABoardInTheWorldShowsBeforeItsWall) {
	Show("redBlock", {0, 0, 4});
	// The front of the red block is at z = 3.5. The board is tried 0.05 before and 0.05 behind it,
	// so it has to obey the depth of the world although it is a widget.
	const Ref<Panel> board = AddPlate(none, {0, 0}, {0, 0}, green);
	board->Find<Rect>()->size = {100, 100};
	board->Object()->Add<Canvas>()->isInWorld = true;
	const Ref<Model> held = Show("redBlock", {9, 0, 0}); // out of sight
	// Hands are drawn in front of walls, so the board is tried with and without something in them.
	// That must not change how it is hidden.
	for (const bool isInHands : {false, true}) {
		held->isInHands = isInHands;
		board->Object()->SetPosition({0, 0, 3.45f});
		Draw(2);
		EXPECT_EQ(Seen(middle), 'g') << isInHands;
		board->Object()->SetPosition({0, 0, 3.55f});
		Draw();
		EXPECT_EQ(Seen(middle), 'r') << isInHands;
	}
}

TEST_F(RenderTest, AnOutlineSurroundsTheHighlightedThing) {
	const Ref<Model> red = Show("redBlock", {0, 0, 4});
	Show("greenBlock", {2, 0, 4});
	// Counts the pale yellow pixels of the outline, stepping over four bytes for each pixel. The
	// limits on red and green together exclude both blocks.
	const auto countLit = [&] {
		int count = 0;
		for (std::size_t i = 0; i < pixels.size(); i += 4)
			count += pixels[i] > 235 && pixels[i + 1] > 220 && pixels[i + 2] < 190;
		return count;
	};
	Draw();
	EXPECT_EQ(countLit(), 0);

	Highlight(red->Object(), true);
	red->Object()->Find<Outline>()->width = 12;
	Draw();
	const int around = countLit();
	EXPECT_GT(around, 100);
	EXPECT_EQ(Seen(middle), 'r'); // the outline doesn't cover the thing

	Highlight(red->Object(), false);
	// A highlight of nothing has to be accepted and must light nothing.
	Highlight(none, true);
	Draw();
	EXPECT_EQ(countLit(), 0);
}

TEST_F(RenderTest, ModelsReplaceCopyAndCoverTheirMaterials) {
	const Ref<Model> one = Show("redBlock", {1.5f, 0, 4}), other = Show("redBlock", {-1.5f, 0, 4});
	const Ref<Material> blue = Material::Named("blue");
	ASSERT_TRUE(blue);
	EXPECT_FALSE(Material::Named("no such one"));
	one->SetMaterial(0, blue);
	// The two ways to set a material, by slot and as a list, have to give the same picture.
	other->SetMaterials({blue});
	const std::vector<Ref<Material>> before = one->Materials();
	Draw();
	EXPECT_EQ(Seen(left), 'b');
	EXPECT_EQ(Seen(right), 'b');

	other->OwnMaterial()->colour = {0, 0.7f, 0.1f}; // changes only its own copy
	Draw();
	EXPECT_EQ(Seen(left), 'b');
	EXPECT_EQ(Seen(right), 'g');

	// By now the shared material of `other` is its own green copy, so this copy is green too. The
	// cover hides the blue material of `one` until it is taken away with none.
	const Ref<Material> green = Material::Copy(other->SharedMaterial());
	one->CoverWith(green);
	Draw();
	EXPECT_EQ(Seen(left), 'g');
	one->CoverWith(none);
	one->SetMaterials(before);
	Draw();
	EXPECT_EQ(Seen(left), 'b');
	// An empty entry gives the slot back to the model, which is red by itself.
	one->SetMaterials({none});
	Draw();
	EXPECT_EQ(Seen(left), 'r');
}

TEST_F(RenderTest, ASlotTakesItsOwnMaterial) {
	const Ref<Model> both = Show("twoSlots", {0, 0, 3});
	EXPECT_EQ(both->SlotCount(), 2);
	both->SetMaterial(1, Material::Named("blue"));
	Draw();
	// The box of slot 1 stands at x = 0.5 and so on the left; the one at x = -0.5 keeps its red.
	EXPECT_EQ(Seen({0.4f, 0.5f}), 'b');
	EXPECT_EQ(Seen({0.6f, 0.5f}), 'r');
}

TEST_F(RenderTest, PixelsOfATextureShowOnTheModel) {
	const Ref<Texture> texture = Texture::Make(6, 4, {1, 1, 1});
	// Columns run from 0 to 5, so 6 is outside. Reading there gives transparent black, and writing
	// outside, as in the next line, must do no harm.
	EXPECT_EQ(texture->Pixel(6, 0), (Colour{0, 0, 0, 0}));
	texture->SetPixel(-1, 9, {});
	const Ref<Model> block = Show("redBlock", {0, 0, 2});
	block->OwnMaterial()->texture = texture;
	Draw();
	EXPECT_EQ(Seen(middle), 'r');
	for (int y = 0; y < 4; y++)
		for (int x = 0; x < 6; x++)
			texture->SetPixel(x, y, {0, 0, 0});
	// The pixels are changed one by one and handed over once, before the frame that has to show
	// them. The texture tints the block: white left it red, black makes it dark.
	texture->Upload();
	Draw();
	EXPECT_LT(At(middle).r, 0.4f);
}

// The outline of the lamp shade begins at its rim, so that nothing but the engine closes it below.
TEST_F(RenderTest, ALampShadeIsClosedBelow) {
	Show("lampShade", {0, 0, 3})->Object()->SetRotation(Quat::FromAngles({90, 0, 0}));
	Draw();
	EXPECT_EQ(Seen(middle), 'r');
	Show("lampShade", {0, 0, 3})->Object()->SetRotation(Quat::FromAngles({-90, 0, 0}));
	Draw();
	EXPECT_EQ(Seen(middle), 'r');
}

TEST_F(RenderTest, HandsStayInFrontOfWalls) {
	// The wall's front is at z = 0.7 and so nearer than the held block. Only the mark as hands
	// brings the block before it, and a camera that shows no hands leaves it out.
	const Ref<Model> held = Show("greenBlock", {0, 0, 2}, camera->Object());
	Show("redBlock", {0, 0, 1.2f});
	Draw();
	EXPECT_EQ(Seen(middle), 'r');
	held->isInHands = true;
	Draw();
	EXPECT_EQ(Seen(middle), 'g');
	camera->showsHands = false;
	Draw();
	EXPECT_EQ(Seen(middle), 'r');
}

TEST_F(RenderTest, HandsKeepTheirColourInARoom) {
	Show("redBlock", {0, 0, 2}, camera->Object())->isInHands = true;
	Draw();
	const Colour outside = At(middle);
	// The hall is a room around the camera. The colour may differ from that outside by 0.03, about
	// 8 of 255 steps.
	Show("hall", {0, 0, 0});
	Draw();
	const Colour inside = At(middle);
	EXPECT_NEAR(inside.r, outside.r, 0.03f);
	EXPECT_NEAR(inside.g, outside.g, 0.03f);
	EXPECT_NEAR(inside.b, outside.b, 0.03f);
}

TEST_F(RenderTest, ACharacterCloseToTheCameraVanishesWithItsOutlineAndWhatItHolds) {
	StartAnimation(world);
	const Ref<SceneObject> person = Show("somebody", {0, 0, 1})->Object();
	Show("greenBlock", {0, 0, 1.9f}, person)->Object()->SetLocalScale({0.2f, 0.2f, 0.2f});
	person->Add<ClipPlayer>()->Play("idle");
	Draw(2);
	EXPECT_EQ(Seen(middle), 'r');
	person->SetPosition({0, 0, 0.3f});
	Draw(2);
	EXPECT_EQ(Seen(middle), '-');
	// The picture without the outline. The comparison below covers each byte, so a single pixel of
	// the outline would fail it.
	const std::vector<unsigned char> empty = pixels;
	Highlight(person, true);
	Draw(2);
	EXPECT_TRUE(pixels == empty);
}

// The shadows of resting things are drawn only once, so each change of a thing has to reach them.
TEST_F(RenderTest, ShadowsFollowWhatStandsStillAndWhatMoves) {
	const Ref<Ground> ground = NewObject("Ground")->Add<Ground>();
	ground->pixels = 256;
	ground->tufts = 0;
	camera->Object()->SetPosition({0, 12, 0});
	camera->Object()->SetRotation(Quat::FromAngles({90, 0, 0})); // straight down, z is up in the picture
	const Ref<Look> look = Scene()->FindBelow<Look>();
	// The light falls at 45 degrees towards +x. From a height of 2.5 the shadow lands 2.5 farther
	// on, at x = 1 + 2.5 = 3.5. Moving the block to z = 3 moves the shadow from `shaded` to
	// `sunny`.
	look->sunFrom = {-1, 1, 0};
	const Ref<Model> block = Show("redBlock", {1, 2.5f, 0});
	Vec2 shaded, sunny;
	ASSERT_TRUE(camera->ToScreen({3.5f, 0, 0}, shaded));
	ASSERT_TRUE(camera->ToScreen({3.5f, 0, 3}, sunny));
	// ToScreen gives pixels but At wants shares, hence the division.
	const auto isDark = [&](Vec2 point) { return At({point.x / width, point.y / height}).g < 0.55f; };

	for (const bool isStill : {false, true}) {
		block->isStill = isStill;
		// After one frame the block has only just moved. After 40 it has rested for a while, and
		// the next move has to replace a shadow that was already settled.
		for (const int frames : {1, 40}) { // moving, then resting
			block->Object()->SetPosition({1, 2.5f, 0});
			Draw(frames);
			EXPECT_TRUE(isDark(shaded)) << isStill << frames;
			EXPECT_FALSE(isDark(sunny));
			block->Object()->SetPosition({1, 2.5f, 3});
			Draw(frames);
			EXPECT_FALSE(isDark(shaded)) << isStill << frames;
			EXPECT_TRUE(isDark(sunny));
		}
	}
	// The shadow last lay on `sunny`, so that point has to become bright again.
	block->Object()->Deactivate();
	Draw();
	EXPECT_FALSE(isDark(sunny));
}

// The sun's rays run almost along the wall, so that each step in the edge of the shadow would be stretched to a long tooth.
TEST_F(RenderTest, ARoofCastsAStraightShadowOnItsWall) {
	// The roof's lower front edge is at y = 1.2 and 0.4 before the wall. A ray crosses 0.4 in z
	// while it falls 1.2, so the shadow should end near y = 0, the middle of the picture.
	Scene()->FindBelow<Look>()->sunFrom = {-0.5f, 0.6f, -0.2f};
	Show("redBlock", {0, 0, 4})->Object()->SetLocalScale({9, 9, 1});
	Show("greenBlock", {0, 1.3f, 3.3f})->Object()->SetLocalScale({9, 0.2f, 0.4f});
	Draw(2);
	// Goes down from 0.4 pixel by pixel until the wall is lit, and returns the row. A missing
	// shadow gives 72 and an endless one about 180; the limits below, 75.6 and 162, reject both.
	const auto edgeAt = [&](float x) {
		float y = 0.4f;
		while (y < 1 && At({x, y}).r < 0.7f)
			y += 1.f / height;
		return y * height;
	};
	const float edge = edgeAt(0.5f);
	EXPECT_GT(edge, 0.42f * height);
	EXPECT_LT(edge, 0.9f * height);
	for (float x = 0.35f; x < 0.65f; x += 1.f / width)
		EXPECT_NEAR(edgeAt(x), edge, 1.1f) << x;
}

// The shapes have no object in the world, so whoever wants to see them longer has to add them
// again for each frame.
TEST_F(RenderTest, AddedShapesAreDrawnForOneFrameOnly) {
	ShowPieces("redBlock", {{{1, 0, 4}, {}, 1, {}}});
	ShowTriangles({{-3, -1, 4}, {-1, -1, 4}, {-2, 2, 4}}, {0, 0.8f, 0});
	Draw();
	EXPECT_EQ(Seen({0.34f, 0.5f}), 'r');
	EXPECT_EQ(Seen(right), 'g');
	Draw();
	EXPECT_EQ(Seen({0.34f, 0.5f}), '-');
	EXPECT_EQ(Seen(right), '-');
}

TEST_F(RenderTest, PicturesForWidgetsAreReadyAfterTwoFrames) {
	// The first request finds nothing yet, but it makes the picture get drawn in the following
	// frames. An unknown name stays without a picture even then.
	EXPECT_FALSE(FindPicture("redBlock", 100));
	EXPECT_FALSE(FindPicture("no such one", 100));
	glActiveTexture(GL_TEXTURE1); // the result must not depend on the state that earlier drawing left
	glBindTexture(GL_TEXTURE_2D, 0);
	glActiveTexture(GL_TEXTURE0);
	Draw(2);
	const Picture picture = FindPicture("redBlock", 100);
	ASSERT_TRUE(picture);
	EXPECT_FALSE(FindPicture("no such one", 100));

	GLuint frame;
	glGenFramebuffers(1, &frame);
	glBindFramebuffer(GL_FRAMEBUFFER, frame);
	glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture.texture, 0);
	const auto pixelAt = [&](float x, float y) {
		// Has to match the side of the texture that holds the pictures. `low` and `high` are
		// shares of it: from 0.25 to 0.5, an x of 0.5 would be pixel 0.375 * 2048 = 768.
		GLint size = 2048;
		unsigned char pixel[4];
		glReadPixels(int(std::lerp(picture.low.x, picture.high.x, x) * float(size)), int(std::lerp(picture.low.y, picture.high.y, y) * float(size)), 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
		return Colour{float(pixel[0]) / 255, float(pixel[1]) / 255, float(pixel[2]) / 255, float(pixel[3]) / 255};
	};
	EXPECT_GT(pixelAt(0.5f, 0.6f).r, 0.6f);
	EXPECT_GT(pixelAt(0.5f, 0.6f).a, 0.95f);
	// The corner beside the block has to stay fully transparent, so that a widget shows no box
	// around the thing.
	EXPECT_EQ(pixelAt(0.01f, 0.01f).a, 0);
	// Deleting a bound framebuffer binds the default one again, so nothing has to be restored.
	glDeleteFramebuffers(1, &frame);
}

TEST_F(RenderTest, DrawingLeavesTheDefaultsOfOpenGl) {
	// The outline adds its own steps to the drawing, so their state is checked as well. The GL
	// context is shared by the tests of the process, and leftovers would reach the next one.
	Highlight(Show("redBlock", {0, 0, 4})->Object(), true);
	Draw();
	for (const GLenum state : {GL_DEPTH_TEST, GL_CULL_FACE, GL_BLEND, GL_STENCIL_TEST, GL_SCISSOR_TEST})
		EXPECT_FALSE(glIsEnabled(state)) << state;
	GLint program, viewport[4];
	glGetIntegerv(GL_CURRENT_PROGRAM, &program);
	glGetIntegerv(GL_VIEWPORT, viewport);
	EXPECT_EQ(program, 0);
	EXPECT_EQ(viewport[2], width);
	EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
}
