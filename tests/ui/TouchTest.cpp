/*
 * Sends simulated fingers, keys, mouse events and typed text to widgets and checks how they react.
 * Tests place widgets below the fixture's top with y running upwards, and onScreen turns such
 * points into those of the display, where y runs down from 720. Listener is the probe: on a widget
 * it counts the pointer's calls, and as a subscriber or the target of a command it counts presses.
 * Widgets added later lie above earlier ones, and the frames run between inputs matter, because
 * they decide what falls into one frame and what counts as a double tap.
 */
#include "engine/core/Register.h"
#include "engine/input/Desk.h"
#include "engine/ui/Fingers.h"
#include "tests/ui/WidgetTest.h"

#include <SDL.h>

// Counts the calls that it gets from touches, buttons and commands.
class Listener : public Behaviour, public PointerListener {
public:
	int downs = 0, clicks = 0, drags = 0, ends = 0;
	void OnPointerDown(const Pointer&) override { downs++; }
	void OnPointerClick(const Pointer&) override { clicks++; }
	void OnDragBegin(const Pointer&) override { drags++; }
	void OnDrag(const Pointer& pointer) override {
		last = pointer;
		// The sum of all steps, which a test can compare with the whole path of the finger,
		// however many frames it took.
		way = way + pointer.movement;
	}
	void OnDragEnd(const Pointer&) override { ends++; }

	Pointer last{};
	Vec2 way;
	void Fail() { throw std::runtime_error("out of order"); }

	int presses = 0;
	std::string FIELD(heard);
	// Called by name from a Command. If the command has no argument of its own, an Input passes
	// its text, which is how the test of the Input learns what was submitted.
	void OPERATION(OnPressed)(std::string value) {
		presses++;
		heard = value;
	}
	void Count() { presses++; }
	void OPERATION(Break)() { Fail(); }
};
REGISTER(Listener)

static constexpr Vec2 onScreen(Vec2 point) { return {point.x, 720 - point.y}; }

TEST_F(WidgetTest, AButtonIsPressedByAWholeTap) {
	const Ref<Rect> rect = Add(top, {100, 100}, {200, 60});
	const Ref<Button> button = rect->Object()->Add<Button>();
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	// A whole tap counts three times: once for each command and once for Count. The second command
	// brings its own argument, so heard ends as 7 and not as the button's value.
	button->press = {Command("Listener.OnPressed"), Command("Listener.OnPressed(7)")};
	button->value = "3";
	button->onPress.Subscribe({listener, &Listener::Count});
	RunFrames(1);

	Tap(onScreen({150, 130}));
	EXPECT_EQ(listener->presses, 3);
	EXPECT_EQ(listener->heard, "7");
	Drag(onScreen({150, 130}), onScreen({150, 300})); // lifted beside the button
	Drag(onScreen({150, 300}), onScreen({150, 130})); // began beside the button
	EXPECT_EQ(listener->presses, 3);
	for (const int finger : {0, 1}) // a broad thumb, reported as two fingers
		PressFinger(finger, onScreen({150, 130}));
	RunFrames(1);
	for (const int finger : {0, 1})
		LiftFinger(finger);
	RunFrames(1);
	// Both fingers together make one tap, which adds 3. Two separate taps would have led to 9.
	EXPECT_EQ(listener->presses, 6);
	button->isUsable = false;
	Tap(onScreen({150, 130}));
	EXPECT_EQ(listener->presses, 6);

	button->isUsable = true;
	SDL_Event mouse{};
	mouse.type = SDL_MOUSEBUTTONDOWN;
	mouse.button.button = SDL_BUTTON_LEFT;
	mouse.button.x = 150;
	// SDL counts y from the top, so 590 is 720 - 130, the same point that the taps above touch.
	mouse.button.y = 590;
	HandleInput(mouse);
	RunFrames(1);
	FocusInput(false); // the window loses the focus while the mouse is held
	FocusInput(true);
	RunFrames(2);
	EXPECT_EQ(listener->presses, 6);
}

TEST_F(WidgetTest, ADoubleTapDoesNotPressWhatTheFirstTapUncovered) {
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	const auto addButton = [&](const char* name, float x = 100) {
		const Ref<Rect> rect = Add(top, {x, 100}, {200, 60});
		rect->Object()->name = name;
		const Ref<Button> button = rect->Object()->Add<Button>();
		button->onPress.Subscribe({listener, &Listener::Count});
		return button;
	};
	// The order of adding matters: "buy" has the same rectangle as "below" and covers it because
	// it comes later. "beside" begins at x = 300, just where both end.
	addButton("below");
	const Ref<Button> beside = addButton("beside", 300);
	const Ref<Button> window = addButton("buy");
	// A press hides the window itself, and so uncovers the button below at the same point.
	window->hides = {window->Object()};
	RunFrames(1);
	Tap(onScreen({150, 130}));
	// Only 11 frames, or 0.176 s, lie between lifting and the next touch, but the whole loop lasts
	// about 1.1 s. Each tap must therefore be seen as following the one before it, and none may
	// reach the button below.
	for (int more = 0; more < 3; more++) {
		RunFrames(10, 0.016);
		PressFinger(0, onScreen({175, 145})); // a thumb never lands twice on the same point
		RunFrames(12, 0.016);
		LiftFinger(0);
		RunFrames(1, 0.016);
	}
	EXPECT_EQ(listener->presses, 1);
	RunFrames(20, 0.016);
	Tap(onScreen({150, 130})); // after a pause, the button below can be pressed
	Tap(onScreen({150, 130}));
	// Two quick taps on a button that was already there both count, so 1 becomes 3. Only what a
	// tap has uncovered is protected.
	EXPECT_EQ(listener->presses, 3);
	window->Object()->Activate();
	RunFrames(20, 0.016);
	Drag(onScreen({150, 130}), onScreen({175, 130})); // a thumb that rolls far
	Tap(onScreen({150, 130}));
	// The rolling thumb presses the window once, and the tap after it is dropped, although the two
	// touches began at the same point and the first ended 25 further on.
	EXPECT_EQ(listener->presses, 4);
	RunFrames(20, 0.016);
	// The window is hidden again, so 290 hits "below" and 310 hits "beside", on either side of
	// their common edge at 300.
	Tap(onScreen({290, 130}));
	Tap(onScreen({310, 130})); // the button beside it was there before
	EXPECT_EQ(listener->presses, 6);
	RunFrames(20, 0.016);
	Drag(onScreen({297, 130}), onScreen({303, 130})); // a thumb that rolls onto the button beside it
	Tap(onScreen({310, 130}));
	EXPECT_EQ(listener->presses, 8);
	const Ref<Button> sell = addButton("sell", 500);
	sell->Object()->Deactivate();
	// Besides being counted, a press of "beside" now shows "sell", which begins at x = 500 where
	// "beside" ends. The tap at 490 counts and the one at 510 must not, so 8 becomes 9.
	beside->onPress.Subscribe({sell, [sell] { sell->Object()->Activate(); }});
	RunFrames(20, 0.016);
	Tap(onScreen({490, 130}));
	Tap(onScreen({510, 130})); // the button there wasn't there before
	EXPECT_EQ(listener->presses, 9);
	// The panel is on the parent of the buttons, so it lies behind them and must not keep a near
	// miss from its button. The point at 165 is 5 above the upper edge at 160.
	top->Object()->Add<Panel>()->blocks = true;
	RunFrames(20, 0.016);
	Tap(onScreen({290, 165})); // a near miss
	Tap(onScreen({310, 150}));
	EXPECT_EQ(listener->presses, 11);
}

