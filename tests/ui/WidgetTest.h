#pragma once
#include "engine/Rooms.h"
#include "engine/input/Input.h"
#include "engine/ui/Widgets.h"
#include "tests/WorldTest.h"

// A screen of 1280 x 720, where pixels and units are the same, and fingers to touch it with.
class WidgetTest : public WorldTest {
protected:
	WidgetTest() {
		StartInput(world, 1280, 720);
		StartWidgets(world);
		top = Add(none, {0, 0}, {0, 0});
		top->anchorMin = {0, 0};
		top->anchorMax = {1, 1};
		top->Object()->Add<Canvas>();
	}
	~WidgetTest() override {
		EXPECT_EQ(lines, std::vector<std::string>());
		EndWidgets();
	}

	// Adds a widget. `offset` leads from the lower left corner of its parent to its own.
	static Ref<Rect> Add(Ref<Rect> parent, Vec2 offset, Vec2 size) {
		const Ref<Rect> rect = NewObject("widget", parent ? parent->Object() : none)->Add<Rect>();
		rect->anchorMin = rect->anchorMax = rect->pivot = {0, 0};
		rect->offset = offset;
		rect->size = size;
		return rect;
	}

	void Drag(Vec2 from, Vec2 to, int finger = 0) {
		PressFinger(finger, from);
		RunFrames(1, 0.016);
		for (int step = 1; step <= 4; step++) {
			MoveFinger(finger, from + (to - from) * (float(step) / 4));
			RunFrames(1, 0.016);
		}
		LiftFinger(finger);
		RunFrames(2, 0.016);
	}
	void Tap(Vec2 point) { Drag(point, point); }
	void PressKey(Key key) {
		RunFrames(1); // a new button can be pressed from the next frame on
		HoldKey(key, true);
		RunFrames(3);
		HoldKey(key, false);
		RunFrames(3);
	}

	Ref<Rect> top;
};
