#include "engine/ui/Fingers.h"

#include "engine/core/World.h"
#include "engine/input/Desk.h"
#include "engine/ui/DoubleTaps.h"
#include "engine/ui/Typing.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <ranges>

// Gives touches to widgets. A touch belongs to the uppermost widget below the finger until the finger is lifted. When the finger begins to
// drag, a scrolled list around the widget takes the touch over. So does the view, if the finger was only near a button.

namespace {

constexpr float dragStart = 12;                    // units of the canvas; a finger that moves farther drags, and doesn't tap
constexpr float tapMargin = 20;                    // units around a button in which a thumb still presses it
constexpr float smallButton = 64, smallReach = 100; // units; a smaller button takes taps up to smallReach from its middle (9 mm on a phone)
constexpr float slowing = 4, pullBack = 14;        // rates a second at which a scrolled list slows down, and comes back from beyond its end
constexpr float glidingSpeed = 160;                // units a second; a touch on a list that glides faster only stops it
constexpr float wheelStep = 140;                   // units that a list glides for each notch of the mouse wheel; three notches are one row of the store
constexpr double tapSeconds = 0.5;                 // a shorter touch of the joystick is a tap on the view behind it
constexpr int keyFinger = 100;                     // number of the first finger that stands for a key; keys press buttons as fingers do
constexpr Vec2 thumbZone{0.45f, 0.75f};            // share of the screen, from the lower left, in which the joystick jumps to the thumb

// A finger on a widget.
struct Grip {
	int finger;
	Ref<Rect> taker; // the widget that gets the touch
	Ref<Scroll> scroll; // the scrolled list around that widget, or none
	Vec2 start;
	Vec2 correction; // pixels from the finger to the middle of the button that it just missed
	bool isDragging = false, isScrolling = false;
	bool onlyMoves = false; // looks around or walks, and taps nothing
	Ref<Rect> view = {}; // the touchpad behind the joystick, if the touch moves the joystick
	double begin = RealTime();
};
std::vector<Grip> grips;

bool isDoubleTap = false; // the newest touch is the second one of a double tap
bool isJoystickTouched = false; // the newest touch began on the joystick, and not only near it
std::map<int, Ref<Rect>> keyTargets; // by finger: the widget that a key is meant for, since the key's finger touches the screen one frame later
bool capturesMouseAgain = false;   // when nothing needs the pointer any longer
Ref<SceneObject> buttonForPointer; // the player needs the pointer to press it, although nothing covers the view

bool TakesTouches(const Widget& widget) {
	const auto works = [](const Behaviour* part) { return part && part->IsEnabled(); };
	const Panel* plate = works(widget.image) ? FindPlate(widget.image->sprite.name) : nullptr;
	return works(widget.button) || works(widget.toggle) || works(widget.slider) || works(widget.dropDown) || works(widget.input) || works(widget.scroll)
		|| works(widget.touchpad) || widget.listens || (works(widget.panel) && widget.panel->blocks) || (plate && plate->blocks);
}

// Returns whether a place lies in a widget. A pressed one is drawn smaller, but doesn't slip from the finger at its edge.
bool IsIn(const Shown& shown, Vec2 pixels) {
	const Widget& widget = *shown.widget;
	const Vec2 middle = widget.rect->Middle(), fromMiddle = widget.toPixels.Back(pixels) - middle;
	return shown.clip.Holds(pixels) && widget.Area().Holds(middle + fromMiddle * widget.PressedScale());
}

// Returns whether a place lies in a hole. Widgets that are drawn only outside the holes take no touches there.
bool IsInHole(Vec2 pixels) {
	const std::vector<Shown>& all = AllShown();
	return std::any_of(all.begin(), all.end(), [&](const Shown& shown) { return shown.rect && shown.widget->mask && shown.widget->mask->cutOut && IsIn(shown, pixels); });
}

} // namespace

