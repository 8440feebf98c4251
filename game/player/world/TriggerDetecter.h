#pragma once
#include "engine/core/Behaviour.h"
#include "engine/physics/Collider.h"
#include "game/player/items/TriggerArea.h"

class DoorOpen;

// The space in front of a door: people who come in open it.
class TriggerDetecter : public Behaviour, public TriggerListener {
public:
	AreaType FIELD(triggerAreaType) = AreaType::Trolley;
	Ref<DoorOpen> FIELD(door);
	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerEnd(Ref<Collider> other) override;

private:
	std::vector<Ref<Collider>> inside; // colliders of the people in front of the door
};

// Lies under the world and puts back whatever falls out of it.
class EnvOutTrigger : public Behaviour, public TriggerListener {
public:
	void OnTriggerBegin(Ref<Collider> other) override;
};
