#pragma once
#include "engine/core/Behaviour.h"
#include "game/gunshop/repair/GunRepairOrder.h"
#include "game/ui/LessonTargets.h"

class AssembleGun;
class CustomerPickableGunRack;
class Employee;
class GunRepairCounter;
class GunRepairFurniture;

// Knows and saves all guns that were brought for repair, the tables and racks for them, and the player's spare parts.
class GunsManager : public Behaviour, public LessonTargets {
public:
	static inline Ref<GunsManager> instance;

	std::vector<Ref<AssembleGun>> FIELD(availableGuns); // templates, in the order of GunType
	Ref<SceneObject> FIELD(pickUpRackPlace); // where the lesson leads a player who carries a pick-up rack

	Shared<CustomersGunSaveableData> customersOrderSaveableData = New<CustomersGunSaveableData>();
	Shared<PlayerGunPartSaveableData> playerGunPartSaveableData = New<PlayerGunPartSaveableData>();
	Shared<RepairGunsRelatedData> repairGunsRelatedData = New<RepairGunsRelatedData>();
	std::vector<Ref<AssembleGun>> assembleGuns; // the guns of all accepted orders
	std::vector<Ref<GunRepairFurniture>> repairTables;
	std::vector<Ref<CustomerPickableGunRack>> customerPickRepairGunRacks;
	Ref<GunRepairFurniture> playerTriggerWithMachine; // the table that the player uses or looks at

	void OnCreated() override { instance = this; }
	Routine InitializeRepairGunsData();

	// ---- orders

	Shared<CustomerRepairOrder> CreateCustomerOrder(); // spawns the gun, too
	bool CanAcceptOrder() const; // false: too many orders are open
	void AddCustomerGun(Ref<AssembleGun> gun);
	void RemoveCustomerOrder(Shared<OrderSaveableData> order);
	Ref<AssembleGun> GetAssembleGunByOrderId(unsigned long id) const;
	void OnGunReturned(); // call when a repaired gun was put on a rack
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;

	// ---- spare parts

	void AddInPlayerGunPart(GunType gun, GunPartType type, const ItemKey& part);
	void RemoveFromPlayerGunPart(Shared<PlayerGunPart> part);
	Shared<PlayerGunPart> FindMatchingPart(GunType gun, GunPartType type) const;
	bool HasPartsFor(const AssembleGun& gun) const; // returns whether the player has a new part for each broken one

	// ---- tables and racks

	void OnRepairTablePlaced(Ref<GunRepairFurniture> table);
	void OnPickUpRackPlaced(Ref<CustomerPickableGunRack> rack);
	void CheckFurnitureLesson();
	Ref<GunRepairFurniture> GetRepairTable(int id) const;
	Ref<CustomerPickableGunRack> GetCustomerPickRepairGunRack(int id) const;
	void PlayerTriggerWithRepairFurniture(Ref<GunRepairFurniture> table);
	void ResetPlayerTriggerWithRepairFurniture();
	void EnableRepairFurnitureCamera();
	void LeaveRepairFurniture();

	// ---- gunsmiths

	// These skip guns and racks that the gunsmith couldn't reach a short while ago.
	Ref<AssembleGun> CanAssignTaskToEmployee(const Employee& gunsmith) const; // a gun to repair, or to bring to a rack; none: there is nothing to do
	Ref<CustomerPickableGunRack> GetAvailableRepairedGunShelf(const Employee& gunsmith) const; // none: no rack has room
	std::string WhatGunsmithsLack(const Employee& gunsmith) const; // call when there is no job; returns, for example, "needs money for new parts"
	bool CanAffordRepairParts(const OrderSaveableData& order, int& totalCost) const;

	// ---- lessons

	void ShowRepairGunTutorial();
	void CheckRepairTableTutorialDisplayed();

private:
	Ref<SceneObject> FindMissingFurniture() const;
	Ref<GunRepairFurniture> TableForLesson() const;
	void SetOrder(Shared<OrderSaveableData> order);
	Ref<GunRepairCounter> RepairCounter(int id) const; // if there is none with this id, the first one
};
