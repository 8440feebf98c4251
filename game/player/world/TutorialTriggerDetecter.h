#pragma once
#include "engine/core/Behaviour.h"
#include "engine/physics/Collider.h"
#include "game/player/items/ObjectRelavance.h"

// A place that ends a step of the tutorial when the player walks there with what the step needs, and then its own.
class TutorialTriggerDetecter : public Behaviour, public TriggerListener {
public:
	ObjectRelavance FIELD(triggerRelatedTo) = ObjectRelavance::StorageRoom;
	std::string FIELD(areaId); // empty: the shown area
	std::string FIELD(taskId);
	std::string FIELD(subTaskId);
	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerStay(Ref<Collider> other) override; // he may find it in here

private:
	double nextLook = 0;
};
