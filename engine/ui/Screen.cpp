/*
 * Turns the tree of scene objects under the enabled canvases into one flat list of things to draw.
 * Widget::Gather brings each widget's values and texts up to date and links it to its children,
 * Arrange places the boxes in units, and Show walks down from the top widget, passing a Look along
 * and adding entries. ArrangeAll runs these steps in the Layout phase, first for canvases on the
 * screen, then for those standing in the world. All of it shares the one `screen` value, and
 * AllShown and StandingCanvases give references into it whose contents the next arrangement
 * replaces.
 */
#include "engine/Rooms.h"
#include "engine/core/Content.h"
#include "engine/core/Register.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Frame.h"
#include "engine/render/Model.h"
#include "engine/render/Pictures.h"
#include "engine/ui/Widget.h"

#include <cmath>

// Finds the widgets of the scene in each frame, arranges them, and lists them in the order of drawing.

namespace {

constexpr float canvasHeight = 720, leastWidth = 960; // units of the screen; a screen that would be narrower shows more height instead
constexpr float pressSeconds = 0.1f;
constexpr float listMargin = 10; // units between an open drop-down list and the lower edge of the screen

// The look that a widget passes on to all below it.
struct Look {
	Placement toPixels;
	// In pixels, and so wide that nothing is cut until a mask narrows it.
	ScreenBox clip{{-1e6f, -1e6f}, {1e6f, 1e6f}};
	int order = 0;
	float opacity = 1, press = 0;
	bool isOff = false, isChosen = false, takesTaps = true;
	// Index into screen.standing, or -1 for a widget on the screen itself.
	int world = -1;
};

struct Screen {
	std::vector<Ref<Canvas>> canvases;
	std::vector<Shown> shown;
	std::vector<StandingCanvas> standing;
	std::map<std::string, std::unique_ptr<Panel>> plates;
	Insets notches;
	Translator translator = nullptr;
	int translation = 0; // counts how often the translator was set
};
Screen screen;

// The map owns each panel through a pointer, so the record handed to the reader stays in place
// while more names are added.
void ReadPlates() {
	ReadNamedThings("Plates.json", ClassOf<Panel>().Describe().fields, [](const std::string& name) {
		return static_cast<Record*>((screen.plates[name] = std::make_unique<Panel>()).get());
	});
}

// A missing part and a disabled one count the same.
template<class T>
bool Works(const T* part) { return part && part->IsEnabled(); }

// Side and height are shares of the free room: 0 is left or top, 1 is right or bottom, and what
// matches neither list gets 0.5.
TextStyle StyleOf(const Label& label) {
	const auto isOneOf = [&](Align a, Align b, Align c) { return label.align == a || label.align == b || label.align == c; };
	TextStyle style{label.size, label.colour, label.rich, label.wrap, label.least};
	style.side = isOneOf(Align::Left, Align::TopLeft, Align::BottomLeft) ? 0 : isOneOf(Align::Right, Align::TopRight, Align::BottomRight) ? 1 : 0.5f;
	style.height = isOneOf(Align::TopLeft, Align::Top, Align::TopRight) ? 0 : isOneOf(Align::BottomLeft, Align::Bottom, Align::BottomRight) ? 1 : 0.5f;
	return style;
}

void ShowText(Widget& widget) {
	const Label& label = *widget.label;
	const TextStyle style = StyleOf(label);
	// Compares the text before translation, so the translator is called only when the label or the
	// translator has changed. Otherwise just the style is renewed.
	if (widget.translation != screen.translation || widget.shownText != label.text) {
		widget.translation = screen.translation;
		widget.shownText = label.text;
		widget.text.Show(ShownText(label), style);
	} else {
		widget.text.Restyle(style);
	}
}

// Shows the value of a toggle, slider, drop-down or field.
void ShowValue(Widget& widget) {
	if (const Toggle* toggle = widget.toggle; toggle && toggle->mark)
		toggle->mark->Activate(toggle->on);
	if (const Slider* slider = widget.slider) {
		const float span = slider->max - slider->min;
		// With min 10, max 30 and value 15 the share is 0.25. An empty or reversed range gives 0
		// instead of a division by zero.
		const float share = span > 0 ? std::clamp((slider->value - slider->min) / span, 0.0f, 1.0f) : 0;
		if (slider->fill)
			IfThere(slider->fill->Find<Image>())->fill = share;
		if (slider->handle)
			IfThere(slider->handle->Find<Rect>())->anchorMin = slider->handle->Find<Rect>()->anchorMax = {share, 0.5f};
	}
	// low.y comes from the last arrangement and already holds the last shift, so that is taken out
	// again. A list that would end at -30 gets the shift 40; in the next frame low.y is 10, and 10
	// + 40 - 10 gives 40 again, so the list stays still.
	if (const DropDown* dropDown = widget.dropDown; dropDown && dropDown->IsOpen())
		if (const Ref<Rect> list = dropDown->list->Find<Rect>(); list && list->widget) // moves the list up if it would reach below the screen
			list->widget->shift.y = std::max(0.0f, listMargin + list->widget->shift.y - list->low.y);
	// A choice out of range shows the nearest option: -1 shows the first, 7 of three shows the
	// last. Without options the caption keeps its text.
	if (const DropDown* dropDown = widget.dropDown; dropDown && dropDown->caption && !dropDown->options.empty())
		IfThere(dropDown->caption->Find<Label>())->text = dropDown->options[std::size_t(std::clamp(dropDown->chosen, 0, int(dropDown->options.size()) - 1))];
	if (const Input* input = widget.input; input && input->text) {
		// Works on a copy, so the caret mark never gets into the value. The caret is limited
		// because the value may have become shorter since the last typing, and inserting past the
		// end would throw.
		std::string text = input->value;
		const std::size_t caret = std::min(Caret(), text.size());
		if (input->HasFocus() && (caret < text.size() || std::fmod(RealTime(), 1) < 0.6)) // the caret blinks only at the end, or it would move letters
			text.insert(caret, "|");
		IfThere(input->text->Find<Label>())->text = text;
	}
}

// Gives the smallest upright box around a box that may be turned. All four corners are needed for
// that, and since the placement may flip y, low and high are found anew. The start is inside out,
// so the first corner sets both ends.
ScreenBox Around(const Placement& place, const ScreenBox& box) {
	ScreenBox around{{1e9f, 1e9f}, {-1e9f, -1e9f}};
	for (const Vec2 corner : {box.low, box.high, Vec2{box.low.x, box.high.y}, Vec2{box.high.x, box.low.y}}) {
		const Vec2 point = place * corner;
		around = {{std::min(around.low.x, point.x), std::min(around.low.y, point.y)}, {std::max(around.high.x, point.x), std::max(around.high.y, point.y)}};
	}
	return around;
}

// Returns the placement of a widget with its own motion. It turns and scales about its pivot, and shrinks about its middle when pressed.
Placement Moved(const Widget& widget, const Placement& above) {
	const Rect& rect = *widget.rect;
	const SceneObject& object = widget.Object();
	const Vec3 ownOffset = object.LocalPosition();
	const Vec2 offset = Vec2{ownOffset.x, ownOffset.y} + rect.motionOffset, scale = Vec2{object.LocalScale().x, object.LocalScale().y} * rect.motionScale;
	const float turn = rect.turn + rect.motionTurn;
	const auto about = [](Vec2 point, float turn, Vec2 size) {
		const float angle = turn * degree, c = std::cos(angle), s = std::sin(angle);
		Placement moved{{c * size.x, s * size.x}, {-s * size.y, c * size.y}, {}};
		// Keeps the given point where it is. Halving about (100, 40) gives the offset (50, 20),
		// and the point lands on (50, 20) + (50, 20), its old place.
		moved.at = point - moved.Turn(point);
		return moved;
	};
	Placement place = above;
	if (turn != 0 || !(scale == Vec2{1, 1}))
		place = place * about(rect.low + rect.Extent() * rect.pivot, turn, scale);
	// The offset is turned by the placement above only, so a widget moves along its parent's axes,
	// however far it is turned itself.
	place.at = above.Turn(offset) + place.at;
	if (widget.press > 0) {
		const float size = widget.PressedScale();
		place = place * about(rect.Middle(), 0, {size, size});
	}
	return place;
}

// The look is passed by value, so what a widget changes reaches its children but not its siblings.
void Show(Widget& widget, Look look) {
	// A nested canvas with another order forms a layer of its own, and therefore also leaves the
	// clip of the masks around it.
	if (widget.canvas && look.order != widget.canvas->order) {
		look.order = widget.canvas->order;
		look.clip = Look().clip;
	}
	look.opacity *= std::clamp(widget.rect->motionOpacity, 0.0f, 1.0f);
	if (Works(widget.fade)) {
		look.opacity *= std::clamp(widget.fade->opacity, 0.0f, 1.0f);
		look.takesTaps &= widget.fade->takesTaps;
	}
	// A press shows in full at once and fades after release: a frame of 0.02 seconds takes away
	// 0.2.
	widget.press = widget.isHeld ? 1 : std::max(0.0f, widget.press - RealFrameTime() / pressSeconds);
	// A canvas in the world gets its place from the pose in its StandingCanvas, so its object's
	// own position must not be added here as well.
	if (!widget.canvas || !widget.canvas->isInWorld)
		look.toPixels = Moved(widget, look.toPixels);
	widget.toPixels = look.toPixels;
	// An invisible widget drops out with everything below it. Its placement is stored before this,
	// so Rect::OnScreen still follows it.
	if (look.opacity <= 0)
		return;

	look.press = std::max(look.press, widget.press);
	if (widget.button && !widget.button->isUsable) {
		look.isOff |= widget.button->whenOff == WhenOff::Grey;
		look.isChosen |= widget.button->whenOff == WhenOff::Chosen;
	}
	look.isOff |= (widget.toggle && !widget.toggle->isUsable) || (widget.slider && !widget.slider->isUsable) || (widget.input && !widget.input->isUsable);
	// Added before the children, so that they are drawn over it.
	screen.shown.push_back({widget.rect, &widget, look.clip, look.order, look.opacity, look.press, look.isOff, look.isChosen, look.takesTaps, look.world});
	// The clip narrows only after the widget itself is listed, so a mask cuts its children but not
	// itself. A turned mask cuts to the upright box around it.
	if (Works(widget.mask) && !widget.mask->cutOut && !widget.mask->outside)
		look.clip = look.clip.Common(Around(look.toPixels, widget.Area()));
	for (Widget* child : widget.children)
		Show(*child, look);
}

// A canvas below another is reached through that one's children, and would be listed twice if it
// also counted as a top. The search starts at the parent so that the canvas doesn't find itself.
bool IsTop(const Canvas& canvas) {
	const Ref<SceneObject> parent = canvas.Object()->Parent();
	return !parent || !parent->FindAbove<Canvas>();
}

constexpr float beaconShare = 0.6f; // smallest size of a beacon, as a share of the size that it would have on the screen
// Lists the canvases in the world that the camera may see, the farthest first.
void ListStandingCanvases() {
	screen.standing.clear();
	const Ref<Camera> camera = Camera::Current();
	for (const Ref<Canvas>& canvas : screen.canvases) {
		if (!camera || !canvas->isInWorld || !canvas->IsEnabled() || !canvas->Object()->IsActiveInScene())
			continue;
		Pose pose = canvas->Object()->WorldPose();
		const Pose eye = camera->Object()->WorldPose();
		// Takes the camera's rotation with a half turn about y, so the canvas lies parallel to the
		// picture instead of pointing at the eye.
		if (canvas->facesCamera)
			pose.rotation = eye.rotation * Quat::FromAngles({0, 180, 0});
		const float distance = (pose.position - eye.position).Length();
		// Pixels that one unit of the canvas covers. With 1080 pixels of height and a field of
		// view of 60 degrees, a metre at 10 metres covers about 93.5 pixels, so at 100 units per
		// metre the result is about 0.94. The least distance of 0.1 avoids a division by zero.
		float seen = ScreenSize().y / (2 * std::tan(camera->fieldOfView / 2 * degree)) / std::max(0.1f, distance) / canvas->unitsPerMetre * pose.scale.y;
		// At 1.5 pixels per unit the least is 0.9, so a beacon seen at 0.3 is made three times as
		// large.
		if (const float least = PixelsPerUnit() * beaconShare; canvas->isBeacon && seen < least) {
			pose.scale = pose.scale * (least / seen);
			seen = least;
		}
		// The steps are half powers of two: 0.94 becomes 1, and 0.8 becomes about 0.71.
		const float scale = std::exp2(std::round(std::log2(std::clamp(seen, 0.04f, 3.0f)) * 2) / 2); // in steps, so that letters are seldom drawn anew
		const Ref<Model> model = canvas->Object()->FindAbove<Model>();
		const bool isInHands = model && model->isInHands;
		if (distance < camera->farDistance && (camera->showsHands || !isInHands))
			screen.standing.push_back({canvas, pose, distance, scale, isInHands});
	}
	std::sort(screen.standing.begin(), screen.standing.end(), [](const StandingCanvas& a, const StandingCanvas& b) { return a.distance > b.distance; });
}

void ArrangeAll() {
	// Must come first, since the sort below reads the order through each reference.
	std::erase_if(screen.canvases, [](const Ref<Canvas>& canvas) { return !canvas; });
	std::stable_sort(screen.canvases.begin(), screen.canvases.end(), [](const Ref<Canvas>& a, const Ref<Canvas>& b) { return a->order < b->order; });
	screen.shown.clear();
	const float scale = PixelsPerUnit();
	const Vec2 size = ScreenSize() * (1 / scale);
	const ScreenBox whole{{0, 0}, size};
	const Insets& notches = screen.notches;
	// Notches are given in pixels, but boxes are arranged in units.
	const ScreenBox safe = whole.Inside({notches.left / scale, notches.top / scale, notches.right / scale, notches.bottom / scale});
	const std::vector<Ref<Canvas>> canvases = screen.canvases; // a copy, since showing a value may activate a canvas
	for (const Ref<Canvas>& canvas : canvases) {
		if (canvas->isInWorld || !canvas->IsEnabled() || !canvas->Object()->IsActiveInScene() || !IsTop(*canvas))
			continue;
		Widget* top = Widget::Gather(*canvas->Object());
		if (!top)
			continue;
		Arrange(*top, whole, safe);
		Look look;
		look.order = canvas->order;
		// Units count upwards from the lower edge and pixels downwards from the upper one. At
		// scale 1.5 and 1080 pixels of height, y = 720 lands on pixel 0 and y = 0 on 1080.
		look.toPixels = {{scale, 0}, {0, -scale}, {0, ScreenSize().y}};
		Show(*top, look);
	}
	ListStandingCanvases();
	for (std::size_t i = 0; i < screen.standing.size(); i++)
		if (Widget* top = Widget::Gather(*screen.standing[i].canvas->Object())) {
			Arrange(*top, {}, {});
			Look look;
			look.order = top->canvas->order;
			// The list is already sorted by distance here, so the index stays right until the next
			// arrangement.
			look.world = int(i);
			look.toPixels = {{screen.standing[i].scale, 0}, {0, -screen.standing[i].scale}, {}};
			Show(*top, look);
		}
	// The sort must be stable: within one order, parents stay before their children and farther
	// canvases before nearer ones.
	const auto isBelow = [](const Shown& a, const Shown& b) { return a.order < b.order; };
	if (!std::is_sorted(screen.shown.begin(), screen.shown.end(), isBelow))
		std::stable_sort(screen.shown.begin(), screen.shown.end(), isBelow);
}

} // namespace

