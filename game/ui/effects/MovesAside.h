#pragma once
#include "engine/core/Behaviour.h"

class Rect;

// What would cover the title of a screen or a window while that is open: it moves to the upper edge or, where a card lies there, below
// the window.
class MovesUp : public Behaviour {
public:
	std::vector<Ref<SceneObject>> FIELD(screens);
	bool FIELD(forWindows) = false;
	Ref<Rect> FIELD(card);
	float FIELD(offset) = -14; // while it is up there
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	float usualOffset = 0;
};
