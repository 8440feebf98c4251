#pragma once
#include "engine/core/Behaviour.h"
#include "engine/physics/Collider.h"

// The floor of a pen, which tells eggs and animals that land on it in which pen they are.
class PenGroundTrigger : public Behaviour, public TriggerListener {
public:
	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerStay(Ref<Collider> other) override;
};