// Returns null for an object without a Rect, which leaves out everything below it too. The widget
// is made once and kept by the Rect, so its press and shown text last from frame to frame.
Widget* Widget::Gather(SceneObject& object) {
	const Ref<Rect> found = object.Find<Rect>();
	if (!found)
		return nullptr;
	if (!found->widget)
		found->widget = new Widget();
	Widget& widget = *found->widget;
	// Looking up every part is repeated only when the number of behaviours has changed. Parts that
	// aren't found become null.
	if (widget.behaviourCount != object.BehaviourCount()) {
		const auto find = [&](auto*& part) { part = object.Find<std::remove_pointer_t<std::remove_reference_t<decltype(part)>>>().Get(); };
		find(widget.rect), find(widget.canvas), find(widget.safeArea), find(widget.panel), find(widget.image), find(widget.label);
		find(widget.fade), find(widget.mask), find(widget.row), find(widget.column), find(widget.grid), find(widget.button);
		find(widget.toggle), find(widget.slider), find(widget.dropDown), find(widget.input), find(widget.scroll), find(widget.joystick), find(widget.touchpad);
		widget.listens = bool(object.Find<PointerListener>());
		widget.behaviourCount = object.BehaviourCount();
	}
	// Comes before the children are gathered, so that a mark switched on here, or a new caption
	// below this widget, already counts in this frame.
	ShowValue(widget);
	if (widget.label)
		ShowText(widget);
	widget.children.clear();
	for (int i = 0; i < object.ChildCount(); i++)
		if (SceneObject* child = object.Child(i).Get(); child->IsActive())
			if (Widget* below = Gather(*child); below && !(below->canvas && below->canvas->isInWorld))
				widget.children.push_back(below);
	return &widget;
}

