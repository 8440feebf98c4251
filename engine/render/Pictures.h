#pragma once
#include "engine/core/Colour.h"

#include <string>

// Small pictures of models for widgets: icons from the front, people as portraits, everything else from
// above its left shoulder.

struct Picture {
	unsigned texture = 0; // colours are premultiplied: blend with GL_ONE, GL_ONE_MINUS_SRC_ALPHA
	Vec2 low, high;       // texture coordinates of the upper left and the lower right corner
	explicit operator bool() const { return texture != 0; }
};

// Pictures are square; `pixels` is how large one is shown. None while it is still to be drawn, a few come with each frame, and for unknown names.
Picture FindPicture(const std::string& sprite, float pixels);

void DrawPicturesNow(); // all that were asked for, for whoever saves the next frame

// Sprites that aren't models, such as the plates of the widgets: SpriteName::Exists asks here too.
void AcceptSprites(bool (*isKnown)(const std::string& sprite));
