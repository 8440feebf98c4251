#pragma once
#include "engine/render/drawing/Gl.h"

class Material;

// Puts materials and their textures into the programs.
class Surfaces {
public:
	static void Forget(unsigned texture); // its owner is gone
	static void EndForgotten();
	// For the program in use; none: the model's own colours.
	static void Apply(Program& program, const Material* material, float opacity);
};