TEST_F(WidgetTest, ADoubleTapRemovesOnlyOneRowOfAList) {
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	for (const char* name : {"Hen House", "Ostrich House"}) { // one on the other, as if the list had closed the gap
		const Ref<SceneObject> row = Add(top, {100, 100}, {400, 60})->Object(), remove = Add(row->Find<Rect>(), {300, 0}, {100, 60})->Object();
		// Only the rows have different names. Both buttons are called "remove" and share one
		// place, so a check by name or position would take the second button for the first and let
		// the tap remove another row.
		row->name = name;
		remove->name = "remove";
		// The handler destroys the row that holds the pressed button, so the button goes away
		// during its own press.
		remove->Add<Button>()->onPress.Subscribe({listener, [listener, row] { listener->Count(), Destroy(row); }});
	}
	RunFrames(1);
	Tap(onScreen({450, 130}));
	Tap(onScreen({450, 130}));
	EXPECT_EQ(listener->presses, 1);
}

TEST_F(WidgetTest, TheSecondTapOfADoubleTapOnlyTurnsTheViewThatTheFirstUncovered) {
	const Ref<SceneObject> view = Add(top, {0, 0}, {1280, 720})->Object();
	const Ref<Touchpad> pad = view->Add<Touchpad>();
	const Ref<Listener> eye = view->Add<Listener>();
	const Ref<Button> window = Add(top, {600, 300}, {200, 60})->Object()->Add<Button>();
	window->hides = {window->Object()};
	RunFrames(1);
	const Vec2 place = onScreen({650, 330});
	Tap(place);
	PressFinger(0, place);
	// This frame lets the touch begin before the finger moves. The second tap may turn the view by
	// its movement, but the listener on the same object must get neither a down nor a click from
	// it.
	RunFrames(1, 0.016);
	MoveFinger(0, place + Vec2{50, 0});
	RunFrames(1, 0.016);
	EXPECT_GT(pad->Movement().x, 0);
	LiftFinger(0);
	RunFrames(2, 0.016);
	EXPECT_EQ(eye->downs + eye->clicks, 0);
	RunFrames(20, 0.016);
	Tap(place);
	Tap(place);
	// After a pause of 0.32 s the view is nothing new any more, so both quick taps click it.
	EXPECT_EQ(eye->clicks, 2);
	RunFrames(20, 0.016);
	// A path of 14 is short enough to be a tap on the view. The window that opens then must be
	// protected from the next tap, which would press and hide it.
	Drag(place, place + Vec2{14, 0}); // a thumb that rolls
	window->Object()->Activate(); // by this tap
	RunFrames(1, 0.016);
	Tap(place);
	EXPECT_TRUE(window->Object()->IsActive());
}

TEST_F(WidgetTest, AThumbMayRollOverTheEdgeOfAButton) {
	const Ref<Button> button = Add(top, {100, 100}, {200, 60})->Object()->Add<Button>();
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	button->onPress.Subscribe({listener, &Listener::Count});
	RunFrames(1);
	// The button ends at x = 300. Lifting 5 beside it still presses, while lifting 15 beside it,
	// as in the next drag, does not.
	Drag(onScreen({298, 130}), onScreen({305, 130})); // the pressed button shrinks, and lies beside the thumb
	EXPECT_EQ(listener->presses, 1);
	Drag(onScreen({295, 130}), onScreen({315, 130})); // a drag ends beside the button
	EXPECT_EQ(listener->presses, 1);
	Drag(onScreen({130, 130}), onScreen({180, 130}));
	EXPECT_EQ(listener->presses, 2);
	// The same drag of 50 within the button pressed it a moment ago. Now that the parent takes
	// swipes, the drag belongs to the touchpad and the count stays at 2.
	top->Object()->Add<Touchpad>();
	RunFrames(1);
	Drag(onScreen({130, 130}), onScreen({180, 130})); // a swipe to look around
	EXPECT_EQ(listener->presses, 2);
}

TEST_F(WidgetTest, AQuickDragBeginsWhereTheMouseWasPressed) {
	const Ref<Listener> card = Add(top, {100, 100}, {200, 60})->Object()->Add<Listener>();
	RunFrames(1);
	PressFinger(0, onScreen({150, 130}));
	// No frame runs between press and move, so the first frame already finds the finger at y =
	// 400, outside the card, which ends at 160. The drag must still go to the card where the
	// finger came down.
	MoveFinger(0, onScreen({150, 400}));
	RunFrames(2);
	EXPECT_EQ(card->drags, 1);
	EXPECT_EQ(card->last.position, onScreen({150, 400}));
	LiftFinger(0);
	RunFrames(2);
	EXPECT_EQ(card->ends, 1);
}