const Shown* FindTaker(Vec2 pixels) {
	const std::vector<Shown>& all = AllShown();
	for (auto shown = all.rbegin(); shown != all.rend(); ++shown)
		if (shown->rect && shown->takesTaps && shown->world < 0 && TakesTouches(*shown->widget) && shown->rect->Object()->IsActiveInScene() && IsIn(*shown, pixels)
			&& !(shown->widget->mask && shown->widget->mask->outside && IsInHole(pixels)))
			return &*shown;
	return nullptr;
}

namespace {

// Returns the joystick that a touch moves, or nullptr. It jumps to a thumb anywhere in the thumb zone; a mouse has to touch the joystick
// itself.
Widget* FindJoystick(Vec2 pixels) {
	const Vec2 screen = ScreenSize();
	if (pixels.x > screen.x * thumbZone.x || pixels.y < screen.y * (1 - thumbZone.y))
		return nullptr;
	for (const Shown& shown : AllShown())
		if (shown.rect && shown.takesTaps && shown.widget->joystick && shown.widget->joystick->IsEnabled() && shown.widget->joystick->finger < 0
			&& (!UsesKeys() || IsIn(shown, pixels)))
			return shown.widget;
	return nullptr;
}

// Returns whether the player can look around: no window covers the view.
bool IsViewFree() {
	const Shown* middle = FindTaker(ScreenSize() * 0.5f);
	return middle && middle->widget->touchpad;
}

// Returns whether the finger has moved no farther than a thumb may roll while it taps.
bool IsShort(const Grip& grip, Vec2 pixels) { return (pixels - grip.start).Length() < doubleTapReach * PixelsPerUnit(); }

// Returns whether the finger is on the widget that it holds, and no window has opened above it meanwhile. Until the finger drags, the place
// where it landed counts, since a thumb rolls a little while it taps. While no window is open, a finger that moves farther than a tap presses nothing.
bool IsOver(const Grip& grip, Vec2 pixels) {
	const Shown* shown = FindTaker(grip.isDragging ? pixels : grip.start);
	return shown && shown->rect == grip.taker && (IsShort(grip, pixels) || !IsViewFree());
}

template<class Call>
void CallListeners(const Grip& grip, Call call) {
	if (grip.taker && !grip.onlyMoves)
		for (const Ref<PointerListener>& listener : grip.taker->Object()->FindAll<PointerListener>())
			if (const Ref<Behaviour> behaviour = listener.As<Behaviour>())
				behaviour->Try("pointer", [&] { call(*listener); });
}

void SlideTo(Widget& widget, Vec2 pixels) {
	Slider& slider = *widget.slider;
	const float share = (widget.toPixels.Back(pixels).x - widget.rect->low.x) / std::max(1.0f, widget.rect->Extent().x);
	if (slider.isUsable)
		slider.Set(slider.min + (slider.max - slider.min) * std::clamp(share, 0.0f, 1.0f));
}

// Moves the whole joystick to where the thumb landed, and points it from there towards the finger.
void MoveJoystick(Widget& widget, Vec2 start, Vec2 pixels) {
	Joystick& joystick = *widget.joystick;
	widget.shift = {};
	const Vec2 home = widget.rect->Middle() - joystick.place;
	joystick.place = widget.toPixels.Back(start) - home;
	widget.shift = joystick.place;
	Vec2 way = (pixels - start) * (1 / PixelsPerUnit() / joystick.reach);
	way = way * (1 / std::max(1.0f, way.Length()));
	joystick.direction = IsViewFree() ? Vec2{way.x, -way.y} : Vec2{}; // nobody walks behind a window
}

void ReleaseWidget(Widget& widget) {
	if (widget.joystick) {
		widget.joystick->finger = -1;
		widget.joystick->direction = widget.joystick->place = widget.shift = {};
	}
	if (widget.touchpad) {
		widget.touchpad->finger = -1;
		HoldKey(Key::Interact, false); // the captured mouse may have pressed it
	}
	widget.isHeld = false;
}

// Returns the middle of the button that a thumb has just missed, if it hit the view or the button's own panel; else the touched place.
// A mouse is exact and never corrected.
Vec2 CorrectNearMiss(Vec2 pixels) {
	const Shown* hit = UsesKeys() ? nullptr : FindTaker(pixels);
	if (!hit || (!hit->widget->touchpad && (hit->widget->IsControl() || hit->widget->listens)))
		return pixels;
	Vec2 meant = pixels;
	float nearest = smallReach * PixelsPerUnit();
	for (const Shown& shown : AllShown()) {
		if (!shown.rect || !shown.widget->button || !shown.widget->button->isUsable || !(hit->widget->touchpad || shown.rect->Object()->IsBelow(*hit->rect->Object())))
			continue;
		const Widget& button = *shown.widget;
		const Vec2 middle = button.toPixels * button.Area().Middle();
		const float distance = (button.toPixels * button.Area().Nearest(button.toPixels.Back(pixels)) - pixels).Length();
		const Vec2 size = button.Area().Size();
		const bool isMeant = distance < tapMargin * PixelsPerUnit()
			|| (std::max(size.x, size.y) < smallButton && (middle - pixels).Length() < smallReach * PixelsPerUnit());
		if (const Shown* taker = isMeant && distance < nearest ? FindTaker(middle) : nullptr; taker && taker->widget == &button) {
			nearest = distance;
			meant = middle;
		}
	}
	return meant;
}

} // namespace

