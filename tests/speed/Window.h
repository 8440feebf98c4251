#pragma once
#include <SDL.h>

// A hidden window of 1280 x 720 to draw in.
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
