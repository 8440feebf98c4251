#pragma once
#include "engine/core/Behaviour.h"

// Still to come: a tag at which the player sets a price.
class PriceTagOnRackShelf : public Behaviour {
public:
	void SetChangePrice(int) {}
};
