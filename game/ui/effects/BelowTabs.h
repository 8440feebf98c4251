#pragma once
#include "engine/core/Behaviour.h"

class Rect;

// What lies at the screen's upper edge and gives way to the computer's tabs.
class BelowTabs : public Behaviour {
public:
	Ref<Rect> FIELD(tabs);
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	float usualOffset = 0;
};
