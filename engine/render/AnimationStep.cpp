/*
 * Keeps one list of steps for each AnimationOrder and runs them in that order whenever the world
 * reaches its Tweens phase. Removal only empties an entry, and Step() drops it once its list has
 * run. StartAnimation() clears all lists before it joins the world.
 */
#include "engine/render/AnimationStep.h"

#include "engine/Rooms.h"
#include "engine/core/World.h"

namespace {

struct Entry {
	Ref<Behaviour> behaviour;
	void (*step)(Behaviour& behaviour);
};
std::vector<Entry> steps[3]; // by AnimationOrder

void Step() {
	for (std::vector<Entry>& entries : steps) {
		// The entry is copied, because a step that registers another may move the vector's
		// storage.
		for (std::size_t i = 0; i < entries.size(); i++) // by index, since a step may register further ones
			if (const Entry entry = entries[i]; entry.behaviour)
				entry.behaviour->Try("its animation", [&] { entry.step(*entry.behaviour); });
		std::erase_if(entries, [](const Entry& entry) { return !entry.behaviour; });
	}
}

}

void AddAnimationStep(AnimationOrder order, Ref<Behaviour> behaviour, void (*step)(Behaviour& behaviour)) {
	RemoveAnimationStep(order, *behaviour);
	steps[int(order)].push_back({behaviour, step});
}

// Doesn't erase, so that a step may remove itself or others without shifting the indices Step() is
// counting through.
void RemoveAnimationStep(AnimationOrder order, const Behaviour& behaviour) {
	for (Entry& entry : steps[int(order)])
		if (entry.behaviour.Get() == &behaviour)
			entry.behaviour = none;
}

void StartAnimation(World& world) {
	for (std::vector<Entry>& entries : steps)
		entries.clear();
	world.Join(World::Phase::Tweens, Step);
}
