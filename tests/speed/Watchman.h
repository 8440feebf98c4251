#pragma once
#include "engine/core/SceneObject.h"

#include <map>

// Counts who came and went, and finds whoever stands about for too long: visitors, cars and workers.
class Watchman {
public:
	int stuck = 0;

	void Look(); // every few seconds
	std::string Tell(); // who has gone since the last time

private:
	struct Seen {
		std::string kind;
		Vec3 place;
		double time;
		bool isReported = false, isHere = true;
	};
	void Look(Behaviour& who, const std::string& state, double patience); // 0: it may stand there

	std::map<Ref<SceneObject>, Seen> seen;
	std::map<std::string, int> gone;
};
