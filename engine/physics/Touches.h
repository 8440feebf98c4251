#pragma once
#include "engine/core/Pose.h"
#include "engine/core/Ref.h"

#include <map>
#include <vector>

class Collider;
class Space;
struct Solid;

// Remembers which colliders touch or lie in each other's triggers. In each step, only colliders that moved or
// changed are checked again, so pairs at rest cost no more than the call of OnTriggerStay.
class Touches {
public:
	void MarkChanged(Solid& solid); // call when a collider is new, has moved or has another shape
	void Forget(Solid& solid); // call when a collider is switched off; no OnTriggerEnd follows
	void Find(const Space& space);
	void Report(); // tells the listeners what the last search found

private:
	enum class Change { Begin, Stay, End };
	struct Touch {
		Solid* a = nullptr;
		Solid* b = nullptr;
		bool isTrigger = false;
		int since = 0, found = 0; // the searches that found the pair first and last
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
	void CheckPair(const Space& space, Solid& a, Solid& b);
	void Tell(const News& one, const Ref<Collider>& to, const Ref<Collider>& other);

	std::vector<Solid*> changed;
	std::map<std::pair<int, int>, Touch> touches; // by the numbers of the two, the lower one first
	std::vector<News> news;
	int search = 0;
};
