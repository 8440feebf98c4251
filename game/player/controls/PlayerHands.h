#pragma once
#include "engine/core/Behaviour.h"

class Model;

// The player's own hands. They hold what he carries, and are hidden while he uses a tool, since its model has hands, too.
class PlayerHands : public Behaviour {
public:
	Ref<Model> FIELD(carrying); // the model of the arms that carry a thing
	Ref<SceneObject> FIELD(broom); // while it is active, the hands are hidden, since its model has hands, too
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	Vec3 Sway();
	void Hold(Vec3 place);
	void ShowInFront(Ref<SceneObject> held);

	std::string forBoxes;
	std::vector<Ref<Model>> inFront;
	Vec3 lastLook; // the direction in which the hands point, which lags behind the view
	float stride = 0, pace = 0;
};
