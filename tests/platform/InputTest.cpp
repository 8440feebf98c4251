/*
 * Feeds made-up SDL events to the input code and checks what the game sees in the frames that
 * follow. Events gather between frames, and a frame turns them into touches, looking, keys and
 * text. Several tests send more events than one frame can show, which must then be spread over the
 * next frames in order. Others check what is dropped when the focus, the mouse capture or writing
 * changes.
 */
#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/input/Desk.h"

#include <SDL.h>
#include <gtest/gtest.h>

class InputTest : public testing::Test {
protected:
	// The window is 1000 by 500, which the expected positions below build on.
	InputTest() { StartInput(world, 1000, 500); }

	// For a motion, the numbers serve as both the position and the relative movement: a free mouse
	// is tested by the first, a captured one by the second.
	void Mouse(Uint32 type, int x, int y, Uint8 button = SDL_BUTTON_LEFT) {
		SDL_Event event{};
		event.type = type;
		if (type == SDL_MOUSEMOTION) {
			event.motion.x = event.motion.xrel = x;
			event.motion.y = event.motion.yrel = y;
		} else {
			event.button.button = button;
			event.button.x = x;
			event.button.y = y;
		}
		HandleInput(event);
	}
	// SDL gives finger positions as fractions of the window, from 0 to 1.
	void Finger(Uint32 type, SDL_FingerID id, float x, float y) {
		SDL_Event event{};
		event.type = type;
		event.tfinger.fingerId = id;
		event.tfinger.x = x;
		event.tfinger.y = y;
		HandleInput(event);
	}
	void Press(SDL_Scancode code, bool isDown) {
		SDL_Event event{};
		event.type = isDown ? SDL_KEYDOWN : SDL_KEYUP;
		event.key.keysym.scancode = code;
		HandleInput(event);
	}

	World world;
};

TEST_F(InputTest, AQuickTapBeginsInOneFrameAndEndsInTheNext) {
	Mouse(SDL_MOUSEBUTTONDOWN, 10, 20);
	Mouse(SDL_MOUSEBUTTONUP, 12, 20);
	// The second press comes before any frame has shown the first, so it has to wait until the
	// first touch has ended.
	Mouse(SDL_MOUSEBUTTONDOWN, 50, 50);
	world.Frame(0.1);
	ASSERT_EQ(Touches().size(), 1u);
	EXPECT_TRUE(Touches()[0].hasBegun && !Touches()[0].hasEnded);
	world.Frame(0.1);
	ASSERT_EQ(Touches().size(), 1u);
	EXPECT_TRUE(!Touches()[0].hasBegun && Touches()[0].hasEnded);
	// The release at x = 12 also moves the touch, by 12 - 10 = 2.
	EXPECT_EQ(Touches()[0].movement, (Vec2{2, 0}));
	world.Frame(0.1);
	ASSERT_EQ(Touches().size(), 1u);
	EXPECT_TRUE(Touches()[0].hasBegun);
	EXPECT_EQ(Touches()[0].start, (Vec2{50, 50}));
}

TEST_F(InputTest, SeveralFingersKeepTheirNumbers) {
	Finger(SDL_FINGERDOWN, 77, 0.1f, 0.5f);
	Finger(SDL_FINGERDOWN, 78, 0.9f, 0.5f);
	world.Frame(0.1);
	Finger(SDL_FINGERUP, 77, 0.1f, 0.5f);
	Finger(SDL_FINGERMOTION, 78, 0.8f, 0.6f);
	Finger(SDL_FINGERMOTION, 78, 0.7f, 0.6f);
	world.Frame(0.1);
	ASSERT_EQ(Touches().size(), 2u);
	EXPECT_TRUE(Touches()[0].hasEnded);
	EXPECT_EQ(Touches()[1].finger, 1);
	// Both motions add up: from 0.9 to 0.7 of a width of 1000 is -200.
	EXPECT_NEAR(Touches()[1].movement.x, -200, 0.01f);
	Finger(SDL_FINGERDOWN, 79, 0.2f, 0.2f);
	world.Frame(0.1);
	ASSERT_EQ(Touches().size(), 2u);
	// The new finger takes number 0, which the first one gave back, but comes second in the list.
	// A number is therefore not an index.
	EXPECT_EQ(Touches()[1].finger, 0);
	// Movement covers one frame, so a finger that rests has none.
	EXPECT_EQ(Touches()[0].movement, Vec2());
}

