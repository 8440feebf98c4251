#pragma once
#include "engine/core/SceneObject.h"

class ItemDatabase;
struct RackItemSaveData;
enum class FarmContainerType;

// Numbers the racks of a store, and keeps what stands on them for the save: the farm does so for its barn.
class RackKeeper {
public:
	virtual ~RackKeeper() = default;
	virtual int OnNewRackPlaced(Ref<SceneObject> rack) = 0; // its number
	virtual void RegisterExistingRack(Ref<SceneObject> rack, int uniqueId) = 0;
	virtual void OnRackRemoved(int uniqueId) = 0;
	virtual Shared<RackItemSaveData> AddRackItem(Ref<ItemDatabase> itemData, Ref<SceneObject> unit, Shared<RackItemSaveData> saveData, FarmContainerType type) = 0;
};
