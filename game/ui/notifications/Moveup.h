#pragma once
#include "engine/core/Behaviour.h"

// A price that rises from a sold thing and disappears after a second.
class Moveup : public Behaviour {
public:
	float FIELD(speed) = 0.8;
	Vec3 FIELD(destination);
	void OnFirstFrame() override;
	void OnEveryFrame() override;
};
