#include "Files.h"
#include "Steps.h"

#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "game/shell/SceneNames.h"
#include "tests/Server.h"
#include "tests/SharedGround.h"

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <unistd.h>

// Plays a scenario (see README.md):
//
//     scenario [--frames 60] [--taps 0.35] FILE [FOLDER]
//
// Pictures and the game's data stay in FOLDER afterwards. --frames sets the frames in a second, --taps the seconds that a tap lasts.
// SEED=99 in the environment sets the seed of a scenario that doesn't choose its own.

// The parts of the game's configuration that a scenario can set.
struct Circumstances {
	bool isOffline = false, hasPayments = false, hasInterruptingAds = false;
	std::string firstLesson;
};

// Writes the game's configuration. Its network probes go to `server`, and never leave this machine.
static void Configure(const std::string& folder, const Server& server, const Circumstances& now) {
	const std::string probes = now.isOffline ? "" : "\"" + server.address + "\"";
	WriteFile(folder + "/Configuration.json", "{\"probeAddresses\": [" + probes + "], \"firstLesson\": \"" + now.firstLesson + "\", \"purchaseService\": \""
		+ (now.hasPayments ? "scripted" : "none") + "\", \"interruptingAds\": " + (now.hasInterruptingAds ? "true" : "false") + "}");
}

// Reads the lines before the first real step, which say how the game begins. Returns the index of that step.
static std::size_t ReadHead(std::vector<Step>& steps, const std::string& scenario, EngineOptions& options, std::string& data, Circumstances& now) {
	for (std::size_t i = 0; i < steps.size(); i++) {
		Step& step = steps[i];
		if (step.Take("scene")) {
			options.scene = step.Text("a scene");
		} else if (step.Take("seed")) {
			options.seed = static_cast<unsigned long long>(step.Number("a number"));
		} else if (step.Take("screen")) {
			options.width = int(step.Number("the width in pixels"));
			options.height = int(step.Number("the height in pixels"));
		} else if (step.Take("offline")) {
			now.isOffline = true;
		} else if (step.Take("payments")) {
			now.hasPayments = true;
		} else if (step.Take("with")) {
			if (step.Take("interrupting") && step.Take("ads"))
				now.hasInterruptingAds = true;
		} else if (step.Take("without")) {
			if (step.Take("lessons"))
				now.firstLesson = "None";
		} else if (step.Take("first")) {
			if (step.Take("lesson"))
				now.firstLesson = step.Text("an area of the tutorial");
		} else if (step.Take("data")) {
			data = std::filesystem::path(scenario).parent_path() / step.Text("a folder beside the scenario");
		} else {
			return i;
		}
		step.End();
	}
	return steps.size();
}

// Reads the options, such as "--frames 60", and removes them from the arguments. Returns whether a file is left.
static bool ReadOptions(std::vector<std::string>& arguments) {
	while (arguments.size() > 1 && arguments[0].starts_with("--")) {
		float number;
		if (!ReadText(arguments[1], number) || number <= 0)
			return false;
		if (arguments[0] == "--frames")
			Game::frameTime = 1 / number;
		else if (arguments[0] == "--taps")
			Game::tapSeconds = number;
		else
			return false;
		arguments.erase(arguments.begin(), arguments.begin() + 2);
	}
	return !arguments.empty() && !arguments[0].starts_with("--");
}

int main(int count, char** texts) {
	std::vector<std::string> arguments(texts + 1, texts + count);
	if (!ReadOptions(arguments)) {
		std::fprintf(stderr, "scenario [--frames 60] [--taps 0.35] FILE [FOLDER]\n");
		return 2;
	}
	const std::string file = arguments[0], name = std::filesystem::path(file).stem();
	const std::string folder = arguments.size() > 1 ? arguments[1] : "build/scenarios/" + name;
	const std::size_t from = arguments.size() > 2 ? std::stoul(arguments[2]) : 0; // the step to go on with after a restart

	try {
		std::string text, data;
		Circumstances now;
		if (!ReadFile(file, text))
			throw ScriptFault("there is no " + file);
		std::vector<Step> steps = ReadScript(text);
		EngineOptions options;
		options.contentFolder = PROJECT "/content";
		options.scene = menuScene;
		const char* const seed = std::getenv("SEED");
		options.seed = seed ? std::stoull(seed) : 1;
		options.dataFolder = folder + "/data";
		const std::size_t first = ReadHead(steps, file, options, data, now);
		Player::Check({steps.begin() + std::ptrdiff_t(first), steps.end()});
		if (!from) {
			std::filesystem::remove_all(folder);
			std::filesystem::create_directories(options.dataFolder);
			if (!data.empty())
				std::filesystem::copy(data, options.dataFolder, std::filesystem::copy_options::recursive);
			PackSave(options.dataFolder);
			ShareGround(options.dataFolder);
		}

		const Server server;
		Configure(options.dataFolder, server, now);
		const int next = Player(options, folder, steps).Play(std::max(from, first));
		if (next < 0) {
			std::printf("%s passed; its pictures lie in %s\n", name.c_str(), folder.c_str());
			return 0;
		}
		// Starts the game again in a new process, as a player does: only its files are left.
		std::fflush(nullptr);
		execl("/proc/self/exe", texts[0], "--frames", std::to_string(std::lround(1 / Game::frameTime)).c_str(), "--taps", std::to_string(Game::tapSeconds).c_str(),
			file.c_str(), folder.c_str(), std::to_string(next).c_str(), nullptr);
		throw std::runtime_error("can't start again");
	} catch (const Failure& failure) {
		std::printf("FAILED %s, %s\n      found: %s\n", file.c_str(), failure.what(), failure.found.c_str());
	} catch (const std::exception& fault) {
		std::printf("FAILED %s, %s\n", file.c_str(), fault.what());
	}
	return 1;
}