// A short touch of the joystick taps the view behind it, unless another finger is down or has tapped meanwhile. A window stops the walk
// and the look around.
TEST_F(WidgetTest, AShortTouchOfTheJoystickTapsTheViewOnlyIfNoOtherFingerActs) {
	const Ref<SceneObject> view = Add(top, {0, 0}, {1280, 720})->Object();
	const Ref<Touchpad> look = view->Add<Touchpad>();
	const Ref<Listener> eye = view->Add<Listener>();
	const Ref<Joystick> joystick = Add(top, {50, 50}, {150, 150})->Object()->Add<Joystick>();
	const Vec2 stick = onScreen({125, 125}), place = onScreen({900, 400});
	// Touches the joystick with finger 1 for 20 frames of 0.016 s, lets the other finger act
	// shortly before the lift, and returns the clicks that reached the view. The wait at the start
	// keeps the runs from being taken for double taps.
	const auto tapsWhile = [&](const auto& otherFinger) {
		RunFrames(20, 0.016);
		eye->clicks = 0;
		PressFinger(1, stick);
		RunFrames(20, 0.016);
		otherFinger();
		LiftFinger(1);
		RunFrames(2, 0.016);
		return eye->clicks;
	};
	EXPECT_EQ(tapsWhile([] {}), 1);
	EXPECT_EQ(tapsWhile([&] { Tap(place); }), 1); // that of the other finger
	EXPECT_EQ(tapsWhile([&] { PressFinger(0, place); RunFrames(1, 0.016); }), 0);
	// The finger from the last run is still down, since the run had to count while it was held. It
	// is lifted before the next part presses it again.
	LiftFinger(0);
	RunFrames(2, 0.016);

	PressFinger(0, place);
	PressFinger(1, stick);
	RunFrames(1);
	MoveFinger(0, place + Vec2{20, 0});
	// On the display y runs down, so subtracting 100 moves the thumb up, which the joystick
	// reports as 1 in y.
	MoveFinger(1, stick - Vec2{0, 100});
	RunFrames(1);
	EXPECT_GT(look->Movement().x, 0);
	EXPECT_EQ(joystick->Direction(), Vec2(0, 1));
	// The panel begins at x = 400 and doesn't cover the joystick, which ends at 200. The walk must
	// stop all the same, though both fingers stay down.
	Add(top, {400, 0}, {500, 720})->Object()->Add<Panel>()->blocks = true;
	RunFrames(2);
	MoveFinger(0, place + Vec2{40, 0});
	RunFrames(1);
	EXPECT_EQ(look->Movement(), Vec2());
	EXPECT_EQ(joystick->Direction(), Vec2());
	LiftFinger(0);
	LiftFinger(1);
	RunFrames(2);
}

// Two buttons, of which the first opens or closes a window above the second in the frame in which the second is touched.
TEST_F(WidgetTest, ASecondFingerOrKeyDoesntReachThroughAWindowThatIsJustChanging) {
	const Ref<Button> below = Add(top, {100, 100}, {200, 60})->Object()->Add<Button>();
	const Ref<SceneObject> window = Add(top, {0, 0}, {640, 720})->Object();
	window->Add<Panel>()->blocks = true;
	const Ref<Button> beside = Add(top, {800, 100}, {200, 60})->Object()->Add<Button>();
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	below->onPress.Subscribe({listener, &Listener::Count});
	// One button serves for both directions: it closes the window if it is open and opens it if it
	// is closed.
	beside->onPress.Subscribe({beside, [window] { window->Activate(!window->IsActive()); }});
	const Vec2 first = onScreen({900, 130}), second = onScreen({200, 130});

	// Lifting finger 0 presses the button that closes the window, and touchBelow acts before the
	// next frame, so both arrive together. At that moment the window still lies above the lower
	// button.
	const auto closeWindowWhile = [&](const auto& touchBelow) {
		window->Activate();
		RunFrames(3);
		PressFinger(0, first);
		RunFrames(1);
		LiftFinger(0);
		touchBelow();
		RunFrames(2);
		EXPECT_FALSE(window->IsActive());
		// Ends both kinds of input, whichever touchBelow has used, so that nothing stays held for
		// the next call.
		LiftFinger(1);
		HoldKey(Key::Interact, false);
		RunFrames(3);
	};
	closeWindowWhile([&] { PressFinger(1, second); });
	EXPECT_EQ(listener->presses, 0);

	// It lies exactly over the lower button and has no handler, so a count above 0 could only come
	// from the lower one.
	const Ref<Button> inWindow = Add(window->Find<Rect>(), {100, 100}, {200, 60})->Object()->Add<Button>();
	inWindow->key = Key::Interact;
	closeWindowWhile([] { HoldKey(Key::Interact, true); });
	EXPECT_EQ(listener->presses, 0);

	// Here finger 1 is already down on the lower button when the window opens above it. Whether it
	// is lifted two frames later or, with 0 frames between, at the same time as finger 0, its
	// press must be lost.
	for (const bool areLiftedTogether : {false, true}) {
		window->Deactivate();
		RunFrames(1);
		PressFinger(0, first);
		PressFinger(1, second);
		RunFrames(2);
		LiftFinger(0);
		RunFrames(areLiftedTogether ? 0 : 2);
		LiftFinger(1);
		RunFrames(3);
		EXPECT_TRUE(window->IsActive());
		EXPECT_EQ(listener->presses, 0);
	}
}

