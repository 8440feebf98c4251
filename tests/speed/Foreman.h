#pragma once
#include "engine/core/SceneObject.h"

#include <map>

// Checks once a second whether workers walk without getting on, or leave work undone.
class Foreman {
public:
	int onTheSpot = 0; // seconds in which a worker walked on the spot
	int idle = 0;      // seconds in which a worker waited though there was work

	void Look();

private:
	struct Seen {
		Vec3 place;
		int secondsWalking = 0, secondsWaiting = 0;
	};
	std::map<Ref<SceneObject>, Seen> seen;
};
