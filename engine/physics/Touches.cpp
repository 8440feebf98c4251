#include "engine/physics/Touches.h"

#include "engine/physics/Space.h"

static constexpr float touchingDistance = 0.02f; // metres; bodies that rest on each other keep a small gap
static constexpr float insideDepth = 0.001f;     // metres; what stands right beside a trigger isn't in it

template<class Listener>
static std::vector<Ref<Listener>> ListenersOf(const Solid& solid) {
	std::vector<Ref<Listener>> listeners = solid.object->FindAll<Listener>();
	if (solid.carrier && solid.carrier != solid.object) {
		const std::vector<Ref<Listener>> more = solid.carrier->FindAll<Listener>();
		listeners.insert(listeners.end(), more.begin(), more.end());
	}
	return listeners;
}

template<class Listener>
static bool HasListener(const Solid& solid) {
	return solid.object->Find<Listener>() || (solid.carrier && solid.carrier->Find<Listener>());
}

// Calls a listener. If it fails, that is logged, and the other listeners are still called.
template<class Listener, class Work>
static void Call(const Ref<Listener>& listener, std::string_view name, Work work) {
	try {
		work();
	} catch (...) {
		dynamic_cast<Behaviour&>(*listener).Try(name, [] { throw; }); // Try() logs the failure
	}
}

static btVector3 VelocityOf(const Solid& solid) {
	return solid.body ? solid.body->rigid->getLinearVelocity() : btVector3(0, 0, 0);
}

void Touches::MarkChanged(Solid& solid) {
	if (!solid.isChanged) {
		solid.isChanged = true;
		changed.push_back(&solid);
	}
}

void Touches::Forget(Solid& solid) {
	if (solid.isChanged)
		std::erase(changed, &solid);
	std::erase_if(touches, [&](const auto& touch) { return touch.second.a == &solid || touch.second.b == &solid; });
}

void Touches::Find(const Space& space) {
	search++;
	const btVector3 margin(touchingDistance, touchingDistance, touchingDistance);
	for (Solid* solid : changed)
		space.ForEachNear(solid->leaf->volume.Mins() - margin, solid->leaf->volume.Maxs() + margin, [&](Solid& other) {
			if (solid->number < other.number)
				CheckPair(space, *solid, other);
			else if (solid != &other && !other.isChanged) // if `other` has changed too, its own turn checks the pair
				CheckPair(space, other, *solid);
		});

	news.clear();
	for (auto at = touches.begin(); at != touches.end();) {
		Touch& touch = at->second;
		const bool isOver = touch.found != search && (touch.a->isChanged || touch.b->isChanged);
		const Change change = isOver ? Change::End : touch.since == search ? Change::Begin : Change::Stay;
		if (touch.isTrigger || change != Change::Stay)
			news.push_back({change, touch.isTrigger, touch.a->collider, touch.b->collider, touch.point, touch.speed});
		at = isOver ? touches.erase(at) : std::next(at);
	}
	for (Solid* solid : changed)
		solid->isChanged = false;
	changed.clear();
}

// Records the pair if it touches. Skips two things that never move, parts of the same thing, things that may pass through each other, and
// pairs without a listener.
void Touches::CheckPair(const Space& space, Solid& a, Solid& b) {
	if ((!a.canMove && !b.canMove) || a.object == b.object || (a.carrier && a.carrier == b.carrier))
		return;
	const bool isTrigger = a.fields.isTrigger || b.fields.isTrigger;
	const auto hasListener = isTrigger ? HasListener<TriggerListener> : HasListener<CollisionListener>;
	if (!hasListener(a) && !hasListener(b))
		return;
	if (!space.MayTouch(*a.object, a.fields.layer, *b.object, b.fields.layer))
		return;
	const Gap gap = a.form.GapTo(a.place, b.form, b.place, touchingDistance);
	if (gap.distance > (isTrigger ? -insideDepth : touchingDistance))
		return;

	Touch& touch = touches[{a.number, b.number}];
	if (touch.since == 0 || touch.isTrigger != isTrigger)
		touch = {&a, &b, isTrigger, search, search, FromBullet(gap.point), VelocityOf(a).distance(VelocityOf(b))};
	touch.found = search;
}

void Touches::Report() {
	std::vector<News> now;
	now.swap(news);
	for (const News& one : now) {
		Tell(one, one.a, one.b);
		Tell(one, one.b, one.a);
	}
}

// Tells the listeners of `to` about `other`, as long as both are switched on.
void Touches::Tell(const News& one, const Ref<Collider>& to, const Ref<Collider>& other) {
	const auto areOn = [&] { return to && other && to->solid && other->solid; };
	if (!areOn())
		return;
	if (one.isTrigger) {
		for (const Ref<TriggerListener>& listener : ListenersOf<TriggerListener>(*to->solid))
			if (areOn() && listener)
				Call(listener, one.change == Change::Begin ? "OnTriggerBegin" : one.change == Change::Stay ? "OnTriggerStay" : "OnTriggerEnd", [&] {
					if (one.change == Change::Begin)
						listener->OnTriggerBegin(other);
					else if (one.change == Change::Stay)
						listener->OnTriggerStay(other);
					else
						listener->OnTriggerEnd(other);
				});
	} else {
		for (const Ref<CollisionListener>& listener : ListenersOf<CollisionListener>(*to->solid))
			if (areOn() && listener)
				Call(listener, one.change == Change::Begin ? "OnCollisionBegin" : "OnCollisionEnd", [&] {
					if (one.change == Change::Begin)
						listener->OnCollisionBegin(other, one.point, one.speed);
					else
						listener->OnCollisionEnd(other);
				});
	}
}
