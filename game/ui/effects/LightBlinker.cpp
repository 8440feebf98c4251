/*
 * Steps a material's emission through a list of colours on a repeating timer.
 */
#include "game/ui/effects/LightBlinker.h"

#include "engine/core/Register.h"
#include "engine/render/Model.h"

REGISTER(LightBlinker)

void LightBlinker::OnFirstFrame() {
	// With an empty list no timer starts, so SwitchEmissionTexture never takes a remainder by
	// zero.
	if (emissionTextures.empty())
		return;
	objectMaterial = Find<Model>()->OwnMaterial();
	SetEmissionTexture(emissionTextures.at(std::size_t(currentTextureIndex)));
	CallEvery(switchInterval, &LightBlinker::SwitchEmissionTexture);
}

void LightBlinker::SetEmissionTexture(Colour glow) {
	objectMaterial->emission = glow;
}

void LightBlinker::SwitchEmissionTexture() {
	// With three colours the index runs 0, 1, 2 and then 0 again.
	currentTextureIndex = (currentTextureIndex + 1) % int(emissionTextures.size());
	SetEmissionTexture(emissionTextures[std::size_t(currentTextureIndex)]);
}
