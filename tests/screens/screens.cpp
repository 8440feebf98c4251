// Draws screens with sample data, so that everyone can look at them.
//
//     screens hud 1280 720 hud.png    one of samples.json
//     screens all 1280 720 folder     all of them
//     screens Settings 960 720 s.png  a file of content/screens as it stands

#include "engine/Engine.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"

#include <filesystem>
#include <fstream>
#include <sstream>

static constexpr int framesForPictures = 20; // those of models come one after the other

// "list/icon": each name anywhere below the one before, the nearest first.
static Ref<SceneObject> FindBelow(const Ref<SceneObject>& top, const std::string& path) {
	const std::size_t slash = path.find('/');
	const std::string name = path.substr(0, slash);
	Ref<SceneObject> found = top->Child(name);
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

static void Set(const Ref<SceneObject>& widget, const Json& value);

static void SetAll(const Ref<SceneObject>& top, const Json& values) {
	for (const auto& [path, value] : values.items()) {
		const Ref<SceneObject> widget = path == "." || path == top->name ? top : FindBelow(top, path);
		if (widget)
			Set(widget, value);
		else
			LogError("samples: no widget {0} in {1}", path, top->name);
	}
}

static void SetRows(const Ref<SceneObject>& list, const Json& value) {
	if (!value.value("add", false))
		for (const Ref<SceneObject>& child : list->Children()) {
			child->Deactivate();
			Destroy(child);
		}
	Vec2 at;
	if (value.contains("start")) // rows that code places itself
		at = {value["start"][0], value["start"][1]};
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

static void Set(const Ref<SceneObject>& widget, const Json& value) {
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
				for (const Ref<Behaviour>& present : widget->FindAll<Behaviour>())
					if (&Class::Of(*present) == kind)
						behaviour = present.Get();
				if (!behaviour)
					behaviour = &widget->Add(*kind);
				SampleReader().ReadFields(fields, static_cast<Record*>(behaviour), kind->Describe().fields, widget->name + "." + part);
			}
	}
}

// The tutorial's hole takes the place of a button, its hand points at the middle.
static void Cover(const Ref<SceneObject>& top, const std::string& name, const std::string& target) {
	const Ref<Rect> cover = FindBelow(top, name)->Find<Rect>(), button = FindBelow(top, target)->Find<Rect>();
	cover->ArrangeNow();
	if (const Ref<Mask> hole = cover->Find<Mask>()) {
		cover->size = button->Extent();
		if (const Ref<Panel> panel = button->Find<Panel>())
			hole->radius = panel->radius;
	}
	cover->offset = cover->offset + button->Middle() - (cover->Find<Mask>() ? cover->Middle() : cover->low + cover->Extent() * cover->pivot);
}

static void Draw(Engine& engine, const Json& picture, const std::string& file) {
	const Ref<SceneObject> top = NewObject("screens");
	top->Deactivate();
	top->Add<Canvas>();
	const Ref<Rect> whole = top->Add<Rect>();
	whole->anchorMin = whole->size = {0, 0};
	whole->anchorMax = {1, 1};
	if (Colour back; ReadText(picture.value("background", ""), back)) {
		const Ref<Panel> panel = top->Add<Panel>();
		panel->colour = back;
	}
	for (const std::string screen : picture["screens"])
		Spawn(Template("screens/" + screen), top);
	const Json standing = picture.value("inWorld", Json::object());
	for (const auto& [name, place] : standing.items())
		Spawn(Template(name), {place[0], place[1], place[2]}, {}, top);
	SetAll(top, picture.value("set", Json::object()));
	for (const Ref<Animator>& animator : top->FindAllBelow<Animator>())
		animator->Disable(); // everything is in its place
	top->Activate();
	engine.Frame();
	const Json covers = picture.value("cover", Json::object());
	for (const auto& [cover, target] : covers.items())
		Cover(top, cover, target);
	int fingers = 0;
	for (const std::string& held : picture.value("held", std::vector<std::string>()))
		PressFinger(fingers++, FindBelow(top, held)->Find<Rect>()->OnScreen());
	for (int frame = 0; frame < framesForPictures; frame++)
		engine.Frame();
	engine.SavePicture(file);
	while (fingers-- > 0)
		LiftFinger(fingers);
	Destroy(top);
}

int main(int count, char** words) {
	if (count != 5) {
		printf("screens NAME WIDTH HEIGHT FILE\n");
		return 1;
	}
	const std::string name = words[1], file = std::filesystem::absolute(words[4]);
	std::stringstream text;
	text << std::ifstream(PROJECT "/tests/screens/samples.json").rdbuf();
	const Json samples = ParseJson(text.str());

	EngineOptions options;
	options.contentFolder = PROJECT "/content";
	options.dataFolder = std::filesystem::temp_directory_path() / "screens";
	options.scene = "Yard";
	options.width = atoi(words[2]);
	options.height = atoi(words[3]);
	options.isHidden = true;
	options.frameTime = 0.02f;
	options.seed = 1;
	Engine engine(options);
	engine.Frame();
	bool isDrawn = false;
	for (const Json& picture : samples["pictures"])
		if (name == "all" || picture["name"] == name) {
			Draw(engine, picture, name == "all" ? file + "/" + std::string(picture["name"]) + ".png" : file);
			isDrawn = true;
		}
	if (!isDrawn)
		Draw(engine, {{"screens", Json::array({name})}}, file);
	return 0;
}
