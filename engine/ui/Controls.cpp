/*
 * Registers the widgets and holds the actions of the controls. A setter first limits or rejects
 * the new value, stores it, then raises the event for code and, for most controls, runs the
 * commands through RunAll. Setting an unchanged value reports nothing, which also ends loops
 * between controls that set each other. FindWidgets is separate: it fills a behaviour's empty
 * references with the objects below it that bear the fields' names.
 */
#include "engine/core/Register.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/ui/Widget.h"

#include <cmath>

REGISTER(Rect)
REGISTER(Canvas)
REGISTER(SafeArea)
REGISTER(Panel)
REGISTER(Image)
REGISTER(Label)
REGISTER(Fade)
REGISTER(Button)
REGISTER(Toggle)
REGISTER(Slider)
REGISTER(DropDown)
REGISTER(Input)
REGISTER(Scroll)
REGISTER(Mask)
REGISTER(Row)
REGISTER(Column)
REGISTER(Grid)
REGISTER(Joystick)
REGISTER(Touchpad)

void RunAll(const std::vector<Command>& commands, const Behaviour& control, const std::string& value) {
	// Fetched before the loop, since the control may be gone after the first command.
	const Ref<SceneObject> object = control.Object();
	for (const Command& command : std::vector(commands)) // a command may destroy the control and its list
		command.Run(object, value);
}

void Button::Press() {
	// Copied first, because a listener or command may destroy this button. The objects are hidden
	// last, after all commands have run.
	const std::vector<Ref<SceneObject>> hidden = hides;
	onPress.Raise();
	RunAll(press, *this, value);
	for (const Ref<SceneObject>& object : hidden)
		IfThere(object)->Deactivate();
}

void Toggle::Set(bool newOn) {
	if (newOn == on)
		return;
	// Must change before the others are switched off, so that their listeners already see this
	// toggle on. Each Set(false) below skips the group step, so the calls don't go in circles.
	on = newOn;
	if (on && !group.empty()) {
		SceneObject* top = Object().Get();
		// Climbs to the nearest canvas or the root, so equal group names under separate canvases
		// don't affect each other.
		while (top->Parent() && !top->Find<Canvas>())
			top = top->Parent().Get();
		for (const Ref<Toggle>& other : top->FindAllBelow<Toggle>())
			if (other.Get() != this && other->group == group)
				other->Set(false);
	}
	onChange.Raise(on);
	RunAll(change, *this, ToText(on));
}

void Slider::Set(float newValue) {
	const float before = value;
	// The inner max keeps the range valid while `max` is below `min`, for instance between SetMin
	// and SetMax; the value is then `min`.
	value = std::clamp(isWhole ? std::round(newValue) : newValue, min, std::max(min, max));
	if (value == before)
		return;
	onChange.Raise(value);
	RunAll(change, *this, ToText(value));
}
void Slider::SetMin(float newMin) {
	min = newMin;
	Set(value);
}
void Slider::SetMax(float newMax) {
	max = newMax;
	Set(value);
}

void DropDown::Set(int index) {
	if (index == chosen || index < 0 || index >= int(options.size()))
		return;
	chosen = index;
	onChange.Raise(chosen);
	RunAll(change, *this, ToText(chosen));
}
void DropDown::SetOptions(std::vector<std::string> newOptions) {
	options = std::move(newOptions);
	// Keeps the choice within the new options without raising onChange; an empty list gives 0.
	chosen = std::clamp(chosen, 0, std::max(0, int(options.size()) - 1));
}

void DropDown::Open(bool open) {
	if (!list || !option)
		return;
	if (!open) {
		list->Deactivate();
		return;
	}
	// The lines are rebuilt at each opening, so they match the current options. `option` is the
	// template for them and is only hidden.
	for (const Ref<SceneObject>& old : list->Children())
		if (old != option)
			Destroy(old);
		else
			old->Deactivate();
	for (int i = 0; i < int(options.size()); i++) {
		const Ref<SceneObject> line = Spawn(option, list);
		line->Activate();
		IfThere(line->FindBelow<Label>())->text = options[std::size_t(i)];
		if (const Ref<Button> button = line->FindBelow<Button>())
			button->onPress.Subscribe({this, [this, i] {
				// Closes first, so listeners of the choice find the list shut.
				Open(false);
				Set(i);
			}});
	}
	if (!list->Find<Canvas>())
		list->Add<Canvas>()->order = 1000; // draws the open list above all other widgets
	list->Activate();
}
bool DropDown::IsOpen() const { return list && list->IsActive(); }

