#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/items/ObjectRelavance.h"

enum class AreaType { Trolley, StorageRoom, Pen, CustomerMarket };

// A space that belongs to something: a pen, the market, the trolley's bed. Items notice which one they are in.
class TriggerArea : public Behaviour {
public:
	AreaType FIELD(triggerAreaType) = AreaType::Pen;
	int FIELD(areaId) = 0;
	ObjectRelavance FIELD(relatedTo) = ObjectRelavance::Pen;
};
