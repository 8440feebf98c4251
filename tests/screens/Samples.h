/*
 * Turns JSON descriptions into live screens. ShowSample builds an inactive tree, spawns the named
 * templates into it, lets SetAll fill it and then activates it. SetAll looks up each path with
 * FindBelow and hands the value to Set, which chooses by the type of the JSON value what to
 * change; for lists Set calls SetRows, which goes back to SetAll for each new row. Cover needs a
 * tree that is already shown, because it measures widgets, and SpeakLanguage replaces the
 * translator for all texts.
 */
#pragma once
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"

#include <fstream>
#include <sstream>

// Fills screens with sample data from samples.json, as the game would fill them.

// Finds a widget by a path such as "list/icon". Each name may be anywhere below the one before it.
inline Ref<SceneObject> FindBelow(const Ref<SceneObject>& top, const std::string& path) {
	const std::size_t slash = path.find('/');
	const std::string name = path.substr(0, slash);
	Ref<SceneObject> found = top->Child(name);
	// Goes depth first with the first name alone and doesn't go back: if the first "list" found
	// holds no "icon", the result is empty even if a later "list" has one.
	for (int i = 0; !found && i < top->ChildCount(); i++)
		found = FindBelow(top->Child(i), name);
	return found && slash != path.npos ? FindBelow(found, path.substr(slash + 1)) : found;
}

class SampleReader : public JsonReader {
public:
	void OnFault(const std::string& path, const std::string& fault) override { LogError("samples: {0}: {1}", path, fault); }
	void OnUnknown(const std::string& path) override { OnFault(path, "there is no such field"); }
	void OnReference(const std::string&, const std::string&, void*, const Type&) override {}
};

inline void Set(const Ref<SceneObject>& widget, const Json& value);

inline void SetAll(const Ref<SceneObject>& top, const Json& values) {
	for (const auto& [path, value] : values.items()) {
		const Ref<SceneObject> widget = path == "." || path == top->name ? top : FindBelow(top, path);
		if (widget)
			Set(widget, value);
		else
			LogError("samples: no widget {0} in {1}", path, top->name);
	}
}

inline void SetRows(const Ref<SceneObject>& list, const Json& value) {
	// Without "add", the new rows replace the children that the template brought along.
	if (!value.value("add", false))
		for (const Ref<SceneObject>& child : list->Children()) {
			child->Deactivate();
			Destroy(child);
		}
	Vec2 at;
	if (value.contains("start")) // for lists whose rows are placed by the game's code
		at = {value["start"][0], value["start"][1]};
	// The offset grows by each row's size and a gap of 5. With "down", a start of [10, -20] and
	// rows 40 high, the rows stand at y = -20, -65 and -110.
	for (const Json& row : value["rows"]) {
		const Ref<SceneObject> copy = Spawn(Template(row.value("template", value.value("template", ""))), list);
		if (value.contains("start")) {
			const Ref<Rect> rect = copy->Find<Rect>();
			rect->offset = at;
			at = at + (value.value("down", false) ? Vec2{0, -rect->size.y - 5} : Vec2{rect->size.x + 5, 0});
		}
		SetAll(copy, row.value("set", Json::object()));
	}
}

// A boolean switches the widget, a number moves a slider or fills an image, and a string names a
// sprite or becomes a text. "rows" has to be tested before the last branch, which takes the keys
// of an object for class names.
inline void Set(const Ref<SceneObject>& widget, const Json& value) {
	if (value.is_boolean()) {
		widget->Activate(value);
	} else if (value.is_number()) {
		if (const Ref<Slider> slider = widget->Find<Slider>())
			slider->Set(value);
		else
			widget->Find<Image>()->fill = value;
	} else if (value.is_string()) {
		const Ref<Image> image = widget->Find<Image>();
		if (image && !widget->Find<Label>())
			image->sprite.name = value;
		else
			widget->FindBelow<Label>()->text = value;
	} else if (value.contains("rows")) {
		SetRows(widget, value);
		Set(widget, value.value("parts", Json::object()));
	} else {
		for (const auto& [part, fields] : value.items())
			if (part == "active") {
				widget->Activate(fields);
			} else if (const Class* kind = Class::Find(part)) {
				Behaviour* behaviour = nullptr;
				// Compares exact classes, so a component of a derived class doesn't count and the
				// named class is added beside it.
				for (const Ref<Behaviour>& present : widget->FindAll<Behaviour>())
					if (&Class::Of(*present) == kind)
						behaviour = present.Get();
				if (!behaviour)
					behaviour = &widget->Add(*kind);
				SampleReader().ReadFields(fields, static_cast<Record*>(behaviour), kind->Describe().fields, widget->name + "." + part);
			}
	}
}

