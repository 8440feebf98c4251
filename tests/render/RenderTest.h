/*
 * Gives render tests a hidden OpenGL window, a small world with a camera and a light, and a way to
 * ask for the colour at a spot. The window is made once for the process, while the world and its
 * renderer are new for each test. Show adds models, Draw runs frames and copies the picture, and
 * At and Seen read that copy, so they need a Draw before them.
 */
#pragma once
#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Look.h"
#include "engine/render/Model.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

// Draws a small picture without a window. Each test builds its scene from a few plain blocks. The camera stands at 0, 0, 0 and looks
// along z, so that -x lies to the right.
class RenderTest : public testing::Test {
protected:
	static constexpr int width = 320, height = 180;

	// Suites that derive from this class run it again, so an existing window is kept.
	static void SetUpTestSuite() {
		if (window)
			return;
		// SDL picks its driver during SDL_Init, so the hint comes first. The GL attributes have to
		// be set before the window is created.
		SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
		ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO), 0) << SDL_GetError();
		SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
		SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
		SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
		SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
		window = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
		ASSERT_TRUE(window && SDL_GL_CreateContext(window)) << SDL_GetError();
	}

	// Runs before the constructor's body, as `world` is initialised. The streams close at the end
	// of their statements, so the files are complete when the world gets the folder. The process
	// id keeps programs that run side by side apart.
	static std::string MakeContent() {
		const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("render-test-" + std::to_string(getpid()));
		std::filesystem::create_directories(folder / "models");
		std::ofstream(folder / "models/blocks.txt") << "model redBlock\nbox size=1,1,1 col=#D02018\n"
			"model greenBlock\nbox size=1,1,1 col=#20B030\n"
			"model somebody\njoint head\nbox size=.3,.3,.3 col=#D02018\nclip idle 1\nkey head ry 0,0\n"
			"model lampShade\nlathe pts=.5,0,.1,.5,0,.5 col=#D02018\n"
			"model hall\nbox size=9,4,9 room=1\n"
			"model twoSlots\nbox size=1,1,1 at=-.5,0,0 col=#D02018\nbox size=1,1,1 at=.5,0,0 col=#D02018 slot=1\n";
		std::ofstream(folder / "Materials.json") << R"({ "blue": { "colour": "#2030E0", "isCovering": true } })";
		return folder.string();
	}

	RenderTest() : world(MakeContent()) {
		StartRendering(world, width, height);
		camera = NewObject("Camera")->Add<Camera>();
		NewObject("Light")->Add<Look>()->clouds = 0;
	}
	// Members are destroyed after this body, so rendering ends while the world still exists.
	~RenderTest() override { EndRendering(); }

	Ref<Model> Show(const std::string& model, Vec3 position, Ref<SceneObject> parent = none) {
		const Ref<SceneObject> object = NewObject(model, parent);
		object->SetPosition(position);
		const Ref<Model> shown = object->Add<Model>();
		shown->Show(model);
		return shown;
	}

	void Draw(int frames = 1) {
		while (frames-- > 0)
			world.Frame(0.02);
		pixels.resize(width * height * 4);
		glBindFramebuffer(GL_FRAMEBUFFER, 0);
		glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
	}

	Colour At(Vec2 point) const { // 0,0 the upper left, 1,1 the lower right
		// OpenGL returns the lowest row first, hence the turned y. The point {0.5, 0.25} becomes
		// column 159 and row 179 - 44 = 135.
		const int x = int(point.x * (width - 1)), y = height - 1 - int(point.y * (height - 1));
		const unsigned char* const pixel = &pixels[std::size_t(y * width + x) * 4];
		return {float(pixel[0]) / 255, float(pixel[1]) / 255, float(pixel[2]) / 255};
	}

	// Returns the colour of the block at this point: 'r', 'g' or 'b'. '-': no block, but the sky.
	char Seen(Vec2 point) const {
		// Compares the channels with each other instead of with fixed values, so a shaded block
		// keeps its letter.
		const Colour c = At(point);
		return c.r > 1.5f * c.g && c.r > 1.5f * c.b ? 'r' : c.g > 1.4f * c.r && c.g > 1.4f * c.b ? 'g' : c.b > 1.8f * c.g ? 'b' : '-';
	}

	static inline SDL_Window* window = nullptr;
	World world;
	Ref<Camera> camera;
	std::vector<unsigned char> pixels;
};
