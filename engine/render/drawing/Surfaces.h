#pragma once
#include "engine/render/drawing/Gl.h"

class Material;

// Passes materials and their textures to the shader programs.
class Surfaces {
public:
	static void Forget(unsigned texture); // deletes the texture in the next frame; call when its owner ends
	static void EndForgotten();
	// Call Program::Use() before. nullptr: the model's own colours.
	static void Apply(Program& program, const Material* material, float opacity);
};
