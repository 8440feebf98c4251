#include "engine/Engine.h"

#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/input/Desk.h"
#include "engine/render/model/Models.h"
#include "engine/ui/Typing.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <png.h>
#include <random>
#include <stdexcept>
#include <utility>

static constexpr double longestFrame = 0.1; // seconds; limits how far the game's time jumps after the program was held up
static constexpr Uint64 shortestFrame = 16; // milliseconds, for screens that don't limit the frame rate; just below 1/60 s

static Engine* running = nullptr; // none while there is nothing to save

// Saves the game when the X server ends, such as when the player logs out. Otherwise Xlib would end the program at once.
static void SaveWhenDisplayEnds() {
	using Handler = int (*)(void* display);
	void* const xlib = SDL_LoadObject("libX11.so.6"); // not linked, since systems without X have none
	if (const auto setHandler = reinterpret_cast<Handler (*)(Handler)>(SDL_LoadFunction(xlib, "XSetIOErrorHandler")))
		setHandler([](void*) -> int {
			if (running)
				running->Save();
			std::_Exit(EXIT_FAILURE);
		});
}

// The window and its OpenGL ES context. It exists longer than everything that draws.
class Window {
public:
	explicit Window(const EngineOptions& options) {
		if (options.isHidden)
			SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
		SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
		SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
		Check(SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) == 0);
		// Quits when the terminal closes, unless the game was started with this signal ignored.
		if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
			std::signal(SIGHUP, SIG_IGN);
		const std::string screen = SDL_GetCurrentVideoDriver();
		if (screen == "x11")
			SaveWhenDisplayEnds();
		if (screen == "offscreen" && !options.isHidden) { // SDL has found no other, such as over ssh
			SDL_SetError("there is no screen. --hidden plays without one");
			Check(false);
		}
		SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
		SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
		SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
		SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
		SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
		window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width, options.height,
			SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | (options.isHidden ? SDL_WINDOW_HIDDEN : SDL_WINDOW_RESIZABLE));
		Check(window);
		context = SDL_GL_CreateContext(window);
		Check(context);
		SDL_GL_SetSwapInterval(options.isHidden ? 0 : 1);
		SDL_StopTextInput(); // begins only when the player edits a text
	}

	~Window() { Close(); }

	void Size(int& width, int& height) const { SDL_GL_GetDrawableSize(window, &width, &height); }
	void Show() {
		SDL_GL_SwapWindow(window);
		if (SDL_GetWindowFlags(window) & SDL_WINDOW_HIDDEN)
			return;
		const Uint64 now = SDL_GetTicks64();
		if (now < nextFrame)
			SDL_Delay(Uint32(nextFrame - now));
		nextFrame = std::max(now, nextFrame) + shortestFrame;
	}

private:
	void Check(bool isGood) {
		if (isGood)
			return;
		const std::string reason = SDL_GetError();
		Close();
		throw std::runtime_error("can't open the game's window: " + reason);
	}

	void Close() {
		if (context)
			SDL_GL_DeleteContext(context);
		if (window)
			SDL_DestroyWindow(window);
		SDL_Quit();
	}

	SDL_Window* window = nullptr;
	SDL_GLContext context = nullptr;
	Uint64 nextFrame = 0;
};

struct Engine::Parts {
	explicit Parts(const EngineOptions& options) : options(options), window(options), world(options.contentFolder) {}

	void HandleEvents(Engine& engine);
	double TakeTime();

	const EngineOptions options;
	const DataFolderLock lock;
	Window window;
	World world;
	bool isOver = false, isPaused = false;
	bool isOutdated = false; // the paused game has to draw its window again
	bool hasPicture = false; // a frame is drawn, but isn't on the screen yet
	Uint64 lastFrame = 0;    // time of the last frame, as SDL's performance counter
};

Engine::Engine(const EngineOptions& options) {
	if (!options.dataFolder.empty())
		SetDataFolder(options.dataFolder);
	SeedRandom(options.seed ? options.seed : std::random_device()());
	parts = new Parts(options);

	World& world = parts->world;
	int width, height;
	parts->window.Size(width, height);
	StartInput(world, width, height);
	StartTweens(world);
	StartPhysics(world);
	StartNavigation(world);
	StartAnimation(world);
	StartRendering(world, width, height);
	StartWidgets(world);
	StartAudio(world, options.isHidden);
	StartRequests(world);
	if (!options.scene.empty())
		GoToScene(options.scene);
	running = this;
}

