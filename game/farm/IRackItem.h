#pragma once
#include "engine/core/Record.h"

struct RackItemSaveData;
enum class FarmContainerType;

// One unit in a farm container, such as a crate on a shelf, that puts itself back when the game is loaded.
class IRackItem {
public:
	virtual ~IRackItem() = default;
	virtual void OnSpawnSavedItem(Shared<RackItemSaveData> record) = 0;
	virtual Shared<RackItemSaveData> GetRackItemSaveData() = 0;
	virtual FarmContainerType GetFarmContainerType() = 0;
	virtual bool CanPlaceInRack() = 0;
};