const std::vector<Shown>& AllShown() { return screen.shown; }
const std::vector<StandingCanvas>& StandingCanvases() { return screen.standing; }

std::string ShownText(const Label& label) { return screen.translator && label.isTranslated ? screen.translator(label.text) : label.text; }

// A screen of 1920 by 1080 gives min(1.5, 2) = 1.5, so it is 1280 by 720 units. Upright, 1080 by
// 1920 gives 1.125, so it is 960 units wide and about 1707 high. The lower limit keeps the
// divisions by this value valid for a window without size.
float PixelsPerUnit() {
	const Vec2 size = ScreenSize();
	return std::max(0.01f, std::min(size.y / canvasHeight, size.x / leastWidth));
}

const Panel* FindPlate(const std::string& sprite) {
	const auto found = screen.plates.find(sprite);
	return found == screen.plates.end() ? nullptr : found->second.get();
}

void Canvas::OnEnabled() { screen.canvases.push_back(this); }
void Canvas::OnDisabled() { std::erase(screen.canvases, Ref<Canvas>(this)); }

// The Rect owns the widget that Gather made for it.
Rect::~Rect() { delete widget; }
void Rect::ArrangeNow() { ArrangeAll(); }
// Uses the last arrangement, and gives zero before the widget was first gathered.
Vec2 Rect::OnScreen() const { return widget ? widget->toPixels * Middle() : Vec2{}; }