Engine::~Engine() {
	Save();
	running = nullptr;
	EndRequests();
	EndAudio();
	EndWidgets();
	EndRendering();
	EndNavigation();
	EndPhysics();
	delete parts;
}

void Engine::Pause(bool paused) {
	if (paused == parts->isPaused)
		return;
	parts->isPaused = paused;
	parts->world.Pause(paused);
	PauseAudio(paused);
	if (paused)
		SavePreferences();
}

void Engine::Save() {
	if (FocusedField()) {
		SubmitField();
		parts->isPaused = false; // or Pause() would return at once in a paused game, and what was typed would be lost
	}
	Pause(true);
}

void Engine::Parts::HandleEvents(Engine& engine) {
	SDL_Event event;
	while (SDL_PollEvent(&event)) {
		if (event.type == SDL_QUIT) { // SDL also sends this event for SIGINT and SIGTERM
			isOver = true;
		} else if (event.type != SDL_WINDOWEVENT) {
			HandleInput(event);
		} else if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
			int width, height;
			window.Size(width, height);
			ResizeInput(width, height);
			ResizePicture(width, height);
			isOutdated = true;
		} else if (event.window.event == SDL_WINDOWEVENT_EXPOSED) {
			isOutdated = true;
		} else if (event.window.event == SDL_WINDOWEVENT_MINIMIZED || event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
			FocusInput(false);
			engine.Pause(true);
		} else if (event.window.event == SDL_WINDOWEVENT_RESTORED || event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
			FocusInput(true);
			engine.Pause(false);
		}
	}
}

double Engine::Parts::TakeTime() {
	const Uint64 now = SDL_GetPerformanceCounter();
	const double seconds = lastFrame ? double(now - lastFrame) / double(SDL_GetPerformanceFrequency()) : 0;
	lastFrame = now;
	return options.frameTime > 0 ? options.frameTime : std::min(seconds, longestFrame);
}

bool Engine::Frame() {
	// Shows the last frame only now, so that SavePicture() can save it between two frames.
	if (parts->hasPicture)
		parts->window.Show();
	parts->hasPicture = false;

	parts->HandleEvents(*this);
	if (parts->isPaused) {
		if (std::exchange(parts->isOutdated, false)) {
			parts->world.Frame(0); // draws without moving anything
			parts->window.Show();
		}
		SDL_WaitEventTimeout(nullptr, 100);
	} else if (!parts->isOver) {
		parts->world.Frame(parts->TakeTime());
		parts->hasPicture = true;
	}
	const double end = parts->options.seconds;
	parts->isOver |= IsQuitAsked() || (end > 0 && parts->world.realTime >= end);
	return !parts->isOver;
}

void Engine::Explain(const std::string& title, const std::string& text) {
	SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

void Engine::Run() {
	BuildMeshesInBackground();
	while (Frame())
		;
	if (!parts->options.picture.empty())
		SavePicture(parts->options.picture);
}

bool Engine::SavePicture(const std::string& path) {
	int width, height;
	parts->window.Size(width, height);
	std::vector<unsigned char> pixels(std::size_t(width) * std::size_t(height) * 4);
	glBindFramebuffer(GL_FRAMEBUFFER, 0);
	glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
	for (std::size_t i = 3; i < pixels.size(); i += 4)
		pixels[i] = 255;

	png_image image{};
	image.version = PNG_IMAGE_VERSION;
	image.width = png_uint_32(width);
	image.height = png_uint_32(height);
	image.format = PNG_FORMAT_RGBA;
	image.flags = PNG_IMAGE_FLAG_FAST;
	const int fromBelow = -width * 4; // OpenGL's first row is the lowest
	png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
	std::string bytes(size, '\0');
	if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.data(), fromBelow, nullptr)) {
		LogError("can't write the picture {0}: {1}", path, image.message);
		return false;
	}
	bytes.resize(size);
	return WriteFile(path, bytes);
}
