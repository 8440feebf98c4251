#pragma once
#include "engine/core/Behaviour.h"
#include "engine/physics/Collider.h"

// The space before and behind a car gate, which is open while a customer's car is in there.
class EnterPoolTrigger : public Behaviour, public TriggerListener {
public:
	Ref<SceneObject> FIELD(gate); // with its animator

	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerEnd(Ref<Collider> other) override;

private:
	int carsInside = 0;
};