Vec2 Label::TextSize() const {
	const Ref<Rect> rect = Find<Rect>();
	// Gathering first brings the text up to date, so a label changed in this frame is measured
	// with its new text, within the extent from the last arrangement.
	if (!rect || !Widget::Gather(*Object()))
		return {};
	return rect->widget->text.Extent(rect->Extent());
}

void SetNotches(Insets pixels) { screen.notches = pixels; }

void SetTranslator(Translator translator, bool hasEasternDigits) {
	UseEasternDigits(hasEasternDigits);
	screen.translator = translator;
	// The new count differs from the one each widget has kept, so even unchanged labels are shown
	// anew.
	screen.translation++;
}

void StartWidgets(World& world) {
	ReadPlates();
	AcceptSprites([](const std::string& sprite) { return FindPlate(sprite) != nullptr; });
	world.Join(World::Phase::Input, FollowFingers);
	world.Join(World::Phase::Layout, ArrangeAll);
	world.Join(World::Phase::Drawing, PaintWidgets);
	DrawInWorld(PaintInWorld);
}

void EndWidgets() {
	DrawInWorld(nullptr);
	ForgetFingers();
	EndPainting();
	CloseFonts();
	// Drops the canvases, lists, plates and translator together, so pointers from FindPlate end
	// here.
	screen = {};
}
