#pragma once
#include "engine/core/Behaviour.h"

// Cuts its box or cylinder out of the walkable ground while it is enabled, from the next frame on. When
// its object moves, the hole follows as soon as the object stands still.
class NavObstacle : public Behaviour {
public:
	Vec3 FIELD(size){1, 1, 1};
	Vec3 FIELD(centre);
	float FIELD(radius) = 0; // more than 0: a cylinder, as high as size.y
	std::string FIELD(letsThrough); // the kind of agent whose ground stays whole; "": none

	void OnEnabled() override;
	void OnDisabled() override;
};
