#include "tests/screens/Samples.h"
#include "tests/ui/WidgetTest.h"

#include <set>

// Checks every screen in every language and on every shape of display: texts fit into their boxes, controls are large enough for a
// thumb, and neither texts nor controls lie under a notch.
class ScreenShapesTest : public WidgetTest {
protected:
	~ScreenShapesTest() override {
		SetTranslator(nullptr);
		SetNotches({});
		lines.clear(); // there are errors about classes of the game, which this test doesn't have
	}

	static constexpr float leastControl = 44;

	void Look(const Ref<Rect>& rect, const std::string& where, const Insets& notch, float width) {
		const Ref<SceneObject> object = rect->Object();
		const std::string place = where + " " + (object->Parent() ? object->Parent()->name + "/" : "") + object->name;
		const Vec2 size = rect->Extent();
		if (const Ref<Label> label = object->Find<Label>(); label && !label->text.empty()) {
			const Vec2 text = label->TextSize();
			if (text.x > size.x + 1 || text.y > size.y + 4)
				faults.insert(place + ": \"" + label->text + "\" needs " + ToText(text.x) + " x " + ToText(text.y) + ", has " + ToText(size.x) + " x " + ToText(size.y));
		}
		const Ref<Button> button = object->Find<Button>();
		const bool isControl = (button && !button->covers) || object->Find<Toggle>() || object->Find<Slider>() || object->Find<DropDown>() || object->Find<Input>();
		if (isControl && (size.x < leastControl || size.y < leastControl))
			faults.insert(place + ": is only " + ToText(size.x) + " x " + ToText(size.y));
		if (isControl && !object->FindAbove<Scroll>() && (rect->low.x < notch.left - 1 || rect->high.x > width - notch.right + 1 || rect->low.y < notch.bottom - 1))
			faults.insert(place + ": lies outside the safe area");
	}

	std::set<std::string> faults;
};

TEST_F(ScreenShapesTest, AllScreensFitEveryShapeAndLanguage) {
	const struct {
		int width;
		Insets notch;
	} shapes[] = {{1280, {}}, {960, {}}, {1680, {48, 0, 48, 12}}};
	constexpr int languages = 7;
	for (const Json& picture : ReadSamples()) {
		if (picture["name"] == "kit" || picture["name"] == "inWorld") // no screens of the game
			continue;
		const Ref<SceneObject> screens = ShowSample(picture);
		RunFrames(1);
		for (const auto& shape : shapes)
			for (int language = 0; language < languages; language++) {
				ResizeInput(shape.width, 720);
				SetNotches(shape.notch);
				SpeakLanguage(language);
				RunFrames(1);
				for (const Ref<Rect>& rect : screens->FindAllBelow<Rect>())
					if (rect->Object()->IsActiveInScene())
						Look(rect, std::string(picture["name"]) + " " + ToText(shape.width) + " language " + ToText(language), shape.notch, float(shape.width));
			}
		Destroy(screens);
		RunFrames(1);
	}
	for (const std::string& fault : faults)
		ADD_FAILURE() << fault;
}
