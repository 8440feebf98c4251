#pragma once
#include "engine/core/Behaviour.h"

// A line on the first page of the farm's computer, which names the next pen to buy, and its price or level.
class NextPenLine : public Behaviour {
public:
	void OnEnabled() override;
};