TEST_F(InputTest, ACapturedMouseLooksAndPressesInTheMiddle) {
	// The right button captures the mouse.
	Mouse(SDL_MOUSEBUTTONDOWN, 10, 10, SDL_BUTTON_RIGHT);
	ASSERT_TRUE(IsMouseCaptured());
	Mouse(SDL_MOUSEMOTION, 5, -3);
	Mouse(SDL_MOUSEMOTION, 5, 0);
	Mouse(SDL_MOUSEBUTTONDOWN, 10, 10);
	world.Frame(0.1);
	// The two motions add up to 10 and -3. They are scaled by the window's height over 720, so 10
	// becomes about 6.9 in this window.
	EXPECT_NEAR(LookInput().x / ScreenSize().y, 10 / 720.f, 1e-5f); // the view turns equally far in a window of any size
	EXPECT_NEAR(LookInput().y / ScreenSize().y, -3 / 720.f, 1e-5f);
	ASSERT_EQ(Touches().size(), 1u);
	// A captured mouse has no place of its own, so the press lands in the middle of the window,
	// whatever the event says.
	EXPECT_EQ(Touches()[0].position, (Vec2{500, 250}));
	CaptureMouse(false);
	world.Frame(0.1);
	EXPECT_TRUE(Touches()[0].hasEnded);
	EXPECT_EQ(LookInput(), Vec2());

	CaptureMouse(true);
	Mouse(SDL_MOUSEMOTION, 5, 0);
	// Losing the focus also drops the movement that was gathered before it.
	FocusInput(false);
	world.Frame(0); // a frame without time, as when the window is resized
	Mouse(SDL_MOUSEMOTION, 400, 0); // the player moves the mouse in another window
	world.Frame(0);
	EXPECT_EQ(LookInput(), Vec2());
	FocusInput(true);
	Mouse(SDL_MOUSEMOTION, 400, 0); // the mouse returns from the other window
	world.Frame(0.1);
	EXPECT_EQ(LookInput(), Vec2());
	// Just the first motion after the return is skipped; this one counts again.
	Mouse(SDL_MOUSEMOTION, 5, 0);
	world.Frame(0.1);
	EXPECT_GT(LookInput().x, 0);
}

TEST_F(InputTest, TheMouseButtonIsReleasedWhenTheWindowLosesTheFocus) {
	Mouse(SDL_MOUSEBUTTONDOWN, 10, 20);
	world.Frame(0.1);
	FocusInput(false); // the player releases the button in another window
	// No release event arrives here, so losing the focus has to end the touch by itself.
	FocusInput(true);
	Mouse(SDL_MOUSEMOTION, 400, 20);
	world.Frame(0.1);
	ASSERT_EQ(Touches().size(), 1u);
	EXPECT_TRUE(Touches()[0].hasEnded);
	// The jump from 10 to 400 must not count as dragging.
	EXPECT_EQ(Touches()[0].movement, Vec2());
	world.Frame(0.1);
	EXPECT_TRUE(Touches().empty());
}

TEST_F(InputTest, AKeyIsHeldUntilNothingHoldsItAnyMore) {
	Press(SDL_SCANCODE_W, true);
	// Forward is now held twice, by the keyboard and by this call, and stays held until both let
	// go.
	HoldKey(Key::Forward, true);
	HoldKey(Key::Right, true);
	world.Frame(0.1);
	EXPECT_TRUE(WasPressed(Key::Forward));
	// Walking at an angle is no faster: both parts are 1 / √2, so the length stays 1.
	EXPECT_NEAR(MoveKeys().x, 0.7071f, 0.001f);
	EXPECT_NEAR(MoveKeys().y, 0.7071f, 0.001f);
	Press(SDL_SCANCODE_W, false);
	world.Frame(0.1);
	EXPECT_TRUE(IsHeld(Key::Forward) && !WasPressed(Key::Forward) && !WasReleased(Key::Forward));
	HoldKey(Key::Forward, false);
	world.Frame(0.1);
	EXPECT_TRUE(!IsHeld(Key::Forward) && WasReleased(Key::Forward));
}

