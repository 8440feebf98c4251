#include "engine/ui/DoubleTaps.h"

#include "engine/core/Lists.h"
#include "engine/core/World.h"

namespace {

constexpr double doubleTapSeconds = 0.3; // longest time from one tap to the next

struct Tap {
	int finger = -1;
	Ref<Rect> widget;
	std::string path; // of the widget, to know it again when its list has created it anew
	Vec2 place; // where the finger landed
	Vec2 meant; // the same, or the middle of the button that the finger just missed
	double time = -doubleTapSeconds;
	std::vector<Ref<Rect>> buttons = {}; // all buttons that were on the screen at the end of the tap
};
Tap lastTap;

bool HasJustTapped() { return RealTime() - lastTap.time < doubleTapSeconds; }

// Returns the names of an object and all that it lies in. Rows of a list are named after what they show, but have buttons with the same names.
std::string Path(const SceneObject& object) {
	return (object.Parent() ? Path(*object.Parent()) + "/" : "") + object.name;
}

bool WasTappedLast(const Shown& shown) {
	return lastTap.widget ? lastTap.widget == shown.rect : lastTap.path == Path(*shown.rect->Object());
}

std::vector<Ref<Rect>> ButtonsOnScreen() {
	std::vector<Ref<Rect>> buttons;
	for (const Shown& shown : AllShown())
		if (shown.rect && shown.widget->button)
			buttons.push_back(shown.rect);
	return buttons;
}

} // namespace

void RememberTap(int finger, Ref<Rect> widget, Vec2 place, Vec2 meant) {
	lastTap = {finger, widget, Path(*widget->Object()), place, meant, RealTime(), ButtonsOnScreen()};
}
void ProlongTap() { lastTap.time = RealTime(); }
void ForgetTap() { lastTap = {}; }
double LastTapTime() { return lastTap.time; }

bool IsSecondTap(Vec2 pixels) { return HasJustTapped() && (pixels - lastTap.place).Length() < doubleTapReach * PixelsPerUnit(); }

// Compares the keys, and not their buttons, since the button that the key pressed first may have gone.
bool IsDoublePress(int finger) { return HasJustTapped() && finger == lastTap.finger; }

// Ignores a second tap on a button that has just appeared or wants only one. Two buttons that were both there before, such as till keys, both count.
bool IsAccidental(const Shown& shown) {
	if (shown.widget->button && shown.widget->button->skipsDoubleTap)
		return true;
	const Shown* first = FindTaker(lastTap.meant);
	const bool areNeighbours = Contains(lastTap.buttons, shown.rect) && first && first->rect && first->widget->button && WasTappedLast(*first);
	return !WasTappedLast(shown) && !areNeighbours;
}
