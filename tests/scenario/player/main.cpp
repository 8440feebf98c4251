#include "Files.h"
#include "Steps.h"

#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "game/shell/SceneNames.h"
#include "tests/Server.h"
#include "tests/SharedGround.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <unistd.h>

// Plays a scenario (see README.md):
//
//     scenario FILE [FOLDER]
//
// Pictures and the game's data stay in FOLDER afterwards. SEED=99 in the environment sets the seed of a scenario that doesn't choose
// its own.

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

int main(int count, char** arguments) {
	if (count < 2) {
		std::fprintf(stderr, "scenario FILE [FOLDER]\n");
		return 2;
	}
	const std::string file = arguments[1], name = std::filesystem::path(file).stem();
	const std::string folder = count > 2 ? arguments[2] : "build/scenarios/" + name;
	const std::size_t from = count > 3 ? std::stoul(arguments[3]) : 0; // the step to go on with after a restart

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
		execl("/proc/self/exe", arguments[0], file.c_str(), folder.c_str(), std::to_string(next).c_str(), nullptr);
		throw std::runtime_error("can't start again");
	} catch (const Failure& failure) {
		std::printf("FAILED %s, %s\n      found: %s\n", file.c_str(), failure.what(), failure.found.c_str());
	} catch (const std::exception& fault) {
		std::printf("FAILED %s, %s\n", file.c_str(), fault.what());
	}
	return 1;
}
