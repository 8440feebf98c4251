#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

// The light of a scene: sun, sky and fog. A scene can have several, such as for day and night; the one enabled last is used.
class Look : public Behaviour {
public:
	Vec3 FIELD(sunFrom){-0.44f, 0.68f, 0.64f};
	Colour FIELD(sunColour){1, 0.914f, 0.761f};
	float FIELD(sunStrength) = 1.36f;
	Colour FIELD(skyLight){0.725f, 0.824f, 0.961f};
	Colour FIELD(groundLight){0.718f, 0.635f, 0.486f};
	float FIELD(ambientStrength) = 0.72f;
	Colour FIELD(fogColour){0.847f, 0.91f, 0.933f};
	float FIELD(fogStart) = 18;
	float FIELD(fogDensity) = 0.0028f;
	Colour FIELD(skyLow){0.525f, 0.784f, 0.973f};
	Colour FIELD(skyHigh){0.184f, 0.525f, 0.878f};
	int FIELD(clouds) = 14;    // number of clouds around the horizon
	float FIELD(stars) = 0;    // 0 to 1
	float FIELD(roomLight) = 1.2f; // light inside buildings, through windows or from lamps
	float FIELD(lampGlow) = 0; // how much brighter lamps and other shining parts are than by day; above 0, lamps also light the ground
	void Mix(const Look& from, const Look& to, float share); // becomes a mixture of the two; 0: `from`, 1: `to`
	void OnEnabled() override;
	void OnDisabled() override;
};
