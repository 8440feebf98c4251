#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Pose.h"

#include <string>
#include <vector>

// Lets other parts of the engine add to the picture of the world. Pieces and triangles are shown in one frame only, so add them again
// in each frame, before the drawing phase.

struct Piece {
	Vec3 position;
	Quat rotation;
	float size = 1;
	Colour colour; // multiplied with the model's own colours
};
void ShowPieces(const std::string& model, const std::vector<Piece>& pieces);

// Shows triangles in one plain colour, which may be see-through. Each has three entries in `corners`, and both of its sides are seen.
void ShowTriangles(const std::vector<Vec3>& corners, Colour colour);

// Sets a function that draws widgets in the world. It runs after all solid things, so that these can hide the widgets. Its argument is
// the matrix from the world to the picture, column by column. It may change OpenGL's blending and programs.
void DrawInWorld(void (*draw)(const float* toPicture));

// Switches between the depth range of the hands and that of the world. The hands have the nearest part for themselves, so that they are
// never inside a wall.
void SetDepthRange(bool forHands);
