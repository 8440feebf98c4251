#pragma once
#include "engine/core/Behaviour.h"

// On the first page of the farm's computer: which pen comes next, and what it takes.
class NextPenLine : public Behaviour {
public:
	void OnEnabled() override;
};
