#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// A piece of trash in a pen: one tap, and it goes into the dust bin. The lessons begin with those of the first pen.
class TutorialDustbinTrash : public Behaviour, public InteractableObjects {
public:
	void OnHoverItems() override;
	void OnInteract() override;

private:
	int PenId() const;
	bool IsInFirstPen() const { return PenId() == 0; }
	void OnAnimateComplete();

	Ref<SceneObject> initialParent;
	Pose initialPose;
};
