#pragma once
#include "engine/core/Colour.h"

#include <string>

// Small pictures of models for widgets. Icons are seen from the front, people as portraits, other things from above and to one side.

struct Picture {
	unsigned texture = 0; // colours are premultiplied: blend with GL_ONE, GL_ONE_MINUS_SRC_ALPHA
	Vec2 low, high;       // texture coordinates of the upper left and the lower right corner
	explicit operator bool() const { return texture != 0; }
};

// Returns a square picture of the model `sprite`; `pixels` is the size at which it is shown. Returns an empty Picture for unknown names,
// and until the picture has been drawn: only a few are drawn in each frame.
Picture FindPicture(const std::string& sprite, float pixels);

void DrawPicturesNow(); // draws all wanted pictures at once; call before saving a frame

// Makes SpriteName::Exists accept further names, for sprites that aren't models, such as the plates of widgets.
void AcceptSprites(bool (*isKnown)(const std::string& sprite));
