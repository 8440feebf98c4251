#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Pose.h"

#include <string>
#include <vector>

// What other parts of the engine add to the world's picture. It is shown in the next picture only, so
// they call these in every frame, before the drawing phase.

struct Piece {
	Vec3 position;
	Quat rotation;
	float size = 1;
	Colour colour; // times the model's own colours
};
void ShowPieces(const std::string& model, const std::vector<Piece>& pieces);

// Three corners for each triangle, seen from both sides, in one plain colour that may be see-through.
void ShowTriangles(const std::vector<Vec3>& corners, Colour colour);

// Draws flat things that stand in the world, when everything solid is there: what lies behind it stays
// hidden. Gets the matrix from the world to the picture, column by column. OpenGL's blending and programs are its own.
void DrawInWorld(void (*draw)(const float* toPicture));

// Hands and what they hold take the nearest slice of the depths, so they never sink into a wall.
void TakeDepths(bool ofHands);
