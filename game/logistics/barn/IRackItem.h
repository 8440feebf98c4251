#pragma once
#include "engine/core/Pose.h"
#include "engine/core/Record.h"

enum class FarmContainerType;

enum class ItemLocationType { None = -1, OnGround, InRack, InSellMachine, InCustomerRack };

// A unit of goods, such as an egg crate or a bottle, that lies loose or stands in a rack or a machine.
struct RackItemSaveData : Record {
	int FIELD(uniqueId) = -1; // its number in the register of its kind; -1: none yet
	int FIELD(catId) = 0;
	int FIELD(subCatId) = 0;
	int FIELD(itemId) = 0;
	int FIELD(containerId) = -1;
	int FIELD(containerShelfId) = -1;
	int FIELD(containerShelfIndexPosId) = -1;
	int FIELD(fillSize) = 0;
	float FIELD(sellingPrice) = 0;
	int FIELD(itemLocationType) = 0; // an ItemLocationType
	Vec3 FIELD(position) = {0, -100, 0}; // where it lies loose; below the ground: unknown
};

// One unit in a container, such as a crate on a shelf, that puts itself back when the game is loaded.
class IRackItem {
public:
	virtual ~IRackItem() = default;
	virtual void OnSpawnSavedItem(Shared<RackItemSaveData> record) = 0;
	virtual Shared<RackItemSaveData> GetRackItemSaveData() = 0;
	virtual FarmContainerType GetFarmContainerType() = 0;
	virtual bool CanPlaceInRack() = 0;
};
