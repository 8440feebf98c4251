/*
 * Turns a material into the uniforms and the texture for the next drawing, and makes or refreshes
 * the texture when it is first needed. Textures to delete wait in `forgotten` until EndForgotten()
 * runs, which needs a current OpenGL context.
 */
#include "engine/render/drawing/Surfaces.h"

#include "engine/render/Material.h"
#include "engine/render/Matrix.h"

#include <vector>

static std::vector<unsigned> forgotten; // textures to delete in the next frame, since their owners can end when OpenGL isn't available

void Surfaces::Forget(unsigned texture) {
	if (texture)
		forgotten.push_back(texture);
}

void Surfaces::EndForgotten() {
	glDeleteTextures(GLsizei(forgotten.size()), forgotten.data());
	forgotten.clear();
}

void Surfaces::Apply(Program& program, const Material* material, float opacity) {
	static const Material plain;
	const Material& look = material ? *material : plain;
	const glm::vec3 glow = ToGlm(look.emission);
	// The colour goes either to uCover, whose alpha is then 1, or to uPaint; the other one gets
	// white.
	program.Set("uCover", glm::vec4(look.isCovering ? ToGlm(look.colour) : glm::vec3(1), look.isCovering));
	program.Set("uPaint", look.isCovering ? glm::vec3(1) : ToGlm(look.colour));
	program.Set("uEmission", glm::vec4(glow * glow, look.gloss));
	program.Set("uOpacity", look.colour.a * opacity);
	if (!look.texture)
		return;

	Texture& texture = *look.texture;
	if (!texture.handle)
		texture.handle = MakeTexture(GL_RGBA8, texture.width, texture.height, GL_LINEAR);
	glBindTexture(GL_TEXTURE_2D, texture.handle);
	// A new texture has only its size so far. Its pixels arrive here, so `isChanged` must be true
	// for it.
	if (texture.isChanged)
		glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, texture.width, texture.height, GL_RGBA, GL_UNSIGNED_BYTE, texture.pixels.data());
	texture.isChanged = false;
	program.Set("uDirt", glm::vec4(look.Number("dirt"), look.Number("highlight"), look.Number("flash"), look.numbers.contains("dirt")));
}
