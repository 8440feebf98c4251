#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// A piece of trash in a pen. A tap puts it into the dust bin. One of the first lessons is to clear the first pen.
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
