#pragma once
#include "engine/core/Behaviour.h"
#include "engine/physics/Collider.h"

// The floor of a pen: eggs and animals that land on it learn where they are.
class PenGroundTrigger : public Behaviour, public TriggerListener {
public:
	void OnTriggerBegin(Ref<Collider> other) override;
};