TEST_F(InputTest, AKeyThatIsPressedAgainAtOnceCountsTwice) {
	Press(SDL_SCANCODE_5, true);
	world.Frame(0.1);
	// If a frame looked just at the latest state, the key would seem held all along. So the
	// release shows in one frame and the new press in the next.
	Press(SDL_SCANCODE_5, false);
	Press(SDL_SCANCODE_5, true);
	world.Frame(0.1);
	EXPECT_TRUE(WasReleased(Key::Digit5) && !WasPressed(Key::Digit5));
	world.Frame(0.1);
	EXPECT_TRUE(WasPressed(Key::Digit5) && !WasReleased(Key::Digit5));
}

TEST_F(InputTest, QuickTypingKeepsItsOrder) {
	// All eight events arrive before the first frame.
	for (const SDL_Scancode code : {SDL_SCANCODE_8, SDL_SCANCODE_1, SDL_SCANCODE_1, SDL_SCANCODE_BACKSPACE}) {
		Press(code, true);
		Press(code, false);
	}
	for (const Key key : {Key::Digit8, Key::Digit1, Key::Digit1, Key::Erase}) {
		// Each frame takes one key, with its press and release together. The digit typed twice
		// needs two frames, or one of its presses would be lost.
		world.Frame(0.1);
		for (const Key other : {Key::Digit8, Key::Digit1, Key::Erase})
			EXPECT_EQ(WasPressed(other), other == key);
		EXPECT_TRUE(WasReleased(key));
	}
}

TEST_F(InputTest, AGamepadWalksLooksAndPresses) {
	const auto push = [](Uint8 axis, int value) {
		SDL_Event event{};
		event.type = SDL_CONTROLLERAXISMOTION;
		event.caxis.axis = axis;
		event.caxis.value = Sint16(value);
		HandleInput(event);
	};
	// SDL counts a stick pushed up as negative, while walking forward is positive y.
	push(SDL_CONTROLLER_AXIS_LEFTY, -32768);
	push(SDL_CONTROLLER_AXIS_RIGHTX, 32767);
	SDL_Event button{};
	button.type = SDL_CONTROLLERBUTTONDOWN;
	button.cbutton.button = SDL_CONTROLLER_BUTTON_A;
	HandleInput(button);
	world.Frame(0.1);
	EXPECT_EQ(MoveKeys(), (Vec2{0, 1}));
	EXPECT_GT(LookInput().x, 10);
	EXPECT_EQ(LookInput().y, 0);
	EXPECT_TRUE(WasPressed(Key::Interact));
	// 3000 of 32767 is about 9 percent of the way, which must count as no push at all.
	push(SDL_CONTROLLER_AXIS_LEFTY, -3000); // a stick never rests exactly in the middle
	push(SDL_CONTROLLER_AXIS_RIGHTX, 3000);
	world.Frame(0.1);
	EXPECT_EQ(MoveKeys(), Vec2());
	EXPECT_EQ(LookInput(), Vec2());
}

TEST_F(InputTest, WritingDoesNotWalk) {
	Press(SDL_SCANCODE_W, true);
	StartWriting();
	// Starting to write lets go of held keys at once, without waiting for a frame.
	EXPECT_FALSE(IsHeld(Key::Forward));
	// The event is zeroed, so the single letter set below is followed by a zero that ends the
	// text.
	SDL_Event typed{};
	typed.type = SDL_TEXTINPUT;
	typed.text.text[0] = 'w';
	HandleInput(typed); // repeated, since the player still holds the key
	Press(SDL_SCANCODE_S, true);
	typed.text.text[0] = 's';
	HandleInput(typed);
	Press(SDL_SCANCODE_BACKSPACE, true);
	world.Frame(0.1);
	EXPECT_FALSE(IsHeld(Key::Back));
	// The w is left out because its key was already down when writing began. Backspace comes as a
	// key and not as text, and is added in its place as \b.
	EXPECT_EQ(WrittenText(), "s\b");
	EndWriting();
	world.Frame(0.1);
	// Text is handed out for one frame.
	EXPECT_EQ(WrittenText(), "");
}