void Input::Set(const std::string& newValue) {
	std::size_t end = 0;
	// Counts characters of UTF-8, not bytes: the inner loop skips continuation bytes, so the cut
	// never splits a character. With most = 1, "éa" is cut after two bytes.
	for (int letters = 0; end < newValue.size() && letters < most; letters++)
		while (++end < newValue.size() && (newValue[end] & 0xC0) == 0x80) {}
	if (newValue.substr(0, end) == value)
		return;
	value = newValue.substr(0, end);
	onChange.Raise(value);
}

void Input::Submit() {
	// A listener may clear the field, yet the commands must still get the submitted text.
	const std::string written = value;
	onSubmit.Raise(written);
	RunAll(submit, *this, written);
}

// ---- scrolling

void Scroll::ScrollTo(Vec2 share) {
	speed = {};
	place = range * Vec2{std::clamp(share.x, 0.0f, 1.0f), std::clamp(share.y, 0.0f, 1.0f)};
}
void Scroll::ScrollTo(Ref<SceneObject> child) {
	const Ref<SceneObject> window = Object()->Child(0);
	// Brings the layout up to date, as the positions below would otherwise be old.
	Find<Rect>()->ArrangeNow();
	const Ref<Rect> wanted = child->Find<Rect>(), seen = window ? window->Find<Rect>() : none;
	if (!wanted || !seen)
		return;
	const Vec2 way = wanted->Middle() - seen->Middle();
	speed = {};
	// y is subtracted because `place` counts downwards: at place.y = 100, a child 50 below the
	// middle leads to 150, if the range allows it.
	place = {std::clamp(place.x + way.x, 0.0f, range.x), std::clamp(place.y - way.y, 0.0f, range.y)};
}

// ---- joystick and touchpad

Vec2 Joystick::Direction() const { return IsEnabled() && Object()->IsActiveInScene() ? direction : Vec2{}; }
void Joystick::Release() {
	IfThere(Find<Rect>())->ReleaseFinger();
	direction = {};
	// Remembers whether movement keys are still held at the moment of release.
	waitsForKeys = MoveKeys().Length() > 0;
}

Vec2 Touchpad::Movement() const { return IsEnabled() && Object()->IsActiveInScene() ? movement : Vec2{}; }
void Touchpad::Release() {
	IfThere(Find<Rect>())->ReleaseFinger();
	movement = {};
}

// ---- widgets by name

void FindWidgets(Behaviour& owner) {
	std::map<std::string_view, std::vector<SceneObject*>> named;
	std::vector<SceneObject*> level{owner.Object().Get()};
	while (!level.empty()) { // level by level, so that the nearest widget of each name comes first
		std::vector<SceneObject*> next;
		for (const SceneObject* object : level)
			for (const Ref<SceneObject>& child : object->Children()) {
				named[child->name].push_back(child.Get());
				next.push_back(child.Get());
			}
		level = std::move(next);
	}
	// The offsets of the fields count from the Record base, which needn't start at the same
	// address as the Behaviour.
	char* const start = reinterpret_cast<char*>(static_cast<Record*>(&owner));
	for (const Field& field : Class::Of(owner).Describe().fields) {
		// References that are already alive are kept, so a widget assigned by hand wins over one
		// found by name.
		if (field.type->kind != Type::Kind::Reference || reinterpret_cast<AnyRef*>(start + field.offset)->IsAlive())
			continue;
		const std::vector<SceneObject*>& candidates = named[field.name];
		// Stops at the first object that `refer` accepts, so a nearer object of the same name but
		// an unsuitable type is passed over.
		const bool isFound = std::any_of(candidates.begin(), candidates.end(), [&](SceneObject* object) { return field.type->refer(start + field.offset, *object); });
		if (!isFound)
			LogError("{0}: there is no {1} \"{2}\" below it", owner.Title(), field.type->name(), field.name);
	}
}
