#pragma once
#include "engine/core/Behaviour.h"

// The room before bays or sheds. Cars drive in together, but whoever backs out needs it for himself. They do so in the order in
// which they asked: nobody waits longer than those before him need.
class Forecourt : public Behaviour {
public:
	enum class Way { In, Out };

	bool TryEnter(Ref<SceneObject> car, Way way); // false: not yet, ask again
	void Leave(Ref<SceneObject> car);

private:
	struct Visit {
		Ref<SceneObject> car;
		Way way;
	};
	std::vector<Visit> visits; // who asked first comes first
};
