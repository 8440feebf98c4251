/*
 * Keeps the toys on one shelf of a rack, in places grouped by toy size. Toys arrive from a
 * delivery through TakePiece or from the save through PlaceSavedItemsOnRackShelf; both end in Put,
 * and TakeAway empties a place again. A shelf holds one kind of toy at one price, which is why
 * FirstItem can speak for all of them. Each place shares its item record with the shop's stock, so
 * changes to numbers and price are seen there, too.
 */
#include "game/gunshop/shop/GunShopRackShelf.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/shop/GunShopItemDeliveryRack.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/gunshop/shop/GunShopRack.h"
#include "game/gunshop/shop/PriceTagOnRackShelf.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(GunShopRackShelf)

void GunShopRackShelf::OnCreated() {
	// Each child becomes one place, in the order of the children. Saved toys name their place by
	// its index in this list, so reordering the children would move them.
	for (ItemPlacerContainer& container : itemPlacerContainers)
		for (const Ref<SceneObject>& point : container.itemsContainer->Children())
			container.itemPlacers.push_back({point, none, none});
}

Ref<GunShopRack> GunShopRackShelf::Rack() const {
	return Object()->FindAbove<GunShopRack>();
}

// The result is stored as rackShelfId, by which the manager finds the shelf again. If the rack
// doesn't list this shelf, at() throws instead of reading past the end.
int GunShopRackShelf::Index() const {
	const std::vector<Ref<GunShopRackShelf>>& shelves = Rack()->shelves;
	int index = 0;
	while (shelves.at(std::size_t(index)).Get() != this)
		index++;
	return index;
}

// ---- hints and taps

void GunShopRackShelf::OnHoverItems() {
	Rack()->OnHoverItems();
}

void GunShopRackShelf::OnInteract() {
	const Ref<SceneObject> held = GameController::instance->currentPicketItem;
	if (!held) {
		Rack()->OnInteract();
		return;
	}
	const Ref<GunShopItemDeliveryRack> delivery = held->Find<GunShopItemDeliveryRack>();
	// The box is already being unloaded, so a further tap must not start it a second time.
	if (delivery && delivery->isPlacingProducts)
		return;
	const std::string reason = delivery ? WhyNot(*delivery) : "Can Not Place This Item In Rack";
	if (reason.empty())
		delivery->Unload(this);
	else
		Say(reason);
}

// An empty text means that the box may be unloaded. The kind is checked before the fit, so a box
// of another kind is told to empty the shelf even if its size would not fit either.
std::string GunShopRackShelf::WhyNot(const GunShopItemDeliveryRack& delivery) {
	const Shared<GunShopitem> first = FirstItem();
	const ItemPlacerContainer* const container = ContainerOf(int(delivery.itemSize));
	const bool fits = container && Contains(container->placeableSubCats, delivery.SubCatId);
	if (!Rack()->IsStanding())
		return "Can not place item on this rack shelf";
	if (first && !(first->Key() == delivery.itemsSavingProps->Key()))
		return "First empty the rack shelf";
	return fits ? "" : "Can not place item on this rack shelf";
}

// ---- toys on the shelf

ItemPlacerContainer* GunShopRackShelf::ContainerOf(int size) {
	for (ItemPlacerContainer& container : itemPlacerContainers)
		if (int(container.size) == size)
			return &container;
	return nullptr;
}

// Place numbers count within one size, so the size must be known first. With 8 places, 0 to 7 are
// valid; -1, the number of a toy that was taken away, gives a null pointer.
GunShopRackItemPlacers* GunShopRackShelf::PlaceOf(const GunShopitem& item) {
	ItemPlacerContainer* const container = ContainerOf(item.shelfSizeId);
	return container && item.rackShelfPlaceId >= 0 && item.rackShelfPlaceId < int(container->itemPlacers.size()) ? &container->itemPlacers[std::size_t(item.rackShelfPlaceId)] : nullptr;
}

Shared<GunShopitem> GunShopRackShelf::FirstItem() const {
	for (const ItemPlacerContainer& container : itemPlacerContainers)
		for (const GunShopRackItemPlacers& place : container.itemPlacers)
			if (place.placedItemProps)
				return place.placedItemProps;
	return none;
}

