#pragma once
#include "engine/core/Behaviour.h"

class Rect;

// A card at the screen's upper edge that gives way to the computer's tabs.
class BelowTabs : public Behaviour {
public:
	Ref<Rect> FIELD(tabs);
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	float usualOffset = 0;
};
