#pragma once
#include "engine/core/Behaviour.h"
#include "game/business/furniture/Reservable.h"
#include "game/catalogue/ItemTypes.h"
#include "game/farm/market/ICustomerRackItem.h"
#include "game/farm/milk/CraftedItemSaveData.h"
#include "game/player/interaction/InteractableObjects.h"

class Collider;
class Model;
class RigidBody;

// Something that the farm makes itself, and that workers carry to the market. The player can only look at it.
class CraftedItem : public Behaviour, public InteractableObjects, public ICustomerRackItem, public Reservable {
public:
	std::string FIELD(itemName);
	CustomerItemType FIELD(itemType) = CustomerItemType::None;
	float FIELD(basePrice) = 50;
	Ref<RigidBody> FIELD(rb);
	Ref<Collider> FIELD(itemCollider);

	Shared<CraftedItemSaveData> craftedItemSaveData; // none: the item was loaded with the market's goods
	bool isInitialized = false;
	bool cannotInteract = false; // the item lies on a checkout counter

	virtual void InitializeAsNew() { isInitialized = true; }
	virtual void InitializeWithSaveData(Shared<CraftedItemSaveData>) { isInitialized = true; }
	virtual void CreateSaveItemData(Shared<CraftedItemSaveData>) {}
	virtual float CalculateSellingPrice() const = 0;

	void OnHoverItems() override {}
	void OnInteract() override {}

	CustomerItemType GetCustomerItemType() override { return itemType; }
	void DisableTheScript() override { cannotInteract = true; }
	float GetSellingPrice() override { return CalculateSellingPrice(); }
	int GetItemUniqueId() override { return craftedItemSaveData ? craftedItemSaveData->uniqueId : -1; }
	FarmContainerType GetContainerType() const override;
	void HideItemVisually() override { ShowModels(false); }
	void ShowItemVisually() override { ShowModels(true); }
	void OnSellItemAtCounter() override;

	// ---- workers carry the item to the market

	bool IsReservedByMe(int employee) const { return IsReservedBy(employee); }
	bool CanEmployeePick() const;
	void OnPickedByEmployee();
	void OnDroppedByEmployee();
	void OnPlacedInRackByEmployee();
	void EnablePhysics();
	void DisablePhysics();

private:
	void ShowModels(bool show);
};
