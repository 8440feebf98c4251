#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

class Rect;

struct PlaceOnScreen {
	Ref<SceneObject> FIELD(screen);
	Vec2 FIELD(offset);
	float FIELD(wider) = 0; // than usual; below 0: narrower
};

// What would cover a title or buttons where it usually stands, while a screen or a window is open. Each screen has a place for it; at
// a window that is the screen's upper edge or, where a card lies there, below the window.
class MovesAside : public Behaviour {
public:
	std::vector<PlaceOnScreen> FIELD(places);
	bool FIELD(forWindows) = false;
	Ref<Rect> FIELD(card);
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	Vec2 usualOffset;
	float usualWidth = 0;
};
