#pragma once
#include "engine/core/Record.h"
#include "game/logistics/catalogue/ItemKey.h"

class SceneObject;

enum class GunType { M16A3Rifle, MP44Rifle }; // the star blaster, the cork blaster
enum class GunPartType { Grip, Magazine, Scope, Silencer };
enum class GunCondition { New, Damaged, Rusty, NonPainted, Repaired };
enum class RepairTaskType { RepairDamagedParts };
enum class GunPlaceArea { None = -1, RepairCounter, ConfigurationTable, RepairedGunShelf, OnRustRemoveDesk, OnRustRemovePreparedArea };

// One part of a gun that was brought for repair.
struct GunPartSaveableData : Record {
	int FIELD(gunPartType) = -1;
	int FIELD(gunPartMainCatId) = -1; // what replaces it, then what did
	int FIELD(gunPartSubCatId) = -1;
	int FIELD(gunPartItemId) = -1;
	float FIELD(strength) = -1; // -1: still broken; 1: repaired by the player; 100: by the gunsmith

	ItemKey Key() const { return {CategoryName(gunPartMainCatId), gunPartSubCatId, gunPartItemId}; }
};

// An accepted order, as it is saved. The gun holds it, too.
struct OrderSaveableData : Record {
	unsigned long FIELD(orderUniqueId) = 0;
	int FIELD(customerId) = -1; // the look of whom it belongs to
	int FIELD(orderType) = 0;
	int FIELD(gunTypeId) = -1;
	int FIELD(gunCondition) = 0;
	int FIELD(gunCurrentlyAtArea) = 0;
	int FIELD(counterId) = -1;
	int FIELD(repairTableId) = -1;
	int FIELD(customerPickableRackId) = -1;
	std::vector<Shared<GunPartSaveableData>> FIELD(gunPartSaveableData);    // to be replaced, or replaced by the gunsmith
	std::vector<Shared<GunPartSaveableData>> FIELD(gunPartSaveableDataRef); // replaced by the player
	float FIELD(gunSellingPrice) = 0;
};

// What a customer at the repair counter asks for. Nothing of it is saved before somebody accepts it.
struct CustomerRepairOrder : Record {
	Ref<SceneObject> repairGun;
	RepairTaskType requiredTask = RepairTaskType::RepairDamagedParts;
	GunCondition gunCondition = GunCondition::Damaged;
	std::string orderDescription;
};
