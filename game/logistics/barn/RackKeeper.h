#pragma once
#include "engine/core/SceneObject.h"

struct RackItemSaveData;

// Numbers the racks of a store, and keeps what stands on them for the save: the farm does so for its barn, the beach for its supermarket.
class RackKeeper {
public:
	virtual ~RackKeeper() = default;
	virtual int OnNewRackPlaced(Ref<SceneObject> rack) = 0; // returns its new number
	virtual void RegisterExistingRack(Ref<SceneObject> rack, int uniqueId) = 0;
	virtual void OnRackRemoved(int uniqueId) = 0;
	virtual void OnNewRackItem(Ref<SceneObject> unit, Shared<RackItemSaveData> place) = 0; // called when a unit stands on a rack for the first time
};