TEST_F(WidgetTest, TwoKeysThatArePressedInOneFrameBothPressTheirButtons) {
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	const Key keys[] = {Key::Digit1, Key::Digit2};
	for (const Key key : keys) {
		const Ref<Button> button = Add(top, {key == keys[0] ? 100.f : 400.f, 100}, {200, 60})->Object()->Add<Button>();
		button->key = key;
		button->onPress.Subscribe({listener, &Listener::Count});
	}
	RunFrames(1);
	for (const bool isHeld : {true, false}) {
		// Both keys change before a frame runs, first both down and then both up. Handling just
		// one key in a frame would leave the count at 1.
		for (const Key key : keys)
			HoldKey(key, isHeld);
		RunFrames(3);
	}
	EXPECT_EQ(listener->presses, 2);
}

TEST_F(WidgetTest, AFailingHandlerStopsNoOther) {
	const Ref<Button> button = Add(top, {100, 100}, {200, 60})->Object()->Add<Button>();
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	// The failing handlers come first, both among the subscribers and among the commands. Only so
	// does the count of 2 show that the later ones still ran, with one logged line for each
	// failure.
	button->onPress.Subscribe({listener, &Listener::Fail});
	button->onPress.Subscribe({listener, &Listener::Count});
	button->press = {Command("Listener.Break"), Command("Listener.OnPressed(1)")};
	RunFrames(1);
	Tap(onScreen({150, 130}));
	EXPECT_EQ(listener->presses, 2);
	EXPECT_EQ(lines.size(), 2u);
	EXPECT_TRUE(WasLogged("listener (Listener)"));
	// This removes both subscriptions of the listener, Fail and Count. The next tap adds just 1,
	// from the command OnPressed, which is no subscription.
	button->onPress.Unsubscribe(listener);
	Tap(onScreen({150, 130}));
	EXPECT_EQ(listener->presses, 3);
	lines.clear();
}

TEST_F(WidgetTest, DragsReportTheFingerAndItsPosition) {
	const Ref<Listener> left = Add(top, {0, 0}, {200, 200})->Object()->Add<Listener>(), right = Add(top, {300, 0}, {200, 200})->Object()->Add<Listener>();
	RunFrames(1);
	PressFinger(0, onScreen({50, 50}));
	// The number 3 leaves a gap after 0, so the test would notice if a finger were reported by its
	// place in a list instead of its number.
	PressFinger(3, onScreen({350, 50}));
	RunFrames(1);
	for (int i = 1; i <= 5; i++) {
		MoveFinger(0, onScreen({50, 50 + float(i) * 20}));
		// The finger leaves the right widget, which begins at x = 300, and ends at 250. The widget
		// must still get the whole way: five steps of 20 make 100.
		MoveFinger(3, onScreen({350 - float(i) * 20, 50}));
		RunFrames(1);
	}
	EXPECT_EQ(left->last.finger, 0);
	EXPECT_EQ(left->last.position, onScreen({50, 150}));
	// The finger moved up, and on the display y runs down, hence -100.
	EXPECT_EQ(left->way, Vec2(0, -100));
	EXPECT_EQ(right->last.finger, 3);
	EXPECT_EQ(right->last.position, onScreen({250, 50}));
	EXPECT_EQ(right->way, Vec2(-100, 0));
	LiftFinger(0);
	LiftFinger(3);
	RunFrames(2);
	EXPECT_EQ(left->ends + right->ends, 2);
}

TEST_F(WidgetTest, AKeyPressesItsButtonUnlessAPanelCoversIt) {
	const Ref<Button> button = Add(top, {100, 100}, {200, 60})->Object()->Add<Button>();
	button->key = Key::Throw;
	// Either key presses the button by itself, so the count reaches 2 before the panel covers it.
	button->alsoKey = Key::Tools;
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	button->onPress.Subscribe({listener, &Listener::Count});
	PressKey(Key::Throw);
	EXPECT_EQ(listener->presses, 1);
	PressKey(Key::Tools);
	EXPECT_EQ(listener->presses, 2);
	Add(top, {0, 0}, {1280, 720})->Object()->Add<Panel>()->blocks = true;
	PressKey(Key::Throw);
	EXPECT_EQ(listener->presses, 2);
}

TEST_F(WidgetTest, EscapePressesTheOnlyButtonOfAWindow) {
	const Ref<Rect> window = Add(top, {0, 0}, {1280, 720});
	Add(window, {0, 0}, {1280, 720})->Object()->Add<Panel>()->blocks = true;
	Add(top, {900, 600}, {200, 60})->Object()->Add<Button>(); // a button outside the window doesn't count
	const Ref<Button> button = Add(window, {100, 100}, {200, 60})->Object()->Add<Button>();
	// The button's own key is not Pause, so the press below can come only from the rule for a
	// window's only button.
	button->key = Key::Interact;
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	button->onPress.Subscribe({listener, &Listener::Count});
	PressKey(Key::Pause);
	EXPECT_EQ(listener->presses, 1);
	const Ref<SceneObject> other = Add(window, {400, 100}, {200, 60})->Object();
	other->Add<Button>();
	// With two buttons in the window it isn't clear which one is meant, so none is pressed.
	PressKey(Key::Pause);
	EXPECT_EQ(listener->presses, 1);
	// Without the second button the first is the only one again, so it is the cut-out mask alone
	// that keeps the count at 1.
	other->Deactivate();
	Add(top, {100, 100}, {200, 60})->Object()->Add<Mask>()->cutOut = true;
	PressKey(Key::Pause);
	EXPECT_EQ(listener->presses, 1); // a lesson's hole leaves one button in reach, but Escape must not press it
}

