#pragma once
#include "engine/core/Behaviour.h"
#include "engine/physics/Collider.h"
#include "game/player/items/ObjectRelavance.h"

// A place that ends a step of the tutorial when the player brings what the step needs. It works once.
class TutorialTriggerDetecter : public Behaviour, public TriggerListener {
public:
	ObjectRelavance FIELD(triggerRelatedTo) = ObjectRelavance::StorageRoom;
	std::string FIELD(areaId); // area of the step; "": the one that is shown
	std::string FIELD(taskId);
	std::string FIELD(subTaskId);
	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerStay(Ref<Collider> other) override; // the player may pick up what the step needs while he is inside

private:
	double nextLook = 0;
};