bool IsInReach(const Shown& shown) {
	const Vec2 middle = shown.widget->toPixels * shown.rect->Middle();
	const Shown* taker = FindTaker(middle);
	return taker && (taker->widget == shown.widget || (taker->widget->touchpad && FindJoystick(middle) == shown.widget));
}

// Returns the uppermost button that has this key and isn't covered, so that Escape leaves a till before it pauses the game.
// Skips buttons in a scrolled list, since all of them would have the same key.
const Shown* FindButton(Key key) {
	const auto isMeant = [key](const Button* button) { return button && (button->key == key || button->alsoKey == key); };
	for (const Shown& shown : std::views::reverse(AllShown()))
		if (shown.rect && shown.world < 0 && isMeant(shown.widget->button) && !shown.rect->Object()->FindAbove<Scroll>() && IsInReach(shown))
			return &shown;
	return nullptr;
}

namespace {

// Closes an open drop-down list, unless the tap is on that list. Returns whether one was closed.
bool CloseList(const Shown* tapped) {
	for (const Shown& shown : AllShown())
		if (shown.rect && shown.widget->dropDown && shown.widget->dropDown->IsOpen() && !(tapped && tapped->rect && tapped->rect->Object()->IsBelow(*shown.rect->Object()))) {
			shown.widget->dropDown->Open(false);
			return true;
		}
	return false;
}

// Returns whether the field that the player types into keeps the focus after a tap. At a keyboard it does if the tap hit neither a control
// nor the view, since letters would press buttons otherwise. On a phone, the tap hides the keyboard.
bool KeepsFocus(const Shown* tapped) {
	return UsesKeys() && tapped && tapped->widget && !tapped->widget->IsControl() && !tapped->widget->touchpad;
}

// Returns whether another finger is on this control already. Some screens report a broad thumb as two fingers.
bool IsHeldByAnother(const Shown& shown, int finger) {
	return shown.widget->IsControl() && std::ranges::any_of(grips, [&](const Grip& grip) { return grip.taker == shown.rect && grip.finger != finger; });
}

// Stops the list if it is gliding, and returns whether it was. A click doesn't stop it, since a mouse scrolls with the wheel.
bool StopGliding(const Ref<Scroll>& list) {
	const bool isGliding = list && list->speed.Length() > glidingSpeed && !UsesKeys();
	if (isGliding)
		list->speed = {};
	return isGliding;
}

void Begin(const Touch& touch, Vec2 correction) {
	const Shown* shown = FindTaker(touch.position);
	const bool isSecond = IsSecondTap(touch.position - correction);
	const bool isAccidental = isSecond && shown && shown->rect && IsAccidental(*shown);
	if (isAccidental && !shown->widget->touchpad)
		return;
	if (touch.finger >= keyFinger && !(shown && shown->rect == keyTargets[touch.finger]))
		return;
	if (FocusedField() && !KeepsFocus(shown) && (!shown || shown->widget->input != FocusedField().Get()))
		SubmitField();
	CloseList(shown);
	if (!shown || !shown->rect || IsHeldByAnother(*shown, touch.finger))
		return;

	Widget* taker = shown->widget;
	if (taker->touchpad)
		if (Widget* stick = FindJoystick(touch.position))
			taker = stick;
	Grip grip{touch.finger, taker->rect, taker->Object().FindAbove<Scroll>(), touch.position, correction};
	grip.onlyMoves = isAccidental;
	grip.isScrolling = StopGliding(grip.scroll); // the touch presses no button in the list then
	isDoubleTap = isSecond || (touch.finger >= keyFinger && IsDoublePress(touch.finger));
	isJoystickTouched = taker->joystick && taker->Area().Holds(taker->toPixels.Back(touch.position));
	if (taker != shown->widget)
		grip.view = shown->rect;
	if (taker->button && taker->button->isUsable && !grip.isScrolling) {
		taker->isHeld = true;
		const Ref<Button> button = taker->button;
		grips.push_back(grip);
		onButtonDown.Raise();
		button->onDown.Raise();
		if (button)
			RunAll(button->down, *button, button->value);
	} else {
		grips.push_back(grip);
	}
	if (taker->slider)
		SlideTo(*taker, touch.position);
	if (taker->joystick)
		taker->joystick->finger = touch.finger;
	if (taker->touchpad)
		taker->touchpad->finger = touch.finger;
	if (taker->touchpad && touch.finger == 0 && IsMouseCaptured() && !isAccidental)
		HoldKey(Key::Interact, true); // a click of the captured mouse acts on what the crosshair points at
	else
		CallListeners(grip, [&](PointerListener& listener) { listener.OnPointerDown({touch.finger, touch.position, {}}); });
}

// Returns whether a finger begins to scroll the list: it has moved far enough in a direction in which the list scrolls.
bool BeginsToScroll(const Grip& grip, const Widget& taker, Vec2 way) {
	if (!grip.scroll || taker.slider || taker.joystick)
		return false;
	return (grip.scroll->vertical && std::abs(way.y) > dragStart && std::abs(way.y) > std::abs(way.x))
		|| (grip.scroll->horizontal && std::abs(way.x) > dragStart && std::abs(way.x) > std::abs(way.y));
}

void Move(Grip& grip, const Touch& touch) {
	if (!grip.taker->Object()->IsActiveInScene())
		return; // another finger has closed the widget's window
	Widget& taker = *grip.taker->widget;
	const Vec2 way = (touch.position - grip.start) * (1 / PixelsPerUnit());
	if (!grip.isScrolling && BeginsToScroll(grip, taker, way)) {
		grip.isScrolling = true;
		taker.isHeld = false;
	}
	if (grip.isScrolling) {
		if (grip.scroll) {
			const Vec2 step = touch.movement * (1 / PixelsPerUnit());
			Scroll& scroll = *grip.scroll;
			const auto drag = [](float& place, float& speed, float step, float range) {
				const bool isBeyond = place < 0 || place > range;
				place += isBeyond ? step * 0.4f : step;
				speed = speed * 0.6f + 0.4f * step / std::max(0.001f, RealFrameTime());
			};
			if (scroll.horizontal)
				drag(scroll.place.x, scroll.speed.x, -step.x, scroll.range.x);
			if (scroll.vertical)
				drag(scroll.place.y, scroll.speed.y, -step.y, scroll.range.y);
		}
		return;
	}
	if (taker.button && taker.button->isUsable)
		taker.isHeld = IsOver(grip, touch.position);
	if (taker.slider)
		SlideTo(taker, touch.position);
	if (taker.joystick)
		MoveJoystick(taker, grip.start, touch.position);
	if (taker.touchpad && IsViewFree()) // a window that has opened keeps the view still
		taker.touchpad->movement = taker.touchpad->movement + Vec2{touch.movement.x, -touch.movement.y} * (1 / PixelsPerUnit());

	const Pointer pointer{touch.finger, touch.position, touch.movement};
	if (!grip.isDragging && way.Length() > dragStart) {
		grip.isDragging = true;
		CallListeners(grip, [&](PointerListener& listener) { listener.OnDragBegin(pointer); });
	}
	if (grip.isDragging && touch.movement.Length() > 0)
		CallListeners(grip, [&](PointerListener& listener) { listener.OnDrag(pointer); });
}

void Click(Widget& taker) {
	const Ref<Rect> rect = taker.rect; // a handler may destroy it
	const bool clicks = (taker.button && taker.button->isUsable && taker.button->down.empty()) || (taker.toggle && taker.toggle->isUsable) || taker.dropDown;
	if (taker.button && taker.button->isUsable)
		taker.button->Press();
	if (rect && taker.toggle && taker.toggle->isUsable && (taker.toggle->group.empty() || !taker.toggle->on))
		taker.toggle->Set(!taker.toggle->on);
	if (rect && taker.dropDown)
		taker.dropDown->Open(!taker.dropDown->IsOpen());
	if (rect && taker.input && taker.input->isUsable && !taker.input->HasFocus())
		Focus(*taker.input);
	if (clicks)
		onClick.Raise();
}

void End(const Grip& grip, const Touch& touch, bool mayClick = true) {
	const Pointer pointer{touch.finger, touch.position, touch.movement};
	Widget& taker = *grip.taker->widget;
	const bool isClick = mayClick && !grip.isScrolling && IsOver(grip, touch.position) && grip.taker->Object()->IsActiveInScene();
	const bool isTap = mayClick && !grip.onlyMoves && !grip.isScrolling && (grip.view ? !grip.isDragging : IsShort(grip, touch.position));
	const bool isAlone = grips.empty() && LastTapTime() < grip.begin; // no other finger is down, or has tapped since this one landed
	if (const Ref<Rect> tapped = grip.view ? grip.view : grip.taker; isTap)
		RememberTap(grip.finger, tapped, grip.start - grip.correction, grip.start);
	ReleaseWidget(taker);
	if (grip.isDragging)
		CallListeners(grip, [&](PointerListener& listener) { listener.OnDragEnd(pointer); });
	CallListeners(grip, [&](PointerListener& listener) { listener.OnPointerUp(pointer); });
	if (const Ref<Button> button = grip.taker ? grip.taker->Find<Button>() : none; button && button->isUsable) {
		button->onUp.Raise();
		if (button)
			RunAll(button->up, *button, button->value);
	}
	if (isTap && isAlone && grip.view && RealTime() - grip.begin < tapSeconds) {
		const Grip tap{grip.finger, grip.view, none, grip.start, {}};
		CallListeners(tap, [&](PointerListener& listener) { listener.OnPointerDown({touch.finger, grip.start, {}}); });
		CallListeners(tap, [&](PointerListener& listener) { listener.OnPointerUp(pointer); });
		CallListeners(tap, [&](PointerListener& listener) { listener.OnPointerClick(pointer); });
	}
	if (isClick && grip.taker) {
		Click(taker);
		CallListeners(grip, [&](PointerListener& listener) { listener.OnPointerClick(pointer); });
	}
	isDoubleTap = false;
}

// Lets a released list glide on, and come back from beyond its ends.
void Glide(Scroll& scroll) {
	const float time = std::min(0.1f, RealFrameTime()), slowed = std::exp(-slowing * time);
	const auto glide = [&](float& place, float& speed, float range) {
		place += speed * (1 - slowed) / slowing;
		speed *= slowed;
		const float end = std::clamp(place, 0.0f, std::max(0.0f, range));
		if (place != end)
			speed *= std::exp(-pullBack * time), place = end + (place - end) * std::exp(-pullBack * time);
		if (std::abs(speed) < 5)
			speed = 0;
		if (std::abs(place - end) < 0.3f)
			place = end;
	};
	glide(scroll.place.x, scroll.speed.x, scroll.range.x);
	glide(scroll.place.y, scroll.speed.y, scroll.range.y);
}

// Applies keys, sticks and the captured mouse to joysticks and touchpads, and lets lists glide.
void UpdateControls() {
	const Vec2 keys = MoveKeys(), look = LookInput();
	for (const Shown& shown : AllShown()) {
		if (!shown.rect)
			continue;
		if (Joystick* joystick = shown.widget->joystick) {
			joystick->waitsForKeys &= keys.Length() > 0;
			if (joystick->finger < 0)
				joystick->direction = joystick->waitsForKeys || !IsInReach(shown) ? Vec2{} : keys;
			if (joystick->knob)
				if (const Ref<Rect> knob = joystick->knob->Find<Rect>(); knob && knob->widget)
					knob->widget->shift = joystick->direction * joystick->reach;
		}
		if (Touchpad* touchpad = shown.widget->touchpad)
			touchpad->movement = IsInReach(shown) ? Vec2{look.x, -look.y} * (1 / PixelsPerUnit()) : Vec2{};
		Scroll* scroll = shown.widget->scroll;
		if (scroll && std::ranges::none_of(grips, [&](const Grip& grip) { return grip.isScrolling && grip.scroll.Get() == scroll; }))
			Glide(*scroll);
	}
}

// Returns whether the open window has a single button. Returns false while a lesson points at a button: the others are out of reach then,
// but Escape must not press "Buy".
bool HasWindowOneButton() {
	const Shown* middle = FindTaker(ScreenSize() * 0.5f);
	const Ref<SceneObject> window = middle ? middle->rect->Object()->Parent() : none;
	const auto isButton = [&](const Shown& shown) {
		return shown.rect && shown.world < 0 && shown.widget->button && shown.rect->Object()->IsBelow(*window) && IsInReach(shown);
	};
	const auto isPointing = [](const Shown& shown) { return shown.widget->mask && shown.widget->mask->cutOut; };
	return window && std::ranges::count_if(AllShown(), isButton) == 1 && std::ranges::none_of(AllShown(), isPointing);
}

// Returns whether a key presses the main button of the open window: the space bar does, and so does Escape if there is no other button.
bool PressesMainButton(Key key) {
	return (key == Key::Jump || (key == Key::Pause && HasWindowOneButton())) && IsOverWidget(ScreenSize() * 0.5f);
}

// Lets keys touch their buttons as fingers do. If no button has the Interact key, this key touches the middle of the view.
void PressByKeys() {
	const Vec2 middle = ScreenSize() * 0.5f;
	const auto press = [](int key, Vec2 place) {
		const Shown* taker = FindTaker(place);
		keyTargets[keyFinger + key] = taker ? taker->rect : none;
		PressFinger(keyFinger + key, place);
	};
	for (int key = 0; key < int(Key::Developer); key++) {
		if (WasPressed(Key(key)) && !(Key(key) == Key::Pause && CloseList(nullptr))) {
			const Shown* button = FindButton(Key(key));
			if (!button && PressesMainButton(Key(key)))
				button = FindButton(Key::Interact);
			if (button)
				press(key, button->widget->toPixels * button->rect->Middle());
			else if (Key(key) == Key::Interact && !IsOverWidget(middle))
				press(key, middle);
		}
		if (WasReleased(Key(key)))
			LiftFinger(keyFinger + key);
	}
}

void TurnWheel() {
	const Wheel wheel = TurnedWheel();
	const Shown* below = wheel.notches ? FindTaker(wheel.mouse) : nullptr;
	if (const Ref<Scroll> scroll = below && below->rect ? below->rect->Object()->FindAbove<Scroll>() : none)
		(scroll->vertical ? scroll->speed.y : scroll->speed.x) -= wheel.notches * wheelStep * slowing;
}

void FreeMouse() {
	if (!IsMouseCaptured())
		return;
	capturesMouseAgain = true;
	CaptureMouse(false);
}

// Releases the captured mouse while a panel covers the view, so that the player has a pointer, and captures it again afterwards.
void UpdateMouseCapture() {
	if (!IsViewFree())
		FreeMouse();
	else if (!buttonForPointer && std::exchange(capturesMouseAgain, false))
		CaptureMouse(true);
}

} // namespace

