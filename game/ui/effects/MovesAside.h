#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

class Rect;

struct PlaceOnScreen {
	Ref<SceneObject> FIELD(screen);
	Vec2 FIELD(offset);
	float FIELD(wider) = 0; // units of the screen by which the widget is wider there; below 0: narrower
};

// Moves a widget to another place while a screen or a window is open, so that it covers no titles or buttons. Content gives a place for
// each screen. With `forWindows`, an open window moves the widget to the screen's upper edge or, if `card` lies there, below the window.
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
