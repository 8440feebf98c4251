#pragma once
#include "game/business/furniture/DeliveryRack.h"
#include "game/gunshop/shop/GunShopitem.h"

class GunShopItemDeliveryRack;
class GunShopRack;
class PriceTagOnRackShelf;

// One place on a shelf.
struct GunShopRackItemPlacers {
	Ref<SceneObject> itemPlacerPoint;
	Shared<GunShopitem> placedItemProps; // none: free
	Ref<SceneObject> placedItemRef;
};

// The places of a shelf for toys of one size.
struct ItemPlacerContainer {
	ItemSize FIELD(size) = ItemSize::Small;
	Ref<SceneObject> FIELD(itemsContainer);  // its children are the places
	std::vector<int> FIELD(placeableSubCats); // pages of the store whose goods fit

	std::vector<GunShopRackItemPlacers> itemPlacers;
};

// A shelf of a display rack. It holds one kind of toy at a time, with one price.
class GunShopRackShelf : public Behaviour, public InteractableObjects, public TakesPieces {
public:
	std::vector<ItemPlacerContainer> FIELD(itemPlacerContainers);
	Ref<PriceTagOnRackShelf> FIELD(priceTagOnRackShelf);

	void OnCreated() override;

	void OnHoverItems() override;
	void OnInteract() override;

	Ref<SceneObject> TakePiece(Ref<SceneObject> piece) override;
	bool PlaceSavedItemsOnRackShelf(Shared<GunShopitem> item);
	void TakeAway(GunShopitem& item); // frees the place of a sold toy
	bool FindPlace(GunShopitem& item); // writes a free place into the item; false: the item doesn't suit, or all places are taken

	Shared<GunShopitem> FirstItem() const; // none: the shelf is empty
	void UpdatePriceOnRackShelf(int price);

private:
	Ref<GunShopRack> Rack() const;
	int Index() const;
	ItemPlacerContainer* ContainerOf(int size);
	GunShopRackItemPlacers* PlaceOf(const GunShopitem& item);
	std::string WhyNot(const GunShopItemDeliveryRack& delivery);
	void Put(GunShopRackItemPlacers& place, Shared<GunShopitem> item, Ref<SceneObject> toy);
};
