#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Record.h"
#include "engine/core/SceneObject.h"
#include "game/catalogue/ItemKey.h"

class GunPartChangeSlot;
class ItemData;

enum class GunType { M16A3Rifle, MP44Rifle }; // the star blaster, the cork blaster
enum class GunPartType { Grip, Magazine, Scope, Silencer };
enum class GunCondition { New, Damaged, Rusty, NonPainted, Repaired };
enum class RepairTaskType { RepairDamagedParts };
enum class GunPlaceArea { None = -1, RepairCounter, ConfigurationTable, RepairedGunShelf, OnRustRemoveDesk, OnRustRemovePreparedArea };

// ---- toys that can be repaired, as content describes them

struct GunPartData {
	Ref<ItemData> FIELD(gunItemData); // a part of the catalogue that fits
};

struct SpecificGunPart {
	GunPartType FIELD(partType) = GunPartType::Grip;
	Ref<SceneObject> FIELD(damagePartPrefab);
	Ref<GunPartChangeSlot> FIELD(gunPartChangeSlot); // where the part sits on the gun
	std::vector<GunPartData> FIELD(gunPartData);     // the first one is the usual part
};

struct Gun {
	GunType FIELD(gunType) = GunType::M16A3Rifle;
	std::string FIELD(gunName);
	SpriteName FIELD(gunImg);
	std::vector<SpecificGunPart> FIELD(gunsPart);
};

// ---- orders, as they are saved

// One part of a gun that was brought for repair.
struct GunPartSaveableData : Record {
	int FIELD(gunPartType) = -1;
	int FIELD(gunPartMainCatId) = -1; // this and the next two name the new part: the one to buy, or the one that was fitted
	int FIELD(gunPartSubCatId) = -1;
	int FIELD(gunPartItemId) = -1;
	float FIELD(strength) = -1; // -1: still broken; 1: repaired by the player; 100: by the gunsmith

	ItemKey Key() const { return {CategoryName(gunPartMainCatId), gunPartSubCatId, gunPartItemId}; }
	void SetKey(const ItemKey& key);
	bool IsBroken() const { return strength < 0; }
};

// An order for repairs, which is saved once the player or a cashier has accepted it. The gun holds the same record.
struct OrderSaveableData : Record {
	unsigned long FIELD(orderUniqueId) = 0;
	int FIELD(customerId) = -1; // which look its owner has
	int FIELD(orderType) = 0;
	int FIELD(gunTypeId) = -1;
	int FIELD(gunCondition) = 0;
	int FIELD(gunCurrentlyAtArea) = 0;
	int FIELD(counterId) = -1;
	int FIELD(repairTableId) = -1;
	int FIELD(customerPickableRackId) = -1;
	std::vector<Shared<GunPartSaveableData>> FIELD(gunPartSaveableData);    // still broken, or replaced by a gunsmith
	std::vector<Shared<GunPartSaveableData>> FIELD(gunPartSaveableDataRef); // replaced by the player
	float FIELD(gunSellingPrice) = 0;

	Shared<GunPartSaveableData> FindPart(GunPartType type) const; // searches both lists; returns none if the part wasn't broken
	GunPlaceArea Area() const { return GunPlaceArea(gunCurrentlyAtArea); }
	void MoveTo(GunPlaceArea area) { gunCurrentlyAtArea = int(area); }
};

struct CustomersGunSaveableData : Record {
	std::vector<Shared<OrderSaveableData>> FIELD(orderSaveableData); // in the order of their acceptance

	void AddOrderInSaveableData(Shared<OrderSaveableData> order) { orderSaveableData.push_back(order); }
	Shared<OrderSaveableData> GetGunById(unsigned long id) const;
	void RemoveGunById(unsigned long id);
};

// A part that the player has in his box.
struct PlayerGunPart : Record {
	unsigned long FIELD(gunPartUniqueId) = 0;
	int FIELD(gunType) = 0;
	int FIELD(gunPartType) = 0;
	int FIELD(mainCatId) = 0;
	int FIELD(subCatId) = 0;
	int FIELD(itemId) = 0;

	ItemKey Key() const { return {CategoryName(mainCatId), subCatId, itemId}; }
};

struct PlayerGunPartSaveableData : Record {
	std::vector<Shared<PlayerGunPart>> FIELD(playerGunParts);
};

struct RepairGunsRelatedData : Record {
	bool FIELD(isRepairTableTutorialDisplayed) = false;
};

// ---- orders at the counter

// A customer's request at the repair counter. The game doesn't save it.
struct CustomerRepairOrder : Record {
	Ref<SceneObject> repairGun;
	RepairTaskType requiredTask = RepairTaskType::RepairDamagedParts;
	std::vector<GunPartType> needsToRepairGunParts;
	GunCondition gunCondition = GunCondition::Damaged;
	std::string orderDescription;

	void RepairDamagedParts(const Gun& gun, bool isFirstOrder); // chooses the broken parts and writes the description
};
