#pragma once
#include "engine/render/drawing/Gl.h"

class Material;

// Passes materials and their textures to the shader programs.
class Surfaces {
public:
	static void Forget(unsigned texture); // call when the owner of the texture ends
	static void EndForgotten();
	// Call Program::Use() before. nullptr: the model's own colours.
	static void Apply(Program& program, const Material* material, float opacity);
};
