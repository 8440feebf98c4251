#pragma once
#include "game/farm/hub/FarmContainerType.h"

// A placed thing of the farm that tells its kind.
class IFarmContainer {
public:
	virtual ~IFarmContainer() = default;
	virtual FarmContainerType GetContainerType() const = 0;
};
