#pragma once
#include "engine/core/Behaviour.h"

class Rect;

// What lies at the screen's upper edge and gives way to the computer's tabs. At a counter it goes up to the edge, so that it
// covers neither the customer nor what he holds out, unless the quest card is there.
class BelowTabs : public Behaviour {
public:
	Ref<Rect> FIELD(tabs);
	Ref<SceneObject> FIELD(counter);
	Ref<SceneObject> FIELD(questCard);
	float FIELD(offsetAtCounter) = -14;
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	float usualOffset = 0;
};
