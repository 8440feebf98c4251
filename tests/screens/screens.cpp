// Draws screens with sample data in front of the yard, to look at them without playing.
//
//     screens hud 1280 720 hud.png      one picture of samples.json
//     screens all 1280 720 folder       all pictures of samples.json
//     screens Settings 960 720 s.png    a file of content/screens, without sample data
//     screens pause 1280 720 p.png 5    in the sixth language of content/Localization.txt

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "tests/screens/Samples.h"

#include <filesystem>

static constexpr int framesForPictures = 20; // pictures of models are drawn one after another

static void Draw(Engine& engine, const Json& picture, const std::string& file) {
	const Ref<SceneObject> top = ShowSample(picture);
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
	if (count < 5) {
		printf("screens NAME WIDTH HEIGHT FILE [LANGUAGE]\n");
		return 1;
	}
	const std::string name = words[1], file = std::filesystem::absolute(words[4]);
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
	if (count > 5)
		SpeakLanguage(atoi(words[5]));

	bool isDrawn = false;
	for (const Json& picture : ReadSamples())
		if (name == "all" || picture["name"] == name) {
			Draw(engine, picture, name == "all" ? file + "/" + std::string(picture["name"]) + ".png" : file);
			isDrawn = true;
		}
	if (!isDrawn)
		Draw(engine, {{"screens", Json::array({name})}}, file);
	return 0;
}
