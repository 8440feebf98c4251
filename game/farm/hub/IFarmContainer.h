#pragma once
#include "game/farm/hub/FarmContainerType.h"

// A thing placed on the farm, which tells its kind.
class IFarmContainer {
public:
	virtual ~IFarmContainer() = default;
	virtual FarmContainerType GetContainerType() const = 0;
};