TEST_F(WidgetTest, KeysNeitherWalkNorLookBehindAWindow) {
	const Ref<Touchpad> pad = Add(top, {0, 0}, {1280, 720})->Object()->Add<Touchpad>();
	const Ref<Joystick> joystick = Add(top, {50, 50}, {150, 150})->Object()->Add<Joystick>();
	const Ref<SceneObject> window = Add(top, {0, 0}, {1280, 720})->Object();
	window->Add<Panel>()->blocks = true;
	SDL_Event stick{};
	stick.type = SDL_CONTROLLERAXISMOTION;
	stick.caxis.axis = SDL_CONTROLLER_AXIS_RIGHTX;
	// The largest value of an axis, the stick pushed fully to the right. It is sent once and holds
	// until another event changes it.
	stick.caxis.value = 32767;
	HandleInput(stick);
	HoldKey(Key::Forward, true);
	RunFrames(3, 0.016);
	EXPECT_EQ(joystick->Direction(), Vec2());
	EXPECT_EQ(pad->Movement(), Vec2());
	// Key and stick are still held from before, and must work as soon as the window is gone,
	// without being pressed again.
	window->Deactivate();
	RunFrames(2, 0.016);
	EXPECT_EQ(joystick->Direction(), Vec2(0, 1));
	EXPECT_GT(pad->Movement().x, 0);
}

TEST_F(WidgetTest, ATapThatJustMissesAButtonPressesIt) {
	Add(top, {0, 0}, {1280, 720})->Object()->Add<Touchpad>();
	const Ref<Button> button = Add(top, {1000, 100}, {60, 60})->Object()->Add<Button>();
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	button->onPress.Subscribe({listener, &Listener::Count});
	RunFrames(1);
	// The button covers 1000 to 1060 and 100 to 160. This tap is 15 left of it and 10 above it,
	// the next is 40 left and still counts, and the one at 925 is 75 left and doesn't.
	Tap(onScreen({985, 170}));
	EXPECT_EQ(listener->presses, 1);
	Tap(onScreen({960, 130})); // a small button takes taps from farther away
	EXPECT_EQ(listener->presses, 2);
	Tap(onScreen({925, 130}));
	EXPECT_EQ(listener->presses, 2);
	// The panel covers x from 900 to 995, so the tap at 985 lands on it. It is 15 from the button,
	// a distance that counted before, but the panel keeps it. The touchpad behind everything
	// didn't.
	Add(top, {900, 0}, {95, 300})->Object()->Add<Panel>()->blocks = true; // a panel that doesn't belong to the button
	RunFrames(1);
	Tap(onScreen({985, 130}));
	EXPECT_EQ(listener->presses, 2);
	SDL_Event mouse{};
	// After a movement of the mouse, finger 0 is treated as the mouse. The two taps are 10 above
	// and 40 right of the button, near enough for a finger, but must not count now.
	mouse.type = SDL_MOUSEMOTION;
	HandleInput(mouse);
	for (const Vec2 beside : {Vec2{1030, 170}, {1100, 130}}) // a mouse is exact
		Tap(onScreen(beside));
	EXPECT_EQ(listener->presses, 2);
}

TEST_F(WidgetTest, AFingerThatJustMissesAButtonMaySlideOn) {
	Add(top, {0, 0}, {1280, 720})->Object()->Add<Touchpad>();
	const Ref<Button> note = Add(top, {1000, 100}, {60, 60})->Object()->Add<Button>(), leave = Add(top, {1000, 500}, {60, 60})->Object()->Add<Button>();
	const Ref<Listener> sum = NewObject("sum")->Add<Listener>(), way = NewObject("way")->Add<Listener>();
	note->onDown.Subscribe({sum, &Listener::Count});
	leave->onPress.Subscribe({way, &Listener::Count});
	RunFrames(1);
	// The touch begins 15 beside the note and slides onto it. The near miss and the arrival must
	// not both be reported, so onDown comes once.
	Drag(onScreen({985, 130}), onScreen({1045, 130}));
	EXPECT_EQ(sum->presses, 1);
	PressFinger(0, onScreen({985, 130}));
	RunFrames(1);
	// Move and lift arrive in one frame, before the slide was seen. Nothing of it may remain that
	// would spoil the next tap, on the other button.
	MoveFinger(0, onScreen({970, 130})); // slides only in the frame in which it is lifted
	LiftFinger(0);
	RunFrames(2);
	Tap(onScreen({1030, 530}));
	EXPECT_EQ(way->presses, 1);
}

TEST_F(WidgetTest, TheCapturedMouseInteractsAndIsFreeWhilePanelsAreOpen) {
	const Ref<SceneObject> view = Add(top, {0, 0}, {1280, 720})->Object();
	view->Add<Touchpad>();
	const Ref<Listener> eye = view->Add<Listener>();
	const Ref<Button> button = Add(top, {1000, 100}, {100, 100})->Object()->Add<Button>();
	// The button is far from the middle of the display, where the mouse clicks. While the mouse is
	// captured a click acts as the key Interact, and so it reaches the button.
	button->key = Key::Interact;
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	button->onPress.Subscribe({listener, &Listener::Count});
	RunFrames(1);
	CaptureMouse(true);
	Tap({640, 360});
	RunFrames(3);
	EXPECT_EQ(listener->presses, 1);
	EXPECT_EQ(eye->downs, 0); // the click must not also touch the view
	PressFinger(0, {640, 360});
	RunFrames(2);
	// The click is still held here. Releasing the touchpad must also end the key that the click
	// stands for, or it would stay held.
	view->Find<Touchpad>()->Release(); // by a lesson
	RunFrames(2);
	EXPECT_FALSE(IsHeld(Key::Interact));
	LiftFinger(0);
	RunFrames(2);
	button->Object()->Deactivate(); // without a button, click and key touch the middle of the view
	Tap({640, 360});
	RunFrames(3);
	EXPECT_EQ(eye->downs, 1);
	PressKey(Key::Interact);
	EXPECT_EQ(eye->downs, 2);

	const Ref<Panel> panel = Add(top, {0, 0}, {1280, 720})->Object()->Add<Panel>();
	panel->blocks = true;
	RunFrames(2);
	EXPECT_FALSE(IsMouseCaptured());
	// The capture was only suspended by the panel: once the panel is hidden it returns without
	// another call of CaptureMouse.
	panel->Object()->Deactivate();
	RunFrames(2);
	EXPECT_TRUE(IsMouseCaptured());

	// The first round asks for the mouse on behalf of an object, which frees it. The second passes
	// an empty reference, which takes the request back, so the mouse is captured again.
	for (const Ref<SceneObject>& taught : {button->Object(), Ref<SceneObject>()}) {
		AskForMouse(taught);
		RunFrames(2);
		EXPECT_EQ(IsMouseCaptured(), !taught);
	}
	AskForMouse(button->Object());
	CaptureMouse(true); // by a right click
	// Asking again for the same object must not free the mouse that was captured in the meantime,
	// so a caller may repeat its request in every frame.
	AskForMouse(button->Object());
	RunFrames(2);
	EXPECT_TRUE(IsMouseCaptured());
	// The request and the capture are not tied to this test's widgets, so both are taken back at
	// the end.
	AskForMouse(none);
	CaptureMouse(false);
}