void AskForMouse(Ref<SceneObject> button) {
	if (button != std::exchange(buttonForPointer, button) && button)
		FreeMouse();
}

bool IsDoubleTap() { return isDoubleTap; }
bool IsJoystickTouched() { return isJoystickTouched; }

void FollowFingers() {
	UpdateControls();
	PressByKeys();
	TurnWheel();
	UpdateMouseCapture();
	OfferField();
	std::vector<Touch> touches = Touches();
	std::ranges::stable_partition(touches, &Touch::hasBegun); // new touches first, before another finger closes the window that they touch
	for (Touch touch : touches) {
		if (touch.hasBegun) {
			const Vec2 correction = CorrectNearMiss(touch.position) - touch.position;
			touch.position = touch.position + correction;
			Begin(touch, correction);
			continue;
		}
		const auto held = std::find_if(grips.begin(), grips.end(), [&](const Grip& grip) { return grip.finger == touch.finger; });
		if ((held == grips.end() || held->onlyMoves) && IsSecondTap(touch.position))
			ProlongTap(); // an ignored tap counts until it is lifted, so that a quick third one is ignored too
		if (held == grips.end())
			continue;
		if (!held->taker || !held->taker->widget) {
			grips.erase(held);
			continue;
		}
		Grip grip = *held; // a copy, since handlers may change the list
		if (grip.correction != Vec2{} && (touch.position + grip.correction - grip.start).Length() > dragStart * PixelsPerUnit()) {
			grips.erase(held); // the finger didn't miss a button, but looks around from beside it
			End(grip, touch, false);
			touch.position = grip.start - grip.correction; // where the finger landed, since it may have slid onto the button
			if (!touch.hasEnded)
				Begin(touch, {});
			continue;
		}
		touch.position = touch.position + grip.correction;
		Move(grip, touch);
		const auto still = std::find_if(grips.begin(), grips.end(), [&](const Grip& other) { return other.finger == touch.finger; });
		if (still == grips.end())
			continue;
		*still = grip;
		if (touch.hasEnded) {
			grips.erase(still);
			if (grip.taker)
				End(grip, touch, !touch.isLost);
		}
	}
	TypeLetters();
}

void ForgetFingers() {
	grips.clear();
	ForgetFields();
	capturesMouseAgain = false;
	buttonForPointer = none;
	ForgetTap();
	keyTargets.clear();
}

void Rect::ReleaseFinger() {
	std::erase_if(grips, [&](const Grip& grip) { return grip.taker.Get() == this; });
	if (widget)
		ReleaseWidget(*widget);
}

bool IsOverWidget(Vec2 screenPoint) {
	const Shown* shown = FindTaker(screenPoint);
	return shown && !shown->widget->touchpad;
}
