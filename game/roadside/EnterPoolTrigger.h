#pragma once
#include "engine/core/Behaviour.h"
#include "engine/physics/Collider.h"

// The space before and behind a car gate. The gate is open while a customer's car is in this space.
class EnterPoolTrigger : public Behaviour, public TriggerListener {
public:
	Ref<SceneObject> FIELD(gate); // the object with the gate's animator

	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerEnd(Ref<Collider> other) override;

private:
	int carsInside = 0;
};
