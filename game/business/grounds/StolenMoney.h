#pragma once
#include "engine/physics/Collider.h"

// Money that a thief had to leave behind. The player gets it back by walking over it.
class StolenMoney : public Behaviour, public TriggerListener {
public:
	int moneytoAddBack = 0;

	void OnTriggerBegin(Ref<Collider> other) override;
};
