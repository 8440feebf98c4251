#pragma once
#include "engine/core/Behaviour.h"

// Moves a card or a button at the screen's upper edge out of sight while another screen or a window needs its place.
class GivesWay : public Behaviour {
public:
	Ref<SceneObject> FIELD(screen);
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	float usualOffset = 0;
};