void GunShopRackShelf::Put(GunShopRackItemPlacers& place, Shared<GunShopitem> item, Ref<SceneObject> toy) {
	// Asked before the toy is stored, since afterwards the shelf is never empty and the tag of a
	// first toy would not appear.
	if (!FirstItem())
		priceTagOnRackShelf->Show(*item);
	place.placedItemProps = item;
	place.placedItemRef = toy;
}

// Takes a toy from a delivery. Its price is that of the toys that stand here already, or else that of a whole box in the store.
Ref<SceneObject> GunShopRackShelf::TakePiece(Ref<SceneObject> piece) {
	const Ref<GunShopItemDeliveryRack> delivery = piece->FindAbove<GunShopItemDeliveryRack>();
	const ItemKey key = delivery->itemsSavingProps->Key();
	const Shared<GunShopitem> first = FirstItem(), item = New<GunShopitem>();
	item->catId = int(key.category);
	item->subCatId = key.subCategory;
	item->itemId = key.item;
	item->shelfSizeId = int(delivery->itemSize);
	// Fills in the rack, shelf and place numbers, which PlaceOf needs next. If the shelf is full
	// or doesn't suit the toy, nothing has been changed yet and the caller gets none.
	if (!FindPlace(*item))
		return none;
	GunShopRackItemPlacers* const place = PlaceOf(*item);
	item->rotationStatus = int(delivery->rotationType);
	item->sellingPrice = first ? first->sellingPrice : float(GameManager::instance->GetItem(key)->buyPrice);
	Put(*place, item, piece);
	GunShopManager::instance->OnAddItem(item);
	// The piece itself is not moved here; the caller gets the point where it belongs.
	return place->itemPlacerPoint;
}

// Only writes numbers into the item and reserves nothing: the place stays free until Put fills it,
// so two searches in a row would find the same one. On failure the item keeps its old numbers.
bool GunShopRackShelf::FindPlace(GunShopitem& item) {
	const ItemPlacerContainer* const container = ContainerOf(item.shelfSizeId);
	const Shared<GunShopitem> first = FirstItem();
	if (!container || !Contains(container->placeableSubCats, item.subCatId) || (first && !(first->Key() == item.Key())))
		return false;
	const std::vector<GunShopRackItemPlacers>& places = container->itemPlacers;
	const auto free = std::ranges::find_if(places, [](const GunShopRackItemPlacers& place) { return !place.placedItemProps; });
	if (free == places.end())
		return false;
	item.rackId = Rack()->Id();
	item.rackShelfId = Index();
	item.rackShelfPlaceId = int(free - places.begin());
	return true;
}

bool GunShopRackShelf::PlaceSavedItemsOnRackShelf(Shared<GunShopitem> item) {
	GunShopRackItemPlacers* const place = PlaceOf(*item);
	const Shared<GunShopitem> first = FirstItem();
	// Checked before the toy is spawned, so that a refusal leaves no toy without a place in the
	// scene.
	if (!place || place->placedItemProps || (first && !(first->Key() == item->Key())))
		return false;
	const Ref<SceneObject> toy = GunShopManager::SpawnToy(*item);
	if (!toy)
		return false;
	// The saved price gives way to that of the toys already here, which keeps one price per shelf.
	if (first)
		item->sellingPrice = first->sellingPrice;
	toy->PutUnder(place->itemPlacerPoint, KeepPose::UnderParent);
	Put(*place, item, toy);
	return true;
}

void GunShopRackShelf::TakeAway(GunShopitem& item) {
	GunShopRackItemPlacers* const place = PlaceOf(item);
	// Compares the record itself, not the kind of toy. A record with outdated numbers thus can't
	// remove another toy that stands in that place now.
	if (!place || place->placedItemProps.GetRecord() != &item)
		return;
	Destroy(place->placedItemRef);
	// Marks the record as having no place, so a second call for the same toy finds none and does
	// nothing.
	item.rackShelfPlaceId = -1;
	*place = {place->itemPlacerPoint, none, none};
	if (!FirstItem())
		priceTagOnRackShelf->Hide();
}

// ---- the price

void GunShopRackShelf::UpdatePriceOnRackShelf(int price) {
	// Goes through the places of all sizes, since the tag stands for the whole shelf. Toys added
	// later take over this price from the first toy.
	for (const ItemPlacerContainer& container : itemPlacerContainers)
		for (const GunShopRackItemPlacers& place : container.itemPlacers)
			if (place.placedItemProps)
				place.placedItemProps->sellingPrice = float(price);
	priceTagOnRackShelf->SetSellingPrice(price);
}