TEST_F(WidgetTest, ATouchBelongsToTheUppermostWidgetThatTakesIt) {
	const Ref<Rect> below = Add(top, {100, 100}, {200, 200}), above = Add(top, {200, 100}, {200, 200});
	const Ref<Listener> lower = below->Object()->Add<Listener>(), upper = above->Object()->Add<Listener>();
	const Ref<Label> label = Add(top, {100, 100}, {200, 200})->Object()->Add<Label>(); // takes nothing
	label->text = "Text";
	RunFrames(1);
	// The point lies in all three rectangles: 100 to 300 for the lower listener and the label, 200
	// to 400 for the upper listener.
	const Vec2 shared = onScreen({250, 150});

	Tap(shared);
	EXPECT_EQ(upper->clicks, 1);
	EXPECT_EQ(lower->downs, 0);
	Drag(onScreen({350, 150}), onScreen({150, 150})); // the touch stays with its widget, also over another one
	EXPECT_EQ(upper->drags, 1);
	EXPECT_EQ(upper->ends, 1);
	EXPECT_EQ(lower->downs, 0);

	const Ref<Fade> fade = above->Object()->Add<Fade>();
	// A fully faded widget takes no touches, though it is still active and still lies above.
	fade->opacity = 0;
	RunFrames(4); // or it would be a double tap
	Tap(shared);
	EXPECT_EQ(lower->clicks, 1);

	const Ref<Panel> shade = Add(top, {0, 0}, {1280, 720})->Object()->Add<Panel>();
	// Without blocks the shade lets the tap through, and the count becomes 2. With blocks, the
	// same tap ends at the shade.
	RunFrames(1);
	Tap(shared);
	EXPECT_EQ(lower->clicks, 2);
	shade->blocks = true;
	Tap(shared);
	EXPECT_EQ(lower->clicks, 2);
	// At this corner there is nothing but the shade, so a blocking panel counts as a widget even
	// where it has no control.
	EXPECT_TRUE(IsOverWidget({10, 10}));
}

TEST_F(WidgetTest, AListScrollsUnderTheButtonsInIt) {
	const Ref<Rect> list = Add(top, {100, 100}, {300, 200}), window = Add(list, {0, 0}, {300, 200}), content = Add(window, {0, 0}, {300, 500});
	const Ref<Scroll> scroll = list->Object()->Add<Scroll>();
	window->Object()->Add<Mask>();
	// The content hangs from the upper left corner of the list. Its top starts at 100 + 200 = 300
	// and its bottom at 300 - 500 = -200, so it can move up by 300 until the bottom reaches 100.
	content->anchorMin = content->anchorMax = content->pivot = {0, 1};
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	const Ref<Button> button = Add(content, {0, 0}, {300, 500})->Object()->Add<Button>();
	button->onPress.Subscribe({listener, &Listener::Count});
	RunFrames(1);
	EXPECT_EQ(content->high.y, 300);

	Drag(onScreen({200, 150}), onScreen({200, 250}));
	EXPECT_EQ(listener->presses, 0);
	const float letGo = content->high.y;
	EXPECT_GT(letGo, 380);
	RunFrames(100);
	EXPECT_GT(content->high.y, letGo + 50); // it glides on
	EXPECT_LE(content->high.y, 600.1f);     // never beyond its end
	scroll->ScrollTo(Vec2{0, 0});
	Drag(onScreen({200, 150}), onScreen({200, 250}));
	Tap(onScreen({200, 150})); // stops the list, and doesn't press the button in it
	EXPECT_EQ(listener->presses, 0);
	const float stopped = content->high.y;
	RunFrames(100);
	EXPECT_EQ(content->high.y, stopped);
	Tap(onScreen({200, 150}));
	// The list is scrolled up, so its button reaches above 300, but the mask ends there. Only the
	// tap before this one counts.
	Tap(onScreen({200, 350})); // on a part of the button that the mask cuts off
	EXPECT_EQ(listener->presses, 1);
	// A y of 1 is the end of the list, where the lower edges of content and list meet at 100.
	scroll->ScrollTo(Vec2{0, 1});
	RunFrames(1);
	EXPECT_EQ(content->low.y, 100);

	SDL_Event event{};
	event.type = SDL_MOUSEWHEEL;
	event.wheel.mouseX = 200;
	// 560 on the display is y = 160 here, inside the list. One step of the wheel moves the content
	// back by about 140, from 100 to -40.
	event.wheel.mouseY = 560;
	event.wheel.preciseY = 1;
	HandleInput(event);
	RunFrames(100);
	EXPECT_NEAR(content->low.y, -40, 3);
}

