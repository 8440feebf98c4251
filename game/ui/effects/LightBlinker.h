#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

class Material;

// A lamp or a sign that glows in one colour after the other.
class LightBlinker : public Behaviour {
public:
	std::vector<Colour> FIELD(emissionTextures);
	float FIELD(switchInterval) = 1;

	Ref<Material> objectMaterial;
	int currentTextureIndex = 0;

	void OnFirstFrame() override;
	void SetEmissionTexture(Colour glow);
	void SwitchEmissionTexture();
};
