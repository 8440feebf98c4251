#include "engine/render/AnimationStep.h"

#include "engine/Rooms.h"
#include "engine/core/World.h"

namespace {

struct Entry {
	Ref<Behaviour> behaviour;
	void (*step)(Behaviour& behaviour);
};
std::vector<Entry> turns[3];

void Step() {
	for (std::vector<Entry>& entries : turns) {
		for (std::size_t i = 0; i < entries.size(); i++) // more may come on the way
			if (const Entry entry = entries[i]; entry.behaviour)
				entry.behaviour->Try("its animation", [&] { entry.step(*entry.behaviour); });
		std::erase_if(entries, [](const Entry& entry) { return !entry.behaviour; });
	}
}

}

void EnterAnimation(AnimationTurn turn, Ref<Behaviour> behaviour, void (*step)(Behaviour& behaviour)) {
	LeaveAnimation(turn, *behaviour);
	turns[int(turn)].push_back({behaviour, step});
}

void LeaveAnimation(AnimationTurn turn, const Behaviour& behaviour) {
	for (Entry& entry : turns[int(turn)])
		if (entry.behaviour.Get() == &behaviour)
			entry.behaviour = none;
}

void StartAnimation(World& world) {
	for (std::vector<Entry>& entries : turns)
		entries.clear();
	world.Join(World::Phase::Tweens, Step);
}
