#pragma once
#include "engine/core/Pose.h"
#include "engine/core/Ref.h"

#include <map>
#include <vector>

class Collider;
class Space;
struct Solid;

// Which colliders lie in each other's triggers or touch, kept from step to step. Only what changed is
// looked at again, so pairs at rest cost no more than the call for their `Stay`.
class Touches {
public:
	void Notice(Solid& solid); // it is new, moved or looks different
	void Forget(Solid& solid); // it was switched off: there will be no end
	void Find(const Space& space);
	void Report(); // tells the listeners what the last search found

private:
	enum class Change { Begin, Stay, End };
	struct Touch {
		Solid* a = nullptr;
		Solid* b = nullptr;
		bool isTrigger = false;
		int since = 0, found = 0; // searches
		Vec3 point;
		float speed = 0;
	};
	struct News {
		Change change;
		bool isTrigger;
		Ref<Collider> a, b;
		Vec3 point;
		float speed;
	};
	void Look(const Space& space, Solid& a, Solid& b);
	void Tell(const News& one, const Ref<Collider>& to, const Ref<Collider>& other);

	std::vector<Solid*> changed;
	std::map<std::pair<int, int>, Touch> touches; // by the numbers of the two, the lower one first
	std::vector<News> news;
	int search = 0;
};
