/*
 * Declares the object that links ordering, storage and restocking. The player handles it through
 * the pick-and-place and interaction overrides, while a restocker finds and reserves it through
 * IStockerOccupyHandler. BoxManager::MakeBox binds it to its catalogue item and then hands it its
 * saving record, and RackShelf::Put later tells it on which rack, shelf and placer it stands.
 */
#pragma once
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/items/StockerInterfaces.h"

class Image;
class PlayerVechicle;
class RigidBody;

// A delivered box: carried, put down, sold, or opened into what was ordered.
class Box : public ItemPickandPlace, public InteractableObjects, public IRuntimeSpawn, public IStockerOccupyHandler {
public:
	enum class BoxDeliveryStatus { None, InTransit, AwaitingPickup, Delivered };

	std::vector<Ref<Image>> FIELD(boxItemImages); // labels with the item's picture

	// BoxManager::GetBoxById skips a box while this is none, so a lesson can't find it before its
	// item is set.
	Ref<ItemDatabase> itemData;
	int storageRackShelfIndex = -1;
	bool isStockerOccupyBox = false, isBoxInRoom = false, boxDestroyed = false;
	BoxDeliveryStatus boxCurrentStatus = BoxDeliveryStatus::None;

	void OnEveryFrame() override;
	void ThrowPickedObjects() override;
	void ResetObject() override;
	std::vector<PlacementRayHitData> FindPlace() const override;
	void RepositionObject(const std::vector<PlacementRayHitData>& hits) override;
	void OnPlaceItemDynamically() override;

	void OnHoverItems() override;
	void OnInteract() override;
	void OnNewSpawnItem() override {}
	void OnSpawnSavedItem(Vec3 defaultPosition) override;

	void OnSpawnItem(Ref<ItemDatabase> item) override { RefrenceBoxItemData(item); }
	void RefrenceBoxItemData(Ref<ItemDatabase> item);
	void SaveDeliveredBox();
	void OnPlaceInRack(int rackId, int shelfIndex, Ref<SceneObject> placer);
	void SpawnFurnitureItems();
	// StoreRestocker::Job goes on with the object returned here in place of the box: it reserves
	// it, holds it and looks for a StoreItemDeliveryRack on it.
	Ref<SceneObject> OnRestockerOpenBox();

	void OnStockerOccupyObject() override;
	void OnStockerFreeObject() override;
	void OnStartPlacingObject(Ref<SceneObject>, int) override {}
	bool CanStockerOccupyObject() override;
	bool IsItemOccupiedByStocker() override { return isStockerOccupyBox; }
	int GetObjectsCount() override;
	CategoryName GetObjectCategory() override;
	int GetObjectSubCategory() override;
	int GetObjectItemID() override;
	int GetObjectItemStage() override { return 0; }

private:
	Ref<PlayerVechicle> TrolleyForAnother() const;
	void PickUp();
	void Sell();
	void LeaveStorageRack();
	void TakeFromStorageRack();
	void JoinTrolley();
	Ref<ItemPickandPlace> TakeOutItem();
};
