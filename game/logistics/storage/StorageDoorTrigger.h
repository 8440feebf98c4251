#pragma once
#include "engine/core/Behaviour.h"
#include "engine/physics/Collider.h"

class Animator;

// The space before a door that opens for customers' cars.
class StorageDoorTrigger : public Behaviour, public TriggerListener {
public:
	Ref<Animator> FIELD(doorAnim);

	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerEnd(Ref<Collider> other) override;
};