TEST_F(WidgetTest, ASliderKeepsItsValueBetweenItsEnds) {
	const Ref<Slider> slider = Add(top, {100, 100}, {200, 50})->Object()->Add<Slider>();
	slider->Set(5);
	// A new slider ends at 1, so 5 is cut to 1.
	EXPECT_EQ(slider->Value(), 1);
	slider->SetMax(10);
	slider->Set(8);
	slider->SetMax(6);
	EXPECT_EQ(slider->Value(), 6);
	// The lower end is now above the upper end of 6. The lower end wins, and the value follows it
	// to 7.
	slider->SetMin(7);
	EXPECT_EQ(slider->Value(), 7);
	slider->SetMin(0);
	slider->SetMax(10);
	RunFrames(1);
	Drag(onScreen({110, 120}), onScreen({250, 300}));
	// Only x counts: (250 - 100) / 200 of a range of 10 is 7.5, though the finger has left the
	// slider upwards. At 900 the value stops at the end.
	EXPECT_NEAR(slider->Value(), 7.5f, 0.01f);
	Drag(onScreen({110, 120}), onScreen({900, 120}));
	EXPECT_EQ(slider->Value(), 10);

	PressFinger(0, onScreen({290, 120}));
	RunFrames(1);
	slider->Object()->Deactivate(); // by another finger, which closes the window
	const float before = slider->Value();
	MoveFinger(0, onScreen({110, 120}));
	RunFrames(1);
	EXPECT_EQ(slider->Value(), before);
}

TEST_F(WidgetTest, OneToggleOfAGroupIsOn) {
	std::vector<Ref<Toggle>> toggles;
	for (int i = 0; i < 3; i++) {
		toggles.push_back(Add(top, {float(i) * 60, 0}, {50, 50})->Object()->Add<Toggle>());
		toggles.back()->group = "quality";
	}
	RunFrames(1);
	Tap(onScreen({20, 20}));
	Tap(onScreen({140, 20}));
	// The second tap on a toggle that is on must not turn it off, or none of the group would be
	// on.
	Tap(onScreen({140, 20}));
	EXPECT_FALSE(toggles[0]->on);
	EXPECT_TRUE(toggles[2]->on);
}

TEST_F(WidgetTest, TextIsWrittenIntoAnInput) {
	const Ref<Input> input = Add(top, {0, 0}, {200, 50})->Object()->Add<Input>();
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	input->submit = {Command("Listener.OnPressed")};
	input->most = 5;
	RunFrames(1);
	WriteText("nobody listens");
	Tap(onScreen({20, 20}));
	// The backspace turns Käse into Käs, then x and 1 fill the five places, and 2345 is dropped.
	// Letters are counted, not bytes, as ä takes two in UTF-8.
	WriteText("Käse\bx12345");
	RunFrames(2);
	EXPECT_EQ(input->value, "Käsx1");
	// From Käsx1 the first backspace leaves Käsx. Two steps left put the caret behind the ä, which
	// is replaced by o. The third step right has nowhere to go, so the sign is added at the end.
	WriteText(std::string("\b") + caretLeft + caretLeft + "\bo" + caretRight + caretRight + caretRight + "!");
	RunFrames(2);
	EXPECT_EQ(input->value, "Kosx!");
	WriteText("\b\n");
	RunFrames(2);
	EXPECT_EQ(listener->heard, "Kosx");
	EXPECT_FALSE(input->HasFocus());
}

TEST_F(WidgetTest, AtAKeyboardAWindowsOnlyFieldHasTheFocus) {
	const auto add = [&](float y) { return Add(top, {0, y}, {200, 40})->Object()->Add<Input>(); };
	const Ref<Input> field = add(0);
	RunFrames(2);
	EXPECT_FALSE(field->HasFocus()); // a phone's keyboard would cover the window
	// The key itself does nothing here. It shows that there is a keyboard, and so the field may
	// take the focus by itself.
	HoldKey(Key::Forward, true);
	RunFrames(2);
	EXPECT_TRUE(field->HasFocus());
	Add(top, {400, 400}, {200, 100})->Object()->Add<Panel>()->blocks = true;
	RunFrames(1);
	Tap(onScreen({500, 450}));
	EXPECT_TRUE(field->HasFocus()); // the tap hit no control
	const Ref<Rect> done = Add(top, {700, 400}, {200, 100});
	done->Object()->Add<Button>()->onPress.Subscribe({field, [field] { field->Set("old"); }});
	RunFrames(1);
	Tap(onScreen({800, 450}));
	// The tap on the button has put a text into the field by code. That doesn't count as typing,
	// so the field gets the focus again after this line end.
	WriteText("\n");
	RunFrames(3);
	EXPECT_TRUE(field->HasFocus()); // the player hasn't typed a name yet
	// The typed x replaces the text that was set by code: the value becomes x, not oldx.
	WriteText("x\n");
	RunFrames(2);
	EXPECT_EQ(field->value, "x");
	EXPECT_FALSE(field->HasFocus()); // after typing, it doesn't get the focus again
	field->Object()->Deactivate();
	// The first field is gone and two others are there. With a choice between fields, none takes
	// the focus by itself.
	add(100), add(200);
	RunFrames(2);
	EXPECT_FALSE(IsWriting());
}

TEST_F(WidgetTest, AMouseOnTheViewLooksAroundAndDoesntMoveTheJoystick) {
	const Ref<Touchpad> pad = Add(top, {0, 0}, {1280, 720})->Object()->Add<Touchpad>();
	const Ref<Joystick> joystick = Add(top, {50, 50}, {150, 150})->Object()->Add<Joystick>();
	SDL_Event mouse{};
	mouse.type = SDL_MOUSEMOTION;
	// Makes the presses below count as those of a mouse. A finger at (300, 250) would draw the
	// joystick to itself, but a mouse there turns the view.
	HandleInput(mouse);
	RunFrames(1);
	// The first place is beside the joystick, which covers 50 to 200, and must move only the view.
	// The second is its middle and must move only the joystick.
	for (const Vec2 place : {Vec2{300, 250}, Vec2{125, 125}}) {
		PressFinger(0, onScreen(place));
		RunFrames(1);
		MoveFinger(0, onScreen(place) + Vec2{30, 0});
		RunFrames(1);
		EXPECT_EQ(pad->Movement().x > 0, place.x == 300);
		EXPECT_EQ(joystick->Direction().x > 0, place.x == 125);
		LiftFinger(0);
		RunFrames(1);
	}
}

