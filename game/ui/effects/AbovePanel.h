#pragma once
#include "engine/core/Behaviour.h"

class Rect;

// Moves a widget near the screen's lower edge up while a panel is open there.
class AbovePanel : public Behaviour {
public:
	Ref<Rect> FIELD(panel);
	float FIELD(distance) = 10;
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	float usualOffset = 0;
};
