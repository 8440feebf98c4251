#pragma once
#include "engine/core/Behaviour.h"

// A card or a button at the screen's upper edge that waits beyond it while another screen or a window needs the place.
class GivesWay : public Behaviour {
public:
	Ref<SceneObject> FIELD(screen);
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	float usualOffset = 0;
};
