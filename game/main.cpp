/*
 * Turns the command line into EngineOptions and runs the engine with them. Defaults come first,
 * ReadOptions overwrites them, and ChooseMap then adapts the scene and the data folder to the map.
 * ChooseMap has to come last because it builds on --scene and --data, which may stand before or
 * after --map. The program returns 0 after a normal end or --help, 1 after an exception and 2 for
 * a command line it can't use.
 */
#include "engine/Engine.h"
#include "engine/core/Lists.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "game/shell/SceneNames.h"

#include <cstdio>
#include <exception>
#include <functional>
#include <map>

static constexpr const char* farmMap = "farm";

// A new option needs a line here as well as an entry in ReadOptions.
static const char usage[] =
	"farm [options]\n"
	"  --data FOLDER         keeps saves and settings there\n"
	"  --size WIDTHxHEIGHT   of the window\n"
	"  --map NAME            plays there and not on the farm, with saves and settings of their own: gunshop, beach\n"
	"  --scene NAME          begins there: Yard stands alone, the others need the menu before them\n"
	"  --seed NUMBER         for the game's chance; the same one gives the same run\n"
	"  --hidden              draws without a window, and is silent\n"
	"  --frame-time SECONDS  every frame takes so much game time, however long it really took\n"
	"  --seconds NUMBER      ends by itself\n"
	"  --picture FILE        saves the last picture as PNG\n";

// Sets the first scene and the data folder of a map. Each map but the farm has a scene in content/scenes/maps, and a folder of its own.
static bool ChooseMap(const std::string& name, EngineOptions& options) {
	// The farm leaves the options untouched, so its saves lie directly in the data folder.
	if (name == farmMap)
		return true;
	const std::vector<std::string> maps = FilesIn(CONTENT "/scenes/maps");
	// The name must match a file exactly, since it becomes part of both the scene's name and the
	// data folder's path.
	if (!Contains(maps, name + ".json")) {
		std::string all = farmMap;
		for (const std::string& map : maps)
			all += ", " + map.substr(0, map.find('.'));
		std::fprintf(stderr, "There is no map called %s. There are: %s\n", name.c_str(), all.c_str());
		return false;
	}
	// A scene chosen with --scene stays; only the menu scene gives way to the map.
	if (options.scene == menuScene)
		options.scene = "maps/" + name;
	// With "--data saves --map beach" the folder becomes "saves/beach".
	options.dataFolder = (options.dataFolder.empty() ? DataFolder() : options.dataFolder) + "/" + name;
	return true;
}

// For "1280x720" the cross is at 4, which leaves "1280" and "720". A text without a small x, or
// with a side of zero or less, is refused.
static bool ReadSize(const std::string& text, EngineOptions& options) {
	const std::size_t cross = text.find('x');
	return cross != text.npos && ReadText(text.substr(0, cross), options.width) && ReadText(text.substr(cross + 1), options.height)
		&& options.width > 0 && options.height > 0;
}

static bool ReadOptions(int count, char** texts, EngineOptions& options, std::string& map) {
	// Each reader returns false if its text can't be read. They hold references to the caller's
	// options and map, so they must not outlive this call.
	const std::map<std::string, std::function<bool(const std::string&)>> readers = {
		{"--data", [&](const std::string& text) { return ReadText(text, options.dataFolder); }},
		{"--size", [&](const std::string& text) { return ReadSize(text, options); }},
		{"--map", [&](const std::string& text) { return ReadText(text, map); }},
		{"--scene", [&](const std::string& text) { return ReadText(text, options.scene); }},
		{"--seed", [&](const std::string& text) { return ReadText(text, options.seed); }},
		{"--frame-time", [&](const std::string& text) { return ReadText(text, options.frameTime); }},
		{"--seconds", [&](const std::string& text) { return ReadText(text, options.seconds); }},
		{"--picture", [&](const std::string& text) { return ReadText(text, options.picture); }},
	};
	// Starts at 1 because the first text is the program's own name.
	for (int i = 1; i < count; i++) {
		const std::string name = texts[i];
		const auto reader = readers.find(name);
		// This option has no value, so it is handled apart from the readers. For the others, ++i
		// moves on to the value; if the name was the last text, i equals count and the check ends
		// before texts[i] is read.
		if (name == "--hidden")
			options.isHidden = true;
		else if (reader == readers.end() || ++i == count || !reader->second(texts[i]))
			return false;
	}
	return true;
}

int main(int count, char** texts) {
	// Looked for before anything is parsed, so --help works even beside options that are wrong.
	if (Contains(std::vector<std::string>(texts + 1, texts + count), "--help")) {
		std::fputs(usage, stdout);
		return 0;
	}
	EngineOptions options;
	options.title = "Harrowmere";
	options.contentFolder = CONTENT;
	options.scene = menuScene;
	std::string map = farmMap;
	if (!ReadOptions(count, texts, options, map)) {
		std::fputs(usage, stderr);
		return 2;
	}
	if (!ChooseMap(map, options))
		return 2;
	try {
		Engine(options).Run();
		return 0;
	} catch (const std::exception& failure) {
		std::fprintf(stderr, "Error: %s\n", failure.what());
		// A hidden run has no window, so its failure is reported only on the error stream.
		if (!options.isHidden)
			Engine::Explain(options.title, failure.what());
		return 1;
	}
}