// Moves the hole in the tutorial's dark screen over a button, or its hand to the button's middle.
inline void Cover(const Ref<SceneObject>& top, const std::string& name, const std::string& target) {
	const Ref<Rect> cover = FindBelow(top, name)->Find<Rect>(), button = FindBelow(top, target)->Find<Rect>();
	// The sizes and corners read below are current only after the layout has run.
	cover->ArrangeNow();
	if (const Ref<Mask> hole = cover->Find<Mask>()) {
		cover->size = button->Extent();
		if (const Ref<Panel> panel = button->Find<Panel>())
			hole->radius = panel->radius;
	}
	// Moves by the distance between two points. For a hand with its low corner at (100, 100),
	// extent (40, 60) and pivot (0.5, 1), the point is (120, 160); a button with its middle at
	// (300, 80) then adds (180, -80).
	cover->offset = cover->offset + button->Middle() - (cover->Find<Mask>() ? cover->Middle() : cover->low + cover->Extent() * cover->pivot);
}

inline Json ReadSamples() {
	std::stringstream text;
	text << std::ifstream(PROJECT "/tests/screens/samples.json").rdbuf();
	return ParseJson(text.str())["pictures"];
}

inline Ref<SceneObject> ShowSample(const Json& picture) {
	const Ref<SceneObject> top = NewObject("screens");
	// Stays inactive until the samples are set, so that nothing is shown half filled.
	top->Deactivate();
	top->Add<Canvas>();
	const Ref<Rect> whole = top->Add<Rect>();
	whole->anchorMin = whole->size = {0, 0};
	whole->anchorMax = {1, 1};
	if (Colour back; ReadText(picture.value("background", ""), back))
		top->Add<Panel>()->colour = back;
	for (const Json& screen : picture["screens"])
		Spawn(Template("screens/" + std::string(screen)), top);
	// Kept in a variable, since items() refers to the object and a temporary could be gone before
	// the loop runs.
	const Json standing = picture.value("inWorld", Json::object());
	for (const auto& [name, place] : standing.items())
		Spawn(Template(name), {place[0], place[1], place[2]}, {}, top);
	SetAll(top, picture.value("set", Json::object()));
	for (const Ref<Animator>& animator : top->FindAllBelow<Animator>())
		animator->Disable(); // shows everything in its final place
	top->Activate();
	return top;
}

// Shows all texts in one language, numbered by the first line of Localization.txt.
inline const std::map<std::string, std::string>* spoken = nullptr;
inline void SpeakLanguage(int number) {
	static std::map<int, std::map<std::string, std::string>> languages;
	if (!languages.contains(number)) {
		std::ifstream file(PROJECT "/content/Localization.txt");
		for (std::string line; std::getline(file, line);) {
			std::vector<std::string> texts;
			std::stringstream parts(line);
			for (std::string text; std::getline(parts, text, '\t');)
				texts.push_back(text);
			// Short lines and empty cells are left out, so these texts later come back from the
			// translator unchanged.
			if (number < int(texts.size()) && !texts[std::size_t(number)].empty())
				languages[number][texts[0]] = texts[std::size_t(number)];
		}
	}
	// The pointer stays valid when other languages are added, since a std::map doesn't move its
	// elements. The translator captures nothing and reads this pointer at each call.
	spoken = &languages[number];
	SetTranslator([](const std::string& text) {
		const auto found = spoken->find(text);
		return found == spoken->end() ? text : found->second;
	}, spoken->at("English").ends_with(" -1"));
}
