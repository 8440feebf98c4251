#pragma once
#include "game/business/furniture/DeliveryRack.h"
#include "game/business/furniture/GoodsRack.h"

class StoreRackShelf;
struct ItemKey;
struct RackItemSaveData;

// A rack of a store, such as the barn's, on which the player and the restockers put unit after unit. Once it has been set up
// there, it can be moved anywhere with all that stands on it.
class StoreRack : public GoodsRack, public TakesPieces {
public:
	std::vector<CategoryName> FIELD(placableCategories);
	std::vector<int> FIELD(placableSubCatIds);

	static const std::vector<Ref<StoreRack>>& Awake(); // the enabled racks, since restockers often look for them
	void OnEnabled() override;
	void OnDisabled() override;

	void OnSpawnInitialRack(Ref<SceneObject> placingPoint); // sets up a rack that comes with the supermarket in an old save
	void OnHoverItems() override;
	void OnInteract() override;
	bool CanStockerPlaceItem(CategoryName category, int subCategoryId) override;
	Ref<SceneObject> TakePiece(Ref<SceneObject> piece) override; // finds a place on any shelf that suits

	int PlacesFor(const ItemKey& kind) const;
	Ref<StoreRackShelf> StoreShelf(int index) const; // none: there is no such shelf
	bool SpawnItemToPlace(Shared<RackItemSaveData> record, Ref<SceneObject> unit); // puts it back as saved; false: its place is taken or doesn't exist
	void OnPickItemFromShelf(int shelfIndex, int placerIndex);

protected:
	void TakeUp() override;
	void OnJoin() override;
	void OnLeave() override;
	void OnSetDown() override;
};
