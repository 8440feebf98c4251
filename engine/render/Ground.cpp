/*
 * Keeps the ground in the scenery's list while it is enabled, and makes its hills from noise.
 */
#include "engine/render/Ground.h"

#include "engine/core/Register.h"
#include "engine/render/GroundPainter.h"
#include "engine/render/Scenery.h"

REGISTER(Ground)

void Ground::OnEnabled() { Scenery::Enter(Scenery::Current().grounds, this); }
void Ground::OnDisabled() {
	if (painting.valid())
		painting.wait();
	Scenery::Leave(Scenery::Current().grounds, this);
}

float Ground::Outside(float x, float z) const {
	return length(max(abs(glm::vec2(x, z)) - glm::vec2(flat.x, flat.y), glm::vec2(0)));
}

float Ground::Height(float x, float z) const {
	const float far = Outside(x, z);
	// The first 4 metres outside stay level too. The near hills reach their full -6 to 28 metres
	// only at 95.
	return far <= 0 ? 0 : glm::smoothstep(4.f, 95.f, far) * (GroundNoise(x * 0.011f + 5, z * 0.011f + 9) * 34 - 6)
		+ glm::smoothstep(110.f, 380.f, far) * GroundNoise(x * 0.006f, z * 0.006f + 4) * 60;
}
