#pragma once
#include "engine/core/Behaviour.h"

class Rect;

// What covers too much where it usually comes, while one of these screens or a window is open: then it stands nearer to the upper edge,
// unless a card is there: then it lies below the window.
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
