#pragma once
#include "engine/core/Behaviour.h"

// The space before parking bays or wash sheds. Several cars may drive in at once, but a car that backs out needs the space for itself.
// Cars get it in the order in which they asked.
class Forecourt : public Behaviour {
public:
	enum class Way { In, Out };

	bool TryEnter(Ref<SceneObject> car, Way way); // false: not yet, call it again in the next frame
	void Leave(Ref<SceneObject> car);

private:
	struct Visit {
		Ref<SceneObject> car;
		Way way;
	};
	std::vector<Visit> visits; // in the order in which the cars asked
};
