#pragma once
#include "engine/core/Behaviour.h"

class LineDrawer;

// Draws the row of arrows on the ground that leads the player to the target of a lesson, or else to the place given to LeadTo().
class GuideLine : public Behaviour {
public:
	static inline Ref<GuideLine> instance;

	Ref<LineDrawer> FIELD(line); // its object is active only while there is a line to show

	void OnCreated() override { instance = this; }
	void OnEveryFrame() override;
	void LeadTo(Ref<SceneObject> newPlace) { place = newPlace; } // none: ends the line

private:
	void Draw(const SceneObject& target);

	Ref<SceneObject> place, shown;
	double nextDrawing = 0;
};
