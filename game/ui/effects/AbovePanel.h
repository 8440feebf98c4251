#pragma once
#include "engine/core/Behaviour.h"

class Rect;

// What is offered near the screen's lower edge, and moves up while a panel lies there.
class AbovePanel : public Behaviour {
public:
	Ref<Rect> FIELD(panel);
	float FIELD(distance) = 10;
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	float usualOffset = 0;
};
