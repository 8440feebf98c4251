#pragma once
#include "engine/core/SceneObject.h"

#include <map>

// Finds visitors, cars and workers who have stood in one place for too long, and counts those who have left.
class Watchman {
public:
	int stuck = 0;

	void Look(); // call it every few seconds
	std::string Tell(); // returns how many of each kind have left since the last call

private:
	struct Seen {
		std::string kind;
		Vec3 place;
		double time;
		bool isReported = false, isHere = true;
	};
	void Look(Behaviour& who, const std::string& state, double patience); // patience: seconds; 0: standing there is fine

	std::map<Ref<SceneObject>, Seen> seen;
	std::map<std::string, int> gone;
};