TEST_F(WidgetTest, JoystickAndTouchpadShareTheScreen) {
	const Ref<Touchpad> pad = Add(top, {0, 0}, {1280, 720})->Object()->Add<Touchpad>();
	const Ref<Rect> stick = Add(top, {50, 50}, {150, 150});
	const Ref<Joystick> joystick = stick->Object()->Add<Joystick>();
	joystick->reach = 50;
	RunFrames(1);

	const Vec2 thumb = onScreen({300, 250}), other = onScreen({900, 300});
	PressFinger(0, thumb);
	PressFinger(1, other);
	RunFrames(1);
	// With a reach of 50, a way of 25 upwards gives half of the full walk.
	MoveFinger(0, thumb + Vec2{0, -25});
	MoveFinger(1, other + Vec2{30, 0});
	RunFrames(1);
	EXPECT_NEAR(joystick->Direction().y, 0.5f, 0.01f);
	EXPECT_EQ(stick->Middle(), Vec2(300, 250)); // it jumped to the thumb
	EXPECT_EQ(pad->Movement(), Vec2(30, 0));
	EXPECT_FALSE(IsOverWidget(other));

	// The thumb is still down, but the joystick must stop and go back to its own place at (125,
	// 125).
	joystick->Release();
	RunFrames(1);
	EXPECT_EQ(joystick->Direction(), Vec2());
	EXPECT_EQ(stick->Middle(), Vec2(125, 125));
	LiftFinger(0);
	LiftFinger(1);
	RunFrames(2);
	const Ref<Listener> view = pad->Object()->Add<Listener>();
	Tap(onScreen({125, 125})); // a tap on the joystick touches the view behind it
	EXPECT_EQ(view->clicks, 1);

	HoldKey(Key::Forward, true);
	RunFrames(1);
	EXPECT_EQ(joystick->Direction(), Vec2(0, 1));
	joystick->Release();
	RunFrames(1);
	EXPECT_EQ(joystick->Direction(), Vec2()); // the key counts only when it is pressed again
	HoldKey(Key::Forward, false);
	RunFrames(1);
	HoldKey(Key::Forward, true);
	RunFrames(1);
	EXPECT_EQ(joystick->Direction(), Vec2(0, 1));
}

TEST_F(WidgetTest, ADropDownOffersItsOptionsAboveEverything) {
	const Ref<Rect> rect = Add(top, {100, 300}, {200, 50}), list = Add(rect, {0, -200}, {200, 200}), caption = Add(rect, {0, 0}, {200, 50});
	list->Object()->Add<Column>();
	list->Object()->Deactivate();
	caption->Object()->Add<Label>();
	// The option has no parent, as it is only the pattern from which the list makes its entries.
	const Ref<Rect> option = Add(none, {}, {200, 50});
	option->Object()->Add<Button>();
	option->Object()->Add<Label>();
	const Ref<DropDown> dropDown = rect->Object()->Add<DropDown>();
	dropDown->caption = caption->Object();
	dropDown->list = list->Object();
	dropDown->option = option->Object();
	dropDown->SetOptions({"English", "Deutsch", "Türkçe"});
	Add(top, {0, 0}, {1280, 290})->Object()->Add<Button>(); // a later button beside the list must not cover it
	RunFrames(1);

	Tap(onScreen({150, 320}));
	EXPECT_TRUE(dropDown->IsOpen());
	// The list covers y from 100 to 300 and its entries are 50 high, so 225 lies in the second
	// one, from 200 to 250. The later button also covers this point, but the open list comes
	// first.
	Tap(onScreen({150, 225}));
	EXPECT_EQ(dropDown->chosen, 1);
	EXPECT_FALSE(dropDown->IsOpen());
	EXPECT_EQ(caption->Find<Label>()->text, "Deutsch");
	Tap(onScreen({150, 320}));
	Tap(onScreen({900, 700}));
	EXPECT_FALSE(dropDown->IsOpen());
	Tap(onScreen({150, 320}));
	PressKey(Key::Pause);
	EXPECT_FALSE(dropDown->IsOpen());
}

TEST_F(WidgetTest, AShadeLetsTapsThroughItsHoleOnly) {
	const Ref<Listener> listener = NewObject("listener")->Add<Listener>();
	for (const float x : {100.0f, 400.0f})
		Add(top, {x, 100}, {200, 60})->Object()->Add<Button>()->onPress.Subscribe({listener, &Listener::Count});
	const Ref<Rect> shade = Add(top, {0, 0}, {1280, 720}), hole = Add(shade, {100, 100}, {200, 60});
	shade->Object()->Add<Panel>()->blocks = true;
	shade->Object()->Add<Mask>()->outside = true;
	hole->Object()->Add<Mask>()->cutOut = true;
	RunFrames(1);

	// This point is on the second button but outside the hole, so the shade takes the tap.
	Tap(onScreen({450, 130}));
	EXPECT_EQ(listener->presses, 0);
	Tap(onScreen({150, 130}));
	EXPECT_EQ(listener->presses, 1);
}

// A behaviour whose fields are named after widgets.
class Board : public Behaviour {
public:
	Ref<Label> FIELD(title);
	Ref<SceneObject> FIELD(panel);
	Ref<Button> FIELD(missing);
};
REGISTER(Board)

TEST_F(WidgetTest, FieldsFindTheirWidgetsByName) {
	const Ref<Rect> panel = Add(top, {}, {}), title = Add(panel, {}, {});
	panel->Object()->name = "panel";
	title->Object()->name = "title";
	title->Object()->Add<Label>();
	const Ref<Board> board = top->Object()->Add<Board>();
	// Looks below the board for objects with the names of its fields. A field for a component gets
	// that component of the object, a field for an object the object itself, and a name that isn't
	// found is logged.
	FindWidgets(*board);
	EXPECT_EQ(board->title, title->Find<Label>());
	EXPECT_EQ(board->panel, panel->Object());
	EXPECT_TRUE(WasLogged("missing"));
	lines.clear();
}
