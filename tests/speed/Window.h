#pragma once
#include "engine/core/World.h"
#include "engine/render/drawing/DrawList.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <benchmark/benchmark.h>

// Opens a hidden window of 1280 x 720 pixels to draw in.
inline void OpenWindow() {
	static SDL_Window* window = nullptr;
	if (window)
		return;
	SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
	SDL_Init(SDL_INIT_VIDEO);
	SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
	SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
	window = SDL_CreateWindow("", 0, 0, 1280, 720, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
	SDL_GL_CreateContext(window);
}

// Measures a frame until it is drawn, and counts its triangles.
inline void DrawFrames(benchmark::State& state, World& world, double seconds) {
	DrawList::drawnTriangles = 0;
	for (auto _ : state) {
		world.Frame(seconds);
		glFinish();
	}
	state.counters["triangles"] = benchmark::Counter(double(DrawList::drawnTriangles), benchmark::Counter::kAvgIterations);
}
