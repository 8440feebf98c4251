#pragma once
#include "engine/core/SceneObject.h"

#include <map>

// Watches all workers from second to second.
class Foreman {
public:
	int onTheSpot = 0; // seconds in which somebody moved his legs and got nowhere
	int idle = 0;      // seconds in which somebody left his work undone

	void Look();

private:
	struct Seen {
		Vec3 place;
		int secondsWalking = 0, secondsWaiting = 0;
	};
	std::map<Ref<SceneObject>, Seen> seen;
};
