/*
 * Starts engines with a small hidden window and a temporary data folder, and checks how they
 * start, pause and end. A behaviour in the scene writes the calls it gets into one static string,
 * which outlives the engine, so a test can compare their order even after the engine is gone.
 * Window events go through SDL's own queue and take effect in the frames that follow.
 */
#include "engine/Engine.h"
#include "engine/Rooms.h"
#include "engine/core/Register.h"
#include "engine/data/Device.h"
#include "engine/data/Files.h"

#include <SDL.h>
#include <csignal>
#include <functional>
#include <gtest/gtest.h>
#include <unistd.h>

// Lists the calls that it gets. The game saves in OnPause(true).
class Saver : public Behaviour {
public:
	static inline std::string calls;
	void OnPause(bool paused) override { calls += paused ? "paused " : "back "; }
	// Frames in a row are written once, so the expected text doesn't depend on how many there
	// were.
	void OnEveryFrame() override { calls += calls.ends_with("frame ") ? "" : "frame "; }
	void OnDestroyed() override { calls += "destroyed "; }
};
REGISTER(Saver)

class EngineTest : public testing::Test {
protected:
	EngineTest() {
		options.contentFolder = PROJECT "/content";
		options.dataFolder = folder;
		options.isHidden = true;
		options.width = 64;
		options.height = 36;
		options.frameTime = 0.1f;
		// The string is shared by all tests in the process.
		Saver::calls.clear();
	}
	~EngineTest() override { DeleteFolder(folder); }

	static void Tell(SDL_WindowEventID what) {
		SDL_Event event{};
		event.type = SDL_WINDOWEVENT;
		event.window.event = Uint8(what);
		SDL_PushEvent(&event);
	}

	// The process id keeps test programs that run at the same time out of each other's folder.
	const std::string folder = testing::TempDir() + "engine" + std::to_string(getpid());
	EngineOptions options;
};

TEST_F(EngineTest, HoweverTheGameEndsItPausesFirst) {
	const struct {
		const char* what;
		std::function<void()> end;
	} ends[] = {
		{"the window is closed", [] { SDL_Event event{}; event.type = SDL_QUIT; SDL_PushEvent(&event); }},
		{"the system ends it", [] { std::raise(SIGTERM); }},
		{"Ctrl+C", [] { std::raise(SIGINT); }},
		{"its terminal is closed", [] { std::raise(SIGHUP); }},
		{"the game's own wish", [] { QuitGame(); }},
	};
	for (const auto& [what, end] : ends) {
		SCOPED_TRACE(what);
		Saver::calls.clear();
		{
			// The engine lives in an inner block, so that its destructor has added "destroyed "
			// before the calls are compared.
			Engine engine(options);
			NewObject("Saver")->Add<Saver>();
			EXPECT_TRUE(engine.Frame());
			end();
			// This frame may still return true, as the wish to end can arrive during it. Only the
			// next one must return false.
			engine.Frame();
			EXPECT_FALSE(engine.Frame());
		}
		EXPECT_EQ(Saver::calls, "frame paused destroyed ");
	}
}

TEST_F(EngineTest, TwoGamesShareNoFolder) {
	Engine engine(options);
	// The first engine is still alive here and holds the folder that both options name.
	EXPECT_THROW(Engine second(options), std::runtime_error);
}

// Such as over ssh. SDL would draw for nobody, and the game would keep its folder locked.
TEST_F(EngineTest, WithoutAScreenOnlyAHiddenGameStarts) {
	setenv("SDL_VIDEODRIVER", "offscreen", 1);
	options.isHidden = false;
	EXPECT_THROW(Engine{options}, std::runtime_error);
	options.isHidden = true;
	EXPECT_NO_THROW(Engine{options});
	// The environment belongs to the whole process, and later tests need the usual driver. The
	// checks above are EXPECT and not ASSERT, so this line is reached even if one fails.
	unsetenv("SDL_VIDEODRIVER");
}

TEST_F(EngineTest, WithoutTheFocusTheGamePauses) {
	Engine engine(options);
	NewObject("Saver")->Add<Saver>();
	engine.Frame();
	for (const auto& [lost, found] : {std::pair{SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}, {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_FOCUS_GAINED}}) {
		Saver::calls.clear();
		Tell(lost);
		engine.Frame();
		engine.Frame();
		EXPECT_EQ(Saver::calls, "paused "); // no frames run while the game is paused
		Tell(found);
		engine.Frame();
		engine.Frame();
		EXPECT_EQ(Saver::calls, "paused back frame ");
	}
}
