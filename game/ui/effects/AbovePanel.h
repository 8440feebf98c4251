#pragma once
#include "engine/core/Behaviour.h"

class Rect;

// Moves a widget near the screen's lower edge up while a panel would cover it, or any open offer if content names no panel.
class AbovePanel : public Behaviour {
public:
	Ref<Rect> FIELD(panel);
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	float usualOffset = 0;
};
